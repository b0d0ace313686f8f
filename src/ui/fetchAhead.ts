import { fetchPatiently } from '@/platform/connection/connection'
import { fetchSanitiser } from '@/platform/markup'

const dialogsAndMenus = [
  fetchSanitiser,
  () => import('./dialogs/host/DialogHost.vue'),
  () => import('./menus/MenuList.vue'),
  () => import('./menus/PopoverPanel.vue'),
  () => import('./dates/DayModal.vue'),
  () => import('./dates/TimeModal.vue'),
  () => import('./hints/HotspotBubble.vue'),
]

/**
 * Fetches the code of these parts, and of menus and dialogs, while the user looks at the first page: they open at once
 * then, also without a connection.
 */
export async function fetchAhead(...parts: (() => Promise<unknown>)[]) {
  for (const part of [...parts, ...dialogsAndMenus]) await fetchPatiently(part).catch(() => {})
}
