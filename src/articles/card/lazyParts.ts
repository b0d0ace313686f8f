import { defineAsyncComponent, type Component } from 'vue'
import { part } from '@/ui/part'

/** What few cards need is fetched when the first of them does. */
export const ModernCard = part(() => import('./ModernCard.vue'))
export const NoticeCard = part(() => import('./NoticeCard.vue'))
export const TermCard = part(() => import('./TermCard.vue'))
export const TopPostFigures = part(() => import('./parts/TopPostFigures.vue'))
export const ShareDetail = part(() => import('./share/ShareDetail.vue'))
export const ShareHistory = part(() => import('./share/ShareHistory.vue'))
export const ShareHints = part(() => import('./share/ShareHints.vue'))

/** The card keeps its picture until the player is there. */
export const loadVideo = () => import('./parts/CardVideo.vue')
export const CardVideo = defineAsyncComponent(loadVideo)

/** Fetches one of them before it is needed, so that its first card stands there at once. */
export const fetchAhead = (component: Component) => (component as { __asyncLoader(): Promise<unknown> }).__asyncLoader()
