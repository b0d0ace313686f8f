/*
 * Decides which entries an article's menu has and in which order. `menuEntries` collects them from
 * three generators: what can be done with the share itself, the channels to send the article by,
 * and what applies to the article in general. Rights come in as one plain object, read from the
 * session unless the caller passes its own, so the conditions depend on the article, the host's
 * rules and that object.
 */
import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'
import {
  allowSocialShare,
  currentlyDelegating,
  delegateWMultiAccOwn,
  getSMSApp,
  isDelegate,
  isSuperAdvisor,
  mainAcc,
  showEmail,
  user,
} from '@/session/UserData'
import { isCommentOnly } from '@/ui/format/comment'
import { isCurrent, isHiddenView, isReadOnly, showMoreLikeThis } from '../../card/facts'
import { hasGoneOut } from '../../card/share/shareState'
import { isNetwork, networkNames } from '../../targets'
import type { CardHost } from '../../types/CardHost'
import type { CardItem } from '../../types/CardItem'
import { rulesOf } from '../../types/cardRules'

export type MenuAction =
  | 'delete'
  | 'shareAgain'
  | 'removeWebShares'
  | 'dupShare'
  | 'deviceShare'
  | 'SMSShare'
  | 'bookmark'
  | 'delBookmark'
  | 'MLT'
  | 'suggest'
  | 'addShareMulti'
  | 'copyLink'

export interface MenuEntry {
  text: string
  action: MenuAction
}

/**
 * Called as a default argument, so the rights are read anew for each menu and follow a change of
 * account. An SMS app of '' or 'celltrustMissing' counts as none.
 */
const menuRights = () => ({
  own: mainAcc(),
  delegate: isDelegate(),
  superPublisher: isSuperAdvisor(),
  hasOwners: delegateWMultiAccOwn(),
  delegating: currentlyDelegating(),
  social: allowSocialShare(),
  email: showEmail(),
  sms: !['', 'celltrustMissing'].includes(getSMSApp()),
  related: showMoreLikeThis(),
  app: deployment.app,
  signedIn: !!user.settings.uuid,
  tools: user.settings.entTools,
  webShares: Object.keys(user.settings.socialNetworks?.extraNetworks ?? {}),
})

export type MenuRights = ReturnType<typeof menuRights>

/** In the order of the menu. */
export function menuEntries(article: CardItem, host: CardHost, rights = menuRights()): MenuEntry[] {
  if (!rulesOf(host).hasMenu || isHiddenView(host)) return []
  const entries = [...shareEntries(article, host, rights), ...channelEntries(article, rights)]
  // Uses the same action as `postAgain` in `shareEntries`, but the two never meet: that one needs
  // `own` or `superPublisher`, this one needs both to be false.
  if (recommendsAgain(article, host, rights))
    entries.push({ text: langDoc.controller.recommendAgain, action: 'shareAgain' })
  return [...entries, ...articleEntries(article, host, rights)]
}

/**
 * Recommended shares are left out: `shareEntries` deals with them before it asks.
 */
function listsOwnShares(host: CardHost): boolean {
  const { showsTopFigures, stage } = rulesOf(host)
  return showsTopFigures || stage === 'scheduled' || stage === 'published'
}

function* shareEntries(article: CardItem, host: CardHost, rights: MenuRights): Generator<MenuEntry> {
  const { postAgain, removeWebShare, shareAgain, unrecommend, unschedule } = langDoc.controller
  const { stage } = rulesOf(host)
  if (stage === 'recommended') {
    yield { text: rights.own ? langDoc.sharedTerms.remove : unrecommend, action: 'delete' }
    return
  }
  // From here on, only the account's own user or a delegate who may publish for the owner goes
  // further.
  if (!listsOwnShares(host) || !(rights.own || (rights.delegate && rights.superPublisher))) return
  // A scheduled share that has already gone out can't be unscheduled; it falls through to
  // `dupShare` at the end.
  if (stage === 'scheduled' && !hasGoneOut(article)) {
    yield { text: unschedule, action: 'delete' }
    return
  }
  const again = isCurrent(article) && !article.checkCompliance
  if (stage === 'published') {
    if (again) yield { text: postAgain, action: 'shareAgain' }
    // Doesn't depend on `again`, so a share can still be taken off a web page after the article
    // has expired or been withdrawn. One page that has it is enough.
    if (rights.webShares.some(page => article.socialNetworksShared?.[page]))
      yield { text: removeWebShare, action: 'removeWebShares' }
  } else if (again && article.shared && !article.campaignNotification && (article.compliant ?? 1) === 1)
    yield { text: shareAgain, action: 'dupShare' }
}

