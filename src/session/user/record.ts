import { get } from '../http'
import type { AICommentPreference } from '../types/AICommentPreference'
import type { UserSettings } from '../types/UserSettings'
import { fetchSettings } from './fetchSettings'
import { afterOtherSaves, updateSettings } from './save'
import { noteSignedIn, pageUser } from './signedIn'
import { user } from './state'

export const getUUID = () => user.settings.uuid ?? ''

/** The first steps in the feed are still to come. */
export const checkForFTimeMsg = () => !user.settings.msg || user.settings.msg.wt === 1

function install(record: UserSettings, first: boolean) {
  if (first) setInitSettings(record)
  else setSettings(record)
  user.settingsOid = user.oid
  if (pageUser()) noteSignedIn(pageUser()!)
  if (record.entTools?.compliance) {
    void getApprovedNetworks()
    void isApprovalRequired()
  }
  return user.settings
}

/** Loads the record of the current account, also for visitors. Answers nothing when that fails. */
export const loadSettings = (): Promise<UserSettings | undefined> =>
  afterOtherSaves(async () => {
    const record = await fetchSettings()
    // The owner's account is closed to this user, so the present record stays.
    if (record?.error === 'accOwnErr') return record
    return record && install(record, !user.mainAccLoaded)
  })

/**
 * Loads the record again while the application runs. Answers `false` when the session has ended: the old record stays,
 * and the user has to sign in again.
 */
export const reloadSettings = (): Promise<UserSettings | false | undefined> =>
  afterOtherSaves(async () => {
    const record = await fetchSettings()
    if (record?.valid === false && getUUID()) return false
    return record && install(record, false)
  })

/** Loads the signed-in user's own record again, also while they act for an owner. Answers nothing when that fails. */
export async function reloadOwnSettings(): Promise<UserSettings | undefined> {
  if (user.oid === null) return (await reloadSettings()) || undefined
  const record = await fetchSettings(true)
  if (record?.uuid !== user.mainUserSettings?.uuid) return undefined
  user.mainUserSettings = record!
  return record
}

/** Takes the first record after a start, with the rights that stay while the user acts for an owner. */
export function setInitSettings(record: UserSettings) {
  user.mainAccLoaded = true
  const tools = record.entTools
  if (tools) {
    user.isAdminDelegate = !!tools.adminDelegate
    user.delSocialUpdate = !!tools.allowDelegateSocialUpdate
    user.smsAllowed = !!tools.smsEnabled
    user.experimentalMode = !!tools.experimentalMode
  }
  setSettings(record)
}

/** Takes the record of the user or of an account owner. */
export function setSettings(record: UserSettings) {
  const tools = record.entTools
  if (!tools) record.publish = true
  user.settings = record
  user.publishAllowed = !!record.publish
  user.allowDeviceContacts = !!tools?.allowDeviceContacts

  const ownId = user.mainUserSettings?.uuid
  const asDelegate = ownId && Object.values(tools?.delegates ?? {}).find(delegate => delegate.oid === ownId)
  user.eCommunicationAllowed = asDelegate ? !!asDelegate.permissions?.eCommunication : !!tools?.allowECommunication
  if (user.eCommunicationAllowed) user.eCommunicationPref = tools?.eCommunicationPref
}

export const updateAICommentPref = (preference: AICommentPreference) =>
  updateSettings('updateAICommentPref', record => (record.aiCommentPref = preference))

export async function getApprovedNetworks() {
  user.approvedNetworks = (await get<Record<string, boolean>>('/getApprovedNetworks')) ?? user.approvedNetworks
  return user.approvedNetworks
}

export async function isApprovalRequired() {
  user.approvalRequired = (await get<boolean>('/isApprovalRequired')) ?? user.approvalRequired
  return user.approvalRequired
}
