import type { RouterHistory } from 'vue-router'
import { decode, queryValue } from '@/platform/address'
import { interruptVisit } from '@/session/navigation'
import { root } from '@/session/root'

/** These addresses ask for no particular page. */
const noDestination = ['/', '/sign-in', '/intro', '/loading']

/** Every start opens the sign-in route first, which then opens the page's address. */
export function initApplication(history: RouterHistory) {
  const path = rememberAddress(history.location)
  root.isPluginCompose = path === '/main/pluginCompose'
  if (root.isPluginCompose || path === '/main/plugin') root.isPlugin = true
  history.replace('/sign-in')
}

/** Keeps an address until the user has signed in, and answers its path. */
export function rememberAddress(address: string): string {
  const [path = '/', query = ''] = address.split('?')
  if (!noDestination.includes(path)) {
    const names = path.split('/').filter(Boolean)
    root.urlPath = names.map(decode).join('.')
    root.artReShareId = queryValue('sURL', `?${query}`) ?? ''
    // The accounts screen shows the result of connecting this network.
    root.oauthType = queryValue('type', `?${query}`) ?? ''
    interruptVisit(path)
  }
  return path
}
