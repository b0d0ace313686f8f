import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { loadSecureBrowser, whenClosed, willReturn } from '@/platform/windows'
import { showAlert } from '../alerts'
import { langDoc } from '../LangService'
import { hideLoader, showSpinner } from '../loader'
import { mayConnect } from '../user/acting'
import { leaveIfUserChanged, pageUser } from '../user/signedIn'
import { user } from '../user/state'
import { authAddress, authWay, type AuthRequest, type AuthType } from './address'
import { noteLoginStart } from './loginStarted'

export type { AuthType }

/** By then the login page has replaced this one, or the user has stopped it. */
const PAGE_LOADS_WITHIN = 15_000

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
  willReturn()
  showSpinner()
  await open({ type, refresh, oid: user.oid, user: pageUser(), email, allowLogin })
  hideLoader()
}

async function open(request: AuthRequest): Promise<void> {
  const address = authAddress(request)
  if (deployment.app) noteLoginStart()
  switch (authWay(request)) {
    case 'page':
      window.location.replace(address)
      return new Promise(resolve => setTimeout(resolve, PAGE_LOADS_WITHIN))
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
