import { markExpired } from '@/articles/content/Articles'
import { currentRoute, go, routeParams } from '@/session/navigation'
import { modals } from '@/ui/dialogs/modals'

/** After a long absence, the feed shows what is new, unless the user has a dialog open over it. */
export async function refreshFeed() {
  markExpired()
  if (currentRoute() === 'main.articles' && !modals.length) await go('main.articles', routeParams(), true)
}
