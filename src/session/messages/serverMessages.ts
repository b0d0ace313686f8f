/*
 * Turns a message of the server into a popup and carries out what the user chooses there. The type
 * of the message picks the branch, and most branches get the body already sanitised; the one for
 * expired connections fills in a name first and so makes its own markup from the raw text. A
 * branch ends only once the popup is answered, so whoever awaits doServerMsg also waits for the
 * user. A type that has no branch shows nothing.
 */
import { deployment } from '@/platform/deployment'
import { sanitise, type SafeMarkup } from '@/platform/markup'
import { openOutside } from '@/platform/windows'
import { fillText } from '@/texts/fillText'
import { markupText } from '@/texts/markupText'
import { confirmAlert, noOrYes, showAlert } from '../alerts'
import { authTypes } from '../auth/address'
import { loadAuthWin } from '../auth/window'
import { allTexts, langDoc } from '../LangService'
import { signOut } from '../leaving'
import { hideLoader } from '../loader'
import { go } from '../navigation'
import type { PopupButton, PopupOptions } from '../popups'
import { root } from '../root'
import type { ServerMessage } from '../types/ServerMessage'
import { invalidateNetworkClearDefaults, mainAcc, user } from '../UserData'

export async function doServerMsg(message?: ServerMessage | null) {
  if (!message) return
  // The labels of the buttons are read from langDoc, so the texts have to be loaded before any
  // branch runs.
  await allTexts()
  const body = sanitise(message.message)
  switch (message.type) {
    case 'modal':
      return say(body, message.title)
    case 'domainBlocked':
      return say(body)
    case 'login':
      await say(body)
      // The user reads the reason first. Signing out isn't awaited: it waits by itself for
      // whatever still runs.
      return signOut()
    case 'route':
      return offerRoute(message, body)
    case 'versionUpdate':
      return offerUpdate(message, body)
    case 'FacebookPersonal':
      return offerFacebookPage(message, body)
    case 'SocialNetworkDisconnect':
      return offerReconnection(message)
  }
}

/** A message of the server stays until the user answers it, even when the page changes. */
const ask = <T>(
  body: SafeMarkup,
  title = '',
  buttons: PopupButton<T>[],
  more?: Pick<PopupOptions<T>, 'size' | 'dismissal'>,
) => confirmAlert(title, body, buttons, { ...more, outlivesRoute: true })

const say = (body: SafeMarkup, title?: string) => showAlert(body, langDoc.controller.btnOk, title || undefined)

async function offerRoute({ alertType = 'alert', title, route, params }: ServerMessage, body: SafeMarkup) {
  const { btnNotNow, btnYesPlease } = langDoc.controller
  // A plain alert leads to the screen however it is closed; only a question can keep the user
  // here.
  if (alertType === 'alert') await say(body)
  else if (!(await ask(body, title, noOrYes(btnNotNow, btnYesPlease)))) return
  if (route) await go(route, params, true)
}

async function offerUpdate({ title, allowClose, link }: ServerMessage, body: SafeMarkup) {
  // Takes away a cover left by showLoader. While work inside coverPage is running, this does
  // nothing.
  hideLoader()
  const buttons = noOrYes(langDoc.sharedTerms.close, langDoc.social.update)
  // The refusal comes first in the list, so this leaves only the button for the update. As the
  // popup can't be dismissed then either, that button is the one way out.
  if (!allowClose) buttons.shift()
  if (await ask(body, title, buttons, { dismissal: allowClose ? 'escape' : 'never' })) openOutside(link)
}

async function offerFacebookPage({ title }: ServerMessage, body: SafeMarkup) {
  const buttons = noOrYes(langDoc.errorModalCompliantAccount.btnOk, langDoc.engage.btnAdd)
  if (await ask(body, title, buttons)) openOutside(`${deployment.facebookURL}/pages/create/migrate`)
}

/** The connection of a network has expired, or will soon. */
async function offerReconnection({ message, title, network, disconnectType = '', daysRem = 0 }: ServerMessage) {
  // Without a login for the network there is nothing to renew, and the message is dropped.
  const login = network && network !== 'Brevano' && authTypes[network]
  // The accounts screen shows the result of a renewal.
  if (!login || root.refeshSocial) return
  const { firstName, lastName } = user.settings.profile ?? {}
  // The name is the user's own input and is escaped as it is filled in: '<i>Maya' becomes
  // '&lt;i&gt;Maya'. Markup in the message itself is the server's.
  const body = markupText(message, { '[Publisher]': `${firstName} ${lastName}` })
  const own = mainAcc()
  // Someone who acts for another account without the right to renew its connections can only read
  // the message.
  if (!own && !user.delSocialUpdate) return say(body)

  const { refreshConnection, stopPublishing, removeCampaign } = langDoc.social
  const stop = fillText(disconnectType === 'default' ? stopPublishing : removeCampaign, { '[Network]': network })
  const buttons: PopupButton<'stop' | 'refresh'>[] = [
    { text: refreshConnection, type: 'button-primary', value: 'refresh' },
  ]
  if (own) buttons.unshift({ text: stop, type: 'button-light', takesAway: true, value: 'stop' })
  // With the user's own connection, 5 days left allow closing and 2 don't; a message that names no
  // days counts as 0. Those who act for an owner can always close it.
  const canWait = !own || daysRem > 3 || user.isAdminDelegate
  if (canWait) buttons.push({ text: langDoc.sharedTerms.close, type: 'modal-close-button' })

  // Closing gives neither value, so both steps below are passed over and the connection stays as
  // it is.
  const answer = await ask(body, title, buttons, { size: 'wide', dismissal: canWait ? 'escape' : 'never' })
  if (answer === 'stop') await invalidateNetworkClearDefaults(network, disconnectType)
  if (answer === 'refresh') await loadAuthWin(login, true)
}
