import { promiseTimeout } from '@vueuse/core'
import type { Share } from '@/articles/types/Share'
import { checkCompliance, tellNotCompliant } from './compliance'
import { entriesOf } from './records'

/** Follows the shares that wait for their review, one pass a minute, until each is decided. */

const POLLING_TIME = 60_000

let pendingCompliantArr: Share[] = []
let polling: ReturnType<typeof setTimeout> | undefined

function initPendingCall() {
  if (pendingCompliantArr.length) polling ??= setTimeout(runCompliantPendingPoll, POLLING_TIME)
}

const others = (share: Share) => pendingCompliantArr.filter(({ sURL }) => sURL !== share.sURL)

async function runCompliantPendingPoll() {
  polling = undefined
  // Some may have been deleted.
  pendingCompliantArr = pendingCompliantArr.filter(share => entriesOf(share).length)
  await Promise.all(
    pendingCompliantArr.map(async share => {
      if ((await checkCompliance(share))?.compliant) pendingCompliantArr = others(share)
    }),
  )
  initPendingCall()
}

/** Follows these shares in the place of all others. */
export function setPendingCompliantArr(shares: Share[]) {
  pendingCompliantArr = shares
  initPendingCall()
}

export const addToPendingCompliantArr = (share: Share) => setPendingCompliantArr([...others(share), share])

/** What is surely wrong with a share has been found by then. */
const FIRST_LOOK = 5000

/** Follows a share that was saved a moment ago. When its review objects to it at once, the person learns why. */
export async function followReview(share: Share) {
  await promiseTimeout(FIRST_LOOK)
  const answer = await checkCompliance(share)
  if (!answer?.compliant) addToPendingCompliantArr(share)
  else if (answer.compliant === 2 && !answer.errorArr) tellNotCompliant(answer)
}
