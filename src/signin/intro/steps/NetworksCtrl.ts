/*
 * Backs the step where a user connects or removes networks: what the Facebook button says, whether
 * the step may be left, and the check before signing in. It keeps no connections of its own; the
 * computed values read them from `user` and `root`.
 */
import { computed } from 'vue'
import { showAlert } from '@/session/alerts'
import { removeSocial } from '@/session/AppSettings'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { loginNetworks, type LoginNetwork } from '@/session/types/NetworkAccount'
import { checkTwitterOnly, socialNetworkAdded, user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { openLIRemoveAcntModal, useInstagram } from '@/ui/dialogs/networkPrompts'

export function NetworksCtrl() {
  const { updatingIG, turnOnInstagram } = useInstagram()

  /** The Facebook button mentions Instagram when the user may share there: its login connects both. */
  const displayIGText = computed(() => {
    const { entTools, socialNetworks } = user.settings
    return !entTools || !!socialNetworks?.IG?.login || !!socialNetworks?.IG?.companyShare
  })
  // One added network is enough. With none of them enabled in `root.login` there is nothing to
  // connect, so the user isn't held back.
  const mayGoOn = computed(
    () => loginNetworks.some(socialNetworkAdded) || !loginNetworks.some(type => root.login[type]),
  )

  async function removeNetwork(type: LoginNetwork) {
    // Without an answer the removal ends silently. The LinkedIn dialog opens after an answer
    // without an error, so not after a failed removal.
    const answer = await whileLoading(() => removeSocial({ type }))
    if (!answer) return
    if (answer.error) return showAlert(answer.error)
    if (type === 'LinkedIn') await openLIRemoveAcntModal()
  }

  /** An X account that several users have connected isn't enough to sign in with. */
  async function canSignIn(): Promise<boolean> {
    const enough = await checkTwitterOnly()
    if (!enough) await showAlert(fillText(langDoc.controller.addAnotheraccount, { '[AppTitle]': root.appTitle }))
    return enough
  }

  return { updatingIG, displayIGText, mayGoOn, turnOnInstagram, removeNetwork, canSignIn }
}
