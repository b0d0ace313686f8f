import { local } from '@/platform/storage'
import { showAlert } from '../alerts'
import { get, post } from '../http'
import { allTexts, langDoc } from '../LangService'
import { currentlyDelegating } from './acting'
import { getUUID, updateSettings } from './record'
import { user } from './state'

interface ZoneAnswer {
  timezone: string | null
  offset: number | null
  DSTOffset: number | null
}

export interface Timezone {
  value: string
  name: string
}

/** Sets the zone in which shares and e-mails are scheduled; the server works out missing offsets. */
export async function updateTimezone(
  timezone: string | null,
  timezoneOffset: number | null = null,
  timezoneDSTOffset: number | null = null,
): Promise<ZoneAnswer | undefined> {
  const answer = await post<ZoneAnswer>('/updateTimezone', { timezone, timezoneOffset, timezoneDSTOffset })
  if (answer) local.remove(switchedOff)
  return answer
}

export const deviceTimezone = (): string | undefined => Intl.DateTimeFormat().resolvedOptions().timeZone

/** Whose deliberately switched-off time zone isn't set up again on this device. */
const switchedOff = 'timezoneSwitchedOff'

export function removeTimezone() {
  local.set(switchedOff, getUUID())
  return post('/removeTimezone')
}

/** As `updateTimezone`; the record in force takes the zone over. Says whether there is one now. */
export async function chooseTimezone(...wish: Parameters<typeof updateTimezone>): Promise<boolean> {
  const { timezone = null, offset = null, DSTOffset = null } = (await updateTimezone(...wish)) ?? {}
  const { profile } = user.settings
  if (!profile || timezone === null || offset === null || DSTOffset === null) return false
  Object.assign(profile, { timezone, timezoneOffset: offset, timezoneDSTOffset: DSTOffset })
  return true
}

export const getTimezones = (lang: string) => get<Timezone[]>('/getTimezones', { lang })

const noAnswer = () => new Promise<null>(resolve => setTimeout(resolve, 15_000, null))
let pending: Promise<string | null> | undefined

/** The person's time zone; the device's own is set up for somebody who has none yet. */
export function ensureTimezoneInitialized(): Promise<string | null> {
  const known = user.settings.profile?.timezone
  if (known) return Promise.resolve(known)
  pending ??= Promise.race([initialise(), noAnswer()]).finally(() => (pending = undefined))
  return pending
}

async function initialise(): Promise<string | null> {
  const record = user.settings
  if (record.allowTimezone || !record.profile || currentlyDelegating() || local.get(switchedOff) === getUUID())
    return null

  const zone = deviceTimezone()
  if (zone) {
    record.allowTimezone = true
    const saved = await updateSettings(record, 'allowTimezone')
    if (saved && (await chooseTimezone(zone))) return user.settings.profile?.timezone ?? null
  }
  await allTexts()
  const { timezoneSetFailedTitle, timezoneSetFailedText, timezonePopupConfirm } = langDoc.advFeatures
  void showAlert(timezoneSetFailedText, timezonePopupConfirm, timezoneSetFailedTitle)
  return null
}
