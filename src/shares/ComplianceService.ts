import { promiseTimeout } from '@vueuse/core'
import { watch } from 'vue'
import type { Share } from '@/articles/types/Share'
import { checkCompliance, tellNotCompliant } from './compliance'
import { entriesOf } from './cards'
import { held } from './lists'

const POLLING_TIME = 60_000

/** Shares whose review isn't decided yet: their state is read once a minute. */
let pendingCompliantArr: Share[] = []
let polling: ReturnType<typeof setTimeout> | undefined

const isUndecided = ({ checkCompliance, compliant }: Share) => !!checkCompliance || compliant === 0

function initPendingCall() {
  if (pendingCompliantArr.length) polling ??= setTimeout(runCompliantPendingPoll, POLLING_TIME)
}

async function runCompliantPendingPoll() {
  polling = undefined
  // Deleted shares have no entries, nor have those of a former account.
  pendingCompliantArr = pendingCompliantArr.filter(share => isUndecided(share) && entriesOf(share).length)
  await Promise.all(pendingCompliantArr.map(checkCompliance))
  initPendingCall()
}

function addToPendingCompliantArr(shares: Share[]) {
  const known = new Set(pendingCompliantArr.map(({ sURL }) => sURL))
  pendingCompliantArr.push(...shares.filter(({ sURL }) => !known.has(sURL)))
  initPendingCall()
}

watch(() => [...held.shares, ...held.recommended].filter(isUndecided), addToPendingCompliantArr, { immediate: true })

/** Clear violations are found within this time, in ms. */
const FIRST_LOOK = 5000

/** Follows the review of a share that was just saved. When it is refused at once, an alert says why. */
export async function followReview(share: Share) {
  // Its card may be on no list.
  addToPendingCompliantArr([share])
  await promiseTimeout(FIRST_LOOK)
  const answer = await checkCompliance(share)
  if (answer?.compliant === 2 && !answer.errorArr) tellNotCompliant(answer)
}
