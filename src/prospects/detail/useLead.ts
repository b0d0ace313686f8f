import { computed } from 'vue'
import { onReturn } from '@/platform/onReturn'
import { goInstead } from '@/session/navigation'
import { getLeads2, leadWith } from '../LeadsService'

/** The lead with the id `lid`. Without one, the list of leads opens. */
export function useLead(lid: string) {
  const opened = leadWith(lid)
  if (!opened) void goInstead('main.prospects.leads')
  onReturn(() => getLeads2(false))
  return computed(() => leadWith(lid) ?? opened)
}
