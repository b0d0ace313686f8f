import { outsideAddress } from './address'
import { deployment } from './deployment'
import { device } from './device'
import { ofTab } from './storage'

export const framed = window.top !== window.self

/** A brand may change the colour of the secure browser sheet's bar. */
export const sheet = { extBrowserBarColor: '#0000ff' }

const RETURNS = 'returns'

/** For a login page that leads back to this one: then the user goes on as they were. */
export const willReturn = () => ofTab.set(RETURNS, 'true')

/** The user has given up the login, so the next reload is theirs. */
export const willStay = () => ofTab.remove(RETURNS)
window.addEventListener('pageshow', ({ persisted }) => persisted && willStay())

/** Whether the page is being left in that way. */
export const isReloading = () => ofTab.get(RETURNS) !== null

/** Whether the app itself has loaded this page again, or a login page has led back to it. */
export const hasReturned = !!ofTab.take(RETURNS)

/**
 * A framed page asks the page around it to reload, since some browsers don't tell the server who frames a page that
 * reloads itself.
 */
export function reloadTheApp(keepAddress = false) {
  willReturn()
  if (deployment.app) return window.location.reload()
  if (framed) return reloadParent(keepAddress)
  if (keepAddress) window.location.reload()
  else window.location.assign('/')
}

function reloadParent(keepAddress: boolean) {
  try {
    if (deployment.mobile) return window.parent.location.reload()
  } catch {
    // The page around this one belongs to another site, and reloads itself when asked.
  }
  window.parent.postMessage(keepAddress ? 'reload' : 'reloadRoot', '*')
}

/** Asks the page around the plug-in's frame for one of its properties. */
export function extensionCheckProp(property: string) {
  window.parent.postMessage({ type: 'get', data: property }, '*')
}

const CLOSED_CHECK = 1000

export const whenClosed = (opened: Window) =>
  new Promise<void>(resolve => {
    const check = setInterval(() => {
      if (!opened.closed) return
      clearInterval(check)
      resolve()
    }, CLOSED_CHECK)
  })

/** Gives the focus back to the present element after `until`, unless the user has moved it since. */
async function returnFocus(until: Promise<void>) {
  const focused = document.activeElement
  await until
  if (focused instanceof HTMLElement && document.activeElement === document.body) focused.focus()
}

export function setFocusOnClose(opened?: Window | null) {
  if (!deployment.app && opened) void returnFocus(whenClosed(opened))
}

/** Shows a page over the phone app, in the secure sheet or else in the phone's browser. Settles when the sheet closes. */
export async function loadSecureBrowser(address: string) {
  const { secureBrowser, inAppBrowser } = device
  if (await secureBrowser?.isAvailable()) return returnFocus(secureBrowser!.open(address, sheet.extBrowserBarColor))
  ;(inAppBrowser ?? window).open(address, '_system', 'location=yes,clearsessioncache=yes,clearcache=yes')
}

/** Opens a page of the server in a window of its own. */
export function loadNewWinJS(path: string) {
  if (deployment.app) void loadSecureBrowser(deployment.serverURL + path)
  else setFocusOnClose(window.open(path, '_blank'))
}

export const loadMailProtocol = (link: string) => void window.open(link, framed ? '_blank' : '_self')

export const dismissSafari = () => device.secureBrowser?.hide()

/** Opens a page from outside, which gets no access to this one. Only http and https. */
export function openOutside(address: string | undefined): Window | null {
  const target = outsideAddress(address)
  if (!target) return null
  if (deployment.app) {
    void loadSecureBrowser(target)
    return null
  }
  const opened = window.open('', '_blank')
  if (opened) {
    opened.opener = null
    opened.location.replace(target)
    setFocusOnClose(opened)
  }
  return opened
}
