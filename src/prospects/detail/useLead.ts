import { computed } from 'vue'
import { goInstead } from '@/session/navigation'
import { get, leads } from '../LeadsService'

/**
 * The lead that a screen was opened for, by its place in the last list: whatever lists are made afterwards, it stays the
 * same one. A place that names none, as after a new start, leads to the list.
 */
export function useLead(leadPos: string | number) {
  const opened = get(leadPos)
  if (!opened) void goInstead('main.prospects.leads')
  return computed(() => leads.value?.find(({ id }) => id === opened?.id) ?? opened)
}
