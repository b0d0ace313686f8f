import { deployment } from '@/platform/deployment'
import type { PluginContact } from '@/prospects/contacts/records'
import { showLoader } from '@/session/loader'
import { root } from '@/session/root'
import { allowCompose } from '@/session/UserData'
import {
  showHardToReadModal,
  showiFrameRedirectModal,
  showLoginModal,
  showNoComposeModal,
  showNoPluginModal,
} from '@/ui/dialogs/notices'
import { findUser } from './findUser'

const LOADER_TIME = 200
/** After that the page goes on without the user's rights, which the application checks as well. */
const MOST_WAIT = 2000
const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time))

const isReadable = ({ data = {} }: PluginContact) => Object.keys(data).length > 1 && !data.errorMsg

/** The plug-in's page opens the application in a new tab, or says why it can't. */
export function EngageSignInCtrl() {
  /** Answers the address when the browser blocks the new tab. */
  function openApplication(route = ''): string | undefined {
    const address = window.location.origin + route
    return window.open(address, '_blank') ? undefined : address
  }

  async function loadApp() {
    const contact: PluginContact = deployment.contact
    const isOpenedAlone = !deployment.plugin && !root.urlIntent && !Object.keys(contact).length
    if (isOpenedAlone) return showNoPluginModal()
    showLoader()
    const known = contact.showLogin ? undefined : Promise.race([findUser(), pause(MOST_WAIT)])
    await Promise.all([known, pause(LOADER_TIME)])

    if (contact.showLogin) return showLoginModal(openApplication())
    if (!allowCompose()) return showNoComposeModal()
    if (root.urlIntent) return showiFrameRedirectModal(openApplication('/#!/main/pluginCompose'))
    if (isReadable(contact)) return showiFrameRedirectModal(openApplication('/#!/main/plugin'))
    return showHardToReadModal()
  }

  return { loadApp }
}
