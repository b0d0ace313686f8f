import { computed } from 'vue'
import { getLeads2, setUpLeads } from '@/prospects/LeadsService'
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
  /** Shows a button that leads on to the leads, since those need places. */
  const firstTime = !user.settings.locations
  const isFull = computed(() => locations.value.length >= MOST_LOCATIONS)

  const without = (place: string, list: FoundLocation[] = []) => list.filter(({ _id }) => locationText(_id) !== place)

  const onItemSelectedLocProspect = ({ _id }: FoundLocation) =>
    updateSettings('addLocation', record => {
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
    const leads = await whileLoading(async () => {
      await setUpLeads()
      return getLeads2(true)
    })
    if (leads) await goInstead(leads.length ? 'main.prospects.leads' : 'main.prospects.prospects')
  }

  return { locations, firstTime, isFull, onItemSelectedLocProspect, deleteLocProspect, doneLocProspect }
}
