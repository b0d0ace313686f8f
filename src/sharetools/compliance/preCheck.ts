import { getCompliancePreCheck, type PreCheck } from '@/shares/ShareArticleService'
import type { Editing } from '../editing'

const refused = ['pending', 'unapproved', 'rejected']

/** What the person hears of a verdict: "default" when there is none, and the policies that the comment touches. */
export function outcomeOf({ disposition = 'default', violations = [] }: PreCheck = {}) {
  const outcome = disposition.toLowerCase()
  const evidences = refused.includes(outcome)
    ? (violations.find(({ type }) => type.toLowerCase() === 'comment')?.evidences ?? [])
    : []
  return { disposition: outcome, violations: [...new Set(evidences.map(({ facet }) => facet))] }
}

/** Asks the compliance service about a comment before it is saved. */
export async function compliancePreCheck(editing: Editing, comment: string) {
  editing.preCheck = { running: true, disposition: '', violations: [] }
  const verdict = comment ? await getCompliancePreCheck(comment) : undefined
  editing.preCheck = { running: false, ...outcomeOf(verdict) }
}
