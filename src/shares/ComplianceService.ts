import { watch } from 'vue'
import type { Share } from '@/articles/types/Share'
import { user } from '@/session/UserData'
import { checkCompliance } from './compliance'

/** Follows the shares that wait for their review, one pass a minute, until each is decided. */

const POLLING_TIME = 60_000

let pendingCompliantArr: Share[] = []
let polling: ReturnType<typeof setTimeout> | undefined

function initPendingCall() {
  if (pendingCompliantArr.length) polling ??= setTimeout(runCompliantPendingPoll, POLLING_TIME)
}

async function runCompliantPendingPoll() {
  polling = undefined
  await Promise.all(
    pendingCompliantArr.map(async share => {
      if ((await checkCompliance(share))?.compliant)
        pendingCompliantArr = pendingCompliantArr.filter(({ sURL }) => sURL !== share.sURL)
    }),
  )
  initPendingCall()
}

/** Follows these shares in the place of all others. */
export function setPendingCompliantArr(shares: Share[]) {
  pendingCompliantArr = [...shares]
  initPendingCall()
}

export function addToPendingCompliantArr(share: Share) {
  pendingCompliantArr.push(share)
  initPendingCall()
}

watch(
  () => user.oid,
  () => setPendingCompliantArr([]),
)
