import { cleanArticleObj } from '@/articles/content/cleanArticleObj'
import { chosenTargets } from '@/articles/targetKeys'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share, Targets } from '@/articles/types/Share'
import { addShare, type SaveOutcome, type Sending } from '@/shares/ShareArticleService'
import { commentNetworkOf, networkComments, networksOf } from '../comment/networkComments'
import type { Editing } from '../editing'

/** A copy of the share for each of its networks, with that network's comment, and the comment that the network had at first. */
function copiesOf(share: CardItem, { card, id }: Editing) {
  const given = networkComments(card)
  const { draft, networkSuggestedComments, postNow, postTime } = share
  return networksOf(share).map(network => {
    const targets = chosenTargets(share).filter(target => commentNetworkOf(target) === network)
    const copy: CardItem = {
      ...cleanArticleObj(share),
      ...{ draft, postNow, postTime, slot: false, networkSuggested: true },
      comment: networkSuggestedComments![network],
      socialNetworks: Object.fromEntries(targets.map(target => [target, true])),
    }
    return { copy, given: given?.[network], key: `${id} ${network}` }
  })
}

/**
 * Makes one share for each network, to be changed on the schedule. When some fail, this returns nothing, and the next try
 * is only for them.
 */
export async function sharePerNetwork(
  share: CardItem,
  editing: Editing,
  check: Sending['check'],
): Promise<SaveOutcome | undefined> {
  const saved: Share[] = []
  const left: Targets = {}
  /** The service has refused none so far. Its reason mostly holds for all, and the user hears it once. */
  let goesOn = true
  for (const { copy, given, key } of copiesOf(share, editing)) {
    const outcome: SaveOutcome | undefined = goesOn ? await addShare(copy, { key, given, check }) : undefined
    if (outcome?.kind === 'saved') {
      saved.push(outcome.share)
      editing.isAnother = true
    } else Object.assign(left, copy.socialNetworks)
    goesOn = outcome?.kind === 'saved' || (outcome?.kind === 'refused' && !!outcome.answer.errorArr)
  }
  if (!saved.length) return undefined
  if (!Object.keys(left).length) return { kind: 'saved', share: saved[0]!, errors: [] }
  editing.share.socialNetworks = left
  return undefined
}
