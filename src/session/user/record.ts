import { settingsQuery } from '@/platform/request'
import { get, send } from '../http'
import type { AICommentPreference } from '../types/AICommentPreference'
import type { UserSettings } from '../types/UserSettings'
import { afterOtherSaves, MOST_PATIENCE, updateSettings } from './save'
import { user } from './state'

export const getUUID = () => user.settings.uuid ?? ''

/** The first steps in the feed are still to come. */
export const checkForFTimeMsg = () => !user.settings.msg || user.settings.msg.wt === 1

/** The record of the acting account as the server has it; nothing when it didn't arrive. */
async function fetchSettings(): Promise<UserSettings | undefined> {
  const outcome = await send<UserSettings | null>('GET', '/getSettings', undefined, {
    params: settingsQuery(),
    timeout: MOST_PATIENCE,
  })
  return (outcome.kind === 'answer' && outcome.body) || undefined
}

function putInForce(record: UserSettings, first: boolean) {
  if (first) setInitSettings(record)
  else setSettings(record)
  user.settingsOid = user.oid
  if (record.entTools?.compliance) {
    void getApprovedNetworks()
    void isApprovalRequired()
  }
  return user.settings
}

/**
 * Loads the record of the acting account and puts it in force, a visitor's as well. Answers it, or nothing when it
 * didn't arrive or the account has changed since.
 */
export const loadSettings = (): Promise<UserSettings | undefined> =>
  afterOtherSaves(async () => {
    const record = await fetchSettings()
    // Whoever isn't let into an owner's account keeps the one that they came from.
    if (record?.error === 'accOwnErr') return record
    return record && putInForce(record, !user.mainAccLoaded)
  })

/**
 * Loads the record again while the application runs. When the session has ended meanwhile, the record on the screen
 * stays, and `false` tells that the person has to sign in again.
 */
export const reloadSettings = (): Promise<UserSettings | false | undefined> =>
  afterOtherSaves(async () => {
    const record = await fetchSettings()
    if (record?.valid === false && getUUID()) return false
    return record && putInForce(record, false)
  })

/** Puts the first record of a run in force, with the rights that belong to the person and not to the account. */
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

/** Puts a record in force, the person's own or an account owner's. */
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
