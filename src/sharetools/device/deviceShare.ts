import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { pendoTrack } from '@/platform/analytics'
import { deployment } from '@/platform/deployment'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { go } from '@/session/navigation'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { user } from '@/session/UserData'
import { shortLinkOf } from '@/shares/fromServer'
import {
  addContactShare,
  articleIsUnscheduled,
  removeContactShare,
  shareIsExpired,
  type ContactShareKind,
} from '@/shares/ShareArticleService'
import { openModal } from '@/ui/dialogs/modals'
import { isCommentOnly } from '@/ui/format/comment'
import { noteAction } from '../saving/analytics'
import ContactLink from './ContactLink.vue'
import CopiedLink from './CopiedLink.vue'
import { showEmailNotice } from './emailNotice'
import { hasShareSheet, openMail, openShareSheet } from './handOff'

/** The comment without the sample of a link: the real link follows below. */
const wordsOf = ({ comment = '', commentURL }: Share) =>
  commentURL ? comment.replaceAll(langDoc.shareTools.commentURLPlaceholder, '') : comment

export const makeDeviceShare = (
  article: CardItem,
  kind: ContactShareKind,
  position: number,
  { attached, filter }: CardHost,
) => addContactShare(article, kind, { position, filter, ...attached })

async function leadAwayFromWithdrawn() {
  await showAlert(langDoc.controller.noArticleFound)
  await go('main.articles', {}, true)
}

export async function refreshHistory() {
  if (root.nav === 'main.shares.history') await go('main.shares.history', {}, true)
}

/** Opens an e-mail with an article for the user to send, or copies a link to it. Returns whether that worked. */
export async function deviceShare(
  article: CardItem,
  position: number,
  host: CardHost,
  kind?: 'copyLink',
): Promise<boolean> {
  if (shareIsExpired(article)) return false
  const action = kind === 'copyLink' ? 'generateDirectLink' : 'shareByEmail'
  async function make() {
    const withdrawn = await articleIsUnscheduled(article)
    if (withdrawn) void leadAwayFromWithdrawn()
    return withdrawn === false ? makeDeviceShare(article, action, position, host) : undefined
  }
  const share = await (host.attached?.watched ? make() : whileLoading(make))
  if (!share) return false

  logUser(action, article.Link)
  if (kind === 'copyLink') await handOverLink(share)
  else {
    pendoTrack('Share By Email Button -- AQ | Homepage', {})
    noteAction()
    await handOverMail(share)
  }
  await refreshHistory()
  return true
}

async function handOverLink(share: Share) {
  if (root.isMobile && hasShareSheet()) return openShareSheet({ text: shortLinkOf(share) })
  await openModal(CopiedLink, { link: shortLinkOf(share) })
}

/** The comment, and the short link below `title` unless the comment holds it. */
export function textOf(share: Share, title = ''): string {
  const hasLink = !!share.sURL && !share.commentURL && !isCommentOnly(share)
  return [wordsOf(share), hasLink && title + shortLinkOf(share)].filter(Boolean).join('\n\n').trim()
}

async function handOverMail(share: Share, to?: string) {
  await showEmailNotice()
  const { shareByEmailSubject, shareHeader } = langDoc.social
  openMail({ to, subject: share.Link ? shareHeader : shareByEmailSubject, body: textOf(share), picture: share.Image })
}

export function mayMailContacts(): boolean {
  const { entTools } = user.settings
  return !entTools || (!!entTools.allowEmail && (!deployment.app || !!entTools.allowAppEmail))
}

/** Makes a link to an article for one contact, to be copied or sent by e-mail. Returns whether the user did that. */
export async function shareWithContact(
  article: CardItem,
  position: number,
  { contactguid, contactType, email }: NonNullable<CardHost['contact']>,
): Promise<boolean> {
  const share = await addContactShare(article, 'contactShare', { position, contactguid, contactType })
  if (!share) return false
  const mayMail = mayMailContacts()
  const mail = (comment?: string) => handOverMail({ ...share, comment, commentURL: undefined }, email)
  if (root.isMobile) {
    if (mayMail) await mail(wordsOf(share) || share.Title)
    return mayMail
  }
  const used = await openModal(ContactLink, {
    title: share.Title,
    keptAs: `words to ${contactguid} about ${article.Link}`,
    link: shortLinkOf(share),
    email: mayMail ? mail : undefined,
  })
  if (!used) void removeContactShare(share.sURL!)
  return !!used
}
