import { chosenTargets, nameOfTarget, targetKey } from '@/articles/targets'
import type { SendError, Share, ShareAnswer } from '@/articles/types/Share'
import { escapeHtml, sanitise } from '@/platform/markup'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import type { PopupText } from '@/session/popups'
import { root } from '@/session/root'
import type { ShareNowError } from '@/session/types/ErrorRecord'
import { fillText } from '@/texts/fillText'
import { toDate } from '@/ui/format/dates'

/** A text of the server. Of its markup, only line breaks and simple emphasis are kept. */
const serverText = (text = '') =>
  sanitise(escapeHtml(text).replace(/&lt;(\/?(?:br|b|i|em|strong|p)\s*\/?)&gt;/gi, '<$1>'))

const COMMENT_START = 30

/** An alert that a similar share goes out at the same time. */
export function tellDuplicate({ Link, video, Image, comment }: Partial<Share>) {
  const { compose } = langDoc
  const start = comment && comment.length > COMMENT_START ? `${comment.slice(0, COMMENT_START)}...` : comment
  const message =
    (Link && fillText(compose.duplicateShareMsgLink, { '[LINK]': `(${Link})` })) ||
    (video && compose.duplicateShareMsgVideo) ||
    (Image && compose.duplicateShareMsgImage) ||
    (comment && fillText(compose.duplicateShareMsgComment, { '[COMMENT]': `(${start})` }))
  if (message) void showAlert(message, compose.understand, compose.duplicatedContent)
}

/** For an account that is missing or has to be renewed. */
export async function offerSettings(title: string, text: PopupText) {
  const answers = noOrYes(langDoc.controller.btnNotNow, langDoc.sharedTerms.goToSettings)
  if (await confirmAlert(title, text, answers)) await go('main.settings.account', {}, true)
}

/** An alert why a share wasn't saved. Some reasons lead to another page. */
export async function tellRefusal(answer: ShareAnswer) {
  const { error = '', errorType } = answer
  if (!errorType) return tellRefusedFile(answer)
  if (errorType === 'tamselLink' && error.includes('No access available'))
    return offerSettings(langDoc.share.contentNotScheduled, langDoc.share.contentNotScheduledBody)
  await showAlert(errorType === 'articleRemoved' ? langDoc.controller.articleRemoved : serverText(error))
  if (errorType === 'articleRemoved') await go('main.articles', {}, true)
  if (errorType === 'userNeedsAWatchOrCalendar') await go('main.shares.schedule', {}, true)
}

async function tellRefusedFile({ error = '', valid }: ShareAnswer) {
  // Other invalid shares have shown their error already.
  if (valid === false && error !== 'pdfScan') return
  const { imageType, invalidImageSize } = langDoc.controller
  const { msg, msg_alt, title } = langDoc.compose.pdfVirusErr
  const texts: Record<string, string> = { imageType, pdfScan: valid === false ? msg : msg_alt }
  // In place of a code, the server may send a whole sentence.
  const isSentence = /\s/.test(error)
  await showAlert(texts[error] ?? (isSentence ? error : invalidImageSize), 'Okay', title)
}

/** The share goes out later: the compliance service still has to approve the profile. */
export const isProfilePending = ({ tcStatus }: SendError) => tcStatus === 5

/** Shows what networks said when they refused a share. */
export function tellErrors(errors: SendError[], share: Partial<Share> = {}) {
  const isOnly = !share.networkSuggested && chosenTargets(share).length === 1
  const refusals = errors.filter(({ tcStatus }) => tcStatus === 2)
  root.errorObj = (isOnly ? errors : errors.filter(error => !refusals.includes(error))) as ShareNowError[]
  if (!refusals.length) return
  const lines = refusals.map(({ companyId, message, type }) => {
    const words = message ?? `Error sharing content to ${type || 'network'}`
    return escapeHtml(isOnly ? words : `${nameOfTarget(targetKey(type, companyId)) || type}: ${words}`)
  })
  void showAlert(sanitise(lines.join('<br/>')), 'OK', langDoc.controller.networkError)
}

/** Alerts about what the server has changed in a saved share. */
export function tellChanges({ commentScrubbed, inActiveDate, postTime }: ShareAnswer) {
  const { commentEditedWarning, specialCharFoundInComment } = langDoc.controller
  if (inActiveDate && toDate(inActiveDate)?.getTime() === toDate(postTime)?.getTime())
    void showAlert(langDoc.service.expiredDateInFuture)
  if (commentScrubbed) void showAlert(specialCharFoundInComment, 'OK', commentEditedWarning)
}
