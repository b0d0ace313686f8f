import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { NetworkAccount, SocialNetworks, SubAccount, WebShareEntry } from '@/session/types/NetworkAccount'
import { companiesValid, compliantValid, user, webShareName } from '@/session/UserData'
import { isNetworkAllowed } from './card/facts'
import {
  accountOf,
  isNetwork,
  isWebShare,
  nameOfTarget,
  networkNames,
  splitTarget,
  targetKey,
  type Network,
  type TargetAccount,
} from './targets'
import type { CardItem } from './types/CardItem'
import type { Targets } from './types/Share'

/** An account of the user that an article or a post can go to. */
export interface AccountOption {
  target: string
  account: TargetAccount
  /** Why it takes no posts now. "missing": it isn't connected any more, or not yet. */
  trouble?: 'missing' | 'expired' | 'compliance'
  /** Chosen unless the user decides otherwise. */
  isDefault?: boolean
}

type Content = Pick<CardItem, 'sharingPermissions' | 'sid' | 'streamType'>

/** The accounts to choose from for an article, a post or a stream. `networks` may be those of an account owner. */
export function accountsFor(content: Content, networks = user.settings.socialNetworks ?? {}): AccountOption[] {
  const flag = content.streamType?.includes('PERS') ? 'persDefault' : 'profDefault'

  function option(network: Network, entry: NetworkAccount | SubAccount, id?: string): AccountOption {
    const { handle, pic, valid } = entry
    const isMissing = !id && (valid ?? null) === null
    const isRefused = !compliantValid(network, id, networks)
    const trouble = isMissing ? 'missing' : valid === false ? 'expired' : isRefused ? 'compliance' : undefined
    const account = { name: handle || networkNames[network], pic }
    return { target: targetKey(network, id), account, trouble, isDefault: entry[flag] }
  }

  function profile(network: 'LinkedIn' | 'Twitter'): AccountOption[] {
    const own = networks[network]
    return own?.share && isNetworkAllowed(content, network) ? [option(network, own)] : []
  }

  function pages(network: Network, shown: (page: SubAccount) => boolean = () => true): AccountOption[] {
    if (!companiesValid(network, networks) || !isNetworkAllowed(content, network)) return []
    const entries = Object.entries(networks[network]?.accounts ?? {})
    return entries.filter(([, page]) => shown(page)).map(([id, page]) => option(network, page, id))
  }

  const webPage = (page: WebShareEntry): AccountOption => ({
    target: page.network,
    account: { name: webShareName(page), pic: page.pic },
    isDefault: page[flag],
  })
  return [
    ...profile('LinkedIn'),
    ...profile('Twitter'),
    ...pages('Twitter'),
    ...(networks.IG?.companyShare ? pages('IG') : []),
    ...pages('LinkedIn', ({ visible }) => !!visible),
    // Facebook takes posts only on pages, which need its connection.
    ...(networks.Facebook?.companyShare && !networks.Facebook.valid ? [option('Facebook', networks.Facebook)] : []),
    ...pages('Facebook'),
    ...(isWebShare(content) ? Object.values(networks.extraNetworks ?? {}).map(webPage) : []),
  ]
}

/** The user has to connect the network again before anything can be shared there. */
function hasExpired(target: string): boolean {
  const { network, id } = splitTarget(target)
  const profile = isNetwork(network) ? user.settings.socialNetworks?.[network] : undefined
  return (profile?.accounts?.[id ?? '']?.valid ?? profile?.valid) === false
}

/** The service's own platform isn't an account of the user. */
const NO_ACCOUNT = 'Brevano'

/** The chosen accounts that aren't offered: the user has lost them, or may not use them here any more. */
export function lostAccounts(offered: AccountOption[], chosen: Targets = {}): AccountOption[] {
  const isOffered = (target: string) => target === NO_ACCOUNT || offered.some(option => option.target === target)
  return Object.keys(chosen)
    .filter(target => chosen[target] && !isOffered(target))
    .map(target => ({ target, account: accountOf(target), trouble: hasExpired(target) ? 'expired' : 'missing' }))
}

/** The accounts that are chosen for a share. It goes to those without `trouble`. */
export function chosenAccounts(share: Content & { socialNetworks?: Targets }, networks?: SocialNetworks) {
  const offered = accountsFor(share, networks)
  return [
    ...offered.filter(({ target }) => share.socialNetworks?.[target]),
    ...lostAccounts(offered, share.socialNetworks),
  ]
}

/** The chosen accounts that the share goes to. */
export const openAccounts = (...chosen: Parameters<typeof chosenAccounts>) =>
  chosenAccounts(...chosen).filter(({ trouble }) => !trouble)

/** Whether at least one of the chosen accounts takes the share. */
export const goesSomewhere = (...chosen: Parameters<typeof chosenAccounts>) => openAccounts(...chosen).length > 0

/** If the first X account is removed, the next one gets its target. */
export const isSameAccount = (one: AccountOption, other: AccountOption) =>
  one.target === other.target && one.account.name === other.account.name

/**
 * Whether one of the accounts that were open `before` takes no posts any more: another page has removed it, or its
 * connection has expired. The user is told.
 */
export function hasLostSome(before: AccountOption[], now: AccountOption[]): boolean {
  const lost = before.filter(option => !now.some(other => isSameAccount(option, other)))
  if (lost.length) void showAlert(`${langDoc.card.cantGoTo} ${namesOf(lost)}`)
  return lost.length > 0
}

/** None of the accounts that a share was planned for takes it any more. */
export function hasLostAll(share: Parameters<typeof chosenAccounts>[0]): boolean {
  const chosen = chosenAccounts(share)
  return chosen.length > 0 && chosen.every(({ trouble }) => trouble)
}

/** For example "Maya Lindgren, LinkedIn; Northlight Advisory, Facebook". */
export const namesOf = (accounts: AccountOption[]) =>
  [...new Set(accounts.map(({ account, target }) => nameOfTarget(target, account)))].join('; ')
