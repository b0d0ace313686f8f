import { getCookie } from '@/platform/address'
import { framed } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { showPopup } from '@/session/popups'
import { root } from '@/session/root'
import { tellLoginError } from '@/ui/dialogs/networkPrompts'

/** Explains an expired session, a browser that can't sign in inside a frame, or a failed login. */
export function showStartWarnings() {
  if (getCookie('inactivityLogout')) void tellSessionExpired()
  const { IE11CautionTitle, safariCautionMsg } = langDoc.intro
  if (isSafari() && framed && !root.isMobile)
    void showAlert(safariCautionMsg, langDoc.controller.btnOk, IE11CautionTitle)
  if (root.networkError) void tellLoginError()
}

const isSafari = () => /Apple/.test(navigator.vendor) && !/CriOS|FxiOS/.test(navigator.userAgent)

/** Appears again at the next start until the user confirms it. */
async function tellSessionExpired() {
  const { sessionExpiredModalHeading, sessionExpiredModalText, btnAcknowledge } = langDoc.sessionExpiryWarning
  const confirmed = await showPopup({
    title: sessionExpiredModalHeading,
    body: sessionExpiredModalText,
    buttons: [{ text: btnAcknowledge, type: 'button-primary', value: true }],
  }).answer
  if (confirmed) document.cookie = 'inactivityLogout=; path=/; Max-Age=0'
}
