import { analyticsAgent } from '@/platform/analytics'
import { local } from '@/platform/storage'
import { framed } from '@/platform/windows'
import { user } from './user/state'

/** Tells the usage-analytics agent who is here, once for each address of the page. */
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
