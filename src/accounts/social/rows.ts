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
import { getProfileReviewLink, hasSharePermission, showManageBtn, validateCompliantAccount } from './checks'
import { defaultsOf, entryOf, websiteDefaults, type AccountPlace, type SharingDefault } from './defaults'

export interface Action {
  text: string
  /** What it is called for somebody who listens, when that says more. */
  label?: string
  title?: string
  act(): unknown
}

/** A profile, or a page or further account below it. */
export interface AccountRow {
  network: AccountPlace
  /** "": the profile itself. */
  id: string
  name: string
  pic?: string
  /** Shows the account on its network. */
  open?(): unknown
  /** Why nothing can be shared there now. */
  trouble?: string
  actions: Action[]
  defaults: SharingDefault[]
}

const networks = () => user.settings.socialNetworks ?? {}

/** Where shares could go: to profiles on LinkedIn and X, and to whatever stands below a profile. */
const takesShares = (network: NetworkKey, id?: string) =>
  !!id || ((network === 'LinkedIn' || network === 'Twitter') && !!networks()[network]?.share)

/** Pages live on the connection of their profile; X accounts each have their own. */
const isConnected = (network: NetworkKey, id?: string) =>
  id && network !== 'Twitter' ? true : validSocialNetwork(network, id)

/** Pages on LinkedIn and accounts on Instagram aren't approved one by one. */
const isApproved = (network: NetworkKey, id?: string) =>
  !user.approvalRequired || (id && (network === 'LinkedIn' || network === 'IG')) || user.approvedNetworks[id || network]

/** What keeps an account from taking shares, and the way to mend it. */
function troubleOf(network: NetworkKey, id?: string): { trouble: string; mend: Action } | undefined {
  const { NGComplianceMessage, schedule, social } = langDoc
  if (!isConnected(network, id)) {
    const act = () => (network === 'Brevano' ? authorizeBrevano() : loadAuthWin(authTypes[network], true))
    return { trouble: social.expired, mend: { text: social.refreshConnection, act } }
  }
  if (!takesShares(network, id)) return undefined
  const act = () => validateCompliantAccount(network, id)
  if (!compliantValid(network, id)) return { trouble: schedule.notComp, mend: { text: social.verifycompliance, act } }
  if (!isApproved(network, id))
    return { trouble: schedule.pendingApproval, mend: { text: NGComplianceMessage.profileNotApproved, act } }
  return undefined
}

/** Leads to where the profile is looked after: pages of LinkedIn there, all others at the compliance vendor. */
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

/** The profile on a network, or with an id the page or further account. */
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
    actions: [trouble?.mend, manageAction(network, id)].filter(action => !!action),
    defaults: hasDefaults ? defaultsOf(network, id) : [],
  }
}

/** On the Brevano platform one is known as here. */
export function brevanoRow(): AccountRow {
  const { pic, ...names } = user.settings.profile ?? { firstName: '', lastName: '' }
  return { ...rowOf('Brevano'), name: fullName(names), pic, open: undefined }
}

/** A page of the organisation's own site. */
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

/** What the picture of an account is called. */
export const pictureLabel = ({ name, network }: AccountRow) =>
  [network === 'extraNetworks' || network === 'Brevano' ? '' : networkNames[network], langDoc.sharedTerms.profile, name]
    .filter(Boolean)
    .join(' ')
