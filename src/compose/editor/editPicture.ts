import { openModal } from '@/ui/dialogs/modals'

/** Lets a person edit a picture. Answers the edited one, or undefined when it stays as it was. */
export const editPicture = (picture: File): Promise<File | undefined> =>
  openModal(() => import('./PictureEditor.vue'), { file: picture })
