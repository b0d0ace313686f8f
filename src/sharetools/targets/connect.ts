import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { openNetworkSigninModal } from '@/ui/dialogs/networkPrompts'
import type { Tile } from './tiles'

/** Offers to connect an account, or says why that isn't possible here. */
export function networkSignin({ network, trouble }: Pick<Tile, 'network' | 'trouble'>) {
  const { closePlugin, facebookOff, facebookOffTitle } = langDoc.networkToggles
  if (root.isPlugin) return showAlert(closePlugin)
  if (network === 'Facebook' && user.settings.disableFB) return showAlert(facebookOff, undefined, facebookOffTitle)
  return openNetworkSigninModal(trouble !== 'compliance')
}
