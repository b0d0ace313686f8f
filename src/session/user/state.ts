import { reactive, watch } from 'vue'
import type { UserSettings } from '../types/UserSettings'

export interface UserState {
  /** The current record: the user's own, or that of the owner they act for. */
  settings: UserSettings
  /** The user's own record, kept from the first switch to an owner on. */
  mainUserSettings: UserSettings | null
  /** The id of the owner that the user acts for; null for their own account. Sent with every request. */
  oid: string | null
  /** The `oid` to which `settings` belongs: after a switch the former one, until the new record is loaded. */
  settingsOid: string | null
  /** The user has opened an owner's account as administrator. */
  admin: boolean
  mainAccLoaded: boolean

  /** Whether the compliance service has approved a network or page, by its key or id. */
  approvedNetworks: Record<string, boolean>
  approvalRequired: boolean
  isNetworkRestricted: boolean
  complianceVendor: string
  hasSFConnected: boolean
  showedProfileMessage: boolean
}

/** Before the first record is loaded. */
export const emptyState = (): UserState => ({
  settings: {},
  mainUserSettings: null,
  oid: null,
  settingsOid: null,
  admin: false,
  mainAccLoaded: false,

  approvedNetworks: {},
  approvalRequired: false,
  isNetworkRestricted: false,
  complianceVendor: '',
  hasSFConnected: false,
  showedProfileMessage: false,
})

/** The rights follow the records, which are loaded again and again. */
export const user = reactive({
  ...emptyState(),

  get publishAllowed(): boolean {
    return !!user.settings.publish || (user.mainAccLoaded && !user.settings.entTools)
  },
  get eCommunicationAllowed(): boolean {
    const { allowECommunication, delegates = {} } = user.settings.entTools ?? {}
    const ownId = user.mainUserSettings?.uuid
    const asDelegate = ownId && Object.values(delegates).find(({ oid }) => oid === ownId)
    return !!(asDelegate ? asDelegate.permissions?.eCommunication : allowECommunication)
  },
  get allowDeviceContacts(): boolean {
    return !!user.settings.entTools?.allowDeviceContacts
  },

  // The user has these also while they act for an owner.
  get smsAllowed(): boolean {
    return !!getMainUserSettings().entTools?.smsEnabled
  },
  get isAdminDelegate(): boolean {
    return !!getMainUserSettings().entTools?.adminDelegate
  },
  /** Delegates may renew an owner's network connections. */
  get delSocialUpdate(): boolean {
    return !!getMainUserSettings().entTools?.allowDelegateSocialUpdate
  },
})

/** For what belongs to one account. The record is still the former account's then. */
export const onAccountSwitch = (act: (oid: string | null) => unknown) => watch(() => user.oid, act, { flush: 'sync' })

/** The user's own record, also while they act for an owner. */
export const getMainUserSettings = (): UserSettings => (user.oid !== null && user.mainUserSettings) || user.settings
