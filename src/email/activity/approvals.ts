/*
 * Turns the state of a queued e-mail into short texts with a state for display. Two independent
 * sources feed it: the organisation's review and the compliance check. Each gives one approval or
 * undefined, and approvalsOf joins what is there, the review first. A row can thus have none, one
 * or two.
 */
import { langDoc } from '@/session/LangService'
import { emailSettings } from '../emailSettings'
import { isScheduledMessageWarning } from '../messages'
import type { QueuedMessage } from '../records'

export interface Approval {
  text: string
  state: 'good' | 'open' | 'bad'
  /** Explains why the e-mail isn't sent for now. */
  reason?: string
}

/** The organisation's review of customised e-mails. */
function reviewOf(row: QueuedMessage): Approval | undefined {
  const texts = langDoc.eCommunication.message.schedule.reviewStatus
  const { advisorEditingReviewEngine } = emailSettings()
  switch (row.reviewStatus) {
    case 'initialized':
      return { text: advisorEditingReviewEngine === 'zozivido' ? texts.submitted : texts.initialized, state: 'open' }
    case 'approved':
    case 'reviewed':
      // An approval doesn't help an e-mail with a schedule warning, so it counts as bad and asks
      // for a new date.
      return isScheduledMessageWarning(row)
        ? { text: texts.approvedReschedule, state: 'bad' }
        : { text: texts.approved, state: 'good' }
    case 'revisionPending':
    case 'reviewPending':
      return { text: texts[row.reviewStatus], state: 'open' }
    case 'denied':
    case 'failed':
      return { text: texts[row.reviewStatus], state: 'bad' }
  }
}

/** The compliance check of e-mails that are sent once. */
function complianceOf({ scheduleid, complianceResult }: QueuedMessage): Approval | undefined {
  const { proofPointDisposition: texts, reviewStatus } = langDoc.eCommunication.message.schedule
  // Without a scheduleid there is no compliance entry, whatever complianceResult holds. A missing
  // result or a disposition not listed below gives none either.
  if (!scheduleid) return undefined
  switch (complianceResult?.disposition) {
    case 'APPROVED':
      return { text: reviewStatus.approved, state: 'good' }
    case '':
      return { text: texts.processing, state: 'open', reason: texts.processingMessage }
    case 'UNAPPROVED':
      return { text: texts.unapproved, state: 'open', reason: texts.unapprovedMessage }
    case 'REJECTED':
      return { text: texts.rejected, state: 'bad', reason: texts.rejectedMessage }
  }
}

/**
 * The filter also narrows the type, so callers get Approval items without undefined.
 */
export const approvalsOf = (row: QueuedMessage) =>
  [reviewOf(row), complianceOf(row)].filter(approval => approval !== undefined)
