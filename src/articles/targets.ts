import type { NetworkKey } from '@/session/types/NetworkAccount'
import { user, webShareName } from '@/session/UserData'
import { isNetwork, splitTarget, type Network } from './targetKeys'

export * from './targetKeys'

export const networkNames: Record<Network, string> = {
  Twitter: 'X (Twitter)',
  IG: 'Instagram',
  LinkedIn: 'LinkedIn',
  Facebook: 'Facebook',
}

export const shortNetworkNames = { ...networkNames, Twitter: 'X' }

export interface TargetAccount {
  id?: string
  name?: string
  pic?: string
}

/** An account that the user can choose, perhaps only after its connection is renewed. */
export interface AccountOption {
  target: string
  account: TargetAccount
  /** Why it takes no shares now. */
  trouble?: 'expired' | 'compliance'
}

/** The user's profile, page or web-share page that is the target; nothing if the user doesn't have it. */
export function accountOf(target: string): TargetAccount | undefined {
  const { network, id } = splitTarget(target)
  const known = user.settings.socialNetworks
  if (!isNetwork(network)) {
    const page = known?.extraNetworks?.[network]
    return page && { name: webShareName(page), pic: page.pic }
  }
  const profile = known?.[network satisfies NetworkKey]
  const account = id ? profile?.accounts?.[id] : profile
  return account && { id: account.id, name: account.handle, pic: account.pic }
}

/** For example "Maya Lindgren, LinkedIn". */
export function nameOfTarget(target: string, account = accountOf(target)): string {
  const { network } = splitTarget(target)
  return [account?.name, isNetwork(network) && networkNames[network]].filter(Boolean).join(', ')
}

/** The user has to connect the network again before anything can be shared there. */
export function hasExpired(target: string): boolean {
  const { network, id } = splitTarget(target)
  const profile = isNetwork(network) ? user.settings.socialNetworks?.[network] : undefined
  return (profile?.accounts?.[id ?? '']?.valid ?? profile?.valid) === false
}

/** Whether an article may go to web-share pages; an organisation can limit them to some streams. */
export function isWebShare({ sid = '' }: { sid?: string }): boolean {
  const { artStreams, entTools } = user.settings
  const stream = artStreams?.[sid]
  return !entTools?.stExNet || (!!stream && (stream.webshare ?? true))
}
