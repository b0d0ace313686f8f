import { fetchPatiently } from '@/platform/connection/connection'
import { whileLoading } from '@/session/loader'
import { openModal } from '@/ui/dialogs/modals'

const load = () => import('./PictureEditor.vue')

/** Fetches the editor early, so that a picture opens at once. */
export const fetchEditor = () => void fetchPatiently(load).catch(() => {})

/** False when the editor's code can't be loaded. */
export const canEdit = () =>
  whileLoading(() =>
    load().then(
      () => true,
      () => false,
    ),
  )

/** Answers the edited picture, or undefined when the user hasn't changed it. */
export const editPicture = (picture: File): Promise<File | undefined> => openModal(load, { file: picture })
