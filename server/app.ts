/*
 * Builds one Hono app from the area routers and tells which requests it can answer. Registration
 * order is the path of a request: compression comes first, then pictures and uploads, which answer
 * before `guard` and `slowLine` are reached, and then the areas behind both. Everything is mounted
 * at the root, so each area spells out its own complete paths. `answers` asks the same router
 * without running a handler, so a newly mounted route is recognised with no second list to
 * maintain.
 */
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { contacts } from './areas/contacts/contacts'
import { plugin } from './areas/contacts/plugin'
import { articles } from './areas/content/articles'
import { help } from './areas/content/help'
import { links } from './areas/content/links'
import { pages } from './areas/content/pages'
import { pictures } from './areas/content/pictures'
import { search } from './areas/content/search'
import { emailAccess } from './areas/email/access'
import { jobs } from './areas/email/contactJobs'
import { emailContacts } from './areas/email/contacts'
import { emails } from './areas/email/emails'
import { mailingLists } from './areas/email/lists'
import { mailbox } from './areas/email/mailbox'
import { schedule } from './areas/email/schedule'
import { sender } from './areas/email/sender'
import { sentEmails } from './areas/email/sent'
import { subscriptions } from './areas/email/subscriptions'
import { engagers } from './areas/leads/engagers'
import { leads } from './areas/leads/leads'
import { offers } from './areas/leads/offers'
import { account } from './areas/people/account'
import { auth } from './areas/people/auth'
import { delegation } from './areas/people/delegation'
import { interests } from './areas/people/interests'
import { locations } from './areas/people/locations'
import { membership } from './areas/people/membership'
import { networks } from './areas/people/networks'
import { onboarding } from './areas/people/onboarding'
import { settings } from './areas/people/settings'
import { timezones } from './areas/people/timezones'
import { leaders } from './areas/reports/leaders'
import { reports } from './areas/reports/reports'
import { devices } from './areas/service/devices'
import { messages } from './areas/service/messages'
import { notifications } from './areas/service/notifications'
import { sample } from './areas/service/sample'
import { update } from './areas/service/update'
import { autopost } from './areas/shares/autopost'
import { commentHelp } from './areas/shares/commentHelp'
import { compliance } from './areas/shares/compliance'
import { lists } from './areas/shares/lists'
import { saving } from './areas/shares/saving'
import { uploads } from './areas/shares/uploads'
import { webShares } from './areas/shares/webShares'
import { conversations } from './areas/sms/conversations'
import { otherProviders } from './areas/sms/otherProviders'
import { recipients } from './areas/sms/recipients'
import { guard } from './guard'
import { slowLine } from './line'
import type { CallEnv } from './world'

/**
 * Mounted in this order: where two handlers match the same request, the earlier one gets it first.
 * An area that is imported but not listed here has no routes in the app.
 */
const areas = [
  sample,
  auth,
  membership,
  settings,
  timezones,
  account,
  networks,
  delegation,
  onboarding,
  interests,
  articles,
  search,
  links,
  help,
  locations,
  pages,
  autopost,
  lists,
  saving,
  compliance,
  commentHelp,
  webShares,
  reports,
  leaders,
  leads,
  offers,
  engagers,
  update,
  devices,
  messages,
  notifications,
  emailAccess,
  sender,
  emailContacts,
  mailingLists,
  jobs,
  emails,
  subscriptions,
  schedule,
  sentEmails,
  mailbox,
  conversations,
  recipients,
  contacts,
  otherProviders,
  plugin,
]

/** The local back end. It answers every call of the client from sample content. */
export const app = new Hono<CallEnv>()

// Hono's middleware wraps only what is registered after it, so this must stay above the first
// route.
app.use(compress())
app.route('/', pictures)
app.route('/', uploads)
// A picture or upload route that returns a response ends the chain before this point. Moving those
// two below this line would put them behind `guard` as well.
app.use(guard)
app.use(slowLine)
for (const area of areas) app.route('/', area)

/** Whether the back end answers this request. All other requests are for the page's own files. */
export function answers(method: string, path: string): boolean {
  const [handlers] = app.router.match(method, path)
  return handlers.some(([[, route]]) => route.path !== '/*')
}
