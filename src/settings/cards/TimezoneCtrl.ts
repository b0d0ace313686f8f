/*
 * Lets the user switch the time zone setting on or off and pick a zone by region and place. The
 * zone shown is the latest choice while its update is running, and otherwise the one in the
 * profile. Switching on loads the list of zones and, when none is set, takes one from the device;
 * switching off strips the zone from the record. The region merely narrows the menu and isn't
 * saved.
 */
import { computed, ref, watch } from 'vue'
import { showAlert } from '@/session/alerts'
import { currentLang, langDoc } from '@/session/LangService'
import type { LateNews } from '@/session/lateNews'
import {
  deviceTimezone,
  ensureTimezoneInitialized,
  getTimezones,
  removeTimezone,
  updateTimezone,
  type Timezone,
} from '@/session/user/timezone'
import { user, useSavedChoice } from '@/session/UserData'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { choicesOf, type MenuItem } from '@/ui/menus/MenuItem'

/** When the device can't name its zone, the server finds it by the offsets on these two days. */
const summer = new Date('2014-06-22T19:37:18.805Z')
const winter = new Date('2014-01-01T08:00:00.000Z')

/**
 * The part before the first slash: "America/Toronto" and "America/Indiana/Knox" both give
 * "America". A zone without a slash, such as "UTC", gives an empty string.
 */
const regionOf = (zone = '') => /^(.*?)\//.exec(zone)?.[1] ?? ''

/** "Toronto (GMT -05:00)" for "(GMT -05:00) Toronto". */
const placeFirst = ({ value, name }: Timezone) => ({ value, name: name.replace(/^(\(.*?\))\s*(.*)/, '$2 $1') })

/** The time zone in which shares are scheduled. */
export function TimezoneCtrl() {
  /** The latest choice, until the server has answered. */
  const asked = ref<string>()
  // The last step turns null into undefined, the one value for which regionOf has a default.
  const zone = computed(() => asked.value ?? user.settings.profile?.timezone ?? undefined)
  async function choose(value: string) {
    asked.value = value
    await updateTimezone(value)
    // After two quick choices, the answer to the first finds the second value in "asked" and
    // leaves it, so the menu doesn't jump back.
    if (asked.value === value) asked.value = undefined
  }
  const allowTimezone = useSavedChoice(
    'allowTimezone',
    record => !!record.allowTimezone,
    (record, allowed) => {
      record.allowTimezone = allowed
      if (allowed || !record.profile) return
      // The three zone fields are named only to leave them out of the copy; the rest of the
      // profile is kept.
      const { timezone, timezoneOffset, timezoneDSTOffset, ...others } = record.profile
      record.profile = others
    },
    { saved: (allowed, news) => (allowed ? explainAndTakeFromDevice(news) : removeTimezone()) },
  )

  function explainAndTakeFromDevice(news: LateNews) {
    const { timezonePopupText, timezonePopupConfirm, timezonePopupTitle } = langDoc.advFeatures
    news(() => showAlert(timezonePopupText, timezonePopupConfirm, timezonePopupTitle))
    if (zone.value) return
    const name = deviceTimezone()
    // The offsets are minutes behind UTC, so Toronto would send 240 for the day in June and 300
    // for the one in January.
    void (name ? updateTimezone(name) : updateTimezone(null, summer.getTimezoneOffset(), winter.getTimezoneOffset()))
  }

  // The first start may not have got that far.
  if (allowTimezone.value) void ensureTimezoneInitialized()

  const zones = useLoadedList(getTimezones)
  const fullTimezoneList = computed(() =>
    zones.entries.value.map(placeFirst).sort((a, b) => a.name.localeCompare(b.name)),
  )
  // Loads at the start if the setting is on, when it is switched on, and again for another
  // language.
  watch([allowTimezone, currentLang], ([allowed, lang]) => void (allowed && zones.load(lang)), { immediate: true })

  const chosenRegion = ref<string>()
  // A region picked by hand lasts until the zone changes; then the region follows the new zone.
  watch(zone, () => (chosenRegion.value = undefined))
  // The empty string means all regions and is kept here; only undefined falls back to the region
  // of the zone.
  const timezoneRegionName = computed(() => chosenRegion.value ?? regionOf(zone.value))
  const fullTimezoneRegionList = computed(() =>
    [...new Set(fullTimezoneList.value.map(({ value }) => regionOf(value)))].filter(Boolean).sort(),
  )
  function regionChoices() {
    const regions = fullTimezoneRegionList.value.map(region => ({ value: region, text: region }))
    const all = { value: '', text: langDoc.sharedTerms.all }
    return choicesOf([all, ...regions], timezoneRegionName.value, region => (chosenRegion.value = region))
  }

  const current = computed(() => fullTimezoneList.value.find(({ value }) => value === zone.value))
  // While the list isn't loaded, or when it lacks the zone, the bare zone value is shown.
  const timezoneName = computed(() => current.value?.name ?? zone.value ?? '')

  /** The user's zone first, then the others of the region. A search finds all. */
  const timezoneChoices = (): MenuItem[] => {
    const region = timezoneRegionName.value
    const others = fullTimezoneList.value.filter(entry => entry !== current.value)
    // With the region "Europe", "Asia/Tokyo" is marked onlyFound and "Europe/Paris" isn't. The
    // user's own zone is never marked, nor is any zone when all regions are chosen.
    const item = ({ value, name }: Timezone) => ({
      text: name,
      checked: value === zone.value,
      onlyFound: !!region && value !== zone.value && regionOf(value) !== region,
      act: () => choose(value),
    })
    return [...(current.value ? [{ ...item(current.value), apart: true }] : []), ...others.map(item)]
  }

  return {
    allowTimezone,
    zones,
    timezoneRegionName,
    regionChoices,
    timezoneName,
    timezoneChoices,
  }
}
