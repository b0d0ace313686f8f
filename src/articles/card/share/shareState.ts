import { currentLang, langDoc } from '@/session/LangService'
import { allowSharing, getCurrAccOwnerDelegatingFor, mainAcc, user } from '@/session/UserData'
import { isFuture, type DateValue } from '@/ui/format/dates'
import { momentOf, scheduledDay, scheduledTime } from '@/ui/format/schedule'
import { chosenAccounts, hasLostAll } from '../../accounts'
import { channelsOf } from '../../content/permissions'
import { splitTarget } from '../../targets'
import type { CardHost } from '../../types/CardHost'
import type { CardItem } from '../../types/CardItem'
import { rulesOf } from '../../types/cardRules'
import { isPlanned, isReadOnly, showsOutcome } from '../facts'

/** What the share button of a card says. */
export interface ShareState {
  kind:
    | 'view'
    | 'draft'
    | 'ready'
    | 'pending'
    | 'processing'
    | 'rejected'
    /** The user has lost all accounts that it was planned for. */
    | 'noAccount'
    | 'profilePending'
    /** Proposed to the account owner, who hasn't accepted it yet. */
    | 'recommended'
    | 'sharedNow'
    /** Published: `ShareHistory` is shown instead of the button. */
    | 'history'
    | 'dated'
  label: string
  /** Explains a label that is only a date. */
  about?: string
  /** The date is still to come. */
  due?: boolean
  /** When it will go out, if the label doesn't say so. */
  when?: string
  /** Pressing the button puts the article on the schedule. */
  schedules?: boolean
}

/** `postLabel` is for users who can only recommend the article. */
export function shareState(article: CardItem, host: CardHost, postLabel = ''): ShareState | undefined {
  const due = article.articleSharedCounts?.scheduledAt
  return due ? dated(due) : ownState(article, host, postLabel)
}

/** Whether a share was published: the server says so, or its time has come while the page is open. */
export function hasGoneOut(article: CardItem): boolean {
  const { checkCompliance, compliant, delegateRec, draft, postNow, posted, running, shared } = article
  if (posted) return true
  const isReviewed = compliant === undefined ? !checkCompliance : compliant === 1
  const moment = article.postTime ?? momentOf(article)
  if (!shared || !moment || isFuture(moment)) return false
  return !(draft || delegateRec || postNow || running || !isReviewed || waitsForProfile(article))
}

/** For screen readers. */
export const inWords = ({ about, label, when }: ShareState) => [about, label, when].filter(Boolean).join(' ')

function ownState(article: CardItem, host: CardHost, postLabel: string): ShareState | undefined {
  const { advisorView, compose, contactShare, schedule } = langDoc
  const { compliant, postNow } = article
  const { showsOutcomeOf, stage } = rulesOf(host)
  const when = formatMonthDateTime(article)

  if (article.readOnly && stage !== 'published') return view()
  if (!allowSharing()) return undefined
  if (article.draft) return { kind: 'draft', label: compose.savedDraft }
  if (!article.shared && stage !== 'recommended') return ready(article, postLabel)
  if (compliant === 0) return { kind: 'pending', label: `${advisorView.pendingApproval} ...`, when }
  if (compliant === undefined && article.checkCompliance)
    return { kind: 'processing', label: schedule.processing, when }
  if (compliant === 2) return { kind: 'rejected', label: schedule.notComp }
  if (showsOutcome(article, host)) return { kind: 'history', label: '' }
  if (article.delegateRec && !mainAcc()) return { kind: 'recommended', label: langDoc.controller.recommended, when }
  if (stage !== 'recommended') {
    if (waitsForProfile(article)) return { kind: 'profilePending', label: schedule.pendingApproval, when }
    if (postNow && showsOutcomeOf !== 'own') return { kind: 'sharedNow', label: contactShare.shared }
    if (when && hasLostAll(article)) return { kind: 'noAccount', label: langDoc.card.cantBePosted, when }
  }
  if ((article.shared && !postNow && article.date) || showsOutcomeOf === 'own')
    return shareTime(article, host, postLabel)
  return undefined
}

const view = (): ShareState => ({ kind: 'view', label: langDoc.intro.view })

function ready(article: CardItem, postLabel: string): ShareState {
  if (isReadOnly(article)) return view()
  const { shareThisWeek, shareToEmail, shareToSMS } = langDoc.controller
  const recommends = !mainAcc() && !getCurrAccOwnerDelegatingFor().allowSuperPublisher
  if (recommends) return { kind: 'ready', label: postLabel, schedules: true }
  const [channel] = channelsOf(article)
  if (!channel) return view()
  const label = { social: shareThisWeek, email: shareToEmail, sms: shareToSMS }[channel]
  return { kind: 'ready', label, schedules: channel === 'social' }
}

/** Chosen profiles that the compliance service hasn't approved: the share waits for them. */
export function waitingProfiles(article: CardItem): string[] {
  if (!user.approvalRequired) return []
  const connected = chosenAccounts(article).filter(({ trouble }) => trouble !== 'missing')
  return connected.flatMap(({ target }) => {
    const isChecked = target === 'LinkedIn' || /^(Twitter|Facebook)/.test(target)
    const { network, id } = splitTarget(target)
    return isChecked && !user.approvedNetworks[id ?? network] ? target : []
  })
}

export const waitsForProfile = (article: CardItem) => !article.posted && waitingProfiles(article).length > 0

function shareTime(article: CardItem, host: CardHost, postLabel: string): ShareState | undefined {
  if (user.settings.allowTimezone && !article.postTime) return undefined
  const when = formatMonthDateTime(article)
  if (rulesOf(host).stage === 'recommended' && article.delegateRec)
    return { kind: 'ready', label: postLabel, schedules: true, when }
  return dated(article.postTime ?? momentOf(article))
}

function dated(moment: DateValue): ShareState {
  const due = isFuture(moment)
  const about = due ? langDoc.articleCard.scheduled : langDoc.card.sharedAt
  return { kind: 'dated', label: dateLabel(moment), about, due }
}

export const dateLabel = (moment: DateValue) =>
  scheduledDay(moment) + (currentLang() === 'fr' ? ' à ' : ' ') + scheduledTime(moment)

/** When a share will go out; nothing if that has passed or isn't decided. */
export const plannedMoment = ({ forceScheduleDate, postTime }: CardItem) =>
  [forceScheduleDate, postTime].find(isPlanned)

export function formatMonthDateTime(article: CardItem): string | undefined {
  const moment = plannedMoment(article)
  return moment ? dateLabel(moment) : undefined
}
