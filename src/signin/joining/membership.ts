import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { get, post } from '@/session/http'
import { getUserLang, langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { NetworkKey } from '@/session/types/NetworkAccount'

export interface EnterpriseUser {
  email: string
  /** The access code that the organisation gave out. */
  code: string
  showPassword?: boolean
  newPassword?: string
  lang?: string
  sso?: boolean
  login?: boolean
}

export interface EnterpriseAnswer {
  redirect?: boolean
  entValid?: boolean
  /** The networks that the organisation allows for signing in. */
  socialNetworks?: Partial<Record<NetworkKey, boolean | { login: boolean }>>
  lang?: string
  msg?: string
  message?: string
  /** 1: the activation link hasn't been opened yet. */
  errorCode?: number
  token?: string
}

export function checkEnterpriseEmail(entUser: EnterpriseUser) {
  Object.assign(entUser, { email: entUser.email.trim(), code: entUser.code.trim(), login: true })
  return post<EnterpriseAnswer | null>('/getEntUser', entUser)
}

/** The organisation sends an activation link to the address; the answer's `token` asks later whether it was opened. */
export const validateEnterpriseUser = (entUser: Pick<EnterpriseUser, 'email'>) =>
  get<EnterpriseAnswer | null>('/emailvalidator', { email: entUser.email.trim(), lang: getUserLang() })

export const confirmValidUser = (token: string, entUser: Pick<EnterpriseUser, 'email'>) =>
  get<EnterpriseAnswer | null>('/validatepagetoken', { token, email: entUser.email.trim(), lang: getUserLang() })

export const confirmValidExistingUser = (token: string, entUser: Pick<EnterpriseUser, 'email'>) =>
  get<EnterpriseAnswer | null>('/validatepagetokenExistingUser', { token, email: entUser.email.trim() })

/** Asks the user to open the activation link, until the server confirms that or the user gives up. */
export async function waitForActivation(confirm: () => Promise<EnterpriseAnswer | null | undefined>) {
  const { activeAccountTitle, activeAccountMsg, btnCancel } = langDoc.controller
  const buttons = noOrYes(btnCancel, langDoc.intro.activate)
  while (await confirmAlert(activeAccountTitle, activeAccountMsg, buttons)) {
    const answer = await whileLoading(confirm)
    if (answer?.entValid || answer?.redirect) return answer
    if (answer !== undefined) await showAlert(answer?.message || langDoc.service.technicalIssue)
    if (answer && answer.errorCode !== 1) return undefined
  }
  return undefined
}
