/*
 * Edits the places in the user's settings and leads on to the prospects. Adding and removing both
 * rewrite the list through updateSettings, and the computed values follow the record. Two places
 * count as the same when their texts are equal.
 */
import { computed, ref, watch } from 'vue'
import { setUpLeads } from '@/prospects/LeadsService'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { goInstead } from '@/session/navigation'
import type { FoundLocation } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'
import { locationText } from '@/ui/fields/locations'

const MOST_LOCATIONS = 3

/** The places where the user looks for prospects. */
export function LocationsCtrl() {
  const locations = computed(() => user.settings.locations ?? [])
  /** Shows a button that has the server look for leads near the first places, and opens them. */
  const firstTime = ref(false)
  // The flag is only ever turned on here, so it outlasts the adding of a first place. The
  // immediate run catches a list that is empty from the start.
  watch(locations, ({ length }) => (firstTime.value ||= !length), { immediate: true })
  const isFull = computed(() => locations.value.length >= MOST_LOCATIONS)

  const without = (place: string, list: FoundLocation[] = []) => list.filter(({ _id }) => locationText(_id) !== place)

  const onItemSelectedLocProspect = ({ _id }: FoundLocation) =>
    updateSettings('addLocation', record => {
      // Taking the place out first keeps it from being listed twice: OR added to [OR, ME] gives
      // [ME, OR].
      record.locations = [...without(locationText(_id), record.locations), { _id }]
    })

  async function deleteLocProspect({ _id }: FoundLocation) {
    const { mustAddLocation, no, rusure, yes } = langDoc.controller
    const isLast = locations.value.length === 1
    if (isLast && !(await confirmAlert(rusure, mustAddLocation, noOrYes(no, yes)))) return
    await updateSettings('deleteLocation', record => {
      record.locations = without(locationText(_id), record.locations)
    })
  }

  async function doneLocProspect() {
    // Only undefined keeps the user here; any other answer opens the prospects.
    if ((await whileLoading(setUpLeads)) !== undefined) await goInstead('main.prospects.prospects')
  }

  return { locations, firstTime, isFull, onItemSelectedLocProspect, deleteLocProspect, doneLocProspect }
}