function* channelEntries(article: CardItem, rights: MenuRights): Generator<MenuEntry> {
  const { shareByEmail, shareBySMS } = langDoc.controller
  const { app, tools } = rights
  const { email, sms } = article.sharingPermissions ?? {}
  const checked = !article.checkCompliance

  // `allowAppEmail` counts only in the app, and only for users who have `tools`; in a browser it
  // is ignored.
  if (rights.email && email && checked && (!app || !tools || tools.allowAppEmail) && isCurrent(article))
    yield { text: shareByEmail, action: 'deviceShare' }
  // Without `tools`, the app alone decides: inside it the entry appears whatever the article
  // permits, outside it never does. With `tools`, all the other conditions must hold.
  if ((app && !tools) || (rights.sms && sms && !isCommentOnly(article) && checked && tools?.allowAppSMS))
    yield { text: shareBySMS, action: 'SMSShare' }
}

const recommendsAgain = (article: CardItem, host: CardHost, rights: MenuRights) =>
  listsOwnShares(host) &&
  article.shared &&
  !rights.own &&
  rights.delegate &&
  !rights.superPublisher &&
  isCurrent(article) &&
  !article.checkCompliance

function* articleEntries(article: CardItem, host: CardHost, rights: MenuRights): Generator<MenuEntry> {
  const { addBookmark, copyLink, removeBookmark, shareToAll, suggestArticle } = langDoc.controller
  const { streamType = '' } = article

  // Exactly one of the two appears. In the Bookmarks view an article counts as bookmarked even if
  // its own flag isn't set.
  if (host.view === 'Bookmarks' || article.bookmarked) yield { text: removeBookmark, action: 'delBookmark' }
  else yield { text: addBookmark, action: 'bookmark' }

  const { leadsToRelated, stage } = rulesOf(host)
  if (leadsToRelated && rights.related && (streamType || article.composed) && article.Link)
    yield { text: langDoc.sharedTerms.relatedArticles, action: 'MLT' }
  // The stream type must be exactly PROF or PERS, or contain "Search" somewhere: "PROF" and
  // "WebSearch" match, "PROFILE" doesn't. An `artid` rules the entry out.
  if (rights.tools?.suggest && !article.artid && (article.composed || /^(PROF|PERS)$|Search/.test(streamType)))
    yield { text: suggestArticle, action: 'suggest' }

  const toOwners = rights.hasOwners && !rights.delegating && stage !== 'recommended'
  if (toOwners && article.sharingPermissions?.social && !article.checkCompliance)
    yield { text: shareToAll, action: 'addShareMulti' }

  // Users without `tools` may copy links; for the others the flag in `tools` decides. A delegate
  // also needs `social`, checked below.
  const mayLink = rights.own && rights.signedIn && (!rights.tools || rights.tools.copyLink)
  const linkable = !isCommentOnly(article) && !isReadOnly(article) && !article.errorArr?.length
  if (mayLink && linkable && (!rights.delegate || rights.social)) yield { text: copyLink, action: 'copyLink' }
}

/** The names of the networks that refused a share, each once. */
export function failedNetworks({ errorArr = [] }: CardItem): string[] {
  // Duplicates go by type, in the order of their first appearance. A type that isn't a known
  // network is returned as it stands.
  const failed = errorArr.map(({ type }) => type).filter(type => type !== 'convertCorporateSiteToPersonalSite')
  return [...new Set(failed)].map(type => (isNetwork(type) ? networkNames[type] : type))
}
