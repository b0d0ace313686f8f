import { outsideAddress } from './address'
import { deployment } from './deployment'
import { device } from './device'

export const framed = window.top !== window.self

/** The bar of the secure browser sheet; a brand may colour it. */
export const sheet = { extBrowserBarColor: '#0000ff' }

/**
 * Starts the client again, at its current address or at its root. A framed page asks the page around it, since
 * some browsers don't tell the server who frames a page that reloads itself.
 */
export function reloadTheApp(keepAddress = false) {
  if (deployment.app) return window.location.reload()
  if (framed) return reloadParent(keepAddress)
  if (keepAddress) window.location.reload()
  else window.location.assign('/')
}

function reloadParent(keepAddress: boolean) {
  try {
    if (deployment.mobile) return window.parent.location.reload()
  } catch {
    // The page around ours belongs to another site and reloads itself when asked.
  }
  window.parent.postMessage(keepAddress ? 'reload' : 'reloadRoot', '*')
}

/** Asks the page around the plug-in's frame for one of its properties. */
export function extensionCheckProp(property: string) {
  window.parent.postMessage({ type: 'get', data: property }, '*')
}

const CLOSED_CHECK = 1000

/** Settles once a window that the page opened is closed. */
export const whenClosed = (opened: Window) =>
  new Promise<void>(resolve => {
    const check = setInterval(() => {
      if (!opened.closed) return
      clearInterval(check)
      resolve()
    }, CLOSED_CHECK)
  })

/** Gives the focus back to where it is now, once what covers the page is gone. */
async function returnFocus(covered: Promise<void>) {
  const focused = document.activeElement
  await covered
  if (focused instanceof HTMLElement) focused.focus()
}

/** Gives the focus back to where it was once the opened window is closed. */
export function setFocusOnClose(opened?: Window | null) {
  if (!deployment.app && opened) void returnFocus(whenClosed(opened))
}

/** Shows a page over the phone app: in the system's secure sheet, else in the phone's browser. Settles when it's gone. */
export async function loadSecureBrowser(address: string) {
  const { secureBrowser, inAppBrowser } = device
  if (await secureBrowser?.isAvailable()) return returnFocus(secureBrowser!.open(address, sheet.extBrowserBarColor))
  ;(inAppBrowser ?? window).open(address, '_system', 'location=yes,clearsessioncache=yes,clearcache=yes')
}

/** Opens a page of the server. */
export function loadNewWinJS(path: string) {
  if (deployment.app) void loadSecureBrowser(deployment.serverURL + path)
  else setFocusOnClose(window.open(path, '_blank'))
}

/** Hands a mail link to the device's mail program; the application stays where it is. */
export const loadMailProtocol = (link: string) => void window.open(link, framed ? '_blank' : '_self')

export const dismissSafari = () => device.secureBrowser?.hide()

/**
 * Opens a page from outside: http and https only, and without a way back into ours. The handle tells when the
 * window is closed.
 */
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
