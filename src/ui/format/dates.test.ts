/*
 * Checks the reading and writing of dates and the texts for their age. The tests of cards and days
 * run in several time zones, because a day read in the wrong zone shifts by one only on one side
 * of UTC. The zone, the clock, the settings and the language are global, so they are put back
 * after each test. Formats stay cached between tests, but their key holds the device's offset,
 * which differs between the zones used here.
 */
import { afterEach, beforeAll, describe, expect, test, vi } from 'vitest'
import { setInitLang, setLang } from '@/session/LangService'
import { user } from '@/session/UserData'
import { dateAgo, showDate } from './age'
import {
  frenchDate,
  frenchDay,
  jsonDate,
  localDate,
  localTime,
  roundTimeQuarterHour,
  secondsTommss,
  timezoneLabel,
} from './dates'

const zones = ['America/Toronto', 'UTC', 'Europe/Paris', 'Pacific/Auckland']

beforeAll(setInitLang)

// The promise is returned so that the next test waits until the language is English again.
afterEach(() => {
  vi.unstubAllEnvs()
  vi.useRealTimers()
  user.settings = {}
  return setLang('en')
})

describe.each(zones)('in %s', zone => {
  const at = (local: string) => {
    // The zone must be set before `new Date(local)`, which reads the text as local time. Only
    // `Date` is faked, so timers keep running.
    vi.stubEnv('TZ', zone)
    vi.useFakeTimers({ now: new Date(local), toFake: ['Date'] })
  }

  // The same day at 18:00 is in the future but still "just now", while the next midnight gives no
  // text. 26 May is 20 days back, and 20 / 7 is rounded down to 2 weeks.
  test.each([
    ['2026-06-15T12:00', '2026-06-15T11:59:30', 'just now', 'Maintenant'],
    ['2026-06-15T12:00', '2026-06-15T18:00', 'just now', 'Maintenant'],
    ['2026-06-15T12:00', '2026-06-15T11:58:30', '1 minute ago', 'Il y a 1 minute'],
    ['2026-06-15T12:00', '2026-06-15T11:55', '5 minutes ago', 'Il y a 5 minutes'],
    ['2026-06-15T12:00', '2026-06-15T10:30', '1 hour ago', 'Il y a 1 heure'],
    ['2026-06-15T12:00', '2026-06-15T00:00', '12 hours ago', 'Il y a 12 Heures'],
    ['2026-06-15T12:00', '2026-06-14T23:59', 'yesterday', 'Hier'],
    ['2026-06-15T12:00', '2026-06-09', '6 days ago', 'Il y a 6 Jours'],
    ['2026-06-15T12:00', '2026-06-08', '1 week ago', 'Il y a 1 semaine'],
    ['2026-06-15T12:00', '2026-05-26', '2 weeks ago', 'Il y a 2 semaines'],
    ['2026-06-15T12:00', '2026-06-16T00:00', '', ''],
    ['2026-06-15T12:00', 'soon', '', ''],
    // Around the changes to and from summer time, in America and Europe.
    ['2026-11-02T08:00', '2026-11-01T07:00', 'yesterday', 'Hier'],
    ['2026-10-26T08:00', '2026-10-25T07:00', 'yesterday', 'Hier'],
    ['2026-03-08T12:00', '2026-03-09T00:00', '', ''],
    ['2026-03-29T12:00', '2026-03-30T00:00', '', ''],
  ])('at %s a card of %s says "%s"', async (now, date, english, french) => {
    at(now)
    expect(showDate(date)).toBe(english)
    await setLang('fr')
    expect(showDate(date)).toBe(french)
  })

  test('a day stays the same day, and a moment shows its local day, in both languages', () => {
    at('2026-01-05T12:00')
    const french = { day: 'numeric', month: 'short', year: 'numeric' } as const
    expect(jsonDate('2026-01-05', 'EEE dd MMM yyyy')).toBe('Mon 05 Jan 2026')
    // This is midnight in UTC, which in Toronto is still the evening of 4 January. `frenchDate`
    // writes it in UTC and so keeps the 5th.
    expect(frenchDate(new Date('2026-01-05'), french)).toBe('5 janv. 2026')
    // The first and the last minute of a local day: with a wrong zone, one of them would fall on a
    // neighbouring day.
    for (const moment of ['2026-01-05T00:00', '2026-01-05T23:59']) {
      expect(jsonDate(moment)).toBe('Jan 5, 2026')
      expect(localDate(moment, 'en')).toBe('Jan 5')
      expect(localDate(moment, 'fr')).toBe('5 janv.')
      expect(frenchDay(moment)).toBe('5 janv. 2026')
    }
  })
})

