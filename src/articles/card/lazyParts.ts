import { defineAsyncComponent, type Component } from 'vue'
import { lazyPart } from '@/ui/lazyPart'

/** Parts that few cards need; each is loaded with the first card that does. */
export const ModernCard = lazyPart(() => import('./ModernCard.vue'))
export const NoticeCard = lazyPart(() => import('./NoticeCard.vue'))
export const TermCard = lazyPart(() => import('./TermCard.vue'))
export const TopPostFigures = lazyPart(() => import('./parts/TopPostFigures.vue'))
export const ShareDetail = lazyPart(() => import('./share/ShareDetail.vue'))
export const ShareHistory = lazyPart(() => import('./share/ShareHistory.vue'))
export const ShareHints = lazyPart(() => import('./share/ShareHints.vue'))

/** Loaded before the video takes the place of the picture. */
export const loadVideo = () => import('./parts/CardVideo.vue')
export const CardVideo = defineAsyncComponent(loadVideo)

/** Loads a part early, so that its first card appears at once. */
export const loadPart = (component: Component) => (component as { __asyncLoader(): Promise<unknown> }).__asyncLoader()
