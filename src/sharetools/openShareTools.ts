import { openers, type Opener } from '@/articles/openers'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import {
  allowEmailShare,
  allowSMSShare,
  allowSocialShare,
  currentlyDelegating,
  getSMSApp,
  updateSettings,
  user,
} from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { openFacebookPublishModal } from '@/ui/dialogs/networkPrompts'
import { quoteOffers } from './comment/suggested/wording'
import { startEditing, type Editing, type Tab } from './editing'
import { goesTo, suitsInstagram, withoutInstagram } from './media/rules/networkRules'
import { accountRows } from './owners/accountRows'
import { saveShare } from './saving/saveShare'
import { isUnsaved } from './unsaved/unsaved'

/** The ways in which an article may be shared by this person, the usual one first. */
export function tabsFor({ sharingPermissions = {} }: CardItem, toSeveralOwners = false): Tab[] {
  const { email, sms, social } = sharingPermissions
  const tabs: Tab[] = []
  if (social && (allowSocialShare() || toSeveralOwners)) tabs.push('social')
  if (toSeveralOwners || currentlyDelegating()) return tabs
  if (email && allowEmailShare()) tabs.push('email')
  if (sms && allowSMSShare() && getSMSApp()) tabs.push('sms')
  return tabs
}

/** Cards with words of their own are looked at before they go out. */
function mayGoAtOnce({ comment, HashtagsAndMentions, LockHashtagsAndMentions, shared }: CardItem): boolean {
  if (shared) return false
  if (user.settings.disObj?.origCard) return true
  return !comment && !(HashtagsAndMentions?.length && LockHashtagsAndMentions)
}

/**
 * Opens the share tools on an article or a share. From the share button, an article without words of its own goes on the
 * schedule at once, or where the person shares in one other way only, straight there.
 */
export async function openShareTools(
  card: CardItem,
  { position, type }: Opener,
  host: CardHost,
  toSeveralOwners = false,
): Promise<void> {
  if (card.postNow) return
  const tabs = tabsFor(card, toSeveralOwners)
  const editing = startEditing(card, host, { position, tab: tabs[0] })
  if (type === 'week' && !toSeveralOwners) {
    if (tabs[0] === 'email') return void openers.deviceShare(card, position, host)
    if (tabs[0] === 'sms') return void openers.SMSShare(card, position, host)
    if (mayGoAtOnce(card) && !isUnsaved(editing)) return shareThisWeek(editing)
  }
  if (toSeveralOwners) {
    // Each account may have words of its own, and then the same for all its networks.
    delete editing.share.networkSuggestedComments
    editing.rows = accountRows(editing.share)
  } else if (!type) {
    // Whoever adds a comment to a share begins with the one that its card proposes.
    editing.share.comment ||= quoteOffers(card.quotes ?? [], card)[0]?.text
  }
  await openTools(editing)
}

export const openTools = (editing: Editing) => openModal(() => import('./ShareTools.vue'), { editing })

/** Before the first share to Facebook that nobody has looked at, the person hears who will see it there. */
function needsWordOnFacebook({ share }: Editing): boolean {
  const { Facebook } = user.settings.socialNetworks ?? {}
  return goesTo(share, 'Facebook') && !!Facebook?.valid && !!Facebook.share && !Facebook.pubWarn
}

/** Puts an article on the schedule, at a time that the server chooses. */
async function shareThisWeek(editing: Editing) {
  const { share } = editing
  if (!suitsInstagram(share)) share.socialNetworks = withoutInstagram(share)
  if (needsWordOnFacebook(editing)) {
    void updateSettings('facebookPubWarning', ({ socialNetworks }) => (socialNetworks!.Facebook!.pubWarn = true))
    await openFacebookPublishModal()
    // That may have led them away, and nothing is sent yet: they see where the share stands.
    return openTools(editing)
  }
  const outcome = await saveShare(editing, 'week')
  // Another day may do.
  if (outcome?.kind === 'refused' && outcome.answer.errorType === 'dailyLimit') await openTools(editing)
}
