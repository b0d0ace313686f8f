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
  if (keepAddress) return window.location.reload()
  const atRoot = window.location.pathname === '/' && !window.location.search
  window.location.assign('/')
  // From the root address itself only the route changes, which loads nothing anew.
  if (atRoot) window.location.reload()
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

/** Gives the focus back to where it was once the opened window is closed. */
export function setFocusOnClose(opened?: Window | null) {
  const focused = document.activeElement
  if (deployment.app || !opened) return
  const check = setInterval(() => {
    if (!opened.closed) return
    clearInterval(check)
    if (focused instanceof HTMLElement) focused.focus()
  }, CLOSED_CHECK)
}

/** Opens a page of the server. */
export function loadNewWinJS(path: string) {
  if (deployment.app) return device.secureBrowser?.open(deployment.serverURL + path, sheet.extBrowserBarColor)
  const opened = window.open(path, '_blank')
  if (opened) setFocusOnClose(opened)
}

export const dismissSafari = () => device.secureBrowser?.hide()

/** An address from outside, when it is one that a page may be opened from. */
export function outsideAddress(address: string | undefined): string | undefined {
  if (!address) return undefined
  try {
    const url = new URL(address, window.location.href)
    return url.protocol === 'http:' || url.protocol === 'https:' ? url.href : undefined
  } catch {
    return undefined
  }
}

/**
 * Opens a page from outside: http and https only, and without a way back into ours. The handle tells when the
 * window is closed.
 */
export function openOutside(address: string | undefined): Window | null {
  const target = outsideAddress(address)
  if (!target) return null
  if (device.secureBrowser) {
    device.secureBrowser.open(target, sheet.extBrowserBarColor)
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
