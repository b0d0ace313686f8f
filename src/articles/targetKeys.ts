/** The networks that a share can be published to, in the order in which they are shown. */
export const networks = ['Twitter', 'IG', 'LinkedIn', 'Facebook'] as const
export type Network = (typeof networks)[number]

export const isNetwork = (name: string): name is Network => (networks as readonly string[]).includes(name)

/** Stands between a network and the id of a page or further account in a target's key. */
const SEPARATOR = '|||'

/** Takes a target's key apart: "LinkedIn|||20114" is the page 20114 on LinkedIn. */
export function splitTarget(target: string): { network: string; id?: string } {
  const [network = '', id] = target.split(SEPARATOR)
  return { network, id }
}

export const targetKey = (network: string, id?: string | null) => (id ? network + SEPARATOR + id : network)
