import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'
import { hideLoader } from '@/session/loader'
import { showPopup } from '@/session/popups'
import { root } from '@/session/root'
import { loadExternalWin } from '../externalLinks'
import { confirmAlert } from '../Utils'

/** Tells which account owners a recommendation didn't reach, a line for each and for each of their networks. */
export async function openShareMultiError(failures: string) {
  const { errorHeader, errorFooter } = langDoc.errorShareToAll
  await showPopup({
    title: errorHeader,
    body: `${failures.trim()}\n\n${errorFooter}`,
    buttons: [{ text: langDoc.errorModalCompliantAccount.btnOk, type: 'button-primary' }],
    outlivesRoute: true,
  }).answer
}

/** Leads to the administration of a company page on LinkedIn itself. */
export async function linkToCompanySocialWithConfirmation(key: string) {
  const { manageLinkedInPageTittle, manageLinkedInPageBody, manageLinkedInPageButton, cancel } = langDoc.controller
  const open = await confirmAlert(manageLinkedInPageTittle, manageLinkedInPageBody, [
    { text: cancel, value: false },
    { text: manageLinkedInPageButton, type: 'button-primary', value: true },
  ])
  if (open) await loadExternalWin(`${deployment.linkedInURL}/company/${encodeURIComponent(key)}/admin`)
}

/** The last word of the plug-in's page, which has opened the application elsewhere or can't go on. */
function closeWith(title: string, body = '') {
  hideLoader()
  return showPopup({ icon: root.appIcon, title, body, buttons: [], dismissal: 'tap', outlivesRoute: true }).answer
}

export const showLoginModal = () => closeWith(langDoc.loginModal.msg1, langDoc.loginModal.msg2)
export const showNoComposeModal = () => closeWith(langDoc.noComposeAccessModal.title, langDoc.noComposeAccessModal.msg)
export const showHardToReadModal = () => closeWith(langDoc.hardToReadModal.title, langDoc.hardToReadModal.msg)
export const showiFrameRedirectModal = () => closeWith(langDoc.iframeRedirectModal.msg1)
