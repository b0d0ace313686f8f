/*
 * Shows a push message in a popup and, depending on the answer, opens what it is about. A link
 * counts first, then a share, then a contact, and a message with none of these is only shown. What
 * a screen needs to know is set on the root before the route changes, or goes along as a route
 * parameter.
 */
import type { DeviceBridge, PushMessage } from '@/platform/device'
import { openOutside } from '@/platform/windows'
import { langDoc } from '../LangService'
import { currentRoute, go, canOpen, routeParams } from '../navigation'
import { showPopup, type PopupButton } from '../popups'
import { root } from '../root'

/** Shows a push message, and on request opens what it is about. */
export async function loadNotificationMessage(push: PushMessage, platform: DeviceBridge['platform']) {
  const { body, link, linkType, sURL, contact, foreground } = push.additionalData
  const [title, text] = platform === 'ios' ? [push.message, body] : [push.title, push.message]

  const ok: PopupButton<boolean> = { text: langDoc.controller.btnOk, value: false }
  const show = (...more: PopupButton<boolean>[]) =>
    showPopup({ title: title || root.appTitle, body: text, buttons: [ok, ...more], outlivesRoute: true }).answer
  const offer = (label: string) => show({ text: label, type: 'button-primary', value: true })

  if (link) {
    if (linkType === 'art' && (await offer('Article'))) openOutside(link)
    // A first card opens without a question, but not while the app is in the foreground.
    if (linkType !== 'fc' || foreground) return
    root.firstCardLink = link
    await go('main.articles', { filter: 'All' }, true)
  } else if (sURL) {
    if (!(await offer('Article'))) return
    root.artReShareId = sURL
    await go('main.shares.schedule', {}, true)
  } else if (contact) {
    // An open conversation shows the message itself.
    if (currentRoute() === 'main.smschat' && routeParams().contactUID === contact) return
    if (!canOpen('main.smscontacts')) return void show()
    if (!(await offer(langDoc.intro.view))) return
    // From the contacts screen the conversation opens directly; from elsewhere the contacts screen
    // comes first and is given the contact.
    const amongContacts = currentRoute() === 'main.smscontacts'
    await go(amongContacts ? 'main.smschat' : 'main.smscontacts', { contactUID: contact }, amongContacts)
  } else await show()
}
