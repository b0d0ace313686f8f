import { ofTab } from '@/platform/storage'
import type { ClientDelegationPermissions, DelegationLink } from '../types/DelegationLink'
import { isEnterpriseCompliance } from './features'
import { setSettings } from './record'
import { getMainUserSettings, onAccountSwitch, user } from './state'

type Links = Record<string, DelegationLink>

/**
 * Switches to an account owner's account, or with null back to the user's own. Answers whether that changed anything;
 * the caller then opens the sign-in route, which loads the record of that account.
 */
export function loadAccountOwnersSettings(oid: string | null, admin = false): boolean {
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

/** The owner that this tab acts for, and the delegate. */
export interface ActingFor {
  oid: string
  admin: boolean
  user?: string
}
const KEPT_AS = 'actingFor'

/** The next start finds it: a reload ends acting for an owner. */
export function rememberOwner(oid: string | null, admin = user.admin) {
  if (oid) ofTab.write(KEPT_AS, { oid, admin, user: getMainUserSettings().uuid } satisfies ActingFor)
  else ofTab.remove(KEPT_AS)
}
onAccountSwitch(oid => rememberOwner(oid))
export const rememberedOwner = () => ofTab.read<ActingFor>(KEPT_AS)

/** Goes back to the account whose record is loaded, when the new account's record didn't load. */
export const giveUpSwitch = () => void (user.oid = user.settingsOid)

export const currentlyDelegating = () => user.oid !== null
export const getOID = () => user.oid ?? ''

/** For keys in the browser's storage: the user and the current account. */
export const accountKey = (oid = getOID()) => `${getMainUserSettings().uuid ?? ''} ${oid}`

export const isSuperAdvisor = () => !!user.settings.entTools?.allowSuperPublisher

/** The user acts for themselves, or with `checkSuperAdvisor` for a super publisher. */
export const mainAcc = (checkSuperAdvisor = false) => user.oid === null || (checkSuperAdvisor && isSuperAdvisor())

/** The user, as a share names its delegate. */
export function getDelegateInfo() {
  const { profile, uuid } = getMainUserSettings()
  return { firstName: profile?.firstName, lastName: profile?.lastName, id: uuid, email: profile?.email }
}

export const fullName = ({ firstName, lastName }: Pick<DelegationLink, 'firstName' | 'lastName'>) =>
  `${firstName} ${lastName}`

export const currentAccountName = () => fullName(user.settings.profile!)

/** Delegates connect an owner's networks only where the organisation allows it. */
export const mayConnect = () => mainAcc() || user.delSocialUpdate

export const sortFullNames = <T extends DelegationLink>(links: T[]) =>
  links.sort((a, b) => fullName(a).localeCompare(fullName(b)))

/** Where the rights of delegation are: in the user's own record, or for administrators in that of the current account. */
export const delegationTools = () => (user.admin ? user.settings : getMainUserSettings()).entTools

/** The owners that the user may act for, by id. */
export function getAccountOwners(): Links {
  const owners = delegationTools()?.accOwners ?? {}
  if (user.admin) return owners
  const tools = user.settings.entTools
  const active = Object.entries(owners).filter(([, owner]) => !owner.deactivated)
  return Object.fromEntries(
    active.map(([id, owner]) => [
      id,
      {
        ...owner,
        notifications: user.settings.notifications ?? owner.notifications,
        allowSuperPublisher: owner.allowSuperPublisher ?? tools?.allowSuperPublisher === true,
      },
    ]),
  )
}

/** The owner that the user acts for now, else an empty record. */
export const getCurrAccOwnerDelegatingFor = (): Partial<DelegationLink> =>
  Object.values(getAccountOwners()).find(owner => owner.oid === user.oid) ?? {}

/** The user's delegates, by id. */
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

/** The names of the owners whose invitation the user hasn't accepted yet. */
export const notifyForNewDelegationApproval = () =>
  isDelegate()
    ? Object.values(getAccountOwners())
        .filter(owner => owner.permissions?.activated === 0)
        .map(fullName)
    : []

export const getAdminDelegate = () => getMainUserSettings().entTools?.adminDelegate

/** All owners whose account the user may open, also while acting for another one. */
export function getOwnersToActFor(): DelegationLink[] {
  const { accOwners, adminDelegate } = getMainUserSettings().entTools ?? {}
  const links = [accOwners, adminDelegate].flatMap(owners => Object.values(owners ?? {}))
  return [...new Map(links.filter(({ deactivated }) => !deactivated).map(owner => [owner.oid, owner])).values()]
}

let ownerSelectionShown = false

/** True once per start, for a user who could act for an owner. */
export function showAccOwnSelection(): boolean {
  if (ownerSelectionShown || currentlyDelegating() || !delegateWMultiAccOwn()) return false
  ownerSelectionShown = true
  return true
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
