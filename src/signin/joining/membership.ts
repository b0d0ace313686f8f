import { get, post } from '@/session/http'
import { getUserLang } from '@/session/LangService'
import type { NetworkKey } from '@/session/types/NetworkAccount'

/** Somebody who signs in with the e-mail address and code of their organisation. */
export interface EnterpriseUser {
  email: string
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
  socialNetworks?: Partial<Record<NetworkKey, { login: boolean }>>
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

export const validateEnterpriseUser = (entUser: Pick<EnterpriseUser, 'email'>) =>
  get<EnterpriseAnswer | null>('/emailvalidator', { email: entUser.email.trim(), lang: getUserLang() })
export const confirmValidUser = (token: string, entUser: Pick<EnterpriseUser, 'email'>) =>
  get<EnterpriseAnswer | null>('/validatepagetoken', { token, email: entUser.email.trim(), lang: getUserLang() })
export const confirmValidExistingUser = (token: string, entUser: Pick<EnterpriseUser, 'email'>) =>
  get<EnterpriseAnswer | null>('/validatepagetokenExistingUser', { token, email: entUser.email.trim() })
