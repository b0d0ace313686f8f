/*
 * Gives one of three answers to the wish to connect an account: an alert in the plugin, an alert
 * for a Facebook target when the settings disable that network, or else the sign-in modal.
 */
import type { AccountOption } from '@/articles/accounts'
import { splitTarget } from '@/articles/targets'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { openNetworkSigninModal } from '@/ui/dialogs/networkPrompts'

/** Offers to connect a new account or `account`, or says why that isn't possible here. */
export function networkSignin(account?: AccountOption) {
  const { closePlugin, facebookOff, facebookOffTitle } = langDoc.networkToggles
  if (root.isPlugin) return showAlert(closePlugin)
  if (user.settings.disableFB && account && splitTarget(account.target).network === 'Facebook')
    return showAlert(facebookOff, undefined, facebookOffTitle)
  // Without an account, `trouble` is undefined and the argument is true.
  return openNetworkSigninModal(account?.trouble !== 'compliance')
}
