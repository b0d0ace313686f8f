import type { Share } from '@/articles/types/Share'
import { checkCompliance, tellNotCompliant } from '@/shares/compliance'

const FIRST_LOOK = 5_000

/** A share that is being reviewed is looked at once, soon after it was saved; the lists follow it from there. */
export async function followReview(share: Share) {
  if (!share.checkCompliance) return
  await new Promise(resolve => setTimeout(resolve, FIRST_LOOK))
  if ((await checkCompliance(share)) === 2 && !share.errorArr?.length) tellNotCompliant(share)
}
