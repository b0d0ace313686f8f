import { shallowRef } from 'vue'
import type { NetworkKey } from '../types/NetworkAccount'
import { networkOf } from './address'

interface Outcome {
  network: NetworkKey
  says: string
  kind: 'good' | 'warning'
}

/** The result of the last login at a network. The accounts screen shows it beside that network. */
export const outcome = shallowRef<Outcome>()

/** `type` is the login page's name for the network. */
export function noteFailure(type: string, says: string) {
  if (type && type !== 'SSO') outcome.value = { network: networkOf(type), says, kind: 'warning' }
}

export const noteSuccess = (network: NetworkKey, says: string) => (outcome.value = { network, says, kind: 'good' })
