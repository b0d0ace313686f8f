import type { Share, Targets } from './types/Share'

/** Networks that a share can be published to, in the order shown. */
export const networks = ['Twitter', 'IG', 'LinkedIn', 'Facebook'] as const
export type Network = (typeof networks)[number]

export const isNetwork = (name: string): name is Network => (networks as readonly string[]).includes(name)

/** Between a network and the id of a page or further account. */
const SEPARATOR = '|||'

/** "LinkedIn|||20114" is page 20114 on LinkedIn. */
export function splitTarget(target: string): { network: string; id?: string } {
  const [network = '', id] = target.split(SEPARATOR)
  return { network, id }
}

export const targetKey = (network: string, id?: string | null) => (id ? network + SEPARATOR + id : network)

/**
 * The first X account is named only by its network. This names the same account once the first one isn't `former` any
 * more, but `present`.
 */
export function sameTarget(target: string, former?: string, present?: string): string {
  if (former === present) return target
  if (target === 'Twitter') return targetKey(target, former)
  return target === targetKey('Twitter', present) ? 'Twitter' : target
}

/** Turns off the targets that don't fit. */
export const onlyWhere = (targets: Targets = {}, fits: (target: string) => boolean): Targets =>
  Object.fromEntries(Object.entries(targets).map(([target, chosen]) => [target, chosen && fits(target)]))

export const chosenTargets = ({ socialNetworks = {} }: Pick<Share, 'socialNetworks'>) =>
  Object.keys(socialNetworks).filter(target => socialNetworks[target])
