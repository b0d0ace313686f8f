import type { SendError } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import type { SaveOutcome } from '@/shares/ShareArticleService'

const PENDING = 5

/** What kept one of several shares from going out everywhere; empty when nothing did. */
function failureOf(outcome: SaveOutcome): string[] {
  const { kind } = outcome
  if (kind === 'lost') return [langDoc.errorShareToAll.noAnswer]
  if (kind === 'refused' && outcome.answer.error) return [outcome.answer.error]
  const errors: SendError[] = kind === 'saved' ? outcome.errors : (outcome.answer.errorArr ?? [])
  // A profile that is still being approved only delays the share.
  return errors
    .filter(({ tcStatus }) => tcStatus !== PENDING)
    .map(({ companyId, type }) => (companyId ? `${type} Company Page` : type))
}

/** The failures of several shares, each under the name of the account or network that it was for. */
export function failuresOf(shares: { name: string; outcome: SaveOutcome }[]): string {
  const { errorBody, errors } = langDoc.errorShareToAll
  return shares
    .map(({ name, outcome }) => ({ name, failures: failureOf(outcome) }))
    .filter(({ failures }) => failures.length)
    .map(({ failures, name }) => [`${errorBody}${name}.`, errors, ...failures].join('\n'))
    .join('\n\n')
}
