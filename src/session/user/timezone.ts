import { notTwice } from '@/platform/notTwice'
import { local } from '@/platform/storage'
import { showAlert } from '../alerts'
import { get } from '../http'
import { allTexts, langDoc } from '../LangService'
import { root } from '../root'
import { currentlyDelegating } from './acting'
import { getUUID } from './record'
import { afterOtherSaves, applyServerChange, postChange, updateSettings } from './save'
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

/** Sets the time zone for scheduled shares and e-mails. The server finds missing offsets. Answers whether it worked. */
export const updateTimezone = (
  timezone: string | null,
  timezoneOffset: number | null = null,
  timezoneDSTOffset: number | null = null,
): Promise<boolean> =>
  afterOtherSaves(async () => {
    const wish = { timezone, timezoneOffset, timezoneDSTOffset }
    const answer = await postChange<ZoneAnswer | null>('/updateTimezone', wish)
    if (answer?.timezone == null || answer.offset == null || answer.DSTOffset == null) {
      if (answer !== undefined) root.errorObj = { allowClose: true }
      return false
    }
    local.remove(switchedOff)
    const zone = { timezone: answer.timezone, timezoneOffset: answer.offset, timezoneDSTOffset: answer.DSTOffset }
    applyServerChange(({ profile }) => profile && Object.assign(profile, zone))
    return true
  })

export const deviceTimezone = (): string | undefined => Intl.DateTimeFormat().resolvedOptions().timeZone

/** Storage key of the user who has switched the time zone off: it isn't set up again on this device. */
const switchedOff = 'timezoneSwitchedOff'

export function removeTimezone() {
  local.set(switchedOff, getUUID())
  return afterOtherSaves(() => postChange('/removeTimezone'))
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
  const record = user.settings
  if (record.allowTimezone || !record.profile || currentlyDelegating() || local.get(switchedOff) === getUUID())
    return null

  const zone = deviceTimezone()
  if (zone) {
    const saved = await updateSettings('allowTimezone', record => (record.allowTimezone = true))
    if (saved && (await updateTimezone(zone))) return user.settings.profile?.timezone ?? null
  }
  await allTexts()
  const { timezoneSetFailedTitle, timezoneSetFailedText, timezonePopupConfirm } = langDoc.advFeatures
  void showAlert(timezoneSetFailedText, timezonePopupConfirm, timezoneSetFailedTitle)
  return null
}
