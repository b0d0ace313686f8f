import { watch } from 'vue'
import { getCompliancePreCheck, type PreCheck } from '@/shares/ShareArticleService'
import { labelled } from '@/ui/format/texts'
import { networksOf, shortNameOf } from '../comment/networkComments'
import type { Editing } from '../editing'

/** The worst comes first. */
const refused = ['rejected', 'unapproved', 'pending']

/** The verdict, "default" when there is none, and the names of the policies that the comment violates. */
export function outcomeOf({ disposition = 'default', violations = [] }: PreCheck = {}) {
  const outcome = disposition.toLowerCase()
  const evidences = refused.includes(outcome)
    ? (violations.find(({ type }) => type.toLowerCase() === 'comment')?.evidences ?? [])
    : []
  return { disposition: outcome, violations: [...new Set(evidences.map(({ facet }) => facet))] }
}

/** All comments that would go out, with the name of the network or account that gets each. */
function commentsOf({ rows = [], share, tab }: Editing): { comment: string; name: string }[] {
  const { comment = '', networkSuggestedComments: own } = share
  const comments =
    tab === 'social' && own
      ? networksOf(share).map(network => ({ comment: own[network] ?? '', name: shortNameOf(network) }))
      : rows
          .filter(({ selected }) => selected)
          .map(row => ({ comment: (row.hasOwnComment ? row.share.comment : comment) ?? '', name: row.name }))
  return (comments.length ? comments : [{ comment, name: '' }]).filter(({ comment }) => comment)
}

/** Checks all comments of a share. The worst verdict counts for the share. */
export async function compliancePreCheck(editing: Editing) {
  editing.preCheck = { running: true, disposition: '', violations: [] }
  const check = editing.preCheck
  const comments = commentsOf(editing)
  const texts = [...new Set(comments.map(({ comment }) => comment))]
  const outcomes = await Promise.all(texts.map(async text => outcomeOf(await getCompliancePreCheck(text))))
  if (editing.preCheck !== check) return
  const found = outcomes.map(({ disposition }) => disposition)
  const disposition =
    refused.find(verdict => found.includes(verdict)) ?? found.find(verdict => verdict !== 'approved') ?? found[0]
  const violations = comments.flatMap(({ comment, name }) =>
    outcomes[texts.indexOf(comment)]!.violations.map(policy => (texts.length > 1 ? labelled(name, policy) : policy)),
  )
  editing.preCheck = { running: false, disposition: disposition ?? 'default', violations: [...new Set(violations)] }
}

/** A verdict is only about the words that were checked. After a change, the share can go out again. */
export const dropVerdictWithChange = (editing: Editing) =>
  watch(
    () => JSON.stringify(commentsOf(editing)),
    () => (editing.preCheck = { running: false, disposition: '', violations: [] }),
  )
