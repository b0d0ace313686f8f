/*
 * Turns the user's settings into plain data, one section per network, with a tip, actions,
 * warnings and groups of account rows. `networkSections` decides which networks appear and hands
 * each to a builder of its own, and the builders share the small helpers for expiry, removal,
 * refresh and grouping. Nothing is kept between calls, so a changed setting shows only in the
 * result of a later call. Building a section opens no window or dialog; that waits until an `act`
 * callback runs.
 */
import { loadAuthWin } from '@/session/auth/window'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import {
  companiesValid,
  expiredSocialNetwork,
  showBrevano,
  socialNetworkAdded,
  socialNetworkTurnedOn,
  user,
  validSocialNetwork,
} from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { authorizeBrevano } from './brevano'
import { refreshMetaAccounts } from './connect'
import { canShowCompanies, socialNetworkAccounts } from './pages'
import { openRemoveProfileModal } from './remove'
import { brevanoRow, rowOf, websiteRow, type AccountRow, type Action } from './rows'

interface Warning {
  title?: string
  text: string
  help?: string
}

/** The profile, its pages, or its Instagram accounts. */
export interface AccountGroup {
  title?: string
  tip?: string
  note?: string
  rows: AccountRow[]
  /** A long list starts with its first rows only. */
  shortens?: boolean
  /** Connects an account of this kind. */
  connect?: Action & { network?: NetworkKey }
}

export interface NetworkSection {
  /**
   * Wider than `NetworkKey`, because the section of the organisation's websites uses
   * `extraNetworks`.
   */
  network: AccountRow['network']
  title: string
  tip: string
  actions: Action[]
  warnings: Warning[]
  groups: AccountGroup[]
}

/** What the sections need besides the settings. */
interface SectionState {
  /**
   * Only an explicit `false` raises the warning about permissions; `undefined` raises none.
   */
  hasFBPerms?: boolean
  /**
   * While true, the Instagram rows give way to the `connect` action, even if the connection is
   * valid.
   */
  updatingIG: boolean
  turnOnInstagram(): unknown
}

/** How many days a connection lasts. */
const tokenDays = { LinkedIn: 365, Twitter: 90, Facebook: 90 }

/**
 * Returns a list of one warning or none, so that callers can spread it. For X the placeholders
 * become "Twitter" and 90. A network without an entry in `tokenDays`, such as Brevano, can't be
 * passed.
 */
function expiryOf(network: keyof typeof tokenDays): Warning[] {
  if (!expiredSocialNetwork(network)) return []
  const { socialTokenErrorTitle, socialTokenErrorBody, socialTokenErrorHelp } = langDoc.social
  const fill = (text: string) => fillText(text, { '[Network]': network, '[TokenDays]': tokenDays[network] })
  return [{ title: fill(socialTokenErrorTitle), text: fill(socialTokenErrorBody), help: fill(socialTokenErrorHelp) }]
}

/**
 * Empty unless the network has been added. The visible text is the same for each network, so
 * `label` carries the one that names it for screen readers.
 */
const removal = (network: NetworkKey, label: string): Action[] =>
  socialNetworkAdded(network)
    ? [
        {
          text: langDoc.shareTools.remove,
          label,
          title: langDoc.mouseOver.removeNetwork,
          act: () => openRemoveProfileModal(network),
        },
      ]
    : []

/**
 * Offered only while the connection is valid. Otherwise the profile's row has its own action to
 * renew the connection, from `troubleOf`, and a second button would compete with it.
 */
const refresh = (network: NetworkKey, act: () => unknown): Action[] =>
  validSocialNetwork(network) ? [{ text: langDoc.taball.btnRefresh, act }] : []

/** Explains a connected network, or why to connect it. */
const tipOf = (network: NetworkKey, connected: string) =>
  validSocialNetwork(network) ? connected : fillText(langDoc.social.tooltipC6, { '[AppTitle]': root.appTitle })

/**
 * The check of `canShowCompanies` also applies to `accounts` that the caller passes in, so a
 * filtered list can't get round it. Without that argument the accounts are read from the settings
 * at each call.
 */
const furtherRows = (network: NetworkKey, accounts = socialNetworkAccounts(network)) =>
  canShowCompanies(network) ? accounts.map(({ id }) => rowOf(network, id)) : []

function linkedIn(): NetworkSection {
  const { linkedIn, removeLI, signinLI, tooltipC2L } = langDoc.social
  // `updateCompanyPages` keeps pages that the user didn't choose and sets their `visible` to
  // false, so they have to be filtered out here.
  const pages = companiesValid('LinkedIn') ? socialNetworkAccounts('LinkedIn').filter(({ visible }) => visible) : []
  const connect = { text: signinLI, act: () => loadAuthWin('LI', false, undefined, false) }
  return {
    network: 'LinkedIn',
    title: linkedIn,
    tip: tipOf('LinkedIn', tooltipC2L),
    actions: [...refresh('LinkedIn', () => loadAuthWin('LI', true)), ...removal('LinkedIn', removeLI)],
    warnings: expiryOf('LinkedIn'),
    groups: [profileGroup('LinkedIn', connect), ...pagesGroup(furtherRows('LinkedIn', pages), true)],
  }
}

/**
 * Gives either the profile's row or the action to connect it, not both. `twitter` and `facebook`
 * build on this: one puts the action back, the other takes a filled `rows` as the sign that the
 * profile exists.
 */
