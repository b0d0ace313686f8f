/*
 * Opens the stream dialog and imports its component on demand.
 */
import { openModal } from '@/ui/dialogs/modals'
import type { Opened } from './StreamConfigCtrl'

export const streamConfig = (opened: Opened = {}) => openModal(() => import('./StreamConfigModal.vue'), { opened })
