import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { Stream } from '@/session/types/Stream'
import { termCharBlocklist } from '@/ui/format/texts'
import { includesTerm, isTermBlockedByType } from './Terms'

/** Why an interest can't be added. "unchecked": the server didn't answer, which the user knows already. */
export type TermProblem = 'full' | 'empty' | 'tooLong' | 'invalid' | 'known' | 'blocked' | 'unchecked'

type Terms = Parameters<typeof includesTerm>[0]

export interface TermLimits {
  maxTerms: 8 | 10 | 12
  maxLength?: number
}

export function problemOf(
  term: string,
  terms: Terms,
  { maxLength = Infinity, maxTerms }: TermLimits,
): TermProblem | undefined {
  if (terms.length >= maxTerms) return 'full'
  if (!term) return 'empty'
  if (term.length > maxLength) return 'tooLong'
  if (termCharBlocklist.test(term)) return 'invalid'
  return includesTerm(terms, term) ? 'known' : undefined
}

/** Whether the organisation has blocked a term for one of the streams. */
export async function findBlock(
  term: string,
  streams: Pick<Stream, 'lang' | 'type'>[],
): Promise<'blocked' | 'unchecked' | undefined> {
  const answers = await Promise.all(streams.map(({ lang, type }) => isTermBlockedByType(term, type, lang)))
  if (answers.includes(undefined)) return 'unchecked'
  return answers.some(Boolean) ? 'blocked' : undefined
}

/** `name` is the term, where the user may have gone on to the next one. */
export async function explainProblem(problem: TermProblem, { maxTerms }: TermLimits, name?: string) {
  if (problem === 'unchecked') return
  const texts = langDoc.controller
  await showAlert(
    {
      full: { 8: texts.max8Interest, 10: texts.max10Terms, 12: texts.maxInterest }[maxTerms],
      empty: texts.typeInterest,
      tooLong: texts.max30Characters,
      invalid: texts.invalidTerm,
      known: texts.alreadyInListInterest,
      blocked: texts.termBlocked,
    }[problem],
    'OK',
    name,
  )
}
