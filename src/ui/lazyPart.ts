import { defineAsyncComponent, type Component } from 'vue'
import { fetchPatiently } from '@/platform/connection/connection'

/** A part of a page whose code is fetched when it is first drawn; when that gets lost, it appears once it can. */
export const lazyPart = <C extends Component>(load: () => Promise<{ default: C }>) =>
  defineAsyncComponent<C>(() => fetchPatiently(load))
