import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { renewalKey } from '@/platform/launch/lastStart'
import { notTwice } from '@/platform/notTwice'
import { local } from '@/platform/storage'
import { reloadTheApp } from '@/platform/windows'
import { get, send } from './http'
import { langDoc } from './LangService'
import { root } from './root'
import type { NetworkKey } from './types/NetworkAccount'
import type { UserSettings } from './types/UserSettings'
import { logUser } from './usageLog'
import { fetchSettings } from './user/fetchSettings'
import { getUUID, reloadSettings, setSettings } from './user/record'
import { postChange, saveInTurn } from './user/save'
import { noteSignedIn, pageUser } from './user/signedIn'
import { user } from './user/state'

// Calls about the user's account that several features use. Other calls live in their feature.

// Compliance

export interface CompliantAnswer {
  /** Absent while the account hasn't been checked. */
  compliantValid?: boolean | null
  email?: string
  installLink?: string
}

export const validateCompliantAccount = (type: NetworkKey, companyId?: string) =>
  get<CompliantAnswer>('/validateCompliantAccount', { type, companyId })
export const validateAllCompliantAccounts = () => get<CompliantAnswer | null>('/validateAllCompliantAccounts')

export async function getComplianceVendor() {
  user.complianceVendor = (await get<string>('/getComplianceVendor')) ?? ''
  return user.complianceVendor
}

// Networks

/**
 * Disconnects a network, or one of its further accounts. Answers an `error` when the server refuses, and nothing when
 * the request failed and the user has been told.
 */
export async function removeSocial(network: { type: NetworkKey; accountId?: string }) {
  const before = JSON.stringify(user.settings.socialNetworks)
  const isRemoved = ({ socialNetworks }: UserSettings) => JSON.stringify(socialNetworks) !== before
  const answer = await saveInTurn(async () => {
    const find = (record: UserSettings) => isRemoved(record) && record
    const answer = await postChange<UserSettings | null>('/removeSocial', network, find)
    if (answer?.uuid === getUUID()) setSettings(answer)
    return answer
  })
  if (answer === undefined) return undefined
  if (answer?.error) return { error: answer.error }
  // Without the record in the answer, only a new load shows the result.
  if (answer?.uuid !== getUUID() && !(await reloadSettings())) return undefined
  return isRemoved(user.settings) ? {} : { error: langDoc.service.technicalIssue }
}

// Signing out

/**
 * Ends the session on the server. Answers false when that failed: the user is still signed in. `fromLogout` also clears
 * the session of the phone's in-app browser.
 */
export const removeLoginCookie = notTwice(async (fromLogout: boolean = false): Promise<boolean> => {
  const wasSignedIn = root.userSignedIn
  root.userSignedIn = false
  // The server may answer with anything, also with a page or a redirect. Then the record tells whether the session is over.
  const findLost = async () => (await fetchSettings())?.valid === false || undefined
  const { kind } = await send('GET', '/logout', undefined, { quiet: true, findLost })
  if (kind === 'lost') {
    root.errorObj = { message: 'noConnection' }
    root.userSignedIn = wasSignedIn
    return false
  }
  // Another tab has signed the user out already.
  if (kind === 'stale') return true
  if (pageUser()) noteSignedIn('')
  local.remove('searchSinceDays')
  local.remove(renewalKey)
  if (fromLogout)
    device.inAppBrowser?.open(
      `${deployment.serverURL}/#!/logout`,
      '_blank',
      'location=yes,clearsessioncache=yes,clearcache=yes',
    )
  return true
})

export async function logoutUser(): Promise<boolean> {
  if (getUUID()) logUser('logout')
  local.set('logout', 'true')
  const ended = await removeLoginCookie(true)
  if (ended) reloadTheApp(true)
  else local.remove('logout')
  return ended
}
