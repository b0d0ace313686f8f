/*
 * Drives the suggestion controller as typing would: each step sets text and caret, lets Vue's
 * watchers run, then moves a fake clock past the search delay. The checks read the offered texts
 * and the change that choosing one would make. Signing in and loading the tags must come first,
 * since the controller reads both from shared state.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { loadSettings } from '@/session/UserData'
import { requests, signInAs } from '@server/testing'
import { loadProposedTags } from './proposedTags'
import { SuggestionsCtrl } from './SuggestionsCtrl'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
  await loadProposedTags()
  // Faked last, so the loading above runs on the real clock. The debounced search then waits until
  // a test moves the time.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => void vi.useRealTimers())

const open = () =>
  SuggestionsCtrl(
    () => 'en',
    () => true,
  )
const offered = ({ suggestions }: ReturnType<typeof open>) => suggestions.value.map(({ text }) => text).join(' ')

/** "|" stands for the caret. */
async function type(VM: ReturnType<typeof open>, text: string) {
  // The mark's index equals the caret's once the mark is removed. Waiting a tick lets the name
  // watcher run for each text; otherwise several texts would count as one change.
  VM.type(text.replace('|', ''), text.indexOf('|'))
  await nextTick()
}
const pause = () => vi.advanceTimersByTime(500)

test('a tag of the organisation completes the typed word', async () => {
  const VM = open()
  await type(VM, 'One\n\n#re| two')
  expect(offered(VM)).toBe('#retirement')
  // "#re" fills 5 to 8 and matches the tag's first three characters, so the change is a pure
  // insertion at 8.
  expect(VM.changeFor(VM.suggestions.value[0]!)).toEqual({ start: 8, end: 8, text: 'tirement' })
  VM.close()
  expect(offered(VM)).toBe('')
})

test('members are searched when the user stops typing, and stay while the user types more of the name', async () => {
  const VM = open()
  // "D" and "Da" are too short to search. The other three each restart the delay, so one request
  // goes out, for "Daniel ".
  for (const text of ['@D|', '@Da|', '@Dan|', '@Daniel|', '@Daniel |']) await type(VM, text)
  pause()
  await vi.waitFor(() => expect(offered(VM)).toBe('@Daniel Roth'))
  expect(requests.filter(request => request.includes('liMentions'))).toHaveLength(1)
  expect(VM.changeFor(VM.suggestions.value[0]!)).toEqual({ start: 8, end: 8, text: 'Roth ' })

  await type(VM, '@dan| wrote')
  // A space already follows the caret, so none is added. "d" differs from "D", so just the "@" is
  // kept and the change starts at 1.
  expect(VM.changeFor(VM.suggestions.value[0]!)).toEqual({ start: 1, end: 4, text: 'Daniel Roth' })
})

test('members whose name the user has replaced can’t be chosen any more', async () => {
  const VM = open()
  await type(VM, '@Daniel|')
  pause()
  await vi.waitFor(() => expect(offered(VM)).toBe('@Daniel Roth'))
  await type(VM, '@Pri|')
  expect(offered(VM)).toBe('')
})

test('members stand before tags', async () => {
  const VM = open()
  await type(VM, '@nor|')
  expect(offered(VM)).toBe('@northlight')
  pause()
  await vi.waitFor(() => expect(offered(VM)).toBe('@Northlight Advisory @northlight'))
})

test('the answer to an earlier name is dropped', async () => {
  const VM = open()
  await type(VM, '@Daniel|')
  pause()
  await type(VM, 'Thanks|')
  await type(VM, '@Priya|')
  const shown: string[] = []
  // While timers are faked, waitFor moves the clock at each check, which starts the search for
  // "Priya" without a pause().
  await vi.waitFor(() => {
    shown.push(offered(VM))
    expect(shown.at(-1)).toBe('@Priya Nair')
  })
  expect(new Set(shown)).toEqual(new Set(['', '@Priya Nair']))
})
