import { computed, ref, type Ref } from 'vue'
import { onAccountSwitch } from '@/session/UserData'

export type Phase = 'loading' | 'failed' | 'ready'

/** What `WhenLoaded` needs to know of it. */
export interface Loading {
  phase: Phase
  again: () => unknown
}

/** Nothing, or `false`, when the question failed. */
export type Answer<T> = T | false | undefined

/**
 * What a screen asks the server for, as often as it likes:
 *
 *     const { answer, phase, load } = useLoaded(getTerms)
 *     void load()
 *
 * Only the answer to the newest question counts. An earlier answer stays until the next one is there; when the user
 * switches accounts, it goes at once.
 */
export function useLoaded<T, Question extends unknown[]>(
  ask: (...question: Question) => Answer<T> | Promise<Answer<T>>,
) {
  const answer = ref() as Ref<T | undefined>
  const latest = ref<Phase>('loading')
  const phase = computed(() => (answer.value === undefined ? latest.value : 'ready'))

  let newest = 0
  let last: unknown[] = []

  /** Answers whether this was the newest question and has an answer. */
  async function load(...question: Question): Promise<boolean> {
    const mine = ++newest
    last = question
    latest.value = 'loading'
    let found: Answer<T>
    try {
      found = await ask(...question)
    } catch (error) {
      // An answer that can't be read is a failure.
      reportError(error)
    }
    if (mine !== newest) return false
    const hasCome = found !== undefined && found !== false
    if (hasCome) answer.value = found as T
    latest.value = hasCome ? 'ready' : 'failed'
    return hasCome
  }

  /** Drops the answer, and ignores one that is still to come. */
  function clear() {
    newest++
    answer.value = undefined
    latest.value = 'loading'
  }
  onAccountSwitch(clear)

  return {
    answer,
    phase,
    /** The phase of the newest question, also while an earlier answer is shown. */
    latest,
    load,
    again: () => load(...(last as Question)),
    clear,
  }
}
