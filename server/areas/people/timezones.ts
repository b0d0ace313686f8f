/*
 * Keeps a time zone and a place for each account and answers the app's requests about both. An
 * update checks the body, settles on one zone name, works out that zone's two offsets for the
 * current year and writes all three to the account's profile. The offsets come from one function
 * that reads a zone's wall clock through Intl and counts minutes ahead of UTC, while a device
 * sends minutes behind UTC. The place lives apart from the profile, in a value of its own per
 * account.
 */
import * as is from '../../is'
import { bodyOf } from '../../request'
import { MINUTE } from '../../sample/dates'
import { area, perAccount, settingsOf, type Call } from '../../world'

/** The user's time zone and place. */
export const timezones = area()

interface ZoneWish {
  timezone?: string | null
  /** The device's minutes behind UTC in summer and in winter, when the user named no zone. */
  timezoneOffset?: number | null
  timezoneDSTOffset?: number | null
}

/**
 * Both days lie in 2014, so a device's offsets are matched against the clock rules of that year.
 */
const summerDay = new Date('2014-06-22')
const winterDay = new Date('2014-01-01')

/**
 * The first zone in the runtime's list with both offsets wins, so the clock fits but the city may
 * be another. Offsets of -120 and -60 find a zone that was 120 minutes ahead in June and 60 in
 * January. A missing or null offset equals no number, so it finds nothing.
 */
const zoneBehind = ({ timezoneOffset, timezoneDSTOffset }: ZoneWish) =>
  Intl.supportedValuesOf('timeZone').find(
    zone => -offsetOf(zone, summerDay) === timezoneOffset && -offsetOf(zone, winterDay) === timezoneDSTOffset,
  )

/**
 * Intl throws a RangeError for a zone that it does not know, and the catch turns that into a plain
 * no.
 */
function isZone(value: unknown): value is string {
  try {
    return is.text(value) && !!new Intl.DateTimeFormat('en', { timeZone: value })
  } catch {
    return false
  }
}

timezones.post('/updateTimezone', async c => {
  const wish = await bodyOf(c, {
    timezone: is.optional(is.nullable(isZone)),
    timezoneOffset: is.optional(is.nullable(is.number)),
    timezoneDSTOffset: is.optional(is.nullable(is.number)),
  })
  // A named zone goes before one found by offsets. Null counts as not named.
  const zone = wish.timezone ?? zoneBehind(wish) ?? 'Etc/UTC'
  const year = new Date().getFullYear()
  // January and July cover both hemispheres once the smaller offset counts as standard time.
  // Sydney has 660 in January and 600 in July, which gives an offset of 600 and a DSTOffset of
  // 660.
  const [winter, summer] = [0, 6].map(month => offsetOf(zone, new Date(year, month, 1)))
  const answer = { timezone: zone, offset: Math.min(winter!, summer!), DSTOffset: Math.max(winter!, summer!) }
  const profile = settingsOf(c).profile
  if (profile)
    Object.assign(profile, { timezone: zone, timezoneOffset: answer.offset, timezoneDSTOffset: answer.DSTOffset })
  return c.json(answer)
})

timezones.post('/removeTimezone', c => {
  // Without a profile the nulls go into a throwaway object and nothing changes.
  Object.assign(settingsOf(c).profile ?? {}, { timezone: null, timezoneOffset: null, timezoneDSTOffset: null })
  return c.json({})
})

timezones.get('/getTimezones', c => {
  const now = new Date()
  // The set keeps UTC from appearing twice where the runtime lists it as well.
  const names = new Set(['UTC', ...Intl.supportedValuesOf('timeZone')])
  const zones = [...names].map(value => ({ value, offset: offsetOf(value, now) }))
  zones.sort((a, b) => a.offset - b.offset || a.value.localeCompare(b.value))
  return c.json(
    zones.map(({ value, offset }) => ({
      value,
      name: `(GMT ${written(offset)}) ${value.split('/').at(-1)!.replaceAll('_', ' ')}`,
    })),
  )
})

/** Minutes ahead of UTC. */
function offsetOf(timeZone: string, date: Date) {
  // The Swedish format is nearly ISO, as in "2014-06-22 02:00:00". Read as if it were UTC, it
  // differs from the real moment by the offset: midnight UTC reads 02:00 in Paris, so 120.
  // Rounding removes the milliseconds that the format drops.
  const wall = new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' }).format(date)
  return Math.round((Date.parse(`${wall.replace(' ', 'T')}Z`) - date.getTime()) / MINUTE)
}

/**
 * The sign is set apart first, because rounding down a negative number would give the wrong hour:
 * -210 becomes -03:30, and 330 becomes +05:30.
 */
function written(offset: number) {
  const minutes = Math.abs(offset)
  const pad = (part: number) => String(Math.floor(part)).padStart(2, '0')
  return `${offset < 0 ? '-' : '+'}${pad(minutes / 60)}:${pad(minutes % 60)}`
}

/**
 * The wrapping object lets the handlers replace the place while the account keeps the same holder.
 */
const place = perAccount(() => ({ at: null as unknown }))
const answerPlace = (c: Call) => c.json(place(c).at)

timezones.get('/getUserLocation', answerPlace)
timezones.post('/updateUserLocation', async c => {
  place(c).at = (await bodyOf(c, { locObj: is.nullable(is.table) })).locObj
  return answerPlace(c)
})
timezones.get('/disableUserLocation', c => {
  place(c).at = null
  return c.json({})
})
