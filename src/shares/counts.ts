import { ref } from 'vue'
import { get } from '@/session/http'
import type { Share } from './types'

/** How many shares the acting account has scheduled. */
export const totalShares = ref(0)

export async function loadShareCounts() {
  const lists = await get<{ shares: Share[] }>('/getShares', { hBool: 't' })
  if (lists) totalShares.value = lists.shares.length
}
