import { settingsOf, type Call } from '../../world'
import { examine } from '../shares/compliance'
import { reachedBy } from './audience'
import { campaignsOf, type Sending } from './campaigns'

// The organisation reviews some e-mails before they go out.

/** Length of a review, in ms. */
export const REVIEW = 30_000

type Status = Pick<Sending, 'reviewStatus' | 'disposition'>

const approvals = ['approved', 'reviewed', 'APPROVED']
const refusals = ['denied', 'revisionPending', 'REJECTED', 'REVISION REQUIRED', 'UNAPPROVED']
const isOneOf = (words: string[], { reviewStatus, disposition }: Status) => words.includes(disposition ?? reviewStatus)

const isReviewed = ({ reviewStatus, disposition }: Status) => reviewStatus !== '' || disposition !== undefined
export const mayGoOut = (sending: Status) => !isReviewed(sending) || isOneOf(approvals, sending)

/** Customised e-mails to many people need an approval. */
function needsReview(c: Call, sending: Sending): boolean {
  const { advisorEditingReviewEngine, advisorEditingReviewMinimumRecipients: enough = Infinity } =
    settingsOf(c).entTools?.eCommunicationSettings ?? {}
  const isCustomised = advisorEditingReviewEngine === 'zozivido' && sending.customizationid !== ''
  return isCustomised && reachedBy(c, sending).length >= enough
}

function beginReview(sending: Sending, at = Date.now()) {
  sending.submitted = at
  if (sending.disposition === undefined) sending.reviewStatus = 'initialized'
  else sending.disposition = ''
}

/** An e-mail that was reviewed `before` is reviewed again when it is saved. The same words get the same answer. */
export function reviewSaved(c: Call, sending: Sending, before: Sending = sending) {
  const { edited } = campaignsOf(c)
  const isSame = before.customizationid === sending.customizationid && !edited.has(sending.customizationid)
  edited.delete(sending.customizationid)
  const { reviewStatus, disposition, verdict } = before
  Object.assign(sending, { reviewStatus, disposition })
  if (isSame && isOneOf(approvals, before)) return
  if (isSame) sending.verdict = isOneOf(refusals, before) ? { reviewStatus, disposition } : verdict
  if (isReviewed(before) || needsReview(c, sending)) beginReview(sending)
}

/** The lists of an e-mail may have grown since it was saved. */
export function reviewDue(c: Call, sending: Sending) {
  if (!isReviewed(sending) && needsReview(c, sending)) beginReview(sending, sending.due)
}

const answers: Record<ReturnType<typeof examine>['disposition'], Required<Status>> = {
  approved: { reviewStatus: 'approved', disposition: 'APPROVED' },
  unapproved: { reviewStatus: 'revisionPending', disposition: 'REVISION REQUIRED' },
  rejected: { reviewStatus: 'denied', disposition: 'REJECTED' },
}

/** Ends a review that has taken its time. Answers whether the e-mail was due before that. */
export function endReview(c: Call, sending: Sending): boolean {
  const end = (sending.submitted ?? Infinity) + REVIEW
  if (Date.now() < end) return false
  const { subject = '', collection = [] } = campaignsOf(c).customizations.get(sending.customizationid) ?? {}
  const words = [subject, ...collection.map(({ value = '' }) => value)].join(' ').replace(/<[^>]*>/g, '')
  const { reviewStatus, disposition } = sending.verdict ?? answers[examine(words).disposition]
  sending.submitted = undefined
  if (sending.disposition === undefined) {
    sending.reviewStatus = reviewStatus
    return end > sending.due
  }
  // After the compliance check, an e-mail that is late goes out at once.
  sending.disposition = disposition
  sending.due = Math.max(sending.due, end)
  return false
}
