import { queryValue } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { framed, reloadTheApp } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { loadAuthWin } from '@/session/auth/window'
import { post } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { loginNetworks } from '@/session/types/NetworkAccount'
import { user } from '@/session/UserData'
import { emailValidation } from '@/ui/format/texts'
import { askForEmail } from '../../joining/askForEmail'
import { enterpriseForm, loadEnterpriseLogin } from '../../joining/enterpriseForm'
import { JoinCtrl } from './JoinCtrl'

async function loginWithAppleId(credential: unknown): Promise<boolean> {
  const answer = await post<{ nounce?: string; valid?: boolean }>('/auth/apple', credential)
  if (!answer?.nounce || 'valid' in answer) return false
  local.set('appLoginNounce', answer.nounce)
  return true
}

export function SignInChoicesCtrl(connectNetwork: () => void) {
  const joining = JoinCtrl(connectNetwork)
  const { enterpriseObj } = joining
  const invitation = readInvitation()

  async function start() {
    limitToNamedLogins()
    if (root.login.EntLogin && invitation) {
      Object.assign(enterpriseObj, invitation)
      if (invitation.code) loadEnterpriseLogin(true)
    }

    const { login, isCallback, isPlugin, logout, ssoInURL } = root
    root.logout = false
    const asksForCode = enterpriseForm.shown || (!!queryValue('ent') && login.EntLogin)
    const onlySSO = login.SSO && !asksForCode && !loginNetworks.some(type => login[type])
    // After signing out, or on the way back from single sign-on, this would open it again and again.
    if (onlySSO && !isCallback && !isPlugin && !logout && !ssoInURL) await loadAuthWin('SSO')
    else if (enterpriseObj.sso && enterpriseObj.email) await loadSSO(enterpriseObj.email)
  }

  async function loadSSO(email = local.get('ssoEmail') || undefined) {
    const asksFirst = !email && !framed && !deployment.ssoTenantApp && !!user.settings.disObj?.publicSSO
    if (!asksFirst) return loadAuthWin('SSO', false, email)
    const { corporateEmail, btnNext } = langDoc.intro
    const answer = await askForEmail(corporateEmail, btnNext, emailValidation)
    if (!answer) return
    local.set('ssoEmail', answer)
    await loadAuthWin('SSO', false, answer)
  }

  async function loadAppleSignin() {
    try {
      const credential = await device.signInWithApple!()
      if (await whileLoading(() => loginWithAppleId(credential))) reloadTheApp()
    } catch {
      await showAlert(langDoc.intro.appleFailed)
    }
  }

  /** The stored note keeps the app from suggesting to sign up again when the login turns out to be new. */
  function signUp() {
    local.set('signupClicked', 'true')
    loadEnterpriseLogin(true, true)
  }

  return { joining, start, loadSSO, loadAppleSignin, signUp }
}

/** An organisation's link names networks by their first letters ("LT"); "QOR" means LinkedIn only. */
function limitToNamedLogins() {
  const named = queryValue('ent')
  if (!named) return
  Object.assign(root.login, {
    LinkedIn: named === 'QOR' || named.includes('L'),
    Facebook: named.includes('F'),
    Twitter: named.includes('T'),
    EntLogin: named.includes('E'),
  })
}

/** What an organisation's link fills in: e-mail address and access code, or single sign-on. */
function readInvitation() {
  // The phone app stored the link's values before this page started; they count once.
  const kept = { email: local.take('email'), code: local.take('accessCode'), sso: local.take('sso') }
  const inAddress = { email: queryValue('email'), code: queryValue('accessCode'), sso: queryValue('sso') }
  const { email, code, sso } = deployment.app ? kept : inAddress
  if (!code && !sso) return undefined
  return { email: email ?? '', code: code ?? '', sso: !!sso && (deployment.app || !code) }
}
