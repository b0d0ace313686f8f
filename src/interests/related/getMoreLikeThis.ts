import type { CardItem } from '@/articles/types/CardItem'
import { openModal } from '@/ui/dialogs/modals'

/** Shows what else there is about the subject of an article. */
export const getMoreLikeThis = (article: CardItem) =>
  article.streamType || article.composed
    ? openModal(() => import('./MoreLikeThisModal.vue'), { article })
    : Promise.resolve()
