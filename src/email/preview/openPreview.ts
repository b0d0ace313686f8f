import { openModal } from '@/ui/dialogs/modals'

/** An e-mail of the library, perhaps with words of the person's own. */
export interface Previewed {
  ecommid: string
  subject: string
  customizationid?: string
}

/** The way from there to those words: asks for others, and answers whether there are any. */
export interface Editing {
  edit: () => Promise<unknown>
  /** The person has asked for it already. */
  atOnce: boolean
}

/** Shows an e-mail as its recipients will see it. */
export const openPreview = (email: Previewed, editing?: Editing) =>
  openModal(() => import('./EmailPreview.vue'), { email, editing })
