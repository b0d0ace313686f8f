/*
 * Defines the table of addresses from which the router is built. Each record joins a name, a path
 * and a component with meta data: the title, the menu entry to mark, default parameters and a
 * permission check. Screens of one area share a meta object and spread it, adding or replacing
 * single fields. Titles and permissions are functions, because this module is evaluated before the
 * texts and the user's settings are loaded. The router's guard calls the permission before it
 * opens a screen, and a watcher there calls it again when the user's rights change.
 */
import type { RouteRecordRaw } from 'vue-router'
import { deployment } from '@/platform/deployment'
import { langDoc } from '@/session/LangService'
import * as UserData from '@/session/UserData'
import { signInFlags } from '@/signin/loginOptions'
import SignIn from '@/signin/SignIn.vue'
import Home from './Home.vue'
import MainFrame from './menu/MainFrame.vue'
import { frame, lazy, route } from './route'

/**
 * Used by two routes, main.professionalBrand and main.personalBrand, with the same meta data.
 */
const InterestGraph = lazy(() => import('@/interests/graph/InterestGraph.vue'))
/**
 * Used by three routes, of which only main.engage adds a permission.
 */
const Engage = lazy(() => import('@/prospects/contacts/Engage.vue'))
/**
 * Used by two routes that differ in their defaults: admin is false for main.delegation and true
 * for main.ostrel, and each has its own permission.
 */
const Delegation = lazy(() => import('@/accounts/delegation/Delegation.vue'))
/** The first pages load without the texts of all other screens. */
const Intro = () => import('@/signin/intro/Intro.vue')

/**
 * The title has to stay a function. A plain string would be read from langDoc while the module
 * loads, before start() has awaited setInitLang.
 */
const feed = { keep: deployment.app, title: () => langDoc.sideMenu.home }
/**
 * Given to the two frames, main.shares and main.pdfTab. The router merges the meta data of a frame
 * into that of its children, so the children get this menu and title without repeating them.
 */
const shares = { menu: 'main.shares.schedule', title: () => langDoc.sideMenu.schedulesPost }
const settings = { menu: 'main.settings', title: () => langDoc.sideMenu.settings, keep: true }
const reports = { menu: 'main.reports', title: () => langDoc.sideMenu.reports }
/**
 * The two lead detail screens take the whole object. The two prospects screens repeat only its
 * menu and title, so they go without keep.
 */
const leads = { menu: 'main.prospects.leads', title: () => langDoc.sideMenu.leads, keep: true }
/**
 * Holds no permission, so each screen that needs one has to add it after the spread.
 */
const engage = { menu: 'main.engage', title: () => langDoc.sideMenu.engage }
const sms = { menu: 'main.smscontacts', title: () => langDoc.sideMenu.text }
/**
 * These screens mark the reports entry but carry their own title: /main/professionalBrand
 * highlights reports.
 */
const interests = {
  menu: 'main.reports',
  title: () => langDoc.sideMenu.interests,
  keep: true,
  defaults: { reload: true },
}
/**
 * Without a menu, no entry of another area is named for this screen.
 */
const delegation = { title: () => langDoc.sideMenu.delegation }
const help = { title: () => langDoc.sideMenu.help, keep: deployment.app }

/**
 * The parameters that main.articles and main.loadStreamSub have in common. Both add filter, and
 * main.articles also adds onBoardingComplete. A screen receives only those parameters that it
 * declares as props.
 */
const article = { obj: null, ats: null, sid: null, sURL: null, artid: null, email: null }
const message = { message: null, referrer: null }
/**
 * Shared by the contact list and the chat. The chat can also take contactUID from its address, as
 * in /main/smschat/5550104410.
 */
const conversation = { contactUID: null, theMessage: '' }

/**
 * Runs as beforeEnter of the two lead detail screens, after the global guard has let the user in.
 * The navigation waits for the promise, and a rejection cancels it. The router doesn't run
 * beforeEnter again when only the parameters change, as from detail/3 to detail/4, but it does
 * from detail/3 to detail/3/Ann, which is another route.
 */
const bringLeads = async () => (await import('@/prospects/LeadsService')).bringLeads()

const { showLeads, showProspects } = UserData
/**
 * Falls back to an empty object when e-mail isn't allowed or the settings lack this part, so
 * callers can read a field without a check of their own.
 */
const emailSettings = () =>
  (UserData.user.eCommunicationAllowed && UserData.user.settings.entTools?.eCommunicationSettings) || {}
/**
 * The guard refuses a screen only when its check returns exactly false; undefined counts as
 * permission. A check therefore has to turn a missing value into false. The functions read the
 * user's current record at every call, so a right that changes takes effect without building the
 * routes again.
 */
