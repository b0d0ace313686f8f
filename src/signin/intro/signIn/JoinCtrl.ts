import { reactive, watch } from 'vue'
import { reloadTheApp } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { getUserLang, langDoc, setLang } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { loginNetworks } from '@/session/types/NetworkAccount'
import { askForEmail } from '../../joining/askForEmail'
import { joinEmail, joinProof, loadEnterpriseLogin } from '../../joining/enterpriseForm'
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
    if (lang) await setLang(lang)
    root.enterprise = true
    for (const type of loginNetworks) {
      const allowed = socialNetworks?.[type]
      root.login[type] = typeof allowed === 'object' ? allowed.login : !!allowed
    }
    connectNetwork()
  }

  /**
   * Goes on after a reload, as after a failed login. The start has ended the visitor's session, so the organisation has
   * to accept them again. Returns whether it did.
   */
  async function resume(): Promise<boolean> {
    const proof = joinProof.read()
    if (!proof) return false
    loadEnterpriseLogin(true)
    if ('code' in proof) {
      enterpriseObj.code = proof.code
      return checkAccessCode()
    }
    const answer = await whileLoading(() => confirmValidUser(proof.token, enterpriseObj))
    if (answer?.entValid) await join(answer)
    else if (answer !== undefined) void refuse(answer?.message)
    return !!answer?.entValid
  }

  const refuse = (reason?: string) => showAlert(reason || langDoc.service.technicalIssue)

  /** Returns whether the organisation accepts the visitor. */
  async function checkAccessCode(): Promise<boolean> {
    if (!enterpriseObj.email.trim() || !enterpriseObj.code.trim()) {
      void showAlert(langDoc.controller.enterBothEmailAndAccess)
      return false
    }
    enterpriseObj.lang = getUserLang()
    const answer = await whileLoading(() => checkEnterpriseEmail(enterpriseObj))
    if (answer?.redirect) reloadTheApp()
    else if (answer?.entValid) {
      joinProof.write({ code: enterpriseObj.code })
      await join(answer)
      return true
    } else if (answer !== undefined) void refuse(answer?.msg)
    return false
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
    if (!activated) return
    joinProof.write({ token })
    await join(activated)
  }

  return { enterpriseObj, checkAccessCode, requestActivation, resume }
}
