import type { NetworkKey } from '@/session/types/NetworkAccount'
import { user } from '@/session/UserData'

/** The networks that a share can be published to, in the order in which they are shown. */
export const networks = ['Twitter', 'IG', 'LinkedIn', 'Facebook'] as const
export type Network = (typeof networks)[number]

export const networkNames: Record<Network, string> = {
  Twitter: 'X (Twitter)',
  IG: 'Instagram',
  LinkedIn: 'LinkedIn',
  Facebook: 'Facebook',
}

export const isNetwork = (name: string): name is Network => (networks as readonly string[]).includes(name)

/** Stands between a network and the id of a page or further account in a target's key. */
const SEPARATOR = '|||'

/** Takes a target's key apart: "LinkedIn|||20114" is the page 20114 on LinkedIn. */
export function splitTarget(target: string): { network: string; id?: string } {
  const [network = '', id] = target.split(SEPARATOR)
  return { network, id }
}

export const targetKey = (network: string, id?: string | null) => (id ? network + SEPARATOR + id : network)

export interface TargetAccount {
  id?: string
  name?: string
  pic?: string
}

/** Whose profile, page or web-share page a target is; nothing when the person's records don't know it. */
export function accountOf(target: string): TargetAccount | undefined {
  const { network, id } = splitTarget(target)
  const known = user.settings.socialNetworks
  if (!isNetwork(network)) {
    const page = known?.extraNetworks?.[network]
    return page && { name: page.label, pic: page.pic }
  }
  const profile = known?.[network satisfies NetworkKey]
  const account = id ? profile?.accounts?.[id] : profile
  return account && { id: account.id, name: account.handle, pic: account.pic }
}
