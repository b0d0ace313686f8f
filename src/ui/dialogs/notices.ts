import { deployment } from '@/platform/deployment'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { hideLoader } from '@/session/loader'
import { showPopup } from '@/session/popups'
import { root } from '@/session/root'
import { markupText } from '@/texts/markupText'
import { loadExternalWin } from '../externalLinks'

/** Tells which account owners a recommendation didn't reach, a line for each and for each of their networks. */
export function openShareMultiError(failures: string) {
  const { errorHeader, errorFooter } = langDoc.errorShareToAll
  const { btnOk } = langDoc.errorModalCompliantAccount
  return showAlert(`${failures.trim()}\n\n${errorFooter}`, btnOk, errorHeader)
}

/** Leads to the administration of a company page on LinkedIn itself. */
export async function linkToCompanySocialWithConfirmation(key: string) {
  const { manageLinkedInPageTittle, manageLinkedInPageBody, manageLinkedInPageButton, cancel } = langDoc.controller
  const buttons = noOrYes(cancel, manageLinkedInPageButton)
  if (await confirmAlert(manageLinkedInPageTittle, manageLinkedInPageBody, buttons))
    await loadExternalWin(`${deployment.linkedInURL}/company/${encodeURIComponent(key)}/admin`)
}

/**
 * The last word of the plug-in's page, which has opened the application elsewhere or can't go on. Where the browser has
 * kept a window from opening, a link leads to its `address`.
 */
function closeWith(words: string, body = '', address?: string) {
  hideLoader()
  const link = '[body]<p><a class="button button-primary" href="[address]">[continue]</a></p>'
  const values = { '[body]': body, '[continue]': langDoc.sharedTerms.continue }
  return showPopup({
    icon: root.appIcon,
    title: words,
    body: address ? markupText(link, { ...values, '[address]': address }) : body,
    buttons: [],
    outlivesRoute: true,
  })
}

export const showLoginModal = (address?: string) => closeWith(langDoc.loginModal.msg1, langDoc.loginModal.msg2, address)
export const showNoComposeModal = () => closeWith(langDoc.noComposeAccessModal.title, langDoc.noComposeAccessModal.msg)
export const showHardToReadModal = () => closeWith(langDoc.hardToReadModal.title, langDoc.hardToReadModal.msg)
export const showiFrameRedirectModal = (address?: string) => closeWith(langDoc.iframeRedirectModal.msg1, '', address)
