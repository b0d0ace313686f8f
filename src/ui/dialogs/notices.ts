import { deployment } from '@/platform/deployment'
import { markup } from '@/platform/markup'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { hideLoader } from '@/session/loader'
import { showPopup } from '@/session/popups'
import { root } from '@/session/root'
import { loadExternalWin } from '../externalLinks'

/** `failures` has a line for each account owner whom a recommendation didn't reach, and for each of their networks. */
export function openShareMultiError(failures: string) {
  const { errorHeader, errorFooter } = langDoc.errorShareToAll
  const { btnOk } = langDoc.errorModalCompliantAccount
  return showAlert(`${failures.trim()}\n\n${errorFooter}`, btnOk, errorHeader)
}

/** Opens LinkedIn, where company pages are managed. */
export async function linkToCompanySocialWithConfirmation(key: string) {
  const { manageLinkedInPageTittle, manageLinkedInPageBody, manageLinkedInPageButton, cancel } = langDoc.controller
  const buttons = noOrYes(cancel, manageLinkedInPageButton)
  if (await confirmAlert(manageLinkedInPageTittle, manageLinkedInPageBody, buttons))
    await loadExternalWin(`${deployment.linkedInURL}/company/${encodeURIComponent(key)}/admin`)
}

/**
 * Ends the plug-in's page, which can't go on or has opened the application in another window. When the browser has
 * blocked that window, a link leads to its `address`.
 */
function endWith(title: string, body = '', address?: string) {
  hideLoader()
  const link = (to: string) =>
    markup`${body}<p><a class="button button-primary" href="${to}" target="_blank" rel="noopener noreferrer">${langDoc.sharedTerms.continue}</a></p>`
  return showPopup({
    icon: root.appIcon,
    title,
    body: address ? link(address) : body,
    buttons: [],
    outlivesRoute: true,
  })
}

export const showLoginModal = (address?: string) => endWith(langDoc.loginModal.msg1, langDoc.loginModal.msg2, address)
export const showNoComposeModal = () => endWith(langDoc.noComposeAccessModal.title, langDoc.noComposeAccessModal.msg)
export const showNoPluginModal = () => endWith(langDoc.noPluginModal.title, langDoc.noPluginModal.msg)
export const showHardToReadModal = () => endWith(langDoc.hardToReadModal.title, langDoc.hardToReadModal.msg)
export const showiFrameRedirectModal = (address?: string) => endWith(langDoc.iframeRedirectModal.msg1, '', address)
