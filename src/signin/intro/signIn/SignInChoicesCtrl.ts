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
import { enterpriseForm, loadEnterpriseLogin } from '../../joining/enterpriseForm'
import { askForEmail } from '../../joining/askForEmail'
import { JoinCtrl } from './JoinCtrl'

async function loginWithAppleId(credential: unknown): Promise<boolean> {
  const answer = await post<{ nounce?: string; valid?: boolean }>('/auth/apple', credential)
  if (!answer?.nounce || 'valid' in answer) return false
  local.set('appLoginNounce', answer.nounce)
  return true
}

/** The ways in which a visitor can sign in. */
export function SignInChoicesCtrl(connectNetwork: () => void) {
  const organisation = JoinCtrl(connectNetwork)
  const { enterpriseObj } = organisation
  const given = invitation()

  async function start() {
    narrowLogins()
    if (root.login.EntLogin && given) {
      Object.assign(enterpriseObj, given)
      if (given.code) loadEnterpriseLogin(true)
    }

    const { login, isCallback, isPlugin, logout, ssoInURL } = root
    root.logout = false
    const asksForCode = enterpriseForm.shown || (!!queryValue('ent') && login.EntLogin)
    const onlySSO = login.SSO && !asksForCode && !loginNetworks.some(type => login[type])
    // Whoever has just signed out, or comes back from there, would be sent round in a circle.
    if (onlySSO && !isCallback && !isPlugin && !logout && !ssoInURL) await loadAuthWin('SSO')
    else if (enterpriseObj.sso && enterpriseObj.email) await loadSSO(enterpriseObj.email)
  }

  async function loadSSO(email = local.get('ssoEmail') || undefined) {
    const asksFirst = !email && !framed && !deployment.ssoTenantApp && !!user.settings.disObj?.publicSSO
    if (!asksFirst) return loadAuthWin('SSO', false, email)
    const { corporateEmail, btnNext } = langDoc.intro
    const given = await askForEmail(corporateEmail, btnNext, emailValidation)
    if (!given) return
    local.set('ssoEmail', given)
    await loadAuthWin('SSO', false, given)
  }

  async function loadAppleSignin() {
    try {
      const credential = await device.signInWithApple!()
      if (await whileLoading(() => loginWithAppleId(credential))) reloadTheApp()
    } catch {
      await showAlert(langDoc.intro.appleFailed)
    }
  }

  /** Somebody who comes to sign up isn't asked for that again when their login turns out to be new. */
  function signUp() {
    local.set('signupClicked', 'true')
    loadEnterpriseLogin(true, true)
  }

  return { organisation, start, loadSSO, loadAppleSignin, signUp }
}

/** An organisation's own link names the networks to offer by their first letters. */
function narrowLogins() {
  const named = queryValue('ent')
  if (!named) return
  Object.assign(root.login, {
    LinkedIn: named === 'QOR' || named.includes('L'),
    Facebook: named.includes('F'),
    Twitter: named.includes('T'),
    EntLogin: named.includes('E'),
  })
}

/** The address and access code, or the wish for single sign-on, with which an organisation's link has come. */
function invitation() {
  // On the phone such a link was read before the page started. It is good for one visit, whoever that finds here.
  const kept = { email: local.take('email'), code: local.take('accessCode'), sso: local.take('sso') }
  const inAddress = { email: queryValue('email'), code: queryValue('accessCode'), sso: queryValue('sso') }
  const { email, code, sso } = deployment.app ? kept : inAddress
  if (!code && !sso) return undefined
  return { email: email ?? '', code: code ?? '', sso: !!sso && (deployment.app || !code) }
}
