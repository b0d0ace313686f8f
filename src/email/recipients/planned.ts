import { shallowRef, watch } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { useAway } from '@/ui/onShown'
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

/** How many e-mails of a list are looked up at a time: browsers send few requests at once, and the user may go on. */
const AT_ONCE = 3
const lookUps = Array.from({ length: AT_ONCE }, () => inTurn(async (lookUp: () => unknown) => lookUp()))
let lookedUp = 0

/** Whether nobody will get a planned e-mail: its recipients may have been deleted or switched off since. */
export function useReachesNobody(planned: () => Planned) {
  const answer = shallowRef(false)
  watch(
    [planned, useAway()] as const,
    ([now, isAway], _, onCleanup) => {
      let isWanted = !isAway
      onCleanup(() => (isWanted = false))
      void lookUps[lookedUp++ % AT_ONCE]!(async () => {
        const isNobody = isWanted && !!(now.scheduleid || now.subscriptionid) && (await isForNobody(now))
        if (isWanted) answer.value = isNobody
      })
    },
    { immediate: true },
  )
  return answer
}
