import { canShare } from '@/articles/card/facts'
import { shownCard } from '@/articles/card/shown'
import * as Articles from '@/articles/content/Articles'
import { getClientArticleForATSLink, getShareBySURLForTopArticles } from '@/articles/content/lookups'
import { channelsOf } from '@/articles/content/permissions'
import { openers } from '@/articles/openers'
import type { Article } from '@/articles/types/Article'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { isSameEmail } from '@/platform/address'
import { noComposeLink } from '@/platform/launch/intents'
import { confirmAlert, tellNoAccess } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go, notePage } from '@/session/navigation'
import { allClosed } from '@/ui/dialogs/modals'
import { root } from '@/session/root'
import { allowCompose, delegateWMultiAccOwn, user } from '@/session/UserData'

export interface ArticleLink {
  ats?: string | null
  sid?: string | null
  sURL?: string | null
  artid?: string | null
  /** The address to which the link was sent. */
  email?: string | null
}

/** Returns the link that opened the feed and clears it, so that it works only once. */
function takeLink(given: ArticleLink): ArticleLink {
  const link = {
    ats: given.ats ?? root.articleIntent,
    sid: given.sid ?? root.streamIntent,
    sURL: given.sURL ?? root.sURLIntent,
    artid: given.artid ?? root.artidIntent,
    email: given.email ?? root.emailIntent,
  }
  if (link.ats || link.artid)
    Object.assign(root, {
      articleIntent: null,
      streamIntent: null,
      sURLIntent: null,
      artidIntent: null,
      emailIntent: null,
    })
  return link
}

/** Opens the page to write a post, unless the link was meant for another user. Answers whether there was a link. */
export async function followComposeLink(): Promise<boolean> {
  const { emailIntent, urlIntent } = root
  if (!urlIntent) return false
  if (allowCompose() && (!emailIntent || isSameEmail(emailIntent, user.settings.profile?.email)))
    await go('main.compose')
  else {
    Object.assign(root, { ...noComposeLink, emailIntent: null })
    await tellNoAccess(langDoc.errorModal.msg7)
  }
  return true
}

const isOwnStream = ({ sid = '' }: Article) => !!user.settings.artStreams?.[sid]

const ownersMayShare = ({ advisorCanShare, delegateAdvisorsWithMatchingTags: owners = [] }: Article) =>
  !!advisorCanShare || owners.length > 0

/** It belongs to the user's organisation, and the user or an account owner can share it in some way. */
function mayShare(article: Article): boolean {
  const isOwn = !!article.cid && user.settings.entTools?.cid === article.cid
  return isOwn && (channelsOf(article).length > 0 || delegateWMultiAccOwn())
}

/** Prefers the article from the stream that the link names. */
function loadedArticle({ artid, ats, sid }: ArticleLink): Article | undefined {
  const all = [...Articles.getArticleArr('All'), ...Object.values(Articles.loadArticles() ?? {}).flat()]
  const matches = all.filter(article => (artid ? article.artid === artid : !!ats && article.Link === ats))
  return matches.find(article => article.sid === sid) ?? matches[0]
}

/**
 * Opens the share tools with the linked article, or says why that isn't possible. If the link was sent to another
 * address, the user shares for their account owners. Answers whether there was a link.
 */
export async function followArticleLink(given: ArticleLink, host: CardHost): Promise<boolean> {
  const link = takeLink(given)
  if (!link.ats && !link.artid) return false
  const isHere = notePage()
  const forOwners = !!link.email && !isSameEmail(link.email, user.settings.profile?.email)

  function open(article: CardItem, toOwners: boolean) {
    Articles.bringToFront(article)
    if (!mayShare(article)) return tellNoAccess(langDoc.errorModal.msg7)
    return openers.openShareTools(shownCard(article, host), { type: '', position: 0 }, host, toOwners)
  }

  async function askForOwners(article: Article) {
    const { errorModal, intro } = langDoc
    const buttons = [
      { text: intro.cancel, value: false },
      { text: langDoc.eCommunication.segment.action.next, type: 'button-primary' as const, value: true },
    ]
    if (await confirmAlert(errorModal.title, errorModal.msg8, buttons)) await open(article, true)
  }

  const known = allowCompose() || canShare() ? loadedArticle(link) : undefined
  const article =
    known ??
    (link.sURL
      ? await getShareBySURLForTopArticles(link.sURL, link.artid ?? undefined)
      : await getClientArticleForATSLink(link.ats ?? undefined, link.artid ?? undefined))

  await allClosed()
  if (!isHere()) return true
  if (article && (known || isOwnStream(article) || (link.sURL && allowCompose()))) await open(article, forOwners)
  else if (article && ownersMayShare(article)) await askForOwners(article)
  else await tellNoAccess(langDoc.errorModal.msg7)
  return true
}
