import { reactive } from 'vue'
import { deployment } from '@/platform/deployment'
import { intents, type LaunchIntents } from '@/platform/launch/intents'
import { framed } from '@/platform/windows'
import type { ChartColorSet } from './types/BrandConfig'
import type { LoginChoice } from './types/DisObj'
import type { ErrorRecord } from './types/ErrorRecord'

/** Whether the user has looked through a page of articles, and has done anything with them. */
interface Exploration {
  isActionTaken: boolean
  isExploring: boolean
  location: string
}

/** Values that the whole application needs. What belongs to one feature lives in that feature's own modules. */
export interface RootState extends LaunchIntents {
  userSignedIn: boolean
  /** The user belongs to an organisation. */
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

  /** The ways to sign in that are offered. */
  login: Partial<Record<LoginChoice, boolean>>
  loginDisclaimer: string
  androidStoreLink: string
  iosStoreLink: string
  /** The user has just signed out: single sign-on doesn't start by itself. */
  logout: boolean
  /** The last login has left a message. */
  isCallback: boolean
  networkError: string
  /** The network that has just been connected or renewed, and the result of the renewal. */
  oauthType: string
  refeshSocial: string
  /** The page's address asks for certain ways to sign in. */
  ssoInURL: boolean
  socialInURL: string

  /** New reactions to the user's posts: the bell shows a dot, and their counts for a moment. */
  sysGenNotification: boolean
  sysGenSocialNotificationStats: { totalComments: number; totalLikes: number } | null

  /** The failure that the page explains now. */
  errorObj: ErrorRecord | null

  /** The name of the present route; "" while signing in. */
  nav: string
  /** The route to which a full-page view returns, or "stream" for the feed. */
  lastNav: string | null
  currentPage: string
  currentSection: string
  /** The chosen one of the tabs that lead to other pages. */
  currentTab: string
  pageModal: boolean
  /** The route to open after signing in, as the page's address asked for it. */
  urlPath: string
  /** The address of the article that the feed opens. */
  firstCardLink: string
  /** The short id of the share to which the schedule or the history scrolls. */
  artReShareId: string
  /** The CSS class for a fixed number of card columns, from the cookie `disCol`. */
  artDisColClass: string
  userExploresWithoutTakingAction: Exploration | null
  /** A video fills the phone, which may be turned for it. */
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
  currentTab: '',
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
