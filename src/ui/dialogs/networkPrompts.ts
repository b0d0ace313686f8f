import { confirmAlert, noOrYes } from '@/session/alerts'
import { loadAuthWin } from '@/session/auth/window'
import { allTexts, langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'

/** Offers the account settings, where the network that a share needs can be connected, or made compliant. */
export async function openNetworkSigninModal(isCompliant = true) {
  await allTexts()
  const { networkSigninModal, errorModalCompliantAccount } = langDoc
  const [title, msg, settings] = isCompliant
    ? [networkSigninModal.title, networkSigninModal.msg, networkSigninModal.btnSocial]
    : [errorModalCompliantAccount.title, errorModalCompliantAccount.msg1, errorModalCompliantAccount.btnGoTo]
  const buttons = noOrYes(networkSigninModal.NotRightNowBtn, settings)
  if (await confirmAlert(title, msg, buttons, { dismissal: 'never' })) await go('main.settings.account')
}

/** Before the first share to Facebook: who may see it is decided there. */
export async function openFacebookPublishModal() {
  await allTexts()
  const { title, msg, btnLater } = langDoc.facebookPublishModal
  const buttons = noOrYes(btnLater, langDoc.social.postVisibility)
  if (await confirmAlert(title, msg, buttons, { dismissal: 'tap' })) await loadAuthWin('FB', true)
}
