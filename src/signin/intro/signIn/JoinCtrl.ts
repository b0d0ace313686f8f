import { reactive, watch } from 'vue'
import { reloadTheApp } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { getUserLang, langDoc, setLang } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { loginNetworks } from '@/session/types/NetworkAccount'
import { askForEmail } from '../../joining/askForEmail'
import { joinEmail, joinLogins } from '../../joining/enterpriseForm'
import {
  checkEnterpriseEmail,
  confirmValidUser,
  validateEnterpriseUser,
  waitForActivation,
  type EnterpriseAnswer,
  type EnterpriseUser,
} from '../../joining/membership'

/** A visitor joins an organisation by its access code or by the activation link in its e-mail. */
export function JoinCtrl(connectNetwork: () => void) {
  const enterpriseObj = reactive<EnterpriseUser>({
    email: joinEmail.read() ?? '',
    code: '',
    showPassword: false,
    newPassword: '',
    lang: 'en',
    sso: false,
  })
  watch(() => enterpriseObj.email, joinEmail.write)

  /** The organisation has accepted the visitor, who now connects a network that it allows. */
  async function join({ socialNetworks, lang }: EnterpriseAnswer) {
    const networks = loginNetworks.filter(type => socialNetworks?.[type]?.login)
    joinLogins.write(networks)
    if (lang) await setLang(lang)
    offerNetworks(networks)
  }

  function offerNetworks(networks: string[]) {
    root.enterprise = true
    for (const type of loginNetworks) root.login[type] = networks.includes(type)
    connectNetwork()
  }

  /** Goes on after a reload. Returns whether the visitor was joining. */
  function resume(): boolean {
    const networks = joinLogins.read()
    if (networks) offerNetworks(networks)
    return !!networks
  }

  const refuse = (reason?: string) => showAlert(reason || langDoc.service.technicalIssue)

  async function checkAccessCode() {
    if (!enterpriseObj.email.trim() || !enterpriseObj.code.trim())
      return showAlert(langDoc.controller.enterBothEmailAndAccess)
    enterpriseObj.lang = getUserLang()
    const answer = await whileLoading(() => checkEnterpriseEmail(enterpriseObj))
    if (answer?.redirect) reloadTheApp()
    else if (answer?.entValid) await join(answer)
    else if (answer !== undefined) await refuse(answer?.msg)
  }

  async function requestActivation() {
    if (!enterpriseObj.email.trim()) {
      const { companyEmail } = langDoc.controller
      enterpriseObj.email = (await askForEmail(companyEmail, langDoc.intro.btnNext)) ?? ''
      if (!enterpriseObj.email) return
    }
    const answer = await whileLoading(() => validateEnterpriseUser(enterpriseObj))
    const token = answer?.token
    if (!token) return answer !== undefined && refuse(answer?.message)
    const activated = await waitForActivation(() => confirmValidUser(token, enterpriseObj))
    if (activated) await join(activated)
  }

  return { enterpriseObj, checkAccessCode, requestActivation, resume }
}
