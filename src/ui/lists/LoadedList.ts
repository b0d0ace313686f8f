import { computed, ref, watch, type Ref } from 'vue'
import { user } from '@/session/UserData'

/** The list itself; or whether it is up to date where a service holds it; nothing when it didn't come. */
type Answer<T> = T[] | boolean | undefined

/**
 * A list that a screen asks for, as often as it likes:
 *
 *     const bookmarks = useLoadedList(getBookmarks)
 *     const drafts = useLoadedList(getShares, () => ShareArticleService.drafts.value)
 *     void drafts.load()
 *
 * The newest question counts, whichever answer comes first. What there is stays until the new list is there, and when
 * that fails. What was asked for another account is dropped. `ListBody` draws it.
 */
export function useLoadedList<T, Question extends unknown[]>(
  ask: (...question: Question) => Answer<T> | Promise<Answer<T>>,
  held: () => T[] = () => [],
) {
  const own = ref() as Ref<T[] | undefined>
  const entries = computed(() => own.value ?? held())
  const loading = ref(true)
  const failed = ref(false)
  const phase = computed(() => {
    if (entries.value.length) return 'ready'
    return loading.value ? 'loading' : failed.value ? 'failed' : 'ready'
  })

  let newest = 0
  let last: unknown[] = []

  /** Asks for the list; says whether it came. */
  async function load(...question: Question): Promise<boolean> {
    const mine = ++newest
    last = question
    loading.value = true
    const answer = await ask(...question)
    if (mine !== newest) return false
    if (answer) own.value = Array.isArray(answer) ? answer : undefined
    failed.value = !answer
    loading.value = false
    return !!answer
  }

  watch(
    () => user.oid,
    () => {
      newest++
      own.value = undefined
      loading.value = true
    },
    { flush: 'sync' },
  )

  return { entries, phase, loading, load, again: () => load(...(last as Question)) }
}

export type LoadedList<T, Question extends unknown[]> = ReturnType<typeof useLoadedList<T, Question>>
