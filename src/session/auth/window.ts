import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { loadSecureBrowser, whenClosed } from '@/platform/windows'
import { showAlert } from '../alerts'
import { langDoc } from '../LangService'
import { hideLoader, showSpinner } from '../loader'
import { mayConnect } from '../user/acting'
import { user } from '../user/state'
import { authAddress, authWay, type AuthRequest, type AuthType } from './address'
import { noteLogin } from './begun'

export type { AuthType }

const PAGE_COMES_WITHIN = 15_000

/** A failed authentication session isn't tried again until the app starts anew. */
let allowSFCookies = true

/** Says whether the person may change the connections of the account in force; a delegate who may not is told. */
export function mayChangeNetworks(): boolean {
  const may = mayConnect()
  const { noChangeWhileDel, btnOk } = langDoc.controller
  if (!may) void showAlert(noChangeWhileDel, btnOk)
  return may
}

/**
 * Opens the page on which the person signs in, connects a network or, with `refresh`, renews its authorisation. The
 * client starts again when that is done. `email` is for single sign-on; without `allowLogin` LinkedIn is only connected.
 */
export async function loadAuthWin(type: AuthType, refresh = false, email?: string, allowLogin = true) {
  if (!mayChangeNetworks()) return
  // The next start returns to the owner for whom the delegate acts.
  if (user.oid) local.set('oid', user.oid)
  showSpinner()
  await open({ type, refresh, oid: user.oid, email, allowLogin })
  // Whoever closes the window without an answer goes on where they were.
  hideLoader()
}

async function open(request: AuthRequest): Promise<void> {
  const address = authAddress(request)
  if (deployment.app) noteLogin()
  switch (authWay(request)) {
    case 'page':
      window.location.replace(address)
      // Whoever stops it on its way can choose again.
      return new Promise(resolve => setTimeout(resolve, PAGE_COMES_WITHIN))
    case 'window': {
      // The server's page starts this one again through its opener.
      const opened = window.open(address, '_blank')
      return opened ? whenClosed(opened) : undefined
    }
    case 'bbAccess':
      return loadSecureBrowser(`access://open?url=${address}`)
    case 'session':
      if (allowSFCookies) return openSession(address)
  }
  return loadSecureBrowser(address)
}

async function openSession(address: string) {
  try {
    const callback = await device.authSession!(deployment.URL_SCHEME, address)
    const { loadOAuth } = await import('./callback')
    await loadOAuth(callback)
  } catch {
    allowSFCookies = false
  }
}
