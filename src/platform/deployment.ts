/**
 * Settings of one delivery of the product: a store app, a site in a customer's colours, the plug-in's page. The page
 * loads them from `/deployment.js` before the application.
 */
export interface DeploymentSettings {
  /** Runs as the packaged phone app. */
  app: boolean
  /** Runs on a phone, in its browser or as the app. */
  mobile: boolean
  /** Brand key. */
  appName: string
  appTitle: string
  /** Markup. */
  appTitleFormatted: string
  appIcon: string
  /** The phone app's own scheme, by which login windows return to it. */
  URL_SCHEME: string
  global: { jsVer: string }
  /** Where the phone app finds its server. */
  serverURL: string
  ssoTenantApp: string | null
  /** Servers whose single sign-on opens in the BlackBerry Access browser on iOS. */
  bbAccessServerURLs: string[]
  /** The scheme of the secure text app on iOS. */
  cellTrustScheme: string
  /** Where users sign up for secure texts. */
  cellTrustSignUpURL: string
  /** The members of this organisation don't sign in through the authentication session of iOS. */
  authSessionExcludedEmailDomain: string
  authSessionExcludedBrandName: string
  forceAppBrandName: boolean | null
  /** Replaces the built-in brands. */
  brandObjJS: Record<string, unknown> | null
  /** Markup under the sign-in choices. */
  loginDisclaimer: string
  primaryColor?: string
  plugin: boolean
  /** Marks every request of the phone app after a sign-in with Apple. */
  aASI?: string
  /** What the plug-in's page knows about the person whose profile is open beside it. */
  contact: Record<string, unknown>
  contactEmail: string
  /** For feedback when the organisation has no address for it. */
  feedbackEmail: string
  chromeExtensionlink: string
  /** Sub-domains of these are single-sign-on tenants, except `ownHosts`. */
  tenantDomains: string[]
  ownHosts: string[]
  /** The product's public web site. Links that are passed on from there use `appHost` instead. */
  siteHost: string
  appHost: string
  /** Shows the pages of members and companies. */
  linkedInURL: string
  /** Signs out of LinkedIn, so that the user can connect another account there. */
  linkedInLogoutURL: string
  /** Show posts. */
  xURL: string
  facebookURL: string
  instagramURL: string
  /** Search for people and companies: on the networks, and with a search engine. */
  researchSites: Record<'linkedIn' | 'linkedInPremium' | 'x' | 'web', string>
  /** The host of the documents that users have published through the service. */
  documentStorageHost: string
  /** The script of an outside document viewer, which replaces the built-in one; https only. */
  documentViewerURL: string
  /** Other servers from which the viewer loads its parts. */
  documentViewerHosts: string[]
  /** Only the product's developers see it in the menu. */
  styleGuideURL: string
  /** Base address of the service that scales pictures, if that isn't the server itself. */
  imageServiceURL: string
  /**
   * The public key (ECDSA P-256, SPKI in base64) with which the phone app checks newer code. That is a zip archive, with
   * its signature beside it as `.sig`. The signature covers the version, a line break and the archive.
   */
  updateKey: string
  /** Simulates the phone's services, so that the phone app runs in a browser. */
  simulatedDevice: boolean
}

const defaults: Partial<DeploymentSettings> = {
  URL_SCHEME: 'amplisto://',
  serverURL: 'https://api.amplisto.example',
  ssoTenantApp: null,
  bbAccessServerURLs: [],
  cellTrustScheme: 'celltrust://',
  cellTrustSignUpURL: 'https://celltrust.example/signup',
  authSessionExcludedEmailDomain: '',
  authSessionExcludedBrandName: 'DunmarrowFinancial',
  forceAppBrandName: null,
  brandObjJS: null,
  loginDisclaimer: '',
  plugin: false,
  contact: {},
  contactEmail: 'support@amplisto.example',
  feedbackEmail: 'feedback@amplisto.example',
  chromeExtensionlink: '',
  tenantDomains: ['amplisto.example', 'amplisto-dev.example'],
  ownHosts: ['www.amplisto.example', 'eu.amplisto.example'],
  siteHost: 'www.amplisto.example',
  appHost: 'app.amplisto.example',
  linkedInURL: 'https://www.linkedin.com',
  linkedInLogoutURL: 'https://www.linkedin.com/m/logout/',
  xURL: 'https://x.com',
  facebookURL: 'https://www.facebook.com',
  instagramURL: 'https://www.instagram.com',
  researchSites: {
    linkedIn: 'https://www.linkedin.com',
    linkedInPremium: 'https://premium.linkedin.com',
    x: 'https://x.com',
    web: 'https://www.google.com',
  },
  documentStorageHost: '',
  documentViewerURL: '',
  documentViewerHosts: [],
  styleGuideURL: '',
  imageServiceURL: '',
  updateKey: '',
  simulatedDevice: false,
}

const required = {
  app: 'boolean',
  mobile: 'boolean',
  appName: 'string',
  appTitle: 'string',
  appIcon: 'string',
} as const

const supplied = (globalThis as { deployment?: Partial<DeploymentSettings> }).deployment

export const deployment = { ...defaults, ...supplied } as DeploymentSettings
deployment.appTitleFormatted ??= deployment.appTitle
if (deployment.app) deployment.imageServiceURL ||= deployment.serverURL

/** Says what is missing or wrong; nothing when the application can start. */
export function deploymentProblem(settings: Partial<DeploymentSettings> | undefined = supplied): string | undefined {
  if (!settings) return 'The settings of this deployment are missing: the page expects them in /deployment.js.'
  for (const [name, type] of Object.entries(required)) {
    const value = settings[name as keyof typeof required]
    if (typeof value !== type || value === '')
      return `The deployment setting "${name}" is ${value === undefined ? 'missing' : 'wrong'}: /deployment.js must give it as ${type === 'string' ? 'a text' : 'true or false'}.`
  }
  if (!settings.app && !settings.global?.jsVer)
    return 'The deployment setting "global.jsVer" is missing: /deployment.js must give the version of the web code.'
  return undefined
}
