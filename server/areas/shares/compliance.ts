import type { Share } from '@/articles/types/Share'
import { area, settingsOf, type Call } from '../../world'

/** What the organisation's compliance service thinks of comments, before and after they are saved. */
export const compliance = area()

type Disposition = 'approved' | 'unapproved' | 'rejected'

/** Words that nobody may promise with, and words on which a person decides. */
const policy: { facet: string; disposition: Disposition; words: string[] }[] = [
  {
    facet: 'Promises',
    disposition: 'rejected',
    words: ['guaranteed returns', 'risk-free', 'can’t lose'],
  },
  { facet: 'Promesses', disposition: 'rejected', words: ['rendement garanti', 'sans risque'] },
  {
    facet: 'Exaggeration',
    disposition: 'unapproved',
    words: ['beat the market', 'best fund', 'once in a lifetime'],
  },
  { facet: 'Exagération', disposition: 'unapproved', words: ['battre le marché', 'meilleur fonds'] },
]

export function examine(comment = '') {
  const text = comment.toLowerCase().replaceAll("'", '’')
  const matches = policy.flatMap(({ words, ...rule }) =>
    words.filter(word => text.includes(word)).map(details => ({ ...rule, details })),
  )
  const evidences = matches.map(({ facet, details }) => ({ facet, details }))
  // The strictest rule stands first.
  return { disposition: matches[0]?.disposition ?? 'approved', evidences }
}

/** With "test:precheck" in the comment, the service fails. */
compliance.post('/compliancePreCheck', async c => {
  const { comment } = await c.req.json<{ comment: string }>()
  if (comment.includes('test:precheck')) return c.json('')
  const { disposition, evidences } = examine(comment)
  return c.json({ disposition, violations: evidences.length ? [{ type: 'comment', evidences }] : [] })
})

// Reviews of saved shares.

const SUBMISSION = 4000
/** How long a review takes once it has been submitted: what is surely wrong is found at once. */
const duration: Record<Disposition, number> = { rejected: 0, approved: 30_000, unapproved: 180_000 }

/** When the reviews began that are under way. */
const reviewStarts = new WeakMap<Share, number>()

/** What a review is about, whatever short link leads there. */
const reviewedContent = ({ comment, Image, Images, Link, sURL = '' }: Share) =>
  JSON.stringify([comment?.replaceAll(sURL, ''), Image, Images, Link])

/** Has a share reviewed, where the organisation wants that. What it has approved `before` stays so. */
export function beginReview(c: Call, share: Share, before?: Share) {
  const { entTools } = settingsOf(c)
  if (!entTools?.compliance || entTools.complianceExempt) return
  if (before?.compliant === 1 && reviewedContent(before) === reviewedContent(share)) {
    const { compliant, complianceEntId, compliantShareId } = before
    return void Object.assign(share, { compliant, complianceEntId, compliantShareId })
  }
  share.checkCompliance = true
  share.compliantShareId ??= `review-${share.sURL}`
  reviewStarts.set(share, Date.now())
}

export function continueReview(share: Share) {
  const age = Date.now() - (reviewStarts.get(share) ?? Infinity) - SUBMISSION
  if (!(age >= 0)) return
  const { disposition, evidences } = examine(share.comment)
  const decided = age >= duration[disposition]
  delete share.checkCompliance
  share.complianceEntId = `entry-${share.sURL}`
  share.compliant = !decided ? 0 : disposition === 'rejected' ? 2 : 1
  if (!decided) return
  reviewStarts.delete(share)
  if (disposition === 'rejected') share.compliance = [[{ violations: [{ type: 'MESSAGE', evidences }] }]]
}

/** Under review, or not compliant: it doesn't go out. */
export const isHeldBack = ({ checkCompliance, compliant }: Share) =>
  !!checkCompliance || compliant === 0 || compliant === 2
