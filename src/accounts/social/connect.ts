/*
 * Takes up the result that a network's login leaves in `root` and tells the user how it went.
 * `enter` handles a login error first, then asks the server for Facebook's permissions, and only
 * then reports a new or renewed connection. Results appear on the network's card through
 * `outcome`, in an alert, or both. Missing Facebook permissions lead to removing and reconnecting
 * the network instead of a report.
 */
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

/** Reports how connecting or renewing a network ended, when the user comes back from its login. */
export function useConnecting() {
  /** false: Facebook lacks permissions that its pages need. */
  const hasFBPerms = ref<boolean>()

  async function enter() {
    if (root.networkError) {
      // The case of the name may differ from the key. An error that matches no network gets no
      // card message, but is still told below.
      const network = loginNetworks.find(key => key.toLowerCase() === root.networkError.toLowerCase())
      if (network) outcome.value = { network, says: loginError(), kind: 'warning' }
      void tellLoginError()
    }
    const granted = await get<boolean>('/checkFBPermissions')
    // Without an answer the fields in `root` stay as they are, so a later `enter` can still report
    // the connection.
    if (granted === undefined) return
    hasFBPerms.value = granted
    // Copied because both fields are emptied before the report uses them.
    const { oauthType, refeshSocial } = root
    // `root.refeshSocial` stays, so that the card shows the missing permissions until the next start.
    if (refeshSocial && granted === false && networkOf(oauthType) === 'Facebook') return askToReconnectFacebook()
    // Emptied before the report, which may wait for the user, so that entering again doesn't
    // repeat it.
    root.oauthType = root.refeshSocial = ''
    if (refeshSocial) await checkForSocialUpdates(oauthType, refeshSocial)
    else if (oauthType) noteSuccess(networkOf(oauthType), langDoc.social.accountConnected)
  }

  return { hasFBPerms, enter, ...useInstagram() }
}

async function askToReconnectFacebook() {
  const { removeReaddFbTitle, removeReaddFbMessage, removeReaddFbButton } = langDoc.social
  const buttons = noOrYes(langDoc.controller.cancel, removeReaddFbButton)
  // `mayChangeNetworks` is asked only after the user agrees, and before anything is removed.
  if (!(await confirmAlert(removeReaddFbTitle, removeReaddFbMessage, buttons)) || !mayChangeNetworks()) return
  // Awaited so that the login starts with the old connection already removed.
  await removeSocial('Facebook')
  await loadAuthWin('FB')
}

type ConnectedNetwork = ReturnType<typeof networkOf>

/**
 * Reports a renewed connection. `result` is "t" with new pages, "f" without, and "wa" with two e-mail addresses when the
 * user signed in to another account there.
 */
async function checkForSocialUpdates(type: string, result: string) {
  const network = networkOf(type)
  const [code, ...addresses] = result.split('|||')
  if (code === 'wa') {
    const says = wrongAccountText(network, addresses)
    noteFailure(type, says)
    return showAlert(says)
  }
  // The dialog shows the pages, new or not.
  if (network === 'LinkedIn' && canShowCompanies(network) && socialNetworkAccounts(network).length) {
    // Saving the dialog counts as an update even if `result` is "f", hence the fixed `true`.
    // Closing it without saving reports nothing.
    if (await openModal(SelectCompanyModal)) await showAlert(renewalText(network, true))
    return
  }
  // An unknown code is passed over silently rather than reported as a success.
  if (code !== 't' && code !== 'f') return
  const says = renewalText(network, code === 't')
  // Twitter's success goes on its card, while the other networks get an alert.
  if (network === 'Twitter') noteSuccess(network, says)
  else await showAlert(says)
}

function wrongAccountText(network: ConnectedNetwork, [loginEmail = '', networkEmail = '']: string[]) {
  return fillText(langDoc.controller.incorrectNetwork, {
    '[Network]': networkNames[network],
    '[AppTitle]': root.appTitle,
    '[LoginEmail]': loginEmail,
    '[NetworkEmail]': networkEmail,
  })
}

function renewalText(network: ConnectedNetwork, hasNewPages: boolean): string {
  const name = networkNames[network]
  const { pageUpdated, refreshAuthorizedPageMsg1, refreshAuthorizedPageMsg2, refreshAuthorizedPageMsg3 } =
    langDoc.controller
  // Networks without a choice of pages get the short text, such as "X (Twitter) Refreshed",
  // whatever `hasNewPages` says.
  if (network === 'Twitter' || !canShowCompanies(network)) return `${name} ${langDoc.taball.refreshed}`
  // French needs the word "Page" before the name, where English has "LinkedIn pages updated."
  if (hasNewPages) return (currentLang() === 'fr' ? 'Page ' : '') + name + pageUpdated
  return name + refreshAuthorizedPageMsg1 + name + refreshAuthorizedPageMsg2 + name + refreshAuthorizedPageMsg3
}

/** Instagram's login renews Facebook as well. */
export const refreshMetaAccounts = () => loadAuthWin(socialNetworkAccounts('IG').length ? 'IG' : 'FB', true)
