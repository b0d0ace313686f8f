import { getCookie } from '@/platform/address'
import { framed } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { showPopup } from '@/session/popups'
import { root } from '@/session/root'
import { tellLoginError } from '@/ui/dialogs/networkPrompts'

/** Says what went before, when it wasn't what the person wanted. */
export function tellWhatHappened() {
  if (getCookie('inactivityLogout')) void tellSessionExpired()
  const { IE11CautionTitle, safariCautionMsg } = langDoc.intro
  if (isSafari() && framed && !root.isMobile)
    void showAlert(safariCautionMsg, langDoc.controller.btnOk, IE11CautionTitle)
  if (root.networkError) void tellLoginError()
}

const isSafari = () => /Apple/.test(navigator.vendor) && !/CriOS|FxiOS/.test(navigator.userAgent)

/** Is said again at the next visit to somebody who hasn't taken note. */
async function tellSessionExpired() {
  const { sessionExpiredModalHeading, sessionExpiredModalText, btnAcknowledge } = langDoc.sessionExpiryWarning
  const noted = await showPopup({
    title: sessionExpiredModalHeading,
    body: sessionExpiredModalText,
    buttons: [{ text: btnAcknowledge, type: 'button-primary', value: true }],
  }).answer
  if (noted) document.cookie = 'inactivityLogout=; path=/; Max-Age=0'
}
