import { ref } from 'vue'
import type { Share } from '@/articles/types/Share'
import { get } from '@/session/http'

/** How many shares the acting account has scheduled. */
export const totalShares = ref(0)

/** The recommended shares of the latest count, for whoever asks next. */
let counted: Promise<number> | undefined

export function loadShareCounts() {
  counted = count()
  return counted
}

async function count() {
  const lists = await get<{ shares: Share[]; recommended?: Share[] }>('/getShares', { hBool: 't' })
  if (lists) totalShares.value = lists.shares.length
  return lists?.recommended?.length ?? 0
}

/** How many shares a delegate has recommended to the account; a count that is on its way serves as well. */
export function countRecommended() {
  const answer = counted ?? count()
  counted = undefined
  return answer
}
