import { deployment } from '@/platform/deployment'
import { framed } from '@/platform/windows'
import { root } from '@/session/root'
import type { DisObj, LoginChoice, LoginOptions } from '@/session/types/DisObj'

type Choices = Partial<Record<LoginChoice, boolean>>

/** The ways to sign in that an address names. */
export interface LoginsInAddress {
  /** true: only single sign-on; false: everything else. */
  sso?: boolean | null
  /** Short names of networks ("li,fb,tw"); "t" means all. */
  social?: string | null
}

export function signInFlags(page = window.location.href): LoginsInAddress {
  const address = page.toLowerCase()
  const sso = address.match(/[?&]sso=(true|false)/)?.[1]
  return { sso: sso ? sso === 'true' : null, social: address.match(/[?&]social=([^&#]*)/)?.[1] ?? null }
}

/** `social` wins over `sso`. */
export function loginsInAddress({ sso, social }: LoginsInAddress): Choices | undefined {
  if (social) {
    const named = (network: string) => social === 't' || social.includes(network)
    return { LinkedIn: named('li'), Facebook: named('fb'), Twitter: named('tw') }
  }
  if (sso === true) return { SSO: true }
  if (sso === false) return { LinkedIn: true, Facebook: true, Twitter: true, EntLogin: true }
  return undefined
}

export function updateLoginOptions(disObj: DisObj, options: Choices) {
  const none = { LinkedIn: false, Facebook: false, Twitter: false, EntLogin: false, SSO: false }
  disObj.rootAllowLogins = { ...none, ...options }
  for (const choice of Object.keys(none) as (keyof typeof none)[]) disObj[choice] = options[choice] ?? false
}

/** Applies the server's sign-in options, except those that don't work in a frame or in this build. */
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
