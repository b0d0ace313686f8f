import type { SendError } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { isProfilePending } from '@/shares/sending/notices'
import type { SaveOutcome } from '@/shares/ShareArticleService'

function failuresOfOne(outcome: SaveOutcome): string[] {
  const { kind } = outcome
  if (kind === 'lost') return [langDoc.errorShareToAll.noAnswer]
  if (kind === 'refused' && outcome.answer.error) return [outcome.answer.error]
  const errors: SendError[] = kind === 'saved' ? outcome.errors : (outcome.answer.errorArr ?? [])
  return errors
    .filter(error => !isProfilePending(error))
    .map(({ companyId, type }) => (companyId ? `${type} Company Page` : type))
}

/** A text with the failures of several shares, each below the name of its account or network. Empty without failures. */
export function failuresOf(shares: { name: string; outcome: SaveOutcome }[]): string {
  const { errorBody, errors } = langDoc.errorShareToAll
  return shares
    .map(({ name, outcome }) => ({ name, failures: failuresOfOne(outcome) }))
    .filter(({ failures }) => failures.length)
    .map(({ failures, name }) => [`${errorBody}${name}.`, errors, ...failures].join('\n'))
    .join('\n\n')
}
