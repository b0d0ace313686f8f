import { deployment } from '@/platform/deployment'
import { framed } from '@/platform/windows'
import { root } from '@/session/root'
import type { DisObj, LoginChoice, LoginOptions } from '@/session/types/DisObj'

type Choices = Partial<Record<LoginChoice, boolean>>

/** How an address narrows the ways to sign in. */
export interface LoginsInAddress {
  /** true: single sign-on only, false: everything but it. */
  sso?: boolean | null
  /** The networks, by their short names; "t" stands for all. */
  social?: string | null
}

export function signInFlags(page = window.location.href): LoginsInAddress {
  const address = page.toLowerCase()
  const sso = address.match(/[?&]sso=(true|false)/)?.[1]
  return { sso: sso ? sso === 'true' : null, social: address.match(/[?&]social=([^&#]*)/)?.[1] ?? null }
}

/** The ways to sign in that an address asks for; networks named there count more than single sign-on. */
export function loginsInAddress({ sso, social }: LoginsInAddress): Choices | undefined {
  if (social) {
    const named = (network: string) => social === 't' || social.includes(network)
    return { LinkedIn: named('li'), Facebook: named('fb'), Twitter: named('tw') }
  }
  if (sso === true) return { SSO: true }
  if (sso === false) return { LinkedIn: true, Facebook: true, Twitter: true, EntLogin: true }
  return undefined
}

/** Offers these ways to sign in and no others. */
export function updateLoginOptions(disObj: DisObj, options: Choices) {
  const none = { LinkedIn: false, Facebook: false, Twitter: false, EntLogin: false, SSO: false }
  disObj.rootAllowLogins = { ...none, ...options }
  for (const choice of Object.keys(none) as (keyof typeof none)[]) disObj[choice] = options[choice] ?? false
}

/** Puts the server's sign-in options in force, as far as they work where the page runs. */
export function setRootLogins({ rootAllowLogins: allowed = {}, ...more }: LoginOptions) {
  const ownLogins = !framed && !deployment.ssoTenantApp
  root.login = {
    LinkedIn: ownLogins && !!allowed.LinkedIn,
    Facebook: ownLogins && !!allowed.Facebook,
    Twitter: ownLogins && !!allowed.Twitter,
    EntLogin: ownLogins && !!allowed.EntLogin,
    Apple: root.appleSigninInstalled && !!allowed.Apple,
    SSO: !!allowed.SSO,
  }
  root.loginDisclaimer = more.loginDisclaimer ?? ''
  root.androidStoreLink = more.androidStoreLink ?? ''
  root.iosStoreLink = more.iosStoreLink ?? ''
}
