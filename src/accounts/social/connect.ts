import { ref } from 'vue'
import { networkNames } from '@/articles/targets'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { networkOf } from '@/session/auth/address'
import { noteFailure, noteSuccess, outcome } from '@/session/auth/connectionResult'
import { loadAuthWin, mayChangeNetworks } from '@/session/auth/window'
import { get } from '@/session/http'
import { currentLang, langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { loginNetworks } from '@/session/types/NetworkAccount'
import { fillText } from '@/texts/fillText'
import { openModal } from '@/ui/dialogs/modals'
import { loginError, tellLoginError, useInstagram } from '@/ui/dialogs/networkPrompts'
import SelectCompanyModal from './dialogs/SelectCompanyModal.vue'
import { canShowCompanies, socialNetworkAccounts } from './pages'
import { removeSocial } from './remove'

/** Connecting networks and renewing their connections, and what one hears of it when one comes back from there. */
export function useConnecting() {
  /** false: Facebook hasn't been given every permission that its pages need. */
  const hasFBPerms = ref<boolean>()

  async function enter() {
    if (root.networkError) {
      const network = loginNetworks.find(key => key.toLowerCase() === root.networkError.toLowerCase())
      if (network) outcome.value = { network, says: loginError(), kind: 'warning' }
      void tellLoginError()
    }
    const granted = await get<boolean>('/checkFBPermissions', {}, { inPassing: true })
    if (granted === undefined) return
    hasFBPerms.value = granted
    const { oauthType, refeshSocial } = root
    // The screen goes on telling of the permissions until the next start.
    if (refeshSocial && granted === false && networkOf(oauthType) === 'Facebook') return askToReconnectFacebook()
    root.oauthType = root.refeshSocial = ''
    if (refeshSocial) await checkForSocialUpdates(oauthType, refeshSocial)
    else if (oauthType) noteSuccess(networkOf(oauthType), langDoc.social.accountConnected)
  }

  return { hasFBPerms, enter, ...useInstagram() }
}

async function askToReconnectFacebook() {
  const { removeReaddFbTitle, removeReaddFbMessage, removeReaddFbButton } = langDoc.social
  const buttons = noOrYes(langDoc.controller.cancel, removeReaddFbButton)
  if (!(await confirmAlert(removeReaddFbTitle, removeReaddFbMessage, buttons)) || !mayChangeNetworks()) return
  await removeSocial('Facebook')
  await loadAuthWin('FB')
}

type Renewed = ReturnType<typeof networkOf>

/** Reports a renewal: "t" with new pages, "f" without, "wa" when it was another account, with both addresses. */
async function checkForSocialUpdates(type: string, result: string) {
  const network = networkOf(type)
  const [code, ...addresses] = result.split('|||')
  if (code === 'wa') {
    const says = wrongAccount(network, addresses)
    noteFailure(type, says)
    return showAlert(says)
  }
  // The choice shows by itself whether there are new pages.
  if (network === 'LinkedIn' && canShowCompanies(network) && socialNetworkAccounts(network).length) {
    if (await openModal(SelectCompanyModal)) await showAlert(renewed(network, true))
    return
  }
  if (code !== 't' && code !== 'f') return
  const says = renewed(network, code === 't')
  if (network === 'Twitter') noteSuccess(network, says)
  else await showAlert(says)
}

function wrongAccount(network: Renewed, [loginEmail = '', networkEmail = '']: string[]) {
  return fillText(langDoc.controller.incorrectNetwork, {
    '[Network]': networkNames[network],
    '[AppTitle]': root.appTitle,
    '[LoginEmail]': loginEmail,
    '[NetworkEmail]': networkEmail,
  })
}

function renewed(network: Renewed, hasNewPages: boolean): string {
  const name = networkNames[network]
  const { pageUpdated, refreshAuthorizedPageMsg1, refreshAuthorizedPageMsg2, refreshAuthorizedPageMsg3 } =
    langDoc.controller
  if (network === 'Twitter' || !canShowCompanies(network)) return `${name} ${langDoc.taball.refreshed}`
  if (hasNewPages) return (currentLang() === 'fr' ? 'Page ' : '') + name + pageUpdated
  return name + refreshAuthorizedPageMsg1 + name + refreshAuthorizedPageMsg2 + name + refreshAuthorizedPageMsg3
}

/** Renews Facebook's connection, and Instagram's with it. */
export const refreshMetaAccounts = () => loadAuthWin(socialNetworkAccounts('IG').length ? 'IG' : 'FB', true)
