import { reactive } from 'vue'
import type { UserSettings } from '../types/UserSettings'

/** The settings record in force, whose it is, and what follows from it. */
export interface UserState {
  /** The record in force: the owner's while acting for one, else the person's own. */
  settings: UserSettings
  /** The signed-in person's own record, held apart from the first switch to an owner on. */
  mainUserSettings: UserSettings | null
  /** The account owner acted for; null while acting as oneself. Goes with every request. */
  oid: string | null
  /** Whose record `settings` is: between a switch and the next load, still the former account's. */
  settingsOid: string | null
  /** A switch was made as administrator. */
  admin: boolean
  mainAccLoaded: boolean

  publishAllowed: boolean
  eCommunicationAllowed: boolean
  eCommunicationPref: unknown
  smsAllowed: boolean
  allowDeviceContacts: boolean
  experimentalMode: boolean
  isAdminDelegate: boolean
  /** May renew an owner's network connections. */
  delSocialUpdate: boolean

  /** Network key or page id to its approval by the compliance service. */
  approvedNetworks: Record<string, boolean>
  approvalRequired: boolean
  isNetworkRestricted: boolean
  complianceVendor: string
  hasSFConnected: boolean
  showedProfileMessage: boolean
}

/** Before anybody's record has come. */
export const nobody = (): UserState => ({
  settings: {},
  mainUserSettings: null,
  oid: null,
  settingsOid: null,
  admin: false,
  mainAccLoaded: false,

  publishAllowed: false,
  eCommunicationAllowed: false,
  eCommunicationPref: undefined,
  smsAllowed: false,
  allowDeviceContacts: false,
  experimentalMode: false,
  isAdminDelegate: false,
  delSocialUpdate: false,

  approvedNetworks: {},
  approvalRequired: false,
  isNetworkRestricted: false,
  complianceVendor: '',
  hasSFConnected: false,
  showedProfileMessage: false,
})

export const user = reactive(nobody())

/** The signed-in person's own record, whoever they act for. The one held apart ages once they act as themselves. */
export const getMainUserSettings = () => (user.oid !== null && user.mainUserSettings) || user.settings
