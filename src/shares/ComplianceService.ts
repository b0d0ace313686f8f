import { promiseTimeout } from '@vueuse/core'
import { watch } from 'vue'
import type { Share } from '@/articles/types/Share'
import { checkCompliance, tellNotCompliant } from './compliance'
import { held } from './lists'

const POLLING_TIME = 60_000

const isUndecided = ({ checkCompliance, compliant }: Share) => !!checkCompliance || compliant === 0
const undecided = () => [...held.shares, ...held.recommended].filter(isUndecided)

let polling: ReturnType<typeof setTimeout> | undefined

/** While there are shares whose review isn't decided, their state is read once a minute. */
function pollSoon() {
  if (undecided().length) polling ??= setTimeout(poll, POLLING_TIME)
}

async function poll() {
  polling = undefined
  await Promise.all(undecided().map(checkCompliance))
  pollSoon()
}

watch(() => undecided().length, pollSoon, { immediate: true })

/** Clear violations are found within this time, in ms. */
const FIRST_LOOK = 5000

/** Follows the review of a share that was just saved. When it is refused at once, an alert says why. */
export async function followReview(share: Share) {
  await promiseTimeout(FIRST_LOOK)
  const answer = await checkCompliance(share)
  if (answer?.compliant === 2 && !answer.errorArr) tellNotCompliant(answer)
}
