import { computed, ref } from 'vue'
import { deployment } from '@/platform/deployment'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { removeSocial } from '@/session/AppSettings'
import { loadAuthWin } from '@/session/auth/window'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { checkTwitterOnly, setIGValid, socialNetworkAdded, user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { markupText } from '@/texts/markupText'
import { loadExternalWin } from '@/ui/externalLinks'

/** The networks by which one can sign in. */
export const loginNetworks = ['LinkedIn', 'Twitter', 'Facebook'] as const
export type LoginNetwork = (typeof loginNetworks)[number]

/** Connecting networks, the first and further ones. */
export function NetworksCtrl() {
  const updatingIG = ref(false)

  /** Facebook's login connects Instagram as well, for those who may share there. */
  const displayIGText = computed(() => {
    const { entTools, socialNetworks } = user.settings
    return !entTools || !!socialNetworks?.IG?.login || !!socialNetworks?.IG?.companyShare
  })
  const mayGoOn = computed(
    () => loginNetworks.some(socialNetworkAdded) || !loginNetworks.some(type => root.login[type]),
  )

  async function turnOnInstagram() {
    updatingIG.value = true
    await setIGValid()
    await loadAuthWin('IG', true)
  }

  async function removeNetwork(type: LoginNetwork) {
    const answer = await whileLoading(() => removeSocial({ type }))
    if (!answer) return
    if (answer.error) return showAlert(answer.error)
    if (type === 'LinkedIn') await openLIRemoveAcntModal()
  }

  /** LinkedIn connects the account that is signed in there, so another one needs a sign-out first. */
  async function openLIRemoveAcntModal() {
    const { removeLIacccountTitle, removeLIacccountBody, btnNoThanks } = langDoc.controller
    const buttons = noOrYes(btnNoThanks, langDoc.sideMenu.logout)
    if (await confirmAlert(removeLIacccountTitle, markupText(removeLIacccountBody), buttons))
      await loadExternalWin(deployment.linkedInLogoutURL, true)
  }

  /** Some X accounts belong to several people here, and can't be all that one signs in with. */
  async function canSignIn(): Promise<boolean> {
    const enough = await checkTwitterOnly()
    if (!enough) await showAlert(fillText(langDoc.controller.addAnotheraccount, { '[AppTitle]': root.appTitle }))
    return enough
  }

  return { updatingIG, displayIGText, mayGoOn, turnOnInstagram, removeNetwork, canSignIn }
}
