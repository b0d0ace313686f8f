import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { renewalKey } from '@/platform/launch/habits'
import { notTwice } from '@/platform/notTwice'
import { local } from '@/platform/storage'
import { reloadTheApp } from '@/platform/windows'
import { get, post, send } from './http'
import { getUserLang, langDoc } from './LangService'
import { root } from './root'
import type { NetworkKey } from './types/NetworkAccount'
import type { ServerMessage } from './types/ServerMessage'
import type { UserSettings } from './types/UserSettings'
import { logUser } from './usageLog'
import { isDelegate } from './user/acting'
import { getUUID, reloadSettings, setSettings } from './user/record'
import { inTurn, postChange, updateSettings } from './user/save'
import { user } from './user/state'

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

type Redirect = { redirect?: boolean; error?: string } | null

// What a login window left to decide.

export const confirmCreateUser = (st: string, bool: boolean) => get<Redirect>('/confirmCreateUser', { st, bool })
export const confirmAttachSocialProfile = (st: string, bool: boolean) =>
  get<Redirect>('/confirmAttachSocialProfile', { st, bool })
export const confirmMultiAccount = (account: { email: string; st: string }) =>
  post<Redirect>('/confirmMultiAccount', account)

// Joining an organisation.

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
export const convertUserToEnterprise = () => get<Redirect>('/convertUserToEnterprise')

// Compliance.

export interface CompliantAnswer {
  /** Absent while the account hasn't been checked. */
  compliantValid?: boolean | null
  email?: string
  installLink?: string
}

export const validateCompliantAccount = (type: NetworkKey, companyId?: string) =>
  get<CompliantAnswer>('/validateCompliantAccount', { type, companyId })
export const validateAllCompliantAccounts = () => get<CompliantAnswer>('/validateAllCompliantAccounts')
export const isComplianceForced = () => get<{ isforced: boolean; email: string }>('/forceCompliance')
export const addToPendingApprovalList = () => post('/addToPendingApprovalList')

export async function getComplianceVendor() {
  user.complianceVendor = (await get<string>('/getComplianceVendor')) ?? ''
  return user.complianceVendor
}

// The account.

export const checkServerForMsg = (installed: { ver: string; storeVer: string; deviceType: 'android' | 'ios' }) =>
  post<ServerMessage | null>('/appServerMsgCheck', installed)

/**
 * Disconnects a network, or one of its further accounts; the record in force follows. Answers with the reason when the
 * server refuses, and nothing when the person knows already that it failed.
 */
export async function removeSocial(network: { type: NetworkKey; accountId?: string }) {
  const before = JSON.stringify(user.settings.socialNetworks)
  const answer = await inTurn(async () => {
    const answer = await postChange<UserSettings | null>('/removeSocial', network)
    if (answer?.uuid === getUUID()) setSettings(answer)
    return answer
  })
  if (answer === undefined) return undefined
  if (answer?.error) return { error: answer.error }
  // An answer without the record doesn't tell what has come of it.
  if (answer?.uuid !== getUUID() && !(await reloadSettings())) return undefined
  return JSON.stringify(user.settings.socialNetworks) === before ? { error: langDoc.service.technicalIssue } : {}
}

export const getIndustries = async () => (await get<{ name: string }[]>('/getIndustries')) ?? []
export const getConnectedAccounts = () => get<{ sourceType: string }[]>('/connectedAccounts')
export const analyseSocialProfiles = () => get('/analyseProfiles')
/** A name that is only the e-mail address gets a better one. */
export const updateName = () =>
  send('POST', '/updateName', undefined, { params: { email: user.settings.profile?.email } })

export async function getIsNetworkRestricted() {
  user.isNetworkRestricted = !!(await get<boolean>('/isNetworkRestricted'))
}

export interface TermImprovementCard {
  title: string
  body: string
  buttonLabel: string
  buttonUrl?: string
  terms: string[]
}

export const getTermImprovementCard = () =>
  get<TermImprovementCard | null>('/getTermImprovementCard', { isDel: isDelegate() })
export const dismissExpiryNotification = () => get('/dismissExpiryNotification')

/** Says whether the server took the feedback. */
export async function sendFeedbackEmail(feedback: string, email: string[] | string): Promise<boolean> {
  const data = { response: `"${feedback}"`, email }
  return (await post('/sendFeedbackEmail', { data }, { inPassing: true })) !== undefined
}

export async function loginWithAppleId(credential: unknown): Promise<boolean> {
  const answer = await post<{ nounce?: string; valid?: boolean }>('/auth/apple', credential)
  if (!answer?.nounce || 'valid' in answer) return false
  local.set('appLoginNounce', answer.nounce)
  return true
}

/** Switches the onboarding hints off for good. */
export async function hideAllHints() {
  root.hotspotsShow = false
  const kept = await updateSettings('onBoardingTooltips', record => (record.allowOnBoardingTooltips = false))
  root.hotspotsShow = !kept
}

// Signing out.

/**
 * Ends the session on the server and says whether that worked; when it didn't, the person stays signed in.
 * `fromLogout` also clears the session of the phone's in-app browser.
 */
export const removeLoginCookie = notTwice(async (fromLogout: boolean = false): Promise<boolean> => {
  const wasSignedIn = root.userSignedIn
  root.userSignedIn = false
  const ended = (await send('GET', '/logout')).kind !== 'lost'
  if (!ended) {
    root.userSignedIn = wasSignedIn
    return false
  }
  local.remove('searchSinceDays')
  local.remove('oid')
  local.remove(renewalKey)
  if (fromLogout)
    device.inAppBrowser?.open(
      `${deployment.serverURL}/#!/logout`,
      '_blank',
      'location=yes,clearsessioncache=yes,clearcache=yes',
    )
  return true
})

/** Signs the person out and starts the client again. */
export async function logoutUser(): Promise<boolean> {
  if (getUUID()) logUser('logout')
  local.set('logout', 'true')
  const ended = await removeLoginCookie(true)
  if (ended) reloadTheApp(true)
  else local.remove('logout')
  return ended
}
