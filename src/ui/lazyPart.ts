import { defineAsyncComponent, type Component } from 'vue'
import { fetchPatiently } from '@/platform/connection/connection'

/** A component whose code is fetched when it is first drawn. Without a connection it appears when that is back. */
export const lazyPart = <C extends Component>(load: () => Promise<{ default: C }>) =>
  defineAsyncComponent<C>(() => fetchPatiently(load))
