import { defineAsyncComponent, type Component } from 'vue'
import { fetchPatiently } from '@/platform/connection/connection'

/** Until then, the first page has the line for itself, in ms. */
const PAGE_LOADED = 3000

/**
 * A component whose code is fetched when it is first drawn, or soon after the code that draws it: what shows the outcome
 * of an act is there before the act, even if the server has a new version by then. Without a connection it appears when
 * that is back.
 */
export function lazyPart<C extends Component>(load: () => Promise<{ default: C }>) {
  const loadPatiently = () => fetchPatiently(load)
  setTimeout(() => loadPatiently().catch(() => {}), PAGE_LOADED)
  return defineAsyncComponent<C>(loadPatiently)
}
