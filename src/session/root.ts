import { reactive } from 'vue'
import { deployment } from '@/platform/deployment'
import { intents, type LaunchIntents } from '@/platform/launch/intents'
import { framed } from '@/platform/windows'
import type { ChartColorSet } from './types/BrandConfig'
import type { LoginChoice } from './types/DisObj'
import type { ErrorRecord } from './types/ErrorRecord'

/** What a feed or stream page remembers of a visit, to tell whether anything came of it. */
interface Exploration {
  isActionTaken: boolean
  isExploring: boolean
  location: string
}

/** Values that are application-wide. What belongs to one feature lives in that feature's own modules. */
export interface RootState extends LaunchIntents {
  userSignedIn: boolean
  /** The signed-in person is a member of a client organisation. */
  enterprise: boolean

  isMobile: boolean
  isFrame: boolean
  isPlugin: boolean
  isPluginCompose: boolean
  isTablet: boolean

  appName: string
  brandName: string
  appTitle: string
  /** Markup. */
  appTitleFormatted: string
  appIcon: string
  chartColors: ChartColorSet[]
  contactEmail: string
  chromeExtensionlink: string

  /** The ways to sign in that are on offer. */
  login: Partial<Record<LoginChoice, boolean>>
  loginDisclaimer: string
  androidStoreLink: string
  iosStoreLink: string
  /** The person has just signed out: no automatic single sign-on. */
  logout: boolean
  /** A login window has left a message behind. */
  isCallback: boolean
  networkError: string
  /** The network whose connection has just been made or renewed, and what came of the renewal. */
  oauthType: string
  refeshSocial: string
  /** The address with which the page was opened narrows the ways to sign in. */
  ssoInURL: boolean
  socialInURL: string

  /** New reactions to the person's posts: a dot at the bell, and for a moment their counts. */
  sysGenNotification: boolean
  sysGenSocialNotificationStats: { totalComments: number; totalLikes: number } | null

  /** What the failure that is being explained was. */
  errorObj: ErrorRecord | null

  /** The route on the page, "" while signing in. */
  nav: string
  /** Where "back" leads from a full-page view. */
  lastNav: string | null
  currentPage: string
  currentSection: string
  pageModal: boolean
  /** The deep address to return to after signing in, as a route name. */
  urlPath: string
  /** The address that the feed opens as its first card. */
  firstCardLink: string
  /** The short id of the share that the schedule or the history brings into view. */
  artReShareId: string
  /** The class that gives lists of cards a number of columns, where the browser has been told one. */
  artDisColClass: string
  userExploresWithoutTakingAction: Exploration | null
  /** The introduction's video fills the phone, which is held on its side for it. */
  isVideoPlaying: boolean

  hotspotsOpen: boolean[]
  hotspotsShow: boolean

  // What the phone offers; all false in a browser.
  voiceTouchAcc: boolean
  cellTrustAppInstalled: boolean
  BBAccessInstalled: boolean
  appleSigninInstalled: boolean
  notifPermission: boolean
}

export const root: RootState = reactive({
  ...intents,

  userSignedIn: false,
  enterprise: false,

  isMobile: deployment.mobile,
  isFrame: framed,
  isPlugin: deployment.plugin,
  isPluginCompose: false,
  isTablet: deployment.mobile && Math.max(window.innerHeight, window.innerWidth) > 850,

  appName: deployment.appName,
  brandName: deployment.appName,
  appTitle: deployment.appTitle,
  appTitleFormatted: deployment.appTitleFormatted,
  appIcon: deployment.appIcon,
  chartColors: [],
  contactEmail: deployment.contactEmail,
  chromeExtensionlink: deployment.chromeExtensionlink,

  login: {},
  loginDisclaimer: deployment.loginDisclaimer,
  androidStoreLink: '',
  iosStoreLink: '',
  logout: false,
  isCallback: false,
  networkError: '',
  oauthType: '',
  refeshSocial: '',
  ssoInURL: false,
  socialInURL: '',

  sysGenNotification: false,
  sysGenSocialNotificationStats: null,

  errorObj: null,

  nav: '',
  lastNav: null,
  currentPage: '',
  currentSection: '',
  pageModal: false,
  urlPath: '',
  firstCardLink: '',
  artReShareId: '',
  artDisColClass: '',
  userExploresWithoutTakingAction: null,
  isVideoPlaying: false,

  hotspotsOpen: [],
  hotspotsShow: false,

  voiceTouchAcc: false,
  cellTrustAppInstalled: false,
  BBAccessInstalled: false,
  appleSigninInstalled: false,
  notifPermission: false,
})
