import { savedId } from '@/articles/content/shares'
import type { SendError } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { isProfilePending } from '@/shares/sending/notices'
import type { SaveOutcome } from '@/shares/ShareArticleService'

const networksOf = (errors: SendError[] = []) =>
  errors
    .filter(error => !isProfilePending(error))
    .map(({ companyId, type }) => (companyId ? `${type} Company Page` : type))

/** Empty only if the share is saved and no network has refused it. */
function failuresOfOne(outcome: SaveOutcome): string[] {
  if (outcome.kind === 'saved') return networksOf(outcome.errors)
  if (outcome.kind === 'lost') return [langDoc.errorShareToAll.noAnswer]
  // The user wants no other post beside the one that there is.
  if (outcome.kind === 'over' || savedId(outcome.answer)) return [langDoc.errorShareToAll.alreadyShared]
  const { error, errorArr, message } = outcome.answer
  const networks = networksOf(errorArr)
  return !error && networks.length ? networks : [error || message || langDoc.errorModal.msg1]
}

/** A text with the failures of several shares, each below the name of its account. Empty without failures. */
export function failuresOf(shares: { name: string; outcome: SaveOutcome }[]): string {
  const { errorBody, errors } = langDoc.errorShareToAll
  return shares
    .map(({ name, outcome }) => ({ name, failures: failuresOfOne(outcome) }))
    .filter(({ failures }) => failures.length)
    .map(({ failures, name }) => [`${errorBody}${name}.`, errors, ...failures].join('\n'))
    .join('\n\n')
}
