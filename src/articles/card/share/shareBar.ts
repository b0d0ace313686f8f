import { langDoc } from '@/session/LangService'
import { mainAcc, user } from '@/session/UserData'
import { channelsOf } from '../../content/permissions'
import type { Opener, Openers } from '../../openers'
import type { CardHost } from '../../types/CardHost'
import type { CardItem } from '../../types/CardItem'
import { rulesOf } from '../../types/cardRules'
import { isCurrent, isHiddenView, isReadOnly, isStoredPdf, showMoreLikeThis, showsOutcome } from '../facts'
import { formatMonthDateTime, hasGoneOut, shareState, type ShareState } from './shareState'

/** What the share or edit button does. */
export type PressResult =
  | 'readArticle'
  | Extract<
      keyof Openers,
      'openShareTools' | 'networkSuggestedAlert' | 'scheduleRecommended' | 'deviceShare' | 'SMSShare'
    >

export function resultOfPress(article: CardItem, type: Opener['type']): PressResult {
  // There is a post for each network. Their list is the place to change them.
  if (type && article.networkSuggested && !hasGoneOut(article)) return 'networkSuggestedAlert'
  const channel = article.shared ? 'social' : channelsOf(article)[0]
  if (isReadOnly(article) || !channel) return 'readArticle'
  if (type === 'week' && channel !== 'social') return channel === 'email' ? 'deviceShare' : 'SMSShare'
  return 'openShareTools'
}

export interface BarButton {
  /** Stays the same when the share changes, so that the button can get the focus back. */
  id: string
  type: Opener['type']
  leadsTo: PressResult
  text?: string
  /** Added for screen readers. */
  about?: string
}

export interface Bar {
  state?: ShareState
  /** Without this button, the state is plain text. */
  share?: BarButton
  edit?: BarButton
  analytics?: boolean
  related?: boolean
}

/** What the foot of a card shows; buttons that would do nothing are left out. */
export function shareBar(article: CardItem, host: CardHost, modern = false, isOut = hasGoneOut(article)): Bar {
  if (isHiddenView(host) || host.foot) return {}
  const bar = wholeBar(article, host, modern)
  if (isOut && !article.postNow) offerAgain(bar, article)
  // The edit button of the modern card says it already.
  if (bar.state?.when === bar.edit?.text) delete bar.state?.when
  if (!bar.share && (bar.state?.kind === 'ready' || bar.state?.kind === 'view')) delete bar.state
  return bar
}

/** A published share can't be changed any more, but the article can be shared again. */
function offerAgain(bar: Bar, article: CardItem) {
  delete bar.share
  if (!isCurrent(article)) delete bar.edit
  if (bar.edit) bar.edit.text = langDoc.controller[mainAcc(true) ? 'shareAgain' : 'recommendAgain']
}

function wholeBar(article: CardItem, host: CardHost, modern: boolean): Bar {
  const { showsTopFigures, stage } = rulesOf(host)
  const edit = mayEdit(article, host, modern) ? editButton(article, 'edit', modern) : undefined
  if (showsOutcome(article, host))
    return { state: shareState(article, host), analytics: hasAnalytics(article, host), edit }
  if (showsTopFigures) return topPostBar(article, host, modern)
  if (stage === 'scheduled') return scheduledBar(article, host, modern)
  if (stage === 'recommended' || stage === 'draft') return unscheduledBar(article, host, modern)
  return {
    state: shareState(article, host, host.postLabel),
    share: article.draft ? undefined : shareButton(article, 'week', modern),
    edit,
  }
}

function mayEdit(article: CardItem, host: CardHost, modern: boolean): boolean {
  if (!modern && showsOutcome(article, host)) return false
  const isOrganisationsBest = rulesOf(host).showsOutcomeOf === 'own' && !!article.client
  if (resultOfPress(article, 'edit') === 'readArticle') return modern && isOrganisationsBest
  return isOrganisationsBest || (!article.postNow && !!host.allowShare)
}

function topPostBar(article: CardItem, host: CardHost, modern: boolean): Bar {
  if (!article.fromClient) return { related: !!article.Link && showMoreLikeThis(article, host) }
  if (!host.allowShare) return {}
  return {
    state: shareState(article, host, host.postLabel),
    share: shareButton(article, 'week', modern),
    edit: article.postNow ? undefined : editButton(article, 'edit', modern),
  }
}

function scheduledBar(article: CardItem, host: CardHost, modern: boolean): Bar {
  if (isReadOnly(article)) return {}
  const state = shareState(article, host, host.postLabel)
  if (!mainAcc(true)) return { state }
  return {
    state,
    share: shareButton(article, '', modern),
    edit: article.postNow ? undefined : editButton(article, '', modern),
  }
}

/** For recommended shares and drafts. */
function unscheduledBar(article: CardItem, host: CardHost, modern: boolean): Bar {
  const isOwner = mainAcc()
  const accept = { ...shareButton(article, '', modern), leadsTo: 'scheduleRecommended' } as const
  return {
    state: shareState(article, host, isOwner ? langDoc.articleCard.addToSched : host.postLabel),
    share: isOwner && rulesOf(host).stage === 'recommended' && article.compliant !== 0 ? accept : undefined,
    edit: editButton(article, '', modern),
  }
}

const isNotice = (article: CardItem) => !!(article.notification || article.campaignNotification)

/** On the modern card, the buttons of an article don't repeat its title. */
const titleFor = (article: CardItem, type: Opener['type'], modern: boolean) =>
  modern && type && !isNotice(article) ? undefined : article.Title

const shareButton = (article: CardItem, type: Opener['type'], modern: boolean): BarButton => ({
  id: type ? `share_${article.auid}` : `sch_${article.sURL}`,
  type,
  leadsTo: resultOfPress(article, type),
  about: titleFor(article, type, modern),
})

function editButton(article: CardItem, type: Opener['type'], modern: boolean): BarButton {
  const { customizePost } = langDoc.articleCard
  const due = modern && article.compliant === 0 && !isNotice(article) && formatMonthDateTime(article)
  return {
    id: type ? `cus_${article.auid}` : `${article.sURL}`,
    type,
    leadsTo: resultOfPress(article, type),
    text: due || customizePost,
    about: due ? customizePost : titleFor(article, type, modern),
  }
}

/** For published documents, the service records which pages were read. */
const hasAnalytics = (article: CardItem, host: CardHost) =>
  rulesOf(host).showsOutcomeOf !== 'own' &&
  !!user.settings.entTools?.allowContentAnalysis &&
  article.shareFormat === 'pdf' &&
  !!(article.posted || article.deviceShare) &&
  isStoredPdf(article.Link)
