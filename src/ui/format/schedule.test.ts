/*
 * Checks the change between a moment and the day and time that a user plans by, in the zone of the
 * settings. Most cases go both ways, so that a slot that is shown and sent back gives the same
 * moment. The device's zone is often set to another one, so that a function using it by mistake
 * fails. The hard cases lie around clock changes.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest'
import { setInitLang } from '@/session/LangService'
import { user } from '@/session/UserData'
import { changeMoment, minutesToUTC, momentOf, nextQuarter, scheduledDay, scheduledTime, slotOf } from './schedule'

beforeAll(setInitLang)
afterEach(() => vi.unstubAllEnvs())

const chosen = (timezone: string) => (user.settings = { profile: { timezone } as never })

test.each([
  ['America/Toronto', '05 January, 2026', '09:30', '2026-01-05T14:30', 300],
  ['America/Toronto', '05 July, 2026', '09:30', '2026-07-05T13:30', 240],
  ['Pacific/Auckland', '01 January, 2026', '00:00', '2025-12-31T11:00', -780],
  ['Asia/Kolkata', '29 February, 2028', '23:45', '2028-02-29T18:15', -330],
  // Before and after the clocks change.
  ['America/Toronto', '08 March, 2026', '01:45', '2026-03-08T06:45', 300],
  ['America/Toronto', '08 March, 2026', '03:00', '2026-03-08T07:00', 240],
  ['Europe/Paris', '25 October, 2026', '01:45', '2026-10-24T23:45', -120],
  ['Europe/Paris', '25 October, 2026', '03:00', '2026-10-25T02:00', -60],
  ['Nowhere/Land', '05 July, 2026', '09:30', '2026-07-05T07:30', -120],
])('in %s it is %s, %s at %s', (zone, date, time, utc, offset) => {
  // The unknown zone "Nowhere/Land" falls back to this one, hence its offset of -120.
  vi.stubEnv('TZ', 'Europe/Paris')
  chosen(zone)
  const moment = new Date(`${utc}Z`)
  expect(slotOf(moment)).toEqual({ date, time })
  expect(momentOf({ date, time })).toEqual(moment)
  expect(minutesToUTC(moment)).toBe(offset)
})

test('a time that the clocks skip is an hour later, and of a time that comes twice the first counts', () => {
  chosen('America/Toronto')
  // 02:30 doesn't exist that day. The offset of the day before, 5 hours, gives 07:30 UTC, shown as
  // 03:30; that of the day after gives 06:30 UTC, shown as 01:30. Neither shows 02:30, so the
  // first is kept.
  expect(momentOf({ date: '08 March, 2026', time: '02:30' })).toEqual(new Date('2026-03-08T07:30Z'))
  expect(momentOf({ date: '01 November, 2026', time: '01:30' })).toEqual(new Date('2026-11-01T05:30Z'))
  expect([{}, { date: '05 March, 2026' }, { date: 'soon', time: '09:30' }].map(momentOf)).toEqual(
    Array(3).fill(undefined),
  )
})

test.each([
  [{ day: '2026-03-08' }, '2026-03-08T13:30Z'],
  [{ time: { hours: 8, minutes: 5 } }, '2026-03-07T13:05Z'],
  [{ day: '2026-11-02', time: { hours: 0, minutes: 0 } }, '2026-11-02T05:00Z'],
])('another day keeps the time of day, also when the clocks change in between: %j', (change, moment) => {
  chosen('America/Toronto')
  // The start is 09:30 in Toronto. The next day at 09:30 is only 23 hours later, because the
  // clocks went forward in the night.
  expect(changeMoment(new Date('2026-03-07T14:30Z'), change)).toEqual(new Date(moment))
})

test('cards show the time in the zone of the settings', () => {
  vi.stubEnv('TZ', 'Europe/Paris')
  chosen('America/Toronto')
  // In Toronto this is still the evening of the 5th, in Paris already the 6th, so a wrong zone
  // shows in the day and in the time.
  const moment = '2026-01-06T02:05:00Z'
  expect([scheduledDay(moment), scheduledTime(moment)]).toEqual(['Jan 5', '9:05pm'])
})

// The next quarter is strictly later: at exactly 10:15 it is 10:30. From 23:50 it passes into the
// next day.
test.each([
  ['10:00', '10:15'],
  ['10:14:50', '10:15'],
  ['10:15', '10:30'],
  ['23:50', '00:00'],
])('after %s the next quarter is %s', (now, next) => {
  chosen('UTC')
  expect(slotOf(nextQuarter(Date.parse(`2026-01-31T${now}Z`))).time).toBe(next)
})
