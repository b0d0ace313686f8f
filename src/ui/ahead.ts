import { fetchPatiently } from '@/platform/connection'

const usual = [
  () => import('./dialogs/DialogHost.vue'),
  () => import('./controls/MenuList.vue'),
  () => import('./controls/PopoverPanel.vue'),
  () => import('./widgets/HotspotBubble.vue'),
]

/**
 * Fetches what somebody is about to open, one after the other, while they look at their first page: menus, dialogs and
 * messages, and what that page itself names. It opens at once then, also without a connection.
 */
export async function fetchUsual(...own: (() => Promise<unknown>)[]) {
  for (const piece of [...own, ...usual]) await fetchPatiently(piece).catch(() => {})
}
