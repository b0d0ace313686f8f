import { targetKey } from '@/articles/targets'
import type { CardItem } from '@/articles/types/CardItem'
import type { NetworkAccount, SocialNetworks } from '@/session/types/NetworkAccount'

/** Every target that a share may have, in the order in which they are shown. */
export function targetsOf(_share: CardItem, networks: SocialNetworks = {}): string[] {
  const { extraNetworks = {}, ...profiles } = networks
  return [
    ...(Object.entries(profiles) as [string, NetworkAccount][]).flatMap(
      ([network, { accounts = {}, share, valid }]) => [
        ...(share && valid && network !== 'Facebook' ? [network] : []),
        ...Object.keys(accounts).map(id => targetKey(network, id)),
      ],
    ),
    ...Object.keys(extraNetworks),
  ]
}
