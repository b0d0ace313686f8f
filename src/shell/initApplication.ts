import type { RouterHistory } from 'vue-router'
import { decode, queryValue } from '@/platform/address'
import { interruptVisit } from '@/session/navigation'
import { root } from '@/session/root'

/** These lead to the first page by themselves. */
const noDestination = ['/', '/sign-in', '/intro', '/loading']

/** Every start goes through signing in, which then leads to the address that the page was opened at. */
export function initApplication(history: RouterHistory) {
  const [path = '/', query = ''] = history.location.split('?')
  root.isPluginCompose = path === '/main/pluginCompose'
  if (root.isPluginCompose || path === '/main/plugin') root.isPlugin = true

  if (!noDestination.includes(path)) {
    const names = path.split('/').filter(Boolean)
    root.urlPath = names.map(decode).join('.')
    root.artReShareId = queryValue('sURL', `?${query}`) ?? ''
    interruptVisit(path)
  }
  history.replace('/sign-in')
}
