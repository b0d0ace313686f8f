import { encode } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { loadMailProtocol, loadNewWinJS, openOutside } from '@/platform/windows'
import { root } from '../root'
import { user } from '../user/state'

/** Opens the organisation's contact page, or else a mail to support. `consumer`: to the address for consumers. */
export function openContactWindow(consumer = false, recipient?: string, subject = '', body = '') {
  const { contactLink, consContactEmail } = user.settings.disObj ?? {}
  if (contactLink) return void openOutside(contactLink)

  const to = recipient || (consumer ? consContactEmail : undefined) || root.contactEmail
  if (device.mailComposer) return device.mailComposer.open({ to, subject, body })
  const query =
    subject && body
      ? `?subject=${encode(subject)}&body=${encode(body)}`
      : `?subject=${encode(`${deployment.appTitle} Support`)}`
  loadMailProtocol(`mailto:${to}${query}`)
}

/** Opens a page of the server, such as the terms, in the user's language. */
export const loadNewWin = (path: string) => loadNewWinJS(user.settings.disObj?.lang === 'fr' ? `${path}?lang=fr` : path)

type Store = 'Android' | 'IOS'

const linkOf = (store: Store) => (store === 'Android' ? root.androidStoreLink : root.iosStoreLink)

/** Whether the phone app is offered in this store, or without `store` in any. */
export const storeLinks = (store?: Store) =>
  store ? !!linkOf(store) : !deployment.app && (!!linkOf('Android') || !!linkOf('IOS'))

export const openStoreLink = (store: Store) => void openOutside(linkOf(store))
