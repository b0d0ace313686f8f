import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import { networkNames, type Network } from '@/articles/targets'
import type { CardItem } from '@/articles/types/CardItem'
import { user } from '@/session/UserData'
import { addShare, type SaveOutcome } from '@/shares/ShareArticleService'
import { openShareMultiError } from '@/ui/dialogs/notices'
import type { Editing } from '../editing'
import { failuresOf } from './failures'

/** Whether a target belongs to a network of the comments; the organisation's own pages are all "WebShare". */
const isOf = (network: string, target: string) =>
  network === 'WebShare' ? !!user.settings.socialNetworks?.extraNetworks?.[target] : target.startsWith(network)

/** The share as one for each network that it goes to, with that network's own words. */
function copiesOf(share: CardItem) {
  const { networkSuggestedComments = {}, socialNetworks = {} } = share
  const chosen = Object.keys(socialNetworks).filter(target => socialNetworks[target])
  return Object.entries(networkSuggestedComments)
    .map(([network, comment]) => ({ network, comment, targets: chosen.filter(target => isOf(network, target)) }))
    .filter(({ targets }) => targets.length)
    .map(({ comment, network, targets }) => {
      const { date, draft, postNow, postTime, time } = share
      const copy: CardItem = {
        ...cleanArticleObj(share),
        ...{ date, draft, postNow, postTime, time, slot: false, networkSuggested: true },
        // The same each time that it is tried: what has arrived isn't made again.
        auid: `${share.auid}-${network}`,
        comment,
        socialNetworks: Object.fromEntries(targets.map(target => [target, true])),
      }
      return { name: networkNames[network as Network] ?? network, copy }
    })
}

/**
 * Makes one share for each network. The card stands for all of them; each is changed on the schedule. While some couldn't
 * be made, nothing comes back, and another press is for those.
 */
export async function sharePerNetwork(share: CardItem, editing: Editing): Promise<SaveOutcome | undefined> {
  const { card } = editing
  const shares = await Promise.all(
    copiesOf(share).map(async ({ copy, name }) => ({ copy, name, outcome: await addShare(copy) })),
  )
  const failures = failuresOf(shares)
  if (failures) openShareMultiError(failures)

  const made = shares.flatMap(({ outcome }) => (outcome.kind === 'saved' ? outcome.share : []))
  if (!made.length) return undefined
  const { date, draft, postTime, time } = made[0]!
  Object.assign(card, { date, draft, postTime, time, shared: true, networkSuggestedCompleted: true })

  const left = shares.filter(({ outcome }) => outcome.kind !== 'saved').map(({ copy }) => copy.socialNetworks)
  if (!left.length) return { kind: 'saved', share: card, errors: [] }
  editing.share.socialNetworks = Object.assign({}, ...left)
  return undefined
}
