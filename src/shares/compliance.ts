import type { Share, ShareAnswer } from '@/articles/types/Share'
import { escapeHtml, sanitise } from '@/platform/markup'
import { showAlert } from '@/session/alerts'
import { get, post } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { closeAllErrorModals } from '@/session/popups'
import { user } from '@/session/UserData'
import { getViolations, getViolationsDisplay, type Violation } from '@/ui/errors/violations'
import { hashComment } from '@/ui/format/comment'
import { cardsOf, entriesOf } from './records'

/** Reads how far the review of a share is, and shows that on every screen. Nothing comes when it couldn't be read. */
export async function checkCompliance(share: Share): Promise<ShareAnswer | undefined> {
  const answer = await get<ShareAnswer>('/getShare', { sURL: share.sURL }, { quiet: true })
  if (!answer || answer.error) return undefined
  const { checkCompliance, compliance, complianceEntId, compliant, compliantShareId } = answer
  const review = { checkCompliance, compliance, complianceEntId, compliant: compliant ?? undefined, compliantShareId }
  for (const record of [...entriesOf(share), ...cardsOf(share)]) Object.assign(record, review)
  return answer
}

/** In the place of the words that were found. */
const wordless = ['Unavailable', 'Compliance Admin']

/** Says that a share won't go out, and which of its words are the reason. */
export function tellNotCompliant(share: Share) {
  const { notCompliantPopup, notCompliantPopup2, yourComment } = langDoc.controller
  const violations = getViolations(share)
  const words = violations.flatMap(({ evidences = [] }) => evidences.map(({ details }) => details))
  const comment = hashComment(
    share.comment,
    words.filter(word => !wordless.includes(word)),
  )
  const title = share.origTitle ? `"${escapeHtml(share.origTitle)}"` : ''
  closeAllErrorModals()
  void showAlert(
    sanitise(
      `${notCompliantPopup}${title}${notCompliantPopup2}<br><br>${yourComment}${comment.html}<br><br>` +
        `${langDoc.shareTools.policyViolation}:<br>${getViolationsDisplay(violations, true).html}`,
    ),
  )
}

/** What the compliance service would say to a comment: "approved", "pending", "unapproved" or "rejected". */
export interface PreCheck {
  disposition?: string
  violations?: Violation[]
}

const PATIENCE = 15_000

/** Asks for a verdict on a comment before it is saved; nothing comes when there is none. */
export async function getCompliancePreCheck(comment: string): Promise<PreCheck | undefined> {
  const { cid, preCheckSyndicateId = '' } = user.settings.entTools ?? {}
  const asked = { comment, cid, syndicateId: preCheckSyndicateId }
  const verdict = await post<(PreCheck & { serverErr?: unknown }) | null>('/compliancePreCheck', asked, {
    timeout: PATIENCE,
  })
  return verdict && !verdict.serverErr ? verdict : undefined
}
