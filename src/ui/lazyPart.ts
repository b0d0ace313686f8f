import { defineAsyncComponent, type Component } from 'vue'
import { fetchPatiently, fetchSoon } from '@/platform/connection/connection'

/**
 * A component whose code is fetched when it is first drawn, or soon after the code that draws it: what shows the outcome
 * of an act is there before the act, even if the server has a new version by then. Without a connection it appears when
 * that is back.
 */
export function lazyPart<C extends Component>(load: () => Promise<{ default: C }>) {
  fetchSoon(load)
  return defineAsyncComponent<C>(() => fetchPatiently(load))
}
