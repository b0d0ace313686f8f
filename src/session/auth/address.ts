import { queryValue } from '@/platform/address'
import { deployment, type DeploymentSettings } from '@/platform/deployment'
import { device, type DeviceBridge } from '@/platform/device'
import { local, session } from '@/platform/storage'
import { framed } from '@/platform/windows'
import { root } from '../root'

/** The server's names for its login pages: four networks, and the organisation's single sign-on. */
export type AuthType = 'LI' | 'TW' | 'FB' | 'IG' | 'SSO'

export const authTypes = { LinkedIn: 'LI', Twitter: 'TW', Facebook: 'FB', IG: 'IG' } as const

/** Instagram is connected through Facebook. */
export const networkOf = (type: string) =>
  type === 'TW' ? 'Twitter' : type === 'FB' || type === 'IG' ? 'Facebook' : 'LinkedIn'

export interface AuthRequest {
  type: AuthType
  /** Renews the connection of a network. */
  refresh?: boolean
  /** The account owner that a delegate acts for. */
  oid?: string | null
  /** The user that the page acts for. */
  user?: string
  /** Tells single sign-on which organisation the user belongs to. */
  email?: string
  /** false: LinkedIn is only connected, not used to sign in. */
  allowLogin?: boolean
}

/** What the login page's address, and the way to open it, depend on beside the request. */
export interface AuthClient {
  deployment: Pick<DeploymentSettings, 'app' | 'plugin' | 'serverURL' | 'ssoTenantApp'> &
    Pick<DeploymentSettings, 'bbAccessServerURLs' | 'authSessionExcludedEmailDomain' | 'authSessionExcludedBrandName'>
  device: Pick<DeviceBridge, 'platform' | 'osVersion' | 'authSession'>
  framed: boolean
  /** The query of the page's own address. */
  search: string
  brandName: string
  ssoSubdomain: string | null
  ssoEmail: string | null
  installedAppVer: string | null
}

const thisClient = (): AuthClient => ({
  deployment,
  device,
  framed,
  search: window.location.search,
  brandName: root.brandName,
  ssoSubdomain: session.get('ssoSubdomain'),
  ssoEmail: local.get('ssoEmail'),
  installedAppVer: local.get('installedAppVer'),
})

const paths: Record<AuthType, string> = {
  LI: '/auth/linkedin?t=li',
  TW: '/auth/twitter?t=tw',
  FB: '/auth/facebook?t=fb',
  IG: '/auth/facebook?t=ig',
  SSO: '/SSO?t=saml',
}

/** The server's page on which the user signs in or connects a network. */
export function authAddress({ type, refresh, oid, user, email }: AuthRequest, client = thisClient()): string {
  const { app, plugin, serverURL, ssoTenantApp } = client.deployment
  const query = {
    email: type === 'SSO' && email,
    n: 't',
    tlv: queryValue('tlv', client.search) && 't',
    daCode: queryValue('daCode', client.search),
    refreshSocial: refresh && 'true',
    oid,
    user,
    ...(app
      ? { app: 't', ver: client.installedAppVer, tenant: ssoTenantApp }
      : plugin
        ? { plugin: 't' }
        : { subdomain: client.ssoSubdomain }),
  }
  const values = Object.entries(query).filter(([, value]) => value)
  const path = values.reduce(
    (start, [key, value]) => `${start}&${key}=${encodeURIComponent(value as string)}`,
    paths[type],
  )
  return app ? serverURL + path : path
}

/**
 * Where that page opens: in place of the client, or in a window of its own. On the phone: in the authentication session
 * of iOS, in the BlackBerry Access browser, or in the secure sheet.
 */
export type AuthWay = 'page' | 'window' | 'session' | 'bbAccess' | 'sheet'

export function authWay({ type, allowLogin = true }: AuthRequest, client = thisClient()): AuthWay {
  const { app, plugin, serverURL, bbAccessServerURLs } = client.deployment
  if (!app) return plugin || client.framed || queryValue('nw', client.search) ? 'window' : 'page'

  const { platform, osVersion = '', authSession } = client.device
  if (platform !== 'ios') return 'sheet'
  if (type === 'SSO' && bbAccessServerURLs.includes(serverURL)) return 'bbAccess'
  const takesSession = parseInt(osVersion) >= 11 && authSession && allowLogin && !excludedFromSession(client)
  return takesSession ? 'session' : 'sheet'
}

function excludedFromSession({ ssoEmail, brandName, deployment: settings }: AuthClient): boolean {
  const domain = settings.authSessionExcludedEmailDomain.toLowerCase()
  const theirs = ssoEmail?.match(/^[\w.%+-]+@(.*)$/)?.[1]?.toLowerCase()
  return (!!domain && !!theirs?.startsWith(domain)) || brandName === settings.authSessionExcludedBrandName
}
