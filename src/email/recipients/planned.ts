import { shallowRef, watch } from 'vue'
import { getScheduled, getSubscription, type RecipientIds } from '../ECommunicationData'
import type { EmailMessage } from '../records'
import { loadRecipients, reachesNobody } from './useRecipients'

/** A scheduled e-mail, or a series with a subscription. */
type Planned = Pick<EmailMessage, 'scheduleid' | 'subscriptionid' | 'subscribableid'>

/** Answers who gets a planned e-mail. Nothing: that can't be loaded. */
export async function plannedRecipients({ scheduleid, subscribableid }: Planned): Promise<RecipientIds | undefined> {
  if (scheduleid) return (await getScheduled(scheduleid))?.schedule
  return (await getSubscription(subscribableid))?.subscription
}

async function isForNobody(planned: Planned): Promise<boolean> {
  const ids = await plannedRecipients(planned)
  const recipients = ids && (await loadRecipients(ids))
  return !!recipients && reachesNobody(recipients)
}

/** Whether nobody will get a planned e-mail: its recipients may have been deleted or switched off since. */
export function useReachesNobody(planned: () => Planned) {
  const answer = shallowRef(false)
  watch(
    planned,
    async now => {
      const isNobody = !!(now.scheduleid || now.subscriptionid) && (await isForNobody(now))
      if (now === planned()) answer.value = isNobody
    },
    { immediate: true },
  )
  return answer
}
