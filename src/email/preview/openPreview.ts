import { openModal } from '@/ui/dialogs/modals'

export interface Previewed {
  ecommid: string
  subject: string
  customizationid?: string
}

export interface Editing {
  /** Opens the word editor, and answers whether the words have changed. */
  edit: () => Promise<unknown>
  /** Opens the word editor together with the preview. */
  atOnce: boolean
}

/** Shows an e-mail as its recipients will see it. Without `editing` its words can't be changed. */
export const openPreview = (email: Previewed, editing?: Editing) =>
  openModal(() => import('./EmailPreview.vue'), { email, editing })
