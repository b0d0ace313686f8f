import { openModal } from '@/ui/dialogs/modals'

/** An e-mail of the library, perhaps with words of the person's own. */
export interface Previewed {
  ecommid: string
  subject: string
  customizationid?: string
}

/** Shows an e-mail as its recipients will see it. */
export const openPreview = (email: Previewed) => openModal(() => import('./EmailPreview.vue'), { email })
