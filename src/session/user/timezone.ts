import { notTwice } from '@/platform/notTwice'
import { local } from '@/platform/storage'
import { showAlert } from '../alerts'
import { get } from '../http'
import { allTexts, langDoc } from '../LangService'
import { root } from '../root'
import type { UserSettings } from '../types/UserSettings'
import { currentlyDelegating } from './acting'
import { getUUID } from './record'
import { allSaved, applyServerChange, postChange, saveInTurn, updateSettings } from './save'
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

const zoneIn = ({ profile }: UserSettings): ZoneAnswer => ({
  timezone: profile?.timezone ?? null,
  offset: profile?.timezoneOffset ?? null,
  DSTOffset: profile?.timezoneDSTOffset ?? null,
})

/** Sets the time zone for scheduled shares and e-mails. The server finds missing offsets. Answers whether it worked. */
export function updateTimezone(
  timezone: string | null,
  timezoneOffset: number | null = null,
  timezoneDSTOffset: number | null = null,
): Promise<boolean> {
  return saveInTurn(async () => {
    const wish = { timezone, timezoneOffset, timezoneDSTOffset }
    const find = (record: UserSettings) => {
      const zone = zoneIn(record)
      return (timezone ? zone.timezone === timezone : !!zone.timezone) && zone
    }
    const answer = await postChange<ZoneAnswer | null>('/updateTimezone', wish, find)
    if (answer?.timezone == null || answer.offset == null || answer.DSTOffset == null) {
      if (answer !== undefined) root.errorObj = { allowClose: true }
      return false
    }
    local.remove(switchedOff)
    const zone = { timezone: answer.timezone, timezoneOffset: answer.offset, timezoneDSTOffset: answer.DSTOffset }
    applyServerChange(({ profile }) => profile && Object.assign(profile, zone))
    return true
  })
}

export const deviceTimezone = (): string | undefined => Intl.DateTimeFormat().resolvedOptions().timeZone

/** Storage key of the user who has switched the time zone off: it isn't set up again on this device. */
const switchedOff = 'timezoneSwitchedOff'

export function removeTimezone() {
  local.set(switchedOff, getUUID())
  return saveInTurn(() => postChange('/removeTimezone', undefined, record => !zoneIn(record).timezone && {}))
}

export const getTimezones = (lang: string) => get<Timezone[]>('/getTimezones', { lang })

const noAnswer = () => new Promise<null>(resolve => setTimeout(resolve, 15_000, null))
const setUp = notTwice(() => Promise.race([initialise(), noAnswer()]))

/** The user's time zone. Without one, the device's is set up. */
export function ensureTimezoneInitialized(): Promise<string | null> {
  const known = user.settings.profile?.timezone
  return known ? Promise.resolve(known) : setUp()
}

async function initialise(): Promise<string | null> {
  if (!user.settings.profile || currentlyDelegating() || local.get(switchedOff) === getUUID()) return null
  const zone = deviceTimezone()
  if (zone) await setUpZone(zone)
  else {
    await allTexts()
    const { timezoneSetFailedTitle, timezoneSetFailedText, timezonePopupConfirm } = langDoc.advFeatures
    void showAlert(timezoneSetFailedText, timezonePopupConfirm, timezoneSetFailedTitle)
  }
  return user.settings.profile?.timezone ?? null
}

/** If it fails, the user has been told, and the next start tries again. */
async function setUpZone(zone: string) {
  // An earlier start may have been interrupted between these two requests.
  const isAllowed =
    user.settings.allowTimezone || (await updateSettings('allowTimezone', record => (record.allowTimezone = true)))
  if (!isAllowed) return
  // The user may have decided otherwise by now.
  await allSaved()
  const { allowTimezone, profile } = user.settings
  if (allowTimezone && !profile?.timezone) await updateTimezone(zone)
}
