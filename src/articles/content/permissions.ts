import type { Stream } from '@/session/types/Stream'
import {
  allowCompose,
  allowEmailShare,
  allowSharing,
  allowSMSShare,
  allowSocialShare,
  currentlyDelegating,
  getSMSApp,
  isDelegate,
  openChannels,
  showEmail,
  user,
} from '@/session/UserData'
import { getStreamParams } from '@/ui/format/articles'
import type { Article, SharingPermissions } from '../types/Article'

type Shareable = Article & { campaignNotification?: boolean; composed?: boolean }

const everything = { social: true, email: true, sms: true }
const nothing = { social: false, email: false, sms: false }

export const deniesAll = (by?: SharingPermissions) => !!by && !by.social && !by.email && !by.sms

/** Read once for a whole list. */
function readRights() {
  const own = !isDelegate() && !currentlyDelegating()
  return {
    social: allowSocialShare(),
    email: allowEmailShare(),
    sms: allowSMSShare(),
    /** A delegate without sharing rights of their own; the account owners may have more. */
    onlyForOwners: isDelegate() && !allowSharing(),
    compose: allowCompose(),
    withoutEmail: own && !showEmail(),
    withoutSMS: own && !getSMSApp(),
  }
}

function setPermissions(article: Shareable, rights: ReturnType<typeof readRights>, fromLink: boolean) {
  const { composePermissions, allowContentSpecificPermissions } = user.settings.entTools ?? {}
  const stream: Partial<Stream> | undefined = article.sid ? (getStreamParams(article.sid) ?? {}) : undefined
  const own = article.sharingPermissions
  const offersNothing =
    !!own && !(own.social && rights.social) && !(own.email && rights.email) && !(own.sms && rights.sms)

  if ((deniesAll(stream?.defaultSharingPermissions) && !fromLink) || (stream?.isCurated && offersNothing)) {
    article.readOnly = true
    return
  }

  const hasNoStream = !stream && !article.campaignNotification
  const forOwners = fromLink && rights.onlyForOwners
  const permissions: SharingPermissions = {
    ...everything,
    ...stream?.defaultSharingPermissions,
    ...own,
    ...(hasNoStream && composePermissions),
    ...(!allowContentSpecificPermissions && !article.composed && everything),
    ...(hasNoStream && !rights.compose && nothing),
    ...(rights.withoutEmail && { email: false }),
    ...(rights.withoutSMS && { sms: false }),
    ...(forOwners && { social: true }),
  }
  article.sharingPermissions = permissions
  if (!forOwners && !Object.values(permissions).some(Boolean)) article.readOnly = true
}

/**
 * Sets through which channels an article can be shared, and whether it can only be read. Called once for each article,
 * when it arrives. A link to an article (`fromLink`) also allows sharing from read-only streams.
 */
export function getArticlePermissions<T extends Shareable | Shareable[]>(articles: T, fromLink = false): T {
  const rights = readRights()
  for (const article of [articles].flat()) setPermissions(article, rights, fromLink)
  return articles
}

/** The ways in which the user can share an article or a post, the usual one first. */
export const channelsOf = ({ composed, sharingPermissions = {} }: Shareable) =>
  openChannels(sharingPermissions, composed)
