import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, reactive, ref } from 'vue'
import { user } from '@/session/UserData'
import { useLoadedList } from './LoadedList'
import { useHeldList, useLongList } from './LongList'
import { useReturn } from './useReturn'

/** A list whose questions wait until the test answers them. */
function open() {
  const answers: Record<string, (found?: string[]) => void> = {}
  const list = useLoadedList((question: string) => new Promise<string[] | undefined>(r => (answers[question] = r)))
  const answer = async (question: string, found?: string[]) => {
    answers[question]!(found)
    await nextTick()
    return [list.phase.value, ...list.entries.value]
  }
  return { ...list, answer }
}

test('the newest question counts, whichever answer comes first; until then the old list stays', async () => {
  const { load, answer, loading } = open()
  void load('a')
  expect(await answer('a', ['apple'])).toEqual(['ready', 'apple'])
  const first = load('b')
  const second = load('c')
  expect(await answer('b', ['bean'])).toEqual(['ready', 'apple'])
  expect(loading.value).toBe(true)
  expect(await answer('c', ['corn'])).toEqual(['ready', 'corn'])
  expect([await first, await second, loading.value]).toEqual([false, true, false])
})

test('a list that fails says so and can be asked again, with the same question; one that was there stays', async () => {
  const { load, again, answer, phase } = open()
  void load('a')
  expect(await answer('a')).toEqual(['failed'])
  void again()
  expect(phase.value).toBe('loading')
  expect(await answer('a', ['apple'])).toEqual(['ready', 'apple'])
  void load('b')
  expect(await answer('b')).toEqual(['ready', 'apple'])
  void load('c')
  expect(await answer('c', [])).toEqual(['ready'])
})

test('another account sees nothing of what was asked for the last one', async () => {
  const { load, answer, phase, entries } = open()
  void load('a')
  await answer('a', ['apple'])
  void load('b')
  user.oid = 'u-somebody'
  expect([phase.value, entries.value]).toEqual(['loading', []])
  user.oid = null
  expect(await answer('b', ['bean'])).toEqual(['loading'])
})

test('a long list is drawn step by step, and fetches its next page before it ends', async () => {
  const held = ref<number[]>([])
  const add = (many: number) => held.value.push(...Array.from({ length: many }, (_, n) => n))
  const pages: ((outcome: 'more' | 'end' | 'failed') => void)[] = []
  const list = useLongList(
    useLoadedList(
      async () => !!add(12),
      () => held.value,
    ),
    { getNextPage: () => new Promise(resolve => pages.push(resolve)) },
  )
  const { load, loadMoreData, moreDataCanBeLoaded, pageFailed, retryPage, shown } = list
  const state = () => [shown.value.length, pages.length, moreDataCanBeLoaded.value, pageFailed.value]
  await load()
  expect(state()).toEqual([10, 0, true, false])

  await loadMoreData()
  expect(state()).toEqual([12, 1, true, false])
  const waiting = loadMoreData()
  pages[0]!('failed')
  await waiting
  expect(state()).toEqual([12, 1, false, true])

  const retried = retryPage()
  add(3)
  pages[1]!('more')
  await retried
  expect(state()).toEqual([15, 2, true, false])

  // A page that was asked for before the list was loaded anew says nothing about the new one.
  const late = loadMoreData()
  await load()
  pages[2]!('end')
  await late
  expect(state()).toEqual([20, 3, true, false])
})

test('a list that is shorter than when somebody left it is drawn to its end', async () => {
  const list = reactive(useHeldList(() => Array.from({ length: 25 }, (_, n) => n)))
  await nextTick()
  vi.spyOn(window, 'scrollTo').mockReturnValue()
  await useReturn(100_000, list, Promise.resolve())
  expect(list.shown).toHaveLength(25)
})

test('whoever leaves a list before it has loaded finds the next page at its top', async () => {
  const scrollTo = vi.spyOn(window, 'scrollTo').mockReturnValue()
  const list = reactive(useHeldList(() => [1]))
  const returns = async (isLeft: boolean) => {
    scrollTo.mockClear()
    const scope = effectScope()
    const returned = scope.run(() => useReturn(200, list, Promise.resolve()))
    if (isLeft) scope.stop()
    await returned
    return scrollTo.mock.calls.length
  }
  expect([await returns(true), await returns(false)]).toEqual([0, 1])
})
