/*
 * Runs the controllers of the history and the schedule against the sample server, without drawing
 * their screens. Wrapping a controller in `reactive` unwraps its refs, so the tests read values as
 * a template would. Pickers and warnings are answered through the shared lists of modals and
 * popups, while the call that opened them is still pending.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { openers } from '@/articles/openers'
import { allTexts, setInitLang } from '@/session/LangService'
import { go } from '@/session/navigation'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { routerWith } from '@/session/testing'
import { loadSettings, user } from '@/session/UserData'
import { modals } from '@/ui/dialogs/modals'
import { disconnect, signInAs } from '@server/testing'
import { addShare, getShares, history } from '../ShareArticleService'
import { HistoryCtrl } from './HistoryCtrl'
import { reviewStateOf, ScheduledCtrl } from './ScheduledCtrl'

// On a busy machine, loading this takes longer than the tests wait.
beforeAll(() => import('@/ui/dates/DayModal.vue'), 60_000)

beforeEach(async () => {
  routerWith()
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
})

/**
 * Compares only the beginning, as the review entries have a count after their text, as in "Pending
 * (3)". Throws when there is no such entry.
 */
const choose = (items: { text: string; act(): void }[], text: string) =>
  items.find(item => item.text.startsWith(text))!.act()

test('the schedule can be filtered by review; choosing a stream removes that filter', async () => {
  const VM = reactive(ScheduledCtrl())
  await VM.init()
  const all = VM.list.entries
  expect(all.length).toBeGreaterThan(10)

  choose(VM.reviewChoices(), 'Pending')
  expect(VM.list.entries.map(reviewStateOf)).toEqual(VM.list.entries.map(() => 'pending'))
  // Two empty lists would be equal too, so the comparison above needs at least one entry to prove
  // anything.
  expect(VM.list.entries.length).toBeGreaterThan(0)

  const stream = user.settings.artStreams![all[0]!.sid!]!
  choose(VM.streams.choices(), stream.title)
  // Compared with the list from before any filter: had the review state stayed, only the pending
  // shares of the stream would be left.
  expect(VM.list.entries).toEqual(all.filter(({ sid }) => sid === stream.sid))
  expect(VM.streams.filteredBy).toBe(stream.title)
})

test('a day of the calendar marks its shares and leads to the first, also far down the list', async () => {
  const VM = reactive(ScheduledCtrl())
  await VM.init()
  expect(VM.list.shown).toHaveLength(10)
  const day = VM.activeDates.at(-1)!
  await VM.dateSelected(day)
  // Drawing ends with the first share of that day, so the number of cards is its index plus one.
  expect(VM.list.shown).toHaveLength(VM.activeDates.indexOf(day) + 1)
  expect(VM.list.entries.map(share => !!VM.host.marked!(share))).toEqual(VM.activeDates.map(other => other === day))
})

test('a link to a share opens its page of the history', async () => {
  await getShares()
  // With pages of 30, index 31 is the second card of the second page, hence `shown[1]` below.
  root.artReShareId = history.value[31]!.sURL!
  const VM = reactive(HistoryCtrl())
  await VM.init()
  expect([VM.shown[1]?.sURL, VM.isFirst, root.artReShareId]).toEqual([history.value[31]!.sURL, false, ''])
})

const planned = {
  ...{ auid: 'again', Link: 'https://a.example', socialNetworks: { LinkedIn: true } },
  ...{ postTime: '2031-03-05T09:30:00.000Z', shareAgain: true, artReShareId: 1 },
}

// The last column is how often the share tools are to open.
test.each([
  ['that a link has led to opens', {}, 1],
  ['that the user has just saved is only shown', { isJustSaved: true }, 0],
])('a planned share %s, also one that was made by sharing again', async (_, params, openings) => {
  routerWith('main.shares.schedule')
  await go('main.shares.schedule', params)
  const outcome = await addShare(planned)
  const open = vi.spyOn(openers, 'openShareTools').mockImplementation(() => undefined)
  // If saving failed, the empty id would lead to no share, and the first case would fail on its
  // count.
  root.artReShareId = outcome.kind === 'saved' ? outcome.share.sURL! : ''
  await ScheduledCtrl().init()
  expect([open.mock.calls.length, root.artReShareId]).toEqual([openings, ''])
  open.mockRestore()
})

test('the history has pages; when the shares of other days can’t be loaded, the days stay as they were', async () => {
  const VM = reactive(HistoryCtrl())
  await VM.init()
  expect([VM.shown.length, VM.hasPages, VM.isFirst, VM.isLast]).toEqual([30, true, true, false])
  const [before, first] = [VM.days, VM.shown[0]]

  disconnect(path => path === '/getSharesByDate')
  // Not awaited yet, as it goes on only after the picker is closed.
  const picking = VM.openDatePicker('start')
  const picker = await vi.waitUntil(() => modals[0], 10_000)
  picker.close('2026-12-20')
  await picking
  expect([VM.days, VM.shown[0]]).toEqual([before, first])
})

test('after a first day in the archive, the user has to choose the last day there as well', async () => {
  const VM = reactive(HistoryCtrl())
  await VM.init()
  const year = new Date().getUTCFullYear() - 3
  const picking = VM.openDatePicker('start')
  const first = await vi.waitUntil(() => modals[0], 10_000)
  first.close(`${year}-10-01`)
  const warning = await vi.waitUntil(() => popups[0], 10_000)
  // Nothing is being loaded while only the first of the two days is chosen.
  expect(VM.list.phase).toBe('ready')
  warning.close()
  // The first picker may still be in the list, so the second is found by being another one.
  const last = await vi.waitUntil(() => modals.find(modal => modal !== first), 10_000)
  last.close(`${year}-12-31`)
  await picking
  expect([VM.days, VM.shown.length > 0]).toEqual([[`${year}-10-01`, `${year}-12-31`], true])
})

test('the history ends today in the user’s time zone, also when it has been open since yesterday', async () => {
  // Only the date is faked; timeouts go on as usual.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-06-10T12:00Z') })
  user.settings.profile!.timezone = 'Pacific/Kiritimati'
  // A picker left by an earlier test would otherwise be taken for this one's.
  modals.length = 0
  const { days, openDatePicker } = HistoryCtrl()
  // Kiritimati is 14 hours ahead of UTC, so noon UTC on 10 June is 2:00 on 11 June there.
  expect(days.value).toEqual(['2026-05-11', '2026-06-11'])

  // Stands for the user leaving the page and coming back a day later, which moves both days on.
  window.dispatchEvent(new Event('blur'))
  vi.setSystemTime('2026-06-11T12:00Z')
  window.dispatchEvent(new Event('focus'))
  await vi.waitFor(() => expect(days.value).toEqual(['2026-05-12', '2026-06-12']))
  void openDatePicker('end')
  // The real clock may return here, because `openDatePicker` works out the last day before it
  // first waits.
  vi.useRealTimers()
  const picker = await vi.waitUntil(() => modals[0], 10_000)
  expect(picker.props).toMatchObject({ maxDate: '2026-06-12' })
  picker.close()
})
