import { computed } from 'vue'
import { goInstead } from '@/session/navigation'
import { leadWith } from '../LeadsService'

/** The lead with the id `lid`. Without one, the list of leads opens. */
export function useLead(lid: string) {
  const opened = leadWith(lid)
  if (!opened) void goInstead('main.prospects.leads')
  return computed(() => leadWith(lid) ?? opened)
}
