import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import { networkNames, type Network } from '@/articles/targets'
import type { CardItem } from '@/articles/types/CardItem'
import { user } from '@/session/UserData'
import { addShare, type SaveOutcome } from '@/shares/ShareArticleService'
import { openShareMultiError } from '@/ui/dialogs/notices'
import type { Editing } from '../editing'
import { failuresOf } from './failures'

/** "WebShare" stands for all web-share pages. */
const belongsTo = (network: string, target: string) =>
  network === 'WebShare' ? !!user.settings.socialNetworks?.extraNetworks?.[target] : target.startsWith(network)

/** A copy of the share for each of its networks, with that network's comment. */
function copiesOf(share: CardItem) {
  const { networkSuggestedComments = {}, socialNetworks = {} } = share
  const chosen = Object.keys(socialNetworks).filter(target => socialNetworks[target])
  return Object.entries(networkSuggestedComments)
    .map(([network, comment]) => ({ network, comment, targets: chosen.filter(target => belongsTo(network, target)) }))
    .filter(({ targets }) => targets.length)
    .map(({ comment, network, targets }) => {
      const { date, draft, postNow, postTime, time } = share
      const copy: CardItem = {
        ...cleanArticleObj(share),
        ...{ date, draft, postNow, postTime, time, slot: false, networkSuggested: true },
        // `addShare` knows by this key what it has saved already.
        auid: `${share.auid}-${network}`,
        comment,
        socialNetworks: Object.fromEntries(targets.map(target => [target, true])),
      }
      return { name: networkNames[network as Network] ?? network, copy }
    })
}

/**
 * Makes one share for each network. The card shows that they are there; they are changed on the schedule. When some fail,
 * this returns nothing, and the next try is only for them.
 */
export async function sharePerNetwork(share: CardItem, editing: Editing): Promise<SaveOutcome | undefined> {
  const { card } = editing
  const shares = await Promise.all(
    copiesOf(share).map(async ({ copy, name }) => ({ copy, name, outcome: await addShare(copy) })),
  )
  const failures = failuresOf(shares)
  if (failures) openShareMultiError(failures)

  const saved = shares.flatMap(({ outcome }) => (outcome.kind === 'saved' ? outcome.share : []))
  if (!saved.length) return undefined
  const { date, draft, postTime, time } = saved[0]!
  Object.assign(card, { date, draft, postTime, time, shared: true, networkSuggestedCompleted: true })

  const failed = shares.filter(({ outcome }) => outcome.kind !== 'saved').map(({ copy }) => copy.socialNetworks)
  if (!failed.length) return { kind: 'saved', share: card, errors: [] }
  editing.share.socialNetworks = Object.assign({}, ...failed)
  return undefined
}
