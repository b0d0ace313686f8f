import { local } from '@/platform/storage'
import type { ClientDelegationPermissions, DelegationLink } from '../types/DelegationLink'
import { isEnterpriseCompliance } from './features'
import { reloadSettings, setSettings } from './record'
import { getMainUserSettings, user } from './state'

type Links = Record<string, DelegationLink>

/**
 * Makes an account owner, or with null the person, the account in force. Answers whether that changed anything; the
 * caller then starts again at the sign-in route, which loads the new account's record.
 */
export function loadAccountOwnersSettings(oid: string | null, admin = false): boolean {
  // A login window that was opened for another owner and given up must not lead back to them.
  local.remove('oid')
  if (admin) user.admin = true
  if (oid === null) {
    if (!user.mainUserSettings) return false
    user.oid = null
    setSettings(user.mainUserSettings)
    user.settingsOid = null
    return true
  }
  if (oid === user.oid) return false
  if (user.oid === null) user.mainUserSettings = user.settings
  user.oid = oid
  return true
}

/** Gives up a switch whose record hasn't come: the account in force is again the one that the record belongs to. */
export const giveUpSwitch = () => void (user.oid = user.settingsOid)

export const currentlyDelegating = () => user.oid !== null
export const getOID = () => user.oid ?? ''

/** The person and the account in force: what the browser keeps under their name is for nobody else. */
export const accountKey = () => `${user.settings.uuid ?? ''} ${getOID()}`

export const isSuperAdvisor = () => !!user.settings.entTools?.allowSuperPublisher

/** Acting as oneself; when asked, a super publisher counts as well. */
export const mainAcc = (checkSuperAdvisor = false) => user.oid === null || (checkSuperAdvisor && isSuperAdvisor())

/** The signed-in person, as a share names its delegate. */
export function getDelegateInfo() {
  const { profile, uuid } = getMainUserSettings()
  return { firstName: profile?.firstName, lastName: profile?.lastName, id: uuid, email: profile?.email }
}

export const fullName = ({ firstName, lastName }: Pick<DelegationLink, 'firstName' | 'lastName'>) =>
  `${firstName} ${lastName}`

/** Whose account is in force. */
export const ownerInForce = () => fullName(user.settings.profile!)

/** Delegates connect the networks of an owner only where the organisation allows that. */
export const mayConnect = () => mainAcc() || user.delSocialUpdate

export const sortFullNames = <T extends DelegationLink>(links: T[]) =>
  links.sort((a, b) => fullName(a).localeCompare(fullName(b)))

/** The flags that tell about delegation: the person's own, or as administrator those of the account in force. */
export const delegationTools = () => (user.admin ? user.settings : getMainUserSettings()).entTools

/** The account owners the person may act for, by id. */
export function getAccountOwners(): Links {
  const owners = delegationTools()?.accOwners ?? {}
  if (user.admin) return owners
  const inForce = user.settings.entTools
  const active = Object.entries(owners).filter(([, owner]) => !owner.deactivated)
  return Object.fromEntries(
    active.map(([id, owner]) => [
      id,
      {
        ...owner,
        notifications: user.settings.notifications ?? owner.notifications,
        allowSuperPublisher: owner.allowSuperPublisher ?? inForce?.allowSuperPublisher === true,
      },
    ]),
  )
}

/** The owner acted for; an empty record while acting as oneself. */
export const getCurrAccOwnerDelegatingFor = (): Partial<DelegationLink> =>
  Object.values(getAccountOwners()).find(owner => owner.oid === user.oid) ?? {}

/** The person's delegates, by id. */
export function getDelegates(): Links {
  const delegates = delegationTools()?.delegates ?? {}
  if (user.admin) return delegates
  return Object.fromEntries(Object.entries(delegates).filter(([, delegate]) => !delegate.deactivated))
}

/** May have delegates. */
export function isAccOwner(): boolean {
  const tools = delegationTools()
  return !!tools?.allowDel && (user.admin || !!tools.allowDelegation)
}

/** Has owners to act for. */
export function isDelegate(): boolean {
  const tools = delegationTools()
  return !!tools?.accOwners && (user.admin || !!tools.allowDelegation)
}

export const delegateWMultiAccOwn = () => isDelegate() && Object.keys(getAccountOwners()).length > 0

/** Names of the owners whose delegation still waits for its activation. */
export const notifyForNewDelegationApproval = () =>
  isDelegate()
    ? Object.values(getAccountOwners())
        .filter(owner => owner.permissions?.activated === 0)
        .map(fullName)
    : []

export const getAdminDelegate = () => getMainUserSettings().entTools?.adminDelegate

/** Everybody whose account the person may open, whichever account is open now. */
export function getOwnersToActFor(): DelegationLink[] {
  const { accOwners, adminDelegate } = getMainUserSettings().entTools ?? {}
  const links = [accOwners, adminDelegate].flatMap(owners => Object.values(owners ?? {}))
  return [...new Map(links.filter(({ deactivated }) => !deactivated).map(owner => [owner.oid, owner])).values()]
}

let ownerSelectionShown = false

/** True once in a run, for a person who could act for somebody. */
export function showAccOwnSelection(): boolean {
  if (ownerSelectionShown || currentlyDelegating() || !delegateWMultiAccOwn()) return false
  ownerSelectionShown = true
  return true
}

export async function reloadDelegates(): Promise<Links | undefined> {
  const record = await reloadSettings()
  return record ? record.entTools?.delegates : undefined
}

/** Whether an owner may give a delegate this right. */
export function showDelegateAddPermission(
  right: Exclude<keyof ClientDelegationPermissions, 'restrictToSuperPublisher'>,
) {
  if (right === 'allowProfile') {
    if (!isEnterpriseCompliance()) return false
    if (getMainUserSettings().entTools?.clientDelPerm?.restrictToSuperPublisher && !isSuperAdvisor()) return false
  }
  return !!delegationTools()?.clientDelPerm?.[right]
}
