import { defineAsyncComponent, type Component } from 'vue'
import { lazyPart } from '@/ui/lazyPart'

/** What few cards need is fetched when the first of them does. */
export const ModernCard = lazyPart(() => import('./ModernCard.vue'))
export const NoticeCard = lazyPart(() => import('./NoticeCard.vue'))
export const TermCard = lazyPart(() => import('./TermCard.vue'))
export const TopPostFigures = lazyPart(() => import('./parts/TopPostFigures.vue'))
export const ShareDetail = lazyPart(() => import('./share/ShareDetail.vue'))
export const ShareHistory = lazyPart(() => import('./share/ShareHistory.vue'))
export const ShareHints = lazyPart(() => import('./share/ShareHints.vue'))

/** The card keeps its picture until the player is there. */
export const loadVideo = () => import('./parts/CardVideo.vue')
export const CardVideo = defineAsyncComponent(loadVideo)

/** Fetches one of them before it is needed, so that its first card stands there at once. */
export const fetchAhead = (component: Component) => (component as { __asyncLoader(): Promise<unknown> }).__asyncLoader()
