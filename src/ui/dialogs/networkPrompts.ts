import { ref } from 'vue'
import { deployment } from '@/platform/deployment'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { loadAuthWin, mayChangeNetworks } from '@/session/auth/window'
import { allTexts, langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { root } from '@/session/root'
import { setIGValid } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { markupText } from '@/texts/markupText'
import { loadExternalWin } from '../externalLinks'

/** Leads to the account settings, to connect the network that a share needs or to make it compliant. */
export async function openNetworkSigninModal(isCompliant = true) {
  await allTexts()
  const { networkSigninModal, errorModalCompliantAccount } = langDoc
  const [title, msg, settings] = isCompliant
    ? [networkSigninModal.title, networkSigninModal.msg, networkSigninModal.btnSocial]
    : [errorModalCompliantAccount.title, errorModalCompliantAccount.msg1, errorModalCompliantAccount.btnGoTo]
  const buttons = noOrYes(networkSigninModal.NotRightNowBtn, settings)
  if (await confirmAlert(title, msg, buttons, { dismissal: 'never' })) await go('main.settings.account')
}

/** Shown before the first share to Facebook, where the user decides who may see it. */
export async function openFacebookPublishModal() {
  await allTexts()
  const { title, msg, btnLater } = langDoc.facebookPublishModal
  const buttons = noOrYes(btnLater, langDoc.social.postVisibility)
  if (await confirmAlert(title, msg, buttons, { dismissal: 'tap' })) await loadAuthWin('FB', true)
}

export function loginError(): string {
  const { loginErrorMsg, linkedinLoginErrorMsg } = langDoc.intro
  const { networkError } = root
  return networkError === 'Linkedin' ? linkedinLoginErrorMsg : fillText(loginErrorMsg, { '[Network]': networkError })
}

/** For a network that has refused the login or the permission to share. */
export async function tellLoginError() {
  await showAlert(loginError(), langDoc.controller.btnOk, langDoc.intro.loginErrorTitle)
  root.networkError = ''
}

/** LinkedIn connects the account that is signed in there. To connect another one, the user signs out there first. */
export async function openLIRemoveAcntModal() {
  const { removeLIacccountTitle, removeLIacccountBody, btnNoThanks } = langDoc.controller
  const buttons = noOrYes(btnNoThanks, langDoc.sideMenu.logout)
  if (await confirmAlert(removeLIacccountTitle, markupText(removeLIacccountBody), buttons))
    await loadExternalWin(deployment.linkedInLogoutURL, true)
}

/** Instagram is connected through Facebook, which also asks for the permissions. */
export function useInstagram() {
  const updatingIG = ref(false)

  async function turnOnInstagram() {
    if (!mayChangeNetworks()) return
    updatingIG.value = true
    await setIGValid()
    await loadAuthWin('IG', true)
  }

  return { updatingIG, turnOnInstagram }
}
