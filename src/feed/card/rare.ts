import { defineAsyncComponent, type Component } from 'vue'

/** What few cards need is fetched when the first of them does. */
export const ModernCard = defineAsyncComponent(() => import('./ModernCard.vue'))
export const NoticeCard = defineAsyncComponent(() => import('./NoticeCard.vue'))
export const TermCard = defineAsyncComponent(() => import('./TermCard.vue'))
export const TopPostFigures = defineAsyncComponent(() => import('./parts/TopPostFigures.vue'))
export const CardVideo = defineAsyncComponent(() => import('./parts/CardVideo.vue'))
export const ShareDetail = defineAsyncComponent(() => import('./share/ShareDetail.vue'))
export const ShareHistory = defineAsyncComponent(() => import('./share/ShareHistory.vue'))
export const Hotspot = defineAsyncComponent(() => import('@/ui/widgets/Hotspot.vue'))

/** Fetches one of them before it is needed, so that its first card stands there at once. */
export const fetchAhead = (component: Component) => (component as { __asyncLoader(): Promise<unknown> }).__asyncLoader()
