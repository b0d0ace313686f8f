import { hasGoneOut } from '@/articles/card/share/shareState'
import { channelsOf } from '@/articles/content/permissions'
import { savedId } from '@/articles/content/shares'
import { openers, type Opener } from '@/articles/openers'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { mainAcc, updateSettings, user } from '@/session/UserData'
import { tellSaved } from '@/shares/screens/tellSaved'
import type { SaveOutcome, ShareType } from '@/shares/ShareArticleService'
import { openModal } from '@/ui/dialogs/modals'
import { openFacebookPublishModal } from '@/ui/dialogs/networkPrompts'
import { quoteOffers } from './comment/suggested/wording'
import { startEditing, toShareAgain, type Editing } from './editing'
import { goesTo, usualTargets } from './media/rules/networkRules'
import { accountRows } from './owners/shareForSeveral'
import { saveShare } from './saving/saveShare'
import { isUnsaved } from './unsaved/unsaved'

/** An article that comes with a comment opens in the tools first, so that the user reads it. */
function mayGoAtOnce({ comment, HashtagsAndMentions, LockHashtagsAndMentions, shared }: CardItem): boolean {
  if (shared) return false
  if (user.settings.disObj?.origCard) return true
  return !comment && !(HashtagsAndMentions?.length && LockHashtagsAndMentions)
}

/** What has gone out can't be changed any more, nor can a delegate change what the owner has planned. */
const isSettled = (card: CardItem) =>
  hasGoneOut(card) || (!!savedId(card) && !card.draft && !card.delegateRec && !mainAcc(true))

/**
 * Opens the share tools on an article or a share; what is settled is shared again. The share button ("week") puts an
 * article without a comment on the schedule at once. For users who may only share by e-mail or text message, it goes
 * straight there.
 */
export async function openShareTools(
  card: CardItem,
  { keptAs, position, type }: Opener,
  host: CardHost,
  toSeveralOwners = false,
): Promise<unknown> {
  if (card.postNow) return
  if (isSettled(card) && !toSeveralOwners) return openers.duplicateShare(card, position, host)
  // What is planned goes to networks, as do shares for account owners.
  const isPlanned = card.shared && !card.draft
  const tab = (!isPlanned && !toSeveralOwners && channelsOf(card)[0]) || 'social'
  const given = { position, tab, ...(keptAs && { keptAs }) }
  const editing = startEditing(isSettled(card) ? toShareAgain(card) : card, host, given)
  if (type === 'week' && !toSeveralOwners) {
    if (tab === 'email') return openers.deviceShare(card, position, host)
    if (tab === 'sms') return openers.SMSShare(card, position, host)
    if (mayGoAtOnce(card) && !isUnsaved(editing.keptAs)) return shareThisWeek(editing)
  }
  if (toSeveralOwners) {
    editing.keptAs = keptAs ?? `${editing.keptAs} for several accounts`
    // Each account can have its own comment; the networks of an account then share it.
    delete editing.share.networkSuggestedComments
    editing.rows = accountRows(editing.share)
  } else if (!type) {
    // A share without a comment starts with the one that its card proposes.
    editing.share.comment ||= quoteOffers(card.quotes ?? [], card)[0]?.text
  }
  await openTools(editing)
}

export const openTools = (editing: Editing) => openModal(() => import('./tools/ShareTools.vue'), { editing })

/** Saves a share from its card. What the user has to look at first opens in the share tools. */
export async function saveFromCard(editing: Editing, type: ShareType): Promise<SaveOutcome | undefined> {
  const outcome = await saveShare(editing, type)
  if (!outcome) await openTools(editing)
  return outcome
}

/** A first share to Facebook that skips the tools: the user hears before who will see it there. */
function needsFacebookNotice({ share }: Editing): boolean {
  const { Facebook } = user.settings.socialNetworks ?? {}
  return goesTo(share, 'Facebook') && !!Facebook?.valid && !!Facebook.share && !Facebook.pubWarn
}

/** Puts an article on the schedule, at a time that the server chooses. */
async function shareThisWeek(editing: Editing) {
  const { host, position, share } = editing
  share.socialNetworks = usualTargets(share)
  if (needsFacebookNotice(editing)) {
    void updateSettings('facebookPubWarning', ({ socialNetworks }) => (socialNetworks!.Facebook!.pubWarn = true))
    await openFacebookPublishModal()
    // Nothing is sent yet, which the open tools show.
    return openTools(editing)
  }
  const outcome = await saveShare(editing, 'week')
  // It was shared elsewhere.
  if (outcome?.kind === 'over' && outcome.share)
    return outcome.share.draft ? openTools(startEditing(outcome.share, host, { position })) : tellSaved(outcome.share)
  // The user can choose another day.
  if (outcome?.kind === 'refused' && outcome.answer.errorType === 'dailyLimit') await openTools(editing)
}
