/*
 * Checks how dates of e-mails are written and when a series has a next delivery. The clock stands
 * at noon UTC on 1 June 2027, since the year in a text and the question whether a date has passed
 * both depend on the present. Time zone and language come from settings that each test of a text
 * puts in place first.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { user } from '@/session/UserData'
import { momentOf, scheduledDayText, slotOf } from '@/ui/format/schedule'
import { formatDayTimeStr, formatWindow, nextDelivery } from './messages'

afterEach(() => vi.useRealTimers())

// Each moment is given in UTC and expected in Toronto's time. 04:45Z on 1 January 2028 is 23:45 on
// 31 December 2027 there, so no year appears; a quarter of an hour later the year is 2028 and
// does.
test.each([
  // The nights in which the clocks change.
  ['2027-03-14T04:30:00Z', '2027-03-13', 'Mar 13 11:30pm EST', 'sam. 13 mars à 23:30 HNE'],
  ['2027-03-15T03:30:00Z', '2027-03-14', 'Mar 14 11:30pm EDT', 'dim. 14 mars à 23:30 HAE'],
  ['2027-11-07T07:30:00Z', '2027-11-07', 'Nov 07 2:30am EST', 'dim. 7 nov. à 02:30 HNE'],
  ['2028-01-01T04:45:00Z', '2027-12-31', 'Dec 31 11:45pm EST', 'ven. 31 déc. à 23:45 HNE'],
  ['2028-01-01T05:00:00Z', '2028-01-01', 'Jan 01 2028 12:00am EST', 'sam. 1er janv. 2028 à 00:00 HNE'],
])('%s is the same day and time in the picker, in the calendar and on the cards', async (iso, day, english, french) => {
  // Only Date is faked. Real timers go on running, so the loading of the texts below can't hang on
  // one.
  vi.useFakeTimers({ now: new Date('2027-06-01T12:00:00Z'), toFake: ['Date'] })
  vi.stubGlobal('navigator', { ...navigator, language: 'en-CA' })
  const moment = new Date(iso)
  const written = []
  for (const lang of ['en', 'fr']) {
    // The language has to be set before the texts load, and both before the date is written.
    user.settings = { disObj: { lang }, profile: { timezone: 'America/Toronto' } } as never
    await setInitLang()
    await allTexts()
    written.push(formatDayTimeStr(iso))
  }
  expect(written).toEqual([english, french])
  expect(scheduledDayText(moment)).toBe(day)
  // There and back: the picker's slot has to lead to the very same moment, also around a change of
  // the clocks.
  expect(momentOf(slotOf(moment))).toEqual(moment)
})

// One date outside 2027 is enough to give both a year, whether it is the first or the last.
test.each([
  ['2027-02-01T15:00:00Z', '2027-03-01T15:00:00Z', 'Feb 01 10:00am EST - Mar 01 10:00am EST'],
  ['2026-11-02T15:00:00Z', '2027-10-28T14:00:00Z', 'Nov 02 2026 10:00am EST - Oct 28 2027 10:00am EDT'],
  ['2027-02-01T15:00:00Z', '2028-02-01T15:00:00Z', 'Feb 01 2027 10:00am EST - Feb 01 2028 10:00am EST'],
])('in the period from %s to %s both dates have a year, or none has', async (from, until, text) => {
  vi.useFakeTimers({ now: new Date('2027-06-01T12:00:00Z'), toFake: ['Date'] })
  user.settings = { disObj: { lang: 'en' }, profile: { timezone: 'America/Toronto' } } as never
  await setInitLang()
  expect(formatWindow(from, until)).toBe(text)
})

test.each([
  ['its recipients get it', {}, '2027-06-08T12:00:00Z'],
  ['nobody gets it', { sizeOfContacts: 0 }, undefined],
  ['the user has no subscription', { subscriptionid: '' }, undefined],
  ['its date has passed', { scheduledDelivery: '2027-06-01T11:59:00Z' }, undefined],
  ['it has no date', { scheduledDelivery: '' }, undefined],
])('the next date of a series when %s', (_, change, next) => {
  vi.useFakeTimers({ now: new Date('2027-06-01T12:00:00Z'), toFake: ['Date'] })
  // This series has a next date; each case spoils at most one of its conditions.
  const series = {
    subscriptionid: '7',
    scheduledDelivery: '2027-06-08T12:00:00Z',
    sizeOfContacts: 1,
    sizeOfSegments: 0,
  }
  expect(nextDelivery({ ...series, ...change })).toBe(next)
})
