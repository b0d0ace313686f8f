import { get } from '../http'
import type { AICommentPreference } from '../types/AICommentPreference'
import type { UserSettings } from '../types/UserSettings'
import { fetchSettings } from './fetchSettings'
import { afterOtherSaves, loadAgain, updateSettings } from './save'
import { noteSignedIn, pageUser } from './signedIn'
import { user } from './state'

export const getUUID = () => user.settings.uuid ?? ''

/** The first steps in the feed are still to come. */
export const checkForFTimeMsg = () => !user.settings.msg || user.settings.msg.wt === 1

/** Whether the compliance service lets this user post, and where. */
function loadApprovals({ entTools }: UserSettings) {
  if (!entTools?.compliance) return
  void getApprovedNetworks()
  void isApprovalRequired()
}

/** Loads the record of the current account, also for visitors. Answers nothing when that fails. */
export const loadSettings = (): Promise<UserSettings | undefined> =>
  afterOtherSaves(async () => {
    const record = await fetchSettings()
    // The owner's account is closed to this user, so the present record stays.
    if (!record || record.error === 'accOwnErr') return record
    setSettings(record)
    user.settingsOid = user.oid
    if (pageUser()) noteSignedIn(pageUser()!)
    loadApprovals(record)
    return user.settings
  })

/**
 * Loads the record again, since it may have changed elsewhere. Answers nothing when the user can't go on with this page:
 * then `onClosed` has run, or they have been told why.
 */
export const reloadSettings = (onClosed?: () => void): Promise<UserSettings | undefined> =>
  afterOtherSaves(async () => {
    const record = user.settingsOid === user.oid ? await loadAgain(onClosed) : undefined
    if (record) loadApprovals(record)
    return record
  })

/** Loads the signed-in user's own record again, also while they act for an owner. Answers nothing when that fails. */
export async function reloadOwnSettings(): Promise<UserSettings | undefined> {
  if (user.oid === null) return reloadSettings()
  const record = await fetchSettings(true)
  if (record?.uuid !== user.mainUserSettings?.uuid) return undefined
  user.mainUserSettings = record!
  return record
}

/** Takes the record of the user or of an account owner. */
export function setSettings(record: UserSettings) {
  user.mainAccLoaded = true
  user.settings = record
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
