import { nameOfTarget, targetKey } from '@/articles/targets'
import type { SendError, Share, ShareAnswer, Targets } from '@/articles/types/Share'
import { escapeHtml, sanitise } from '@/platform/markup'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { root } from '@/session/root'
import type { ShareNowError } from '@/session/types/ErrorRecord'
import { fillText } from '@/texts/fillText'
import { toDate } from '@/ui/format/dates'

/** The server's own words: of markup, they may hold line breaks and plain emphasis. */
const serverText = (text = '') =>
  sanitise(escapeHtml(text).replace(/&lt;(\/?(?:br|b|i|em|strong|p)\s*\/?)&gt;/gi, '<$1>'))

const COMMENT_START = 30

/** Something like it is due at the same time. Nothing waits for the answer. */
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

async function brevanoAccNotConnectedAlert() {
  const { contentNotScheduled, contentNotScheduledBody } = langDoc.share
  const answers = noOrYes(langDoc.controller.btnNotNow, langDoc.sharedTerms.goToSettings)
  if (await confirmAlert(contentNotScheduled, contentNotScheduledBody, answers))
    await go('main.settings.account', {}, true)
}

/** Says why a share wasn't saved, and leads to where that can be seen. */
export async function tellRefusal(answer: ShareAnswer) {
  const { error = '', errorType } = answer
  if (!errorType) return tellUpload(answer)
  if (errorType === 'tamselLink' && error.includes('No access available')) return brevanoAccNotConnectedAlert()
  await showAlert(errorType === 'articleRemoved' ? langDoc.controller.articleRemoved : serverText(error))
  if (errorType === 'articleRemoved') await go('main.articles', {}, true)
  if (errorType === 'userNeedsAWatchOrCalendar') await go('main.shares.schedule', {}, true)
}

/** Files are refused by codes, or with a sentence about their kind. */
async function tellUpload({ error = '', valid }: ShareAnswer) {
  // Anything else that isn't valid has been explained as an error.
  if (valid === false && error !== 'pdfScan') return
  const { imageType, invalidImageSize } = langDoc.controller
  const { msg, msg_alt, title } = langDoc.compose.pdfVirusErr
  const texts: Record<string, string> = { imageType, pdfScan: valid === false ? msg : msg_alt }
  const isSentence = /File extension|L'extension du fichier/.test(error)
  await showAlert(texts[error] ?? (isSentence ? error : invalidImageSize), 'Okay', title)
}

/** Some networks didn't take a share. Where it was for several, each one's own words stand under its name. */
export function tellErrors(errors: SendError[], targets: Targets = {}) {
  const isOnly = Object.values(targets).filter(Boolean).length === 1
  const refusals = errors.filter(({ tcStatus }) => tcStatus === 2)
  root.errorObj = (isOnly ? errors : errors.filter(error => !refusals.includes(error))) as ShareNowError[]
  if (!refusals.length) return
  const lines = refusals.map(({ companyId, message, type }) => {
    const words = message ?? `Error sharing content to ${type || 'network'}`
    return escapeHtml(isOnly ? words : `${nameOfTarget(targetKey(type, companyId)) || type}: ${words}`)
  })
  void showAlert(sanitise(lines.join('<br/>')), 'OK', langDoc.controller.networkError)
}

/** What the server has changed in a share when it saved it. */
export function tellChanges({ commentScrubbed, inActiveDate, postTime }: ShareAnswer) {
  const { commentEditedWarning, specialCharFoundInComment } = langDoc.controller
  if (inActiveDate && toDate(inActiveDate)?.getTime() === toDate(postTime)?.getTime())
    void showAlert(langDoc.service.expiredDateInFuture)
  if (commentScrubbed) void showAlert(specialCharFoundInComment, 'OK', commentEditedWarning)
}
