/**
 * What one delivery of the product decides for itself: a store app, a white-label site, the plug-in's page.
 * The page loads these settings from `/deployment.js` before the application.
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
  /** By this the phone knows the secure text app on iOS. */
  cellTrustScheme: string
  /** Where one gets access to secure texts. */
  cellTrustSignUpURL: string
  /** The organisation whose members don't sign in through the authentication session of iOS. */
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
  /** What the plug-in's page knows of the person it was opened on. */
  contact: Record<string, unknown>
  contactEmail: string
  /** Where feedback goes when the organisation names nobody for it. */
  feedbackEmail: string
  chromeExtensionlink: string
  /** Domains whose sub-names are single-sign-on tenants, and the service's own hosts among them. */
  tenantDomains: string[]
  ownHosts: string[]
  /** The product's public web site; where that shows the client, links that others use name the application's host. */
  siteHost: string
  appHost: string
  /** Where the pages of members and companies are. */
  linkedInURL: string
  /** Where one signs out of LinkedIn, to connect another account there. */
  linkedInLogoutURL: string
  /** Where the other networks show a post. */
  xURL: string
  facebookURL: string
  instagramURL: string
  /** Where one looks for people and companies: what the networks offer for it, and a search engine. */
  researchSites: Record<'linkedIn' | 'linkedInPremium' | 'x' | 'web', string>
  /** The host that keeps the documents people have published through the service. */
  documentStorageHost: string
  /** The script of an outside viewer that shows documents in place of the client's own; https only. */
  documentViewerURL: string
  /** What the product's developers go by; only they see it in the menu. */
  styleGuideURL: string
  /** Base address of the service that scales pictures. */
  imageServiceURL: string
  /**
   * The public key (ECDSA P-256, SPKI in base64) with which the phone app checks newer code: a zip archive, beside which
   * its signature lies as `.sig`. What is signed is the version, a line break and the archive.
   */
  updateKey: string
  /** Stands in for the phone's services, so that the phone app runs in a browser. */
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

/** One sentence on what is missing or wrong, or nothing when the application can start. */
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
