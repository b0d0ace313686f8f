import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { account } from './areas/account'
import { articles } from './areas/articles'
import { auth } from './areas/auth'
import { delegation } from './areas/delegation'
import { devices } from './areas/devices'
import { eCommunication } from './areas/eCommunication'
import { interests } from './areas/interests'
import { links } from './areas/links'
import { locations } from './areas/locations'
import { membership } from './areas/membership'
import { messages } from './areas/messages'
import { notifications } from './areas/notifications'
import { onboarding } from './areas/onboarding'
import { pages } from './areas/pages'
import { pictures } from './areas/pictures'
import { sample } from './areas/sample'
import { search } from './areas/search'
import { settings } from './areas/settings'
import { update } from './areas/update'
import { shares } from './areas/shares'
import { guard } from './guard'
import type { Local } from './world'

const areas = [
  sample,
  auth,
  membership,
  settings,
  account,
  delegation,
  onboarding,
  interests,
  articles,
  search,
  links,
  locations,
  pages,
  shares,
  update,
  devices,
  messages,
  notifications,
  eCommunication,
]

/** The local back end: every call that the client makes, answered from one world of sample content. */
export const app = new Hono<Local>()

app.use(compress())
app.route('/', pictures)
app.use(guard)
for (const area of areas) app.route('/', area)

/** Says whether the back end itself answers a request; all others are for the page's own files. */
export function answers(method: string, path: string): boolean {
  const [handlers] = app.router.match(method, path)
  return handlers.some(([[, route]]) => route.path !== '/*')
}
