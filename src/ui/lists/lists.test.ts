/*
 * Tests the list helpers from the outside: questions are answered by hand, so that answers can
 * come late, in the wrong order or not at all. The first tests share `open` and compare the phase
 * and entries after each answer; the long list has its own page resolvers. The last two change
 * rows under a pointer and check what is drawn or pressed.
 */
import { expect, test, vi } from 'vitest'
import { effectScope, nextTick, ref } from 'vue'
import { user } from '@/session/UserData'
import { ignoreMisses } from './ignoreMisses'
import { useLoadedList } from './useLoadedList'
import { useLongList } from './useLongList'
import { useSteadyRows } from './useSteadyRows'

/** A list whose questions the test answers. */
function open() {
  // Holds one resolver per question. Asking the same question again replaces it, so `again()` can
  // be answered anew.
  const answers: Record<string, (found?: string[]) => void> = {}
  const list = useLoadedList((question: string) => new Promise<string[] | undefined>(r => (answers[question] = r)))
  const answer = async (question: string, found?: string[]) => {
    answers[question]!(found)
    // `load` goes on in a microtask after its answer, so the state is read a tick later.
    await nextTick()
    return [list.phase.value, ...list.entries.value]
  }
  return { ...list, answer }
}

test('only the answer to the newest question is shown, and the old list until then', async () => {
  const { load, answer, loading } = open()
  void load('a')
  expect(await answer('a', ['apple'])).toEqual(['ready', 'apple'])
  const first = load('b')
  const second = load('c')
  // "b" is no longer the newest question: its answer changes neither the entries nor `loading`.
  expect(await answer('b', ['bean'])).toEqual(['ready', 'apple'])
  expect(loading.value).toBe(true)
  expect(await answer('c', ['corn'])).toEqual(['ready', 'corn'])
  expect([await first, await second, loading.value]).toEqual([false, true, false])
})

test('a list that failed can be asked again; a list that is shown stays when the next question fails', async () => {
  const { load, again, answer, phase } = open()
  void load('a')
  expect(await answer('a')).toEqual(['failed'])
  void again()
  expect(phase.value).toBe('loading')
  expect(await answer('a', ['apple'])).toEqual(['ready', 'apple'])
  void load('b')
  expect(await answer('b')).toEqual(['ready', 'apple'])
  void load('c')
  // An empty list is an answer, not a failure: it replaces "apple".
  expect(await answer('c', [])).toEqual(['ready'])
})

test('an answer that can’t be read is a failure, and can be asked for again', async () => {
  const report = vi.fn()
  vi.stubGlobal('reportError', report)
  let answer: { items?: string[] } = {}
  // Without `items` this throws inside `ask`, which `load` reports and turns into a failure.
  const list = useLoadedList(() => answer.items!.map(item => item.trim()))
  expect([await list.load(), list.phase.value]).toEqual([false, 'failed'])
  expect(report).toHaveBeenCalledOnce()
  answer = { items: [' apple '] }
  await list.again()
  expect([list.phase.value, ...list.entries.value]).toEqual(['ready', 'apple'])
  vi.unstubAllGlobals()
})

test('after a switch of accounts, the list and late answers for the former account are gone', async () => {
  const { load, answer, phase, entries } = open()
  void load('a')
  await answer('a', ['apple'])
  void load('b')
  user.oid = 'u-somebody'
  expect([phase.value, entries.value]).toEqual(['loading', []])
  user.oid = null
  // "b" was asked before the switch, so its number is outdated and nothing is shown.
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
  // Two entries were hidden, fewer than two steps, so a page is asked for. The limit rises from 10
  // to 15 without waiting for it, and all 12 entries show.
  expect(state()).toEqual([12, 1, true, false])
  // Nothing is hidden now, so this call waits for the page already under way and asks for no
  // second one.
  const waiting = loadMoreData()
  pages[0]!('failed')
  await waiting
  expect(state()).toEqual([12, 1, false, true])

  const retried = retryPage()
  add(3)
  pages[1]!('more')
  await retried
  // The three new entries just fill the limit of 15, so it doesn't rise.
  expect(state()).toEqual([15, 2, true, false])

  // A page asked for before the list was loaded again says nothing about the new list.
  const late = loadMoreData()
  await load()
  // This "end" reaches only the page state that the load has replaced. The load added 12 entries
  // to the 15, so the waiting call draws one more step, up to 20.
  pages[2]!('end')
  await late
  expect(state()).toEqual([20, 3, true, false])
})

test('rows keep their places under the pointer, and settle when it leaves', () => {
  const names = ref(['Ada', 'Ben', 'Cleo'])
  const { inUse, rows } = useSteadyRows(() => names.value, String)
  expect(rows.value).toEqual(['Ada', 'Ben', 'Cleo'])
  inUse.pointerenter(new PointerEvent('pointerenter', { pointerType: 'mouse' }))
  names.value = ['New', 'Cleo', 'Ada', 'Ben']
  // A new row takes its place at once, but the known ones keep their former order.
  expect(rows.value).toEqual(['New', 'Ada', 'Ben', 'Cleo'])
  inUse.pointerleave()
  expect(rows.value).toEqual(['New', 'Cleo', 'Ada', 'Ben'])
})

test('a press on rows that have just moved does nothing, unless the user has aimed again', async () => {
  const list = document.body.appendChild(document.createElement('ul'))
  list.innerHTML = '<li>Ada</li><li>Ben</li>'
  const scope = effectScope()
  scope.run(() => ignoreMisses(ref(list)))
  const opened = vi.fn()
  // `ignoreMisses` listens in the capture phase, so a click it stops never gets to this listener.
  list.addEventListener('click', opened)
  /** The press before was long ago. */
  function press(detail = 1) {
    const click = new MouseEvent('click', { bubbles: true, detail })
    list.lastElementChild!.dispatchEvent(Object.defineProperty(click, 'timeStamp', { value: -1000 }))
    return opened.mock.calls.length
  }
  const add = (place: 'afterbegin' | 'beforeend') => nextTick(() => list.insertAdjacentHTML(place, '<li>New</li>'))

  await nextTick()
  await add('beforeend')
  // A row added at the end moves no other, so the press counts.
  expect(press()).toBe(1)
  await add('afterbegin')
  // The first press is swallowed; one with `detail` 0 counts as made by key and passes.
  expect([press(), press(0)]).toEqual([1, 2])
  list.dispatchEvent(new PointerEvent('pointermove', { pointerType: 'mouse' }))
  expect(press()).toBe(3)
  scope.stop()
})