const permission = {
  search: UserData.showCustomSearch,
  feedback: UserData.showFeedback,
  notifications: UserData.showNotificationHistory,
  recommended: UserData.showRecommended,
  delegation: UserData.showDelegation,
  review: UserData.showYearInReview,
  // Without the !! a missing flag would give undefined, and the guard would open the screen.
  adminDelegation: () => !!UserData.user.isAdminDelegate,
  engage: UserData.showEngage,
  sms: () => UserData.user.smsAllowed,
  // Either right is enough, and both prospects screens use this check, so a user with just one of
  // them can open both.
  leads: () => showLeads() || showProspects(),
  // With the empty fallback object, showContacts is undefined and becomes false, which closes the
  // contact list.
  contacts: () => !!emailSettings().showContacts,
  // This check and the one for contacts replace the permission of the email object, because they
  // come after its spread. Nothing is lost by that, as emailSettings tests eCommunicationAllowed
  // itself.
  segments: () => !!emailSettings().showMailingList,
}

/**
 * The two e-mail frames have empty meta data, so each of their children spreads this object
 * itself. A new child that leaves it out would have no menu, title or permission check.
 */
const email = {
  menu: 'main.eCommunication.dashboard',
  title: () => langDoc.sideMenu.eCommunication,
  permission: () => UserData.user.eCommunicationAllowed,
}

/**
 * Every screen: its name, address and component, then its title, parameters and who may open it. Add a new screen as
 * `lazy(() => import('@/insights/Insights.vue'))`. A frame shows its children with `<RouterView />`.
 */
