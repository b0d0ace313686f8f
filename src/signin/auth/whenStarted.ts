import { until } from '@vueuse/core'
import { root } from '@/session/root'

/** Resolves when the first screen is open; the texts are in the user's language by then. */
export const whenStarted = () => until(() => root.nav).toBeTruthy()
