import { computed } from 'vue'
import { goInstead } from '@/session/navigation'
import { get, leadWith } from '../LeadsService'

/**
 * The lead with the id `lid`, or else at the place `leadPos` of the last list. It stays the same lead when another list is
 * made. When there is none, the list of leads opens.
 */
export function useLead(leadPos: string | number, lid?: string | null) {
  const opened = lid ? leadWith(lid) : get(leadPos)
  if (!opened) void goInstead('main.prospects.leads')
  return computed(() => (opened && leadWith(opened.id)) ?? opened)
}
