import { until } from '@vueuse/core'
import { root } from '@/session/root'

/** Settles once the start has led to a screen, with the texts in the person's own language. */
export const whenStarted = () => until(() => root.nav).toBeTruthy()