// prettier-ignore
const screens: RouteRecordRaw[] = [
  route('main.articles', 'articles/:streamName?', Home, { ...feed, defaults: { ...article, filter: '', onBoardingComplete: null } }),
  route('main.loadStreamSub', 'loadStreamSub/:streamModal', Home, { ...feed, defaults: { ...article, filter: '' } }),
  route('main.moreLikeThis', 'moreLikeThis/:sharePos', lazy(() => import('@/insights/articles/MoreLikeThis.vue')), { title: feed.title }),
  route('main.search', 'search', lazy(() => import('@/interests/search/CustomSearch.vue')), { title: () => langDoc.sideMenu.search, keep: true, defaults: { terms: '' }, permission: permission.search }),
  route('main.compose', 'compose', lazy(() => import('@/compose/Compose.vue')), { title: () => langDoc.sideMenu.compose, defaults: { shareURL: null }, permission: UserData.allowCompose }),
  route('main.help', 'help/:streamName?', lazy(() => import('@/settings/help/Help.vue')), { ...help, defaults: { fromSettings: false, filter: '' } }),
  route('main.feedback', 'feedback', lazy(() => import('@/settings/Feedback.vue')), { menu: 'main.settings', title: () => langDoc.sideMenu.feedback, permission: permission.feedback }),
  route('main.notificationHistory', 'notificationHistory', lazy(() => import('@/notifications/NotificationHistory.vue')), { title: () => langDoc.sideMenu.notificationHistory, permission: permission.notifications }),

  { ...route('main.shares', 'shares', lazy(() => import('@/shares/screens/Shares.vue')), shares), redirect: '/main/shares/schedule', children: [
    route('main.shares.schedule', 'schedule', lazy(() => import('@/shares/screens/Scheduled.vue'))),
    route('main.shares.history', 'history', lazy(() => import('@/shares/screens/History.vue'))),
    route('main.shares.recommended', 'recommended', lazy(() => import('@/shares/screens/Recommended.vue')), { permission: permission.recommended }),
    route('main.shares.draft', 'draft', lazy(() => import('@/shares/screens/Drafts.vue'))),
  ] },
  frame('main.pdfTab', 'pdfTab', lazy(() => import('@/shares/documents/PdfTab.vue')), shares, [
    route('main.pdfTab.pdfAnalytics', 'pdfAnalytics', lazy(() => import('@/shares/documents/PdfAnalytics.vue'))),
    route('main.pdfTab.pdfContent', 'pdfContent', lazy(() => import('@/shares/documents/PdfContent.vue'))),
  ]),

  route('main.settings', 'settings', lazy(() => import('@/settings/Settings.vue')), settings),
  route('main.settings.account', 'settings/account', lazy(() => import('@/accounts/social/Social.vue')), settings),
  route('main.settings.notifications', 'settings/notifications', lazy(() => import('@/settings/Account.vue')), settings),
  route('main.settings.adv', 'settings/adv', lazy(() => import('@/settings/AdvFeatures.vue')), { ...settings, defaults: { fromHome: false, card: null } }),
  route('main.professionalBrand', 'professionalBrand', InterestGraph, interests),
  route('main.personalBrand', 'personalBrand', InterestGraph, interests),
  route('main.delegation', 'delegation', Delegation, { ...delegation, defaults: { admin: false }, permission: permission.delegation }),
  route('main.ostrel', 'ostrel', Delegation, { title: () => 'Ostrel delegation', defaults: { admin: true, fromOstrel: true }, permission: permission.adminDelegation }),

  route('main.review', 'review', lazy(() => import('@/insights/review/YearInReview.vue')), { ...reports, keep: true, permission: permission.review }),
  route('main.reports', 'reports', lazy(() => import('@/insights/Reports.vue')), { ...reports, keep: true }),
  route('main.reports.insights', 'reports/insights', lazy(() => import('@/insights/overview/Insights.vue')), reports),
  route('main.reports.leaderBoard', 'reports/leaderBoard', lazy(() => import('@/insights/leaders/LeaderBoard.vue')), reports),
  route('main.reports.leaderProfile', 'reports/leaderProfile', lazy(() => import('@/insights/leaders/LeaderProfile.vue')), { ...reports, defaults: { leader: null } }),
  route('main.reports.topArticles', 'reports/topArticles', lazy(() => import('@/insights/articles/TopArticles.vue')), reports),
  route('main.reports.topTerms', 'reports/topTerms', lazy(() => import('@/insights/terms/TopTerms.vue')), reports),

  route('main.eCommunication.dashboard', 'eCommunication/dashboard', lazy(() => import('@/email/library/ECommDashboard.vue')), { ...email, keep: true, defaults: { list: 'main.eCommunication.subscribe', fromOnboarding: false } }),
  route('main.eCommunication.onboarding', 'eCommunication/onboarding', lazy(() => import('@/email/profile/Onboarding.vue')), email),
  route('main.eCommunication.profile', 'eCommunication/profile', lazy(() => import('@/email/profile/Profile.vue')), email),
  route('main.eCommunication.contact', 'eCommunication/contact', lazy(() => import('@/email/audience/Contact.vue')), { ...email, defaults: { contact: null, referrer: null } }),
  route('main.eCommunication.segment', 'eCommunication/segment', lazy(() => import('@/email/audience/Segment.vue')), { ...email, defaults: { segment: null, referrer: null } }),
  route('main.eCommunication.subscribe', 'eCommunication/subscribe', lazy(() => import('@/email/sending/ECommMessageSubscribe.vue')), { ...email, defaults: message }),
  route('main.eCommunication.schedule', 'eCommunication/schedule', lazy(() => import('@/email/sending/ECommMessageSchedule.vue')), { ...email, defaults: message }),
  frame('main.eCommunication.collections', 'eCommunication/collections', lazy(() => import('@/email/audience/Collections.vue')), {}, [
    route('main.eCommunication.collections.contacts', 'contacts', lazy(() => import('@/email/audience/ContactList.vue')), { ...email, defaults: { term: '' }, permission: permission.contacts }),
    route('main.eCommunication.collections.segments', 'segments', lazy(() => import('@/email/audience/SegmentList.vue')), { ...email, permission: permission.segments }),
  ]),
  frame('main.eCommunication.activity', 'eCommunication/activity', lazy(() => import('@/email/activity/ECommActivity.vue')), {}, [
    route('main.eCommunication.activity.messages', 'messages', lazy(() => import('@/email/activity/ECommActivityMessages.vue')), email),
    route('main.eCommunication.activity.history', 'history', lazy(() => import('@/email/activity/ECommActivityHistory.vue')), email),
  ]),

  route('main.prospects.prospects', 'prospects/prospects', lazy(() => import('@/prospects/cards/NewLeads.vue')), { menu: 'main.prospects.leads', title: leads.title, permission: permission.leads }),
  route('main.prospects.leads', 'prospects/leads', lazy(() => import('@/prospects/workbench/WorkBench.vue')), { menu: 'main.prospects.leads', title: leads.title, permission: permission.leads }),
  { ...route('main.detail', 'detail/:lid', lazy(() => import('@/prospects/detail/LeadDetail.vue')), leads), beforeEnter: bringLeads },
  { ...route('main.share', 'detail/:lid/:leadName', lazy(() => import('@/prospects/detail/EngageLead.vue')), leads), beforeEnter: bringLeads },
  route('main.engage', 'engage', Engage, { ...engage, permission: permission.engage }),
  route('main.plugin', 'plugin', Engage, engage),
  route('main.pluginCompose', 'pluginCompose', Engage, engage),
  route('main.contact', 'contact', lazy(() => import('@/prospects/contacts/Contact.vue')), { ...engage, keep: true, defaults: { contact: null } }),
  route('main.contactShare', 'contactShare', lazy(() => import('@/prospects/contacts/ContactShare.vue')), { ...engage, defaults: { contact: null } }),
  route('main.smscontacts', 'smscontacts', lazy(() => import('@/sms/contacts/SMSContacts.vue')), { ...sms, defaults: conversation, permission: permission.sms }),
  route('main.smschat', 'smschat/:contactUID?', lazy(() => import('@/sms/conversation/Chat.vue')), { ...sms, defaults: conversation, permission: permission.sms }),
]

/**
 * The paths of the screens are relative, so under this frame 'reports' becomes /main/reports. The
 * guard asks for a sign-in only at addresses that start with /main/, so a screen for signed-in
 * users belongs in the list above and not here. The last record matches any number of segments and
 * sends unknown addresses to the sign-in; the router ranks it below more specific paths, wherever
 * it stands. signInFlags is called once, while the module loads.
 */
export const routes: RouteRecordRaw[] = [
  route('signin', '/sign-in', SignIn, { defaults: { ...signInFlags(), onBoardingComplete: null } }),
  { name: 'loading', path: '/loading', redirect: '/sign-in' },
  route('intro', '/intro', Intro),
  frame('main', '/main', MainFrame, {}, screens),
  { path: '/:elsewhere(.*)*', redirect: '/sign-in' },
]
