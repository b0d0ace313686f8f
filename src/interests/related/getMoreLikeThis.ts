import type { CardItem } from '@/articles/types/CardItem'
import { openModal } from '@/ui/dialogs/modals'

/** Opens a dialog with related articles. */
export const getMoreLikeThis = (article: CardItem) =>
  article.streamType || article.composed
    ? openModal(() => import('./MoreLikeThisModal.vue'), { article })
    : Promise.resolve()
