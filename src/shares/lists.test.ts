/*
 * Loads the lists, the history and free moments from the test server and checks what the user gets
 * to see. The tests replace answers, cut the connection or change the account to show when a load
 * may touch the lists. Requests are counted to tell a shared or skipped load from a new one. Where
 * days matter, only the date is faked, so timers still run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Share } from '@/articles/types/Share'
import { noteChange } from '@/session/changes'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings, user } from '@/session/UserData'
import { slotOf } from '@/ui/format/schedule'
import { disconnect, replaceAnswer, reconnect, requests, signInAs } from '@server/testing'
import { getSchedule } from './freeSlot'
import { getHistory } from './history'
import { addShare } from './sending/addShare'
import { drafts, getShares, held, history, recommended, scheduled } from './lists'

beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await signInAs('owner')
  await loadSettings()
})
afterEach(() => vi.useRealTimers())

const times = (shares: Share[]) => shares.map(({ postTime }) => Date.parse(String(postTime)))
/**
 * Sorts a copy, since sort works in place and the list would otherwise be compared with itself.
 */
const upwards = (numbers: number[]) => [...numbers].sort((a, b) => a - b)

test('each list has its order; expired drafts are on none', async () => {
  expect(await getShares()).toBe(true)
  for (const list of [scheduled, recommended]) {
    // A list with one share would be in order whatever the sorting does.
    expect(list.value.length).toBeGreaterThan(1)
    expect(times(list.value)).toEqual(upwards(times(list.value)))
  }
  expect(times(history.value)).toEqual(upwards(times(history.value)).reverse())
  // The loaded drafts include the expired ones; only the list for the screen leaves them out.
  expect(held.draft.length).toBeGreaterThan(drafts.value.length)
  const [latest, before] = drafts.value
  expect(new Date(latest!.date!) > new Date(before!.date!)).toBe(true)
})

test('two loads at a time share one answer; a change during the load asks again', async () => {
  await Promise.all([getShares(), getShares()])
  const loads = () => requests.filter(request => request === 'GET /getShares').length
  expect(loads()).toBe(1)
  const loading = getShares()
  noteChange()
  await loading
  // One load from before, and two for this call: the change made the first answer out of date, so
  // it was asked for again.
  expect(loads()).toBe(3)
})

test('the lists stay when a load fails, and are emptied when the account changes', async () => {
  await getShares()
  const before = scheduled.value.length
  disconnect()
  expect([await getShares(), scheduled.value.length]).toEqual([false, before])
  reconnect()
  // The last answer is a record, but its shares are no array, so it is refused as well.
  for (const answer of ['', 'busy', '7', '{"shares":7}']) {
    replaceAnswer('/getShares', answer)
    expect([await getShares(), scheduled.value.length]).toEqual([false, before])
  }
  replaceAnswer('/getSharesByDate', 'busy')
  // False means that the load failed; undefined is kept for days that the user has to choose
  // again.
  expect(await getHistory('2026-01-01', '2026-02-01')).toBe(false)
  // Begun under the old account. Its answer arrives after the switch and must not fill the emptied
  // lists.
  const late = getShares()
  user.oid = 'u-somebody'
  expect(scheduled.value.length).toBe(0)
  expect([await late, scheduled.value.length]).toEqual([false, 0])
})

test('chosen days stay when the lists are loaded again; they can’t reach into the archive and out of it', async () => {
  vi.useFakeTimers({ now: Date.now(), toFake: ['Date'] })
  const year = new Date().getUTCFullYear() - 2
  // The first two days lie in the archive and the last two after it, so the range from the second
  // to the third crosses the border.
  const days = [`${year - 1}-01-01`, `${year - 1}-12-31`, `${year}-01-01`, `${year}-03-01`] as const
  expect(await getHistory(days[0], days[1])).toBe(true)
  const archived = history.value.length
  await getShares()
  // A load replaces the four lists but not chosenDays, which the history goes on showing.
  expect(history.value.length).toBe(archived)
  expect(await getHistory(days[2], days[3])).toBe(true)

  requests.length = 0
  expect(await getHistory(days[1], days[2])).toBeUndefined()
  // The range is refused before the server is asked, so there is a popup but no request.
  expect([requests, popups.map(({ body }) => body)]).toEqual([[], [expect.stringMatching(`after ${year}\\.$`)]])
})

test('a post from before a change of summer time is found under its own day', async () => {
  // In Berlin this is 00:30 on 24 October, still in summer time, which ends on the 25th.
  vi.useFakeTimers({ now: Date.parse('2026-10-23T22:30Z'), toFake: ['Date'] })
  await signInAs('consumer')
  const post = { auid: 'late', Link: 'https://a.example', socialNetworks: { LinkedIn: true }, postNow: true }
  const sent = await addShare(post)
  expect(sent.kind).toBe('saved')
  const isFound = async (...days: [string, string]) => {
    await getHistory(...days)
    return history.value.some(({ Link }) => Link === post.Link)
  }
  vi.setSystemTime(Date.parse('2026-11-02T12:00Z'))
  await signInAs('consumer')
  await loadSettings()
  user.settings.profile!.timezone = 'Europe/Berlin'
  // With the winter time of 1 November, the post would fall on 23 October at 23:30. The request
  // therefore starts a day earlier, and shares from before the chosen start are dropped
  // afterwards. The second range shows that the post isn't found under the 23rd.
  expect([await isFound('2026-10-24', '2026-11-01'), await isFound('2026-10-23', '2026-10-23')]).toEqual([true, false])
})

test('a new share gets the next free moment, or the moment when its article becomes active', async () => {
  user.settings.profile!.timezone = 'Pacific/Auckland'
  const slot = await getSchedule({ auid: '1' })
  // The slots are times of day in the user's own zone, here Auckland.
  expect(slotOf(new Date(String(slot.postTime))).time).toMatch(/^(09:30|12:15|16:45)$/)
  expect(Date.parse(String(slot.postTime))).toBe(Date.parse(String(slot.slot)))

  requests.length = 0
  const CreatedOn = '2031-03-05T08:30:00.000Z'
  expect(await getSchedule({ auid: '1', CreatedOn })).toEqual({ postTime: CreatedOn })
  // The moment comes from CreatedOn alone, as it is still ahead, so no slot is asked for.
  expect(requests).toEqual([])
  // A composed post doesn't wait for an article, so the same CreatedOn is ignored and the server
  // chooses.
  expect(await getSchedule({ auid: '1', CreatedOn, composed: true })).toMatchObject({ slot: expect.any(String) })
})
