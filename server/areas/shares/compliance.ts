import type { Share } from '@/articles/types/Share'
import * as is from '../../is'
import { bodyOf } from '../../request'
import { area, settingsOf, type Call } from '../../world'

/** The organisation's compliance service. It checks comments before and after they are saved. */
export const compliance = area()

type Disposition = 'approved' | 'unapproved' | 'rejected'

/** The service rejects promises by itself; a person decides about exaggeration. */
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
  // The strictest rule comes first in the policy.
  return { disposition: matches[0]?.disposition ?? 'approved', evidences }
}

/** "test:precheck" in the comment makes the service fail. */
compliance.post('/compliancePreCheck', async c => {
  const { comment } = await bodyOf(c, { comment: is.text })
  if (comment.includes('test:precheck')) return c.json('')
  const { disposition, evidences } = examine(comment)
  return c.json({ disposition, violations: evidences.length ? [{ type: 'comment', evidences }] : [] })
})

// Reviews of saved shares.

const SUBMISSION = 4000
/** Milliseconds from the submission to the decision. */
const duration: Record<Disposition, number> = { rejected: 0, approved: 30_000, unapproved: 180_000 }

/** When each open review began. */
const reviewStarts = new WeakMap<Share, number>()

/** The reviewed content, without the share's own short link. */
const reviewedContent = ({ comment, Image, Images, Link, sURL = '' }: Share) =>
  JSON.stringify([comment?.replaceAll(sURL, ''), Image, Images, Link])

/** Starts a review if the organisation wants one. An approval of the same content before stays valid. */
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

/** Shares under review and rejected ones don't go out. */
export const isHeldBack = ({ checkCompliance, compliant }: Share) =>
  !!checkCompliance || compliant === 0 || compliant === 2
