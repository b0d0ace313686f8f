import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { loadSecureBrowser, whenClosed, willReturn } from '@/platform/windows'
import { showAlert } from '../alerts'
import { langDoc } from '../LangService'
import { leaveFor } from '../leaving'
import { hideLoader, showSpinner } from '../loader'
import { mayConnect } from '../user/acting'
import { leaveIfUserChanged, pageUser } from '../user/signedIn'
import { user } from '../user/state'
import { authAddress, authWay, type AuthType, type AuthWay } from './address'
import { noteLoginStart } from './loginStarted'

export type { AuthType }

/** After a failure, the authentication session isn't used again until the app restarts. */
let allowSFCookies = true

/** Delegates who may not change an owner's connections are told so. */
export function mayChangeNetworks(): boolean {
  const may = mayConnect()
  const { noChangeWhileDel, btnOk } = langDoc.controller
  if (!may) void showAlert(noChangeWhileDel, btnOk)
  return may
}

/** Opens the server's login page. The client starts again when the user is done there. */
export async function loadAuthWin(type: AuthType, refresh = false, email?: string, allowLogin = true) {
  if (leaveIfUserChanged() || !mayChangeNetworks()) return
  const request = { type, refresh, oid: user.oid, user: pageUser(), email, allowLogin }
  const [address, way] = [authAddress(request), authWay(request)]
  if (way === 'page') return leaveFor(address)
  showSpinner()
  await open(address, way)
  hideLoader()
}

async function open(address: string, way: AuthWay): Promise<void> {
  if (deployment.app) {
    willReturn()
    noteLoginStart()
  }
  switch (way) {
    case 'window': {
      // The server's page starts this one again through its opener.
      const opened = window.open(address, '_blank')
      if (!opened) return
      window.addEventListener('beforeunload', willReturn)
      await whenClosed(opened)
      return window.removeEventListener('beforeunload', willReturn)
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
