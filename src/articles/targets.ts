import { langDoc } from '@/session/LangService'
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
  name: string
  pic?: string
}

/** The user's profile, page or web-share page that is the target. What the user has lost has the name of its network. */
export function accountOf(target: string): TargetAccount {
  const { network, id } = splitTarget(target)
  const known = user.settings.socialNetworks
  if (!isNetwork(network)) {
    const page = known?.extraNetworks?.[network]
    return { name: page ? webShareName(page) : langDoc.sharedTerms.webSharePage, pic: page?.pic }
  }
  const profile = known?.[network satisfies NetworkKey]
  const account = id ? profile?.accounts?.[id] : profile
  return { name: account?.handle || networkNames[network], pic: account?.pic }
}

/** For example "Maya Lindgren, LinkedIn". */
export function nameOfTarget(target: string, { name } = accountOf(target)): string {
  const { network } = splitTarget(target)
  return [...new Set([name, isNetwork(network) && networkNames[network]])].filter(Boolean).join(', ')
}

/** Whether an article may go to web-share pages; an organisation can limit them to some streams. */
export function isWebShare({ sid = '' }: { sid?: string }): boolean {
  const { artStreams, entTools } = user.settings
  const stream = artStreams?.[sid]
  return !entTools?.stExNet || (!!stream && (stream.webshare ?? true))
}
