import { fetchPatiently } from '@/platform/connection/connection'

const usual = [
  () => import('./dialogs/host/DialogHost.vue'),
  () => import('./menus/MenuList.vue'),
  () => import('./menus/PopoverPanel.vue'),
  () => import('./hints/HotspotBubble.vue'),
]

/**
 * Fetches what somebody is about to open, one after the other, while they look at their first page: menus, dialogs and
 * messages, and what that page itself names. It opens at once then, also without a connection.
 */
export async function fetchAhead(...own: (() => Promise<unknown>)[]) {
  for (const piece of [...own, ...usual]) await fetchPatiently(piece).catch(() => {})
}
