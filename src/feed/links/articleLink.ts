import { canShare } from '@/articles/card/facts'
import * as Articles from '@/articles/content/Articles'
import { getClientArticleForATSLink, getShareBySURLForTopArticles } from '@/articles/content/lookups'
import { openers } from '@/articles/openers'
import type { Article } from '@/articles/types/Article'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { noComposeLink } from '@/platform/launch/intents'
import { confirmAlert, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { root } from '@/session/root'
import { allowCompose, allowEmailShare, allowSMSShare, delegateWMultiAccOwn, user } from '@/session/UserData'

/** What a link to one article says about it. */
export interface ArticleLink {
  ats?: string | null
  sid?: string | null
  sURL?: string | null
  artid?: string | null
  /** Whom it was sent to. */
  email?: string | null
}

/** Takes the link that somebody has followed to get here; it acts only once. */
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

const tellNoAccess = () =>
  showAlert(langDoc.errorModal.msg7, langDoc.campaignNotifications.textButtonLabel, langDoc.errorModal.title)

/** Leads a link to compose from to its page, unless it was meant for somebody else. Answers whether there was one. */
export async function followComposeLink(): Promise<boolean> {
  const { emailIntent, urlIntent } = root
  if (!urlIntent) return false
  if (allowCompose() && (!emailIntent || emailIntent === user.settings.profile?.email)) await go('main.compose')
  else {
    Object.assign(root, { ...noComposeLink, emailIntent: null })
    await tellNoAccess()
  }
  return true
}

const isOwnStream = ({ sid = '' }: Article) => !!user.settings.artStreams?.[sid]

/** An account owner of the person may share it. */
const ownersMay = ({ advisorCanShare, delegateAdvisorsWithMatchingTags: owners = [] }: Article) =>
  !!advisorCanShare || owners.length > 0

/** It is the organisation's own, and there is a way to share it for this person, or for their account owners. */
function mayOpen({ cid, sharingPermissions = {} }: Article): boolean {
  const { email, sms, social } = sharingPermissions
  const channel = (social && canShare()) || (sms && allowSMSShare()) || (email && allowEmailShare())
  return !!cid && user.settings.entTools?.cid === cid && (!!channel || delegateWMultiAccOwn())
}

/** The article that the feed has already, from the stream that the link names where there is a choice. */
function held({ artid, ats, sid }: ArticleLink): Article | undefined {
  const all = [...Articles.getArticleArr('All'), ...Object.values(Articles.loadArticles() ?? {}).flat()]
  const matches = all.filter(article => (artid ? article.artid === artid : !!ats && article.Link === ats))
  return matches.find(article => article.sid === sid) ?? matches[0]
}

/**
 * Opens the share tools on the article of a link that led to the feed, or says why that can't be. For somebody else's
 * link they open on the person's account owners. Answers whether there was such a link.
 */
export async function followArticleLink(given: ArticleLink, host: CardHost): Promise<boolean> {
  const link = takeLink(given)
  if (!link.ats && !link.artid) return false
  const forOwners = !!link.email && link.email !== user.settings.profile?.email

  function open(article: CardItem, toOwners: boolean) {
    Articles.bringToFront(article)
    if (!mayOpen(article)) return tellNoAccess()
    // What has gone out already can only be shared once more.
    if (article.posted && !toOwners) return openers.duplicateShare(article, 0, host)
    return openers.openShareTools(article, { type: '', position: 0 }, host, toOwners)
  }

  async function askForOwners(article: Article) {
    const { errorModal, intro } = langDoc
    const buttons = [
      { text: intro.cancel, value: false },
      { text: langDoc.eCommunication.segment.action.next, type: 'button-primary' as const, value: true },
    ]
    if (await confirmAlert(errorModal.title, errorModal.msg8, buttons)) await open(article, true)
  }

  const known = allowCompose() || canShare() ? held(link) : undefined
  const article =
    known ??
    (link.sURL
      ? await getShareBySURLForTopArticles(link.sURL, link.artid ?? undefined)
      : await getClientArticleForATSLink(link.ats ?? undefined, link.artid ?? undefined))

  if (article && (known || isOwnStream(article) || (link.sURL && allowCompose()))) await open(article, forOwners)
  else if (article && ownersMay(article)) await askForOwners(article)
  else await tellNoAccess()
  return true
}