test('the original card shows the whole date, in the order of the language', async () => {
  // Moment 0 is 1 January only at UTC or east of it; in Toronto it is still 31 December 1969.
  vi.stubEnv('TZ', 'UTC')
  user.settings = { disObj: { origCard: true } }
  expect(showDate('/Date(0)/')).toBe('Jan 1, 1970')
  await setLang('fr')
  expect(showDate('/Date(0)/')).toBe('1er janv. 1970')
})

// The Canadian names are tried first, and "CET" comes from a later region. For Tokyo no region has
// a name of letters only, so the first label stays.
test.each([
  ['America/Toronto', 'EST', 'EDT'],
  ['Europe/Paris', 'CET', 'CEST'],
  ['Asia/Tokyo', 'GMT+9', 'GMT+9'],
  ['UTC', 'UTC', 'UTC'],
])('%s is called %s in winter and %s in summer', (zone, winter, summer) => {
  vi.stubEnv('TZ', zone)
  expect(['2026-01-05T12:00', '2026-07-05T12:00'].map(time => timezoneLabel(new Date(time)))).toEqual([winter, summer])
})

test('times', () => {
  const time = (text: string) => new Date(`2026-01-05T${text}`)
  expect(jsonDate(time('15:05'), 'HH:mm h:mma')).toBe('15:05 3:05PM')
  expect(jsonDate(time('00:05'), 'h:mma')).toBe('12:05AM')
  // `jsonDate` takes 0 as no date, although "/Date(0)/" is a valid one.
  expect(jsonDate(0)).toBe('')
  expect([localTime(time('00:05'), 'en'), localTime(time('15:05'), 'en')]).toEqual(['12:05am', '3:05pm'])
  expect([localTime(time('00:05'), 'fr'), localTime(time('15:05'), 'fr')]).toEqual(['00:05', '15:05'])
  // Fractions are cut off and whole hours dropped: 3725 seconds are 62 minutes and 5 seconds,
  // shown as 02:05.
  expect([0, 59, 125.9, 3600, 3725].map(secondsTommss)).toEqual(['00:00', '00:59', '02:05', '00:00', '02:05'])
  // The rounding changes the date it gets, so each text makes a new one. 10:50 goes up to 11:00
  // and then to 11:15; 10:00 is already a quarter and gets only the extra one.
  const rounded = ['10:07', '10:00', '10:50', '23:50'].map(text =>
    jsonDate(roundTimeQuarterHour(time(text)), 'd HH:mm'),
  )
  expect(rounded).toEqual(['5 10:30', '5 10:15', '5 11:15', '6 00:15'])
})

test('the age of a lead has one unit', () => {
  const minute = 60_000
  const day = 24 * 60 * minute
  // The time that passes before `dateAgo` reads the clock only adds to an age, so exactly 180
  // minutes can't drop to 2 hours.
  const ages = [5000, 30_000, 1.5 * minute, 180 * minute, 45 * day, 400 * day]
  expect(ages.map(age => dateAgo(Date.now() - age))).toEqual([
    'just now',
    'a moment ago',
    '1 minute ago',
    '3 hours ago',
    '1 month ago',
    '1 year ago',
  ])
})
