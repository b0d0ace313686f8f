import { watch } from 'vue'
import { getCompliancePreCheck, type PreCheck } from '@/shares/ShareArticleService'
import type { Editing } from '../editing'

const refused = ['pending', 'unapproved', 'rejected']

/** The verdict, "default" when there is none, and the names of the policies that the comment violates. */
export function outcomeOf({ disposition = 'default', violations = [] }: PreCheck = {}) {
  const outcome = disposition.toLowerCase()
  const evidences = refused.includes(outcome)
    ? (violations.find(({ type }) => type.toLowerCase() === 'comment')?.evidences ?? [])
    : []
  return { disposition: outcome, violations: [...new Set(evidences.map(({ facet }) => facet))] }
}

export async function compliancePreCheck(editing: Editing, comment: string) {
  editing.preCheck = { running: true, disposition: '', violations: [] }
  const check = editing.preCheck
  const verdict = comment ? await getCompliancePreCheck(comment) : undefined
  if (editing.preCheck === check) editing.preCheck = { running: false, ...outcomeOf(verdict) }
}

/** A verdict is only about the words that were checked. After a change, the share can go out again. */
export function dropVerdictWithChange(editing: Editing) {
  const words = () =>
    JSON.stringify(
      [editing, ...(editing.rows ?? [])].map(({ share }) => [share.comment, share.networkSuggestedComments]),
    )
  watch(words, () => (editing.preCheck = { running: false, disposition: '', violations: [] }))
}