const profileGroup = (network: NetworkKey, connect: Action): AccountGroup =>
  socialNetworkAdded(network) ? { title: langDoc.sharedTerms.profile, rows: [rowOf(network)] } : { rows: [], connect }

/**
 * A list of one group or none, so that no title appears above an empty list.
 */
const pagesGroup = (rows: AccountRow[], shortens = false): AccountGroup[] =>
  rows.length ? [{ title: langDoc.social.cPages, rows, shortens }] : []

/**
 * Further X accounts stand in the same group as the profile, not under a title of their own. Where
 * they may be shown, `connect` stays even after the first account is added, so that more can
 * follow. Elsewhere it comes from `profileGroup` and disappears with the first account: a profile
 * and no `companyShare` in an enterprise app give one row and no `connect`.
 */
function twitter(): NetworkSection {
  const { addTW, removeTW, tooltipC3, twitter } = langDoc.social
  const connect = { text: addTW, act: () => loadAuthWin('TW') }
  const profile = profileGroup('Twitter', connect)
  const further = furtherRows('Twitter')
  return {
    network: 'Twitter',
    title: twitter,
    tip: tipOf('Twitter', tooltipC3),
    actions: removal('Twitter', removeTW),
    warnings: expiryOf('Twitter'),
    groups: [
      {
        ...profile,
        rows: [...profile.rows, ...further],
        connect: canShowCompanies('Twitter') ? connect : profile.connect,
      },
    ],
  }
}

/** Instagram accounts are connected through Facebook. */
function instagramGroup({ updatingIG, turnOnInstagram }: SectionState): AccountGroup {
  // A valid connection with no accounts gets a tip and a note. It has no `connect` action then,
  // unless an update is running. Without a valid connection there is only the action, and accounts
  // still in the settings aren't listed.
  const { addInstagram, connectInstagram, instagram: title, tooltipC7 } = langDoc.social
  const connected = validSocialNetwork('IG')
  const accounts = socialNetworkAccounts('IG')
  return {
    title,
    ...(connected && !accounts.length && { tip: tooltipC7, note: connectInstagram }),
    ...(connected && !updatingIG
      ? { rows: accounts.map(({ id }) => rowOf('IG', id)) }
      : { rows: [], connect: { text: addInstagram, act: turnOnInstagram, network: 'IG' } }),
  }
}

function facebook(state: SectionState): NetworkSection {
  const { facebook, fbPermError, fbPermErrorAfterRefresh, instagram, removeFB, signinFB, tooltipCFI } = langDoc.social
  const hasInstagram = socialNetworkTurnedOn('IG')
  const profile = profileGroup('Facebook', { text: signinFB, act: () => loadAuthWin('FB') })
  const groups = [profile, ...pagesGroup(companiesValid('Facebook') ? furtherRows('Facebook') : [])]
  // `groups` already holds this same object, so the note shows there too. Replacing `profile` with
  // a copy here would lose it.
  if (profile.rows.length) profile.note = langDoc.sharedTerms.profileMsg

  // Without a valid Facebook connection the whole Instagram group is left out, its `connect`
  // action included, because Instagram depends on that connection.
  if (hasInstagram && validSocialNetwork('Facebook')) groups.push(instagramGroup(state))

  const lacksPermissions = state.hasFBPerms === false && socialNetworkAdded('Facebook')
  return {
    network: 'Facebook',
    title: hasInstagram ? `${facebook}/${instagram}` : facebook,
    tip: tipOf('Facebook', tooltipCFI),
    actions: [...refresh('Facebook', refreshMetaAccounts), ...removal('Facebook', removeFB)],
    warnings: [
      ...expiryOf('Facebook'),
      ...(lacksPermissions ? [{ text: root.refeshSocial ? fbPermErrorAfterRefresh : fbPermError }] : []),
    ],
    groups,
  }
}

/**
 * An expired connection gives no warning at the top of this section. The row shows it as its
 * `trouble`, with an action that calls `authorizeBrevano`.
 */
function brevano(): NetworkSection {
  const { brevanoTooltip, removeBrevano, signinBrevano } = langDoc.social
  const added = socialNetworkAdded('Brevano')
  return {
    network: 'Brevano',
    title: 'Brevano',
    tip: brevanoTooltip,
    actions: removal('Brevano', removeBrevano),
    warnings: [],
    groups: [added ? { rows: [brevanoRow()] } : { rows: [], connect: { text: signinBrevano, act: authorizeBrevano } }],
  }
}

/**
 * `map` also passes the index and the array, which `websiteRow` ignores. If it gets a second
 * parameter, it needs a wrapper here.
 */
function websites(entries: object): NetworkSection {
  const { extraNetworks, tooltipC5 } = langDoc.social
  return {
    network: 'extraNetworks',
    title: extraNetworks,
    tip: tooltipC5,
    actions: [],
    warnings: [],
    groups: [{ rows: Object.keys(entries).map(websiteRow) }],
  }
}

/** The networks that the user may connect, and the accounts there. */
export function networkSections(state: SectionState): NetworkSection[] {
  // An empty object still counts as present and gives a section without rows; only a missing one
  // leaves the section out.
  const sites = user.settings.socialNetworks?.extraNetworks
  return [
    ...(socialNetworkTurnedOn('LinkedIn') ? [linkedIn()] : []),
    ...(socialNetworkTurnedOn('Twitter') ? [twitter()] : []),
    ...(socialNetworkTurnedOn('Facebook') ? [facebook(state)] : []),
    ...(showBrevano() ? [brevano()] : []),
    ...(sites ? [websites(sites)] : []),
  ]
}
