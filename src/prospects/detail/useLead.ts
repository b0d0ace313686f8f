import { computed } from 'vue'
import { goInstead } from '@/session/navigation'
import { get, leadWith } from '../LeadsService'

/**
 * The lead that a screen was opened for: `lid`, or what has its place in the last list. Whatever lists are made
 * afterwards, it stays the same one. An address that names none leads to the list.
 */
export function useLead(leadPos: string | number, lid?: string | null) {
  const opened = lid ? leadWith(lid) : get(leadPos)
  if (!opened) void goInstead('main.prospects.leads')
  return computed(() => (opened && leadWith(opened.id)) ?? opened)
}
