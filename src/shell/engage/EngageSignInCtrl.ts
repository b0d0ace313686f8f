import { deployment } from '@/platform/deployment'
import type { PluginContact } from '@/prospects/contacts/records'
import { showLoader } from '@/session/loader'
import { root } from '@/session/root'
import { allowCompose } from '@/session/UserData'
import { showHardToReadModal, showiFrameRedirectModal, showLoginModal, showNoComposeModal } from '@/ui/dialogs/notices'
import { findPerson } from './person'

const SHOWN_FOR = 200
/** Whoever waits longer isn't asked for their rights: the application does that itself. */
const PATIENCE = 2000
const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time))

const isReadable = ({ data = {} }: PluginContact) => Object.keys(data).length > 1 && !data.errorMsg

/** The plug-in's page opens the application beside it, or says why not. */
export function EngageSignInCtrl() {
  /** Opens the application at a route; where the browser keeps that from happening, answers the address. */
  function openApplication(route = ''): string | undefined {
    const address = window.location.origin + route
    return window.open(address, '_blank') ? undefined : address
  }

  async function loadApp() {
    showLoader()
    const contact: PluginContact = deployment.contact
    const known = contact.showLogin ? undefined : Promise.race([findPerson(), pause(PATIENCE)])
    await Promise.all([known, pause(SHOWN_FOR)])

    if (contact.showLogin) return showLoginModal(openApplication())
    if (!allowCompose()) return showNoComposeModal()
    if (root.urlIntent) return showiFrameRedirectModal(openApplication('/#!/main/pluginCompose'))
    if (isReadable(contact)) return showiFrameRedirectModal(openApplication('/#!/main/plugin'))
    return showHardToReadModal()
  }

  return { loadApp }
}
