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
import { isExpired, isHiddenView, isReadOnly, showMoreLikeThis } from '../../card/facts'
import { isNetwork, networkNames } from '../../targets'
import type { CardHost } from '../../types/CardHost'
import type { CardItem } from '../../types/CardItem'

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

/** Which menu a list's cards have. */
export interface MenuKind {
  kind: 'suggested' | 'scheduled' | 'topPost' | 'recommended'
  /** In lists of shares: they may be taken off the schedule. Among recommended ones: the card is the owner's. */
  flag?: boolean
}

/** What the person may do, as far as the menu asks. */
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

/** Everything that a card's menu offers, in its order. */
export function menuEntries(menu: MenuKind, article: CardItem, host: CardHost, rights = menuRights()): MenuEntry[] {
  const entries = [...shareEntries(menu, article, host, rights), ...channelEntries(article, rights)]
  if (recommendsAgain(menu, article, rights))
    entries.push({ text: langDoc.controller.recommendAgain, action: 'shareAgain' })
  return [...entries, ...articleEntries(menu, article, host, rights)]
}

const isShareList = ({ kind }: MenuKind) => kind === 'scheduled' || kind === 'topPost'

/** Neither withdrawn nor expired. */
const isCurrent = (article: CardItem) => !article.hasUnscheduled && !isExpired(article)

/** What becomes of a share that was made or recommended. */
function* shareEntries(menu: MenuKind, article: CardItem, host: CardHost, rights: MenuRights): Generator<MenuEntry> {
  const { postAgain, removeWebShare, shareAgain, unrecommend, unschedule } = langDoc.controller
  if (menu.kind === 'recommended') {
    yield { text: menu.flag ? langDoc.sharedTerms.remove : unrecommend, action: 'delete' }
    return
  }
  if (!isShareList(menu) || !(rights.own || (rights.delegate && rights.superPublisher))) return
  if (menu.flag) {
    yield { text: unschedule, action: 'delete' }
    return
  }
  const again = isCurrent(article) && !article.checkCompliance
  if (host.list === 'history') {
    if (again) yield { text: postAgain, action: 'shareAgain' }
    if (rights.webShares.some(page => article.socialNetworks?.[page]))
      yield { text: removeWebShare, action: 'removeWebShares' }
  } else if (again && article.shared && !article.campaignNotification && (article.compliant ?? 1) === 1)
    yield { text: shareAgain, action: 'dupShare' }
}

/** Sharing by e-mail and SMS. */
function* channelEntries(article: CardItem, rights: MenuRights): Generator<MenuEntry> {
  const { shareByEmail, shareBySMS } = langDoc.controller
  const { app, tools } = rights
  const { email, sms } = article.sharingPermissions ?? {}
  const checked = !article.checkCompliance

  if (rights.email && email && checked && (!app || !tools || tools.allowAppEmail) && isCurrent(article))
    yield { text: shareByEmail, action: 'deviceShare' }
  if ((app && !tools) || (rights.sms && sms && !isCommentOnly(article) && checked && tools?.allowAppSMS))
    yield { text: shareBySMS, action: 'SMSShare' }
}

const recommendsAgain = (menu: MenuKind, article: CardItem, rights: MenuRights) =>
  isShareList(menu) &&
  article.shared &&
  !rights.own &&
  rights.delegate &&
  !rights.superPublisher &&
  isCurrent(article) &&
  !article.checkCompliance

/** What one can do with the article itself. */
function* articleEntries(menu: MenuKind, article: CardItem, host: CardHost, rights: MenuRights): Generator<MenuEntry> {
  const { addBookmark, copyLink, removeBookmark, shareToAll, suggestArticle } = langDoc.controller
  const { streamType = '' } = article

  if (host.view === 'Bookmarks' || article.bookmarked) yield { text: removeBookmark, action: 'delBookmark' }
  else yield { text: addBookmark, action: 'bookmark' }

  if (host.list !== 'related' && rights.related && (streamType || article.composed) && article.Link)
    yield { text: langDoc.sharedTerms.relatedArticles, action: 'MLT' }
  if (rights.tools?.suggest && !article.artid && (article.composed || /^(PROF|PERS)$|Search/.test(streamType)))
    yield { text: suggestArticle, action: 'suggest' }

  const toOwners = rights.hasOwners && !rights.delegating && menu.kind !== 'recommended'
  if (toOwners && article.sharingPermissions?.social && !article.checkCompliance)
    yield { text: shareToAll, action: 'addShareMulti' }

  const mayLink = rights.own && rights.signedIn && (!rights.tools || rights.tools.copyLink)
  const linkable = !isCommentOnly(article) && !isReadOnly(article) && !article.errorArr?.length
  if (mayLink && linkable && (!rights.delegate || rights.social)) yield { text: copyLink, action: 'copyLink' }
}

/** The networks that refused a share when it was last published, each named once. */
export function failedNetworks({ errorArr = [] }: CardItem): string[] {
  const failed = errorArr.map(({ type }) => type).filter(type => type !== 'convertCorporateSiteToPersonalSite')
  return [...new Set(failed)].map(type => (isNetwork(type) ? networkNames[type] : type))
}

/** The menu that a list's cards have; some have none. */
export function menuOf(host: CardHost): MenuKind | undefined {
  switch (host.list) {
    case 'firstShare':
    case 'compose':
    case 'help':
    case 'drafts':
    case 'contact':
      return undefined
    case 'recommended':
      return { kind: 'recommended', flag: mainAcc() }
    case 'schedule':
    case 'history':
      return { kind: 'scheduled', flag: host.allowDelete }
    case 'topPosts':
      return { kind: 'topPost' }
    default:
      return isHiddenView(host) ? undefined : { kind: 'suggested' }
  }
}
