import { fetchPatiently } from '@/platform/connection/connection'
import { whileLoading } from '@/session/loader'
import { openModal } from '@/ui/dialogs/modals'

const load = () => import('./PictureEditor.vue')

/** Fetches the editor while somebody writes, so that a picture opens at once. */
export const fetchEditor = () => void fetchPatiently(load).catch(() => {})

/** Whether the editor is there: without a connection it may not be. */
export const canEdit = () =>
  whileLoading(() =>
    load().then(
      () => true,
      () => false,
    ),
  )

/** Lets a person edit a picture. Answers the edited one, or undefined when it stays as it was. */
export const editPicture = (picture: File): Promise<File | undefined> => openModal(load, { file: picture })
