/*
 * Works out how a queued e-mail stands with the reviewers and with compliance, as texts with a
 * mood. The review depends on reviewStatus and, for one status, on the review engine in the user's
 * settings. Compliance depends on the disposition of its result. standingsOf puts both in that
 * order and drops whichever has nothing to say.
 */
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { isScheduledMessageWarning } from '../messages'
import type { QueuedMessage } from '../records'

export interface Standing {
  text: string
  mood: 'good' | 'open' | 'bad'
  /** Says why the e-mail doesn't go out for now. */
  about?: string
}

/** What the organisation's review of customised e-mails says. */
function reviewOf(row: QueuedMessage): Standing | undefined {
  const texts = langDoc.eCommunication.message.schedule.reviewStatus
  // The settings may lack entTools or its e-mail part. The empty object then leaves the engine
  // undefined, and an initialized review gets its ordinary text.
  const { advisorEditingReviewEngine } = user.settings.entTools?.eCommunicationSettings ?? {}
  switch (row.reviewStatus) {
    case 'initialized':
      return { text: advisorEditingReviewEngine === 'zozivido' ? texts.submitted : texts.initialized, mood: 'open' }
    case 'approved':
    case 'reviewed':
      // Both statuses mean agreement, yet a schedule warning turns the mood to bad, because the
      // e-mail needs another date first.
      return isScheduledMessageWarning(row)
        ? { text: texts.approvedReschedule, mood: 'bad' }
        : { text: texts.approved, mood: 'good' }
    case 'revisionPending':
    case 'reviewPending':
      return { text: texts[row.reviewStatus], mood: 'open' }
    case 'denied':
    case 'failed':
      return { text: texts[row.reviewStatus], mood: 'bad' }
  }
}

/** What the compliance of e-mails that go out once says. */
function complianceOf({ scheduleid, complianceResult }: QueuedMessage): Standing | undefined {
  const { proofPointDisposition: texts, reviewStatus } = langDoc.eCommunication.message.schedule
  // Rows without a scheduleid stop here, before their result is looked at, so they can show a
  // review but no compliance.
  if (!scheduleid) return undefined
  switch (complianceResult?.disposition) {
    case 'APPROVED':
      return { text: reviewStatus.approved, mood: 'good' }
    case '':
      return { text: texts.processing, mood: 'open', about: texts.processingMessage }
    case 'UNAPPROVED':
      return { text: texts.unapproved, mood: 'open', about: texts.unapprovedMessage }
    case 'REJECTED':
      return { text: texts.rejected, mood: 'bad', about: texts.rejectedMessage }
  }
}

/** How a waiting e-mail stands with those who have to agree. */
export const standingsOf = (row: QueuedMessage) => [reviewOf(row), complianceOf(row)].filter(one => !!one)
