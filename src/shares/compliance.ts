import { promiseTimeout, until } from '@vueuse/core'
import { watch } from 'vue'
import type { Share, ShareAnswer } from '@/articles/types/Share'
import { markup } from '@/platform/markup'
import { asAct } from '@/session/acts'
import { showAlert } from '@/session/alerts'
import { get, post } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { closeAllErrorModals } from '@/session/popups'
import { user } from '@/session/UserData'
import { getViolations, getViolationsDisplay, type Violation } from '@/ui/errors/violations'
import { markObjected } from '@/ui/format/comment'
import { changeShare, held } from './lists'

/** Reads the state of a share's review, and shows it on every screen. Returns nothing when it couldn't be read. */
async function checkCompliance(share: Share): Promise<Share | undefined> {
  const answer = await get<ShareAnswer>('/getShare', { sURL: share.sURL }, { quiet: true })
  if (!answer || answer.error) return undefined
  const { checkCompliance, compliance, complianceEntId, compliant, errorArr } = answer
  const review = { checkCompliance, compliance, complianceEntId, compliant: compliant ?? undefined }
  changeShare(share.sURL, review)
  return { ...share, ...review, errorArr }
}

/** The service sends these when no words of the comment are to blame. */
const notFromComment = ['Unavailable', 'Compliance Admin']

/** An alert with the violations of a share; their words are marked in its comment. */
function tellNotCompliant(share: Share) {
  const { notCompliantPopup, notCompliantPopup2, yourComment } = langDoc.controller
  const { policyViolation } = langDoc.shareTools
  const violations = getViolations(share)
  const words = violations.flatMap(({ evidences = [] }) => evidences.map(({ details }) => details))
  const comment = markObjected(
    share.comment ?? '',
    words.filter(word => !notFromComment.includes(word)),
  )
  const title = share.origTitle ? `"${share.origTitle}"` : ''
  const found = getViolationsDisplay(violations, true)
  closeAllErrorModals()
  void showAlert(
    markup`${notCompliantPopup}${title}${notCompliantPopup2}<br><br>${yourComment}${comment}<br><br>${policyViolation}:<br>${found}`,
  )
}

export interface PreCheck {
  /** "approved", "pending", "unapproved" or "rejected". */
  disposition?: string
  violations?: Violation[]
}

const PRE_CHECK_TIMEOUT = 15_000

/** The verdict of the compliance service on a comment that isn't saved yet, if there is one. */
export async function getCompliancePreCheck(comment: string): Promise<PreCheck | undefined> {
  const { cid, preCheckSyndicateId = '' } = user.settings.entTools ?? {}
  const asked = { comment, cid, syndicateId: preCheckSyndicateId }
  const verdict = await post<(PreCheck & { serverErr?: unknown }) | null>('/compliancePreCheck', asked, {
    timeout: PRE_CHECK_TIMEOUT,
  })
  return verdict && !verdict.serverErr ? verdict : undefined
}

// Reviews that aren't decided yet.

const POLLING_TIME = 60_000

const isUndecided = ({ checkCompliance, compliant }: Share) => !!checkCompliance || compliant === 0
const undecided = () => [...held.shares, ...held.recommended].filter(isUndecided)

let polling: ReturnType<typeof setTimeout> | undefined

/** While there are such shares, their state is read once a minute. */
function pollSoon() {
  if (undecided().length) polling ??= setTimeout(poll, POLLING_TIME)
}

async function poll() {
  polling = undefined
  await Promise.all(undecided().map(checkCompliance))
  pollSoon()
}

watch(() => undecided().length, pollSoon, { immediate: true })

/** Clear violations are found within this time, in ms. */
const FIRST_LOOK = 5000

/**
 * Follows the review of a share that was just saved. When it is refused at once, an alert says why, in the account to which
 * the share belongs: if the user has switched to another one, they read it when they are back.
 */
export async function followReview(share: Share) {
  const account = user.oid
  await promiseTimeout(FIRST_LOOK)
  await until(() => user.oid).toBe(account)
  const answer = await asAct(checkCompliance(share), 'review')
  if (answer?.compliant === 2 && !answer.errorArr) tellNotCompliant(answer)
}
