import { showAlert } from '@/session/alerts'
import * as AppSettings from '@/session/AppSettings'
import { mayChangeNetworks } from '@/session/auth/window'
import { whileLoading } from '@/session/loader'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import { reloadSettings, user } from '@/session/UserData'
import { getShares } from '@/shares/ShareArticleService'
import { openModal } from '@/ui/dialogs/modals'
import { openLIRemoveAcntModal } from '@/ui/dialogs/networkPrompts'
import RemoveProfileModal from './dialogs/RemoveProfileModal.vue'

export async function openRemoveProfileModal(network: NetworkKey) {
  if (!mayChangeNetworks()) return
  const entry = () => user.settings.socialNetworks?.[network]
  const profile = entry()?.id
  const chosen = await openModal(RemoveProfileModal, { network })
  if (!chosen) return
  // Another page may have removed one. If it was the first X account, the next one has its place now.
  await whileLoading(reloadSettings)
  // The profile, "", goes last.
  for (const id of chosen.sort().reverse()) {
    if (entry()?.accounts?.[id]) await removeSocial(network, id)
    else if (entry()?.id === (id || profile)) await removeProfile(network)
  }
}

async function removeProfile(network: NetworkKey) {
  if (network === 'LinkedIn' && moreThanOneAccountConnected()) await openLIRemoveAcntModal()
  await removeSocial(network)
}

/** Without an `accountId` removes the whole network, or the first X account. */
export async function removeSocial(type: NetworkKey, accountId?: string) {
  const answer = await whileLoading(() => AppSettings.removeSocial({ type, accountId }))
  if (answer?.error) return showAlert(answer.error)
  // What was planned for the account says so now.
  void getShares(true)
}

/** False when the only connected account is also the user's login. */
function moreThanOneAccountConnected(): boolean {
  const { IG: _, extraNetworks: __, ...networks } = user.settings.socialNetworks ?? {}
  const connected = Object.values(networks).filter(({ valid }) => (valid ?? null) !== null)
  const further = Object.keys(networks.Twitter?.accounts ?? {}).length
  return connected.length + further !== 1 || !connected[0]?.login
}
