import { promiseTimeout } from '@vueuse/core'
import type { Share } from '@/articles/types/Share'
import { checkCompliance, tellNotCompliant } from './compliance'
import { entriesOf } from './cards'

const POLLING_TIME = 60_000

/** Shares whose review isn't decided yet: their state is read once a minute. */
let pendingCompliantArr: Share[] = []
let polling: ReturnType<typeof setTimeout> | undefined

function initPendingCall() {
  if (pendingCompliantArr.length) polling ??= setTimeout(runCompliantPendingPoll, POLLING_TIME)
}

const others = (share: Share) => pendingCompliantArr.filter(({ sURL }) => sURL !== share.sURL)

async function runCompliantPendingPoll() {
  polling = undefined
  // Deleted shares have no entries.
  pendingCompliantArr = pendingCompliantArr.filter(share => entriesOf(share).length)
  await Promise.all(
    pendingCompliantArr.map(async share => {
      if ((await checkCompliance(share))?.compliant) pendingCompliantArr = others(share)
    }),
  )
  initPendingCall()
}

export function setPendingCompliantArr(shares: Share[]) {
  pendingCompliantArr = shares
  initPendingCall()
}

export const addToPendingCompliantArr = (share: Share) => setPendingCompliantArr([...others(share), share])

/** Clear violations are found within this time, in ms. */
const FIRST_LOOK = 5000

/** Follows the review of a share that was just saved. When it is refused at once, an alert says why. */
export async function followReview(share: Share) {
  await promiseTimeout(FIRST_LOOK)
  const answer = await checkCompliance(share)
  if (!answer?.compliant) addToPendingCompliantArr(share)
  else if (answer.compliant === 2 && !answer.errorArr) tellNotCompliant(answer)
}
