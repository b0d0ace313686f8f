import { analyticsAgent, pendoTrack } from '@/platform/analytics'
import { local } from '@/platform/storage'
import { framed } from '@/platform/windows'
import { user } from './user/state'

/** Tells the usage-analytics agent who the user is, once for each address of the page. */
export function startAnalytics() {
  const agent = analyticsAgent()
  const { uuid, profile, entTools } = user.settings
  const page = window.location.href
  if (!agent || !uuid || !document.getElementById('pendo-script') || local.get('pendoInitialized') === page) return

  agent.initialize({
    visitor: { id: uuid, name: `${profile?.firstName} ${profile?.lastName}`, email: profile?.email },
    account: { id: entTools?.cid ?? 'consumer', name: entTools?.client ?? 'consumer', embeddedClient: framed },
  })
  local.set('pendoInitialized', page)
}

/** The name of a page in events. The first address that fits counts. */
const pages: [RegExp, string][] = [
  [/^\/main\/shares\/schedule/, 'Schedule'],
  [/^\/main\/shares\/history/, 'Share History'],
  [/^\/main\/articles\/?$/, 'Homepage'],
  [/^\/main\/articles\//, 'Stream'],
  [/^\/main\/compose/, 'Compose'],
  [/^\/main\/shares\/recommended/, 'Recommended'],
  [/^\/main\/search/, 'Search'],
]

/** Sends an event with the name of the page at this address. */
export function pendoTrackShareEvents(
  event: string,
  data?: Record<string, unknown>,
  path = window.location.hash.replace(/^#!/, ''),
) {
  const page = pages.find(([address]) => address.test(path))?.[1]
  pendoTrack(page ? `${event} -- AQ | ${page}` : event, data)
}
