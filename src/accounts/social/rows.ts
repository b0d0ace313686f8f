import { networkNames } from '@/articles/targets'
import { deployment } from '@/platform/deployment'
import { authTypes } from '@/session/auth/address'
import { loadAuthWin } from '@/session/auth/window'
import { langDoc } from '@/session/LangService'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import { compliantValid, fullName, user, validSocialNetwork, webShareName } from '@/session/UserData'
import { linkToCompanySocialWithConfirmation } from '@/ui/dialogs/notices'
import { loadExternalWin } from '@/ui/externalLinks'
import { linkedInProfile } from '@/ui/format/comment'
import { authorizeBrevano } from './brevano'
import { getProfileReviewLink, hasSharePermission, showManageBtn, validateCompliantAccount } from './compliance'
import { defaultsOf, entryOf, websiteDefaults, type AccountPlace, type SharingDefault } from './defaults'

export interface Action {
  text: string
  /** For screen readers, when it says more than the text. */
  label?: string
  title?: string
  act(): unknown
}

/** A profile, or a page or further account below it. */
export interface AccountRow {
  network: AccountPlace
  /** "" for the profile itself. */
  id: string
  name: string
  pic?: string
  /** Shows the account on its network. */
  open?(): unknown
  /** Why the account takes no shares now. */
  trouble?: string
  actions: Action[]
  defaults: SharingDefault[]
}

const networks = () => user.settings.socialNetworks ?? {}

/** Profiles take shares on LinkedIn and X only; pages and further accounts always do. */
const takesShares = (network: NetworkKey, id?: string) =>
  !!id || ((network === 'LinkedIn' || network === 'Twitter') && !!networks()[network]?.share)

/** Pages use the connection of their profile; each X account has its own. */
const isConnected = (network: NetworkKey, id?: string) =>
  id && network !== 'Twitter' ? true : validSocialNetwork(network, id)

/** Pages on LinkedIn and accounts on Instagram aren't approved one by one. */
const isApproved = (network: NetworkKey, id?: string) =>
  !user.approvalRequired || (id && (network === 'LinkedIn' || network === 'IG')) || user.approvedNetworks[id || network]

/** Why an account takes no shares, and the action that changes this. */
function troubleOf(network: NetworkKey, id?: string): { trouble: string; fix: Action } | undefined {
  const { NGComplianceMessage, schedule, social } = langDoc
  if (!isConnected(network, id)) {
    const act = () => (network === 'Brevano' ? authorizeBrevano() : loadAuthWin(authTypes[network], true))
    return { trouble: social.expired, fix: { text: social.refreshConnection, act } }
  }
  if (!takesShares(network, id)) return undefined
  const act = () => validateCompliantAccount(network, id)
  if (!compliantValid(network, id)) return { trouble: schedule.notComp, fix: { text: social.verifycompliance, act } }
  if (!isApproved(network, id))
    return { trouble: schedule.pendingApproval, fix: { text: NGComplianceMessage.profileNotApproved, act } }
  return undefined
}

/** LinkedIn pages are managed on LinkedIn, all others on the compliance vendor's site. */
function manageAction(network: NetworkKey, id?: string): Action | undefined {
  const { manageProfile, managePage } = langDoc.social
  if (network === 'Brevano' || network === 'IG' || !takesShares(network, id) || !showManageBtn(network))
    return undefined
  if (network === 'LinkedIn' && id) return { text: managePage, act: () => linkToCompanySocialWithConfirmation(id) }
  return {
    text: manageProfile,
    act: () =>
      compliantValid(network, id)
        ? getProfileReviewLink(network, id || (network === 'Twitter' ? networks().Twitter?.id : undefined))
        : validateCompliantAccount(network, id),
  }
}

function openOnNetwork(network: NetworkKey, id?: string) {
  const { facebookURL, instagramURL, linkedInURL, xURL } = deployment
  const { LinkedIn } = networks()
  const entry = entryOf(network, id) as { handle?: string } | undefined
  const handle = encodeURIComponent(entry?.handle?.replace(/^@/, '') ?? '')
  if (network === 'LinkedIn' && id) return linkToCompanySocialWithConfirmation(id)
  if (network === 'LinkedIn')
    return loadExternalWin(LinkedIn?.vanityName ? linkedInProfile(LinkedIn.vanityName) : linkedInURL)
  if (network === 'Facebook') return loadExternalWin(facebookURL)
  return loadExternalWin(`${network === 'IG' ? instagramURL : xURL}/${handle}`)
}

/** The row of a profile, or with an `id` of a page or further account. */
export function rowOf(network: NetworkKey, id = ''): AccountRow {
  const entry = entryOf(network, id) as { handle?: string; pic?: string } | undefined
  const trouble = troubleOf(network, id)
  const hasDefaults = !trouble && takesShares(network, id) && (network !== 'IG' || hasSharePermission('IG'))
  return {
    network,
    id,
    name: entry?.handle ?? '',
    pic: entry?.pic,
    open: () => openOnNetwork(network, id),
    trouble: trouble?.trouble,
    actions: [trouble?.fix, manageAction(network, id)].filter(action => !!action),
    defaults: hasDefaults ? defaultsOf(network, id) : [],
  }
}

/** Brevano uses the name and picture of the user's profile here. */
export function brevanoRow(): AccountRow {
  const { pic, ...names } = user.settings.profile ?? { firstName: '', lastName: '' }
  return { ...rowOf('Brevano'), name: fullName(names), pic, open: undefined }
}

export function websiteRow(id: string): AccountRow {
  const page = networks().extraNetworks?.[id]
  return {
    network: 'extraNetworks',
    id,
    name: page ? webShareName(page) : '',
    pic: page?.pic,
    actions: [],
    defaults: websiteDefaults(id),
  }
}

/** For screen readers. */
export const pictureLabel = ({ name, network }: AccountRow) =>
  [network === 'extraNetworks' || network === 'Brevano' ? '' : networkNames[network], langDoc.sharedTerms.profile, name]
    .filter(Boolean)
    .join(' ')
