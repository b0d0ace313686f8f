import { markup, type SafeMarkup } from '@/platform/markup'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'

/** A rule that a text breaks, and the words that break it. */
interface Evidence {
  facet: string
  details: string
}

export interface Violation {
  /** "HYPERLINK" is about the shared link, all others are about the comment. */
  type: string
  evidences?: Evidence[]
}

interface Review {
  violations?: Violation[] | null
  message?: { violation?: Violation[] }
}

export interface Reviewed {
  /** One list, or a list for each time it was reviewed. */
  compliance?: Review[] | Review[][]
}

/** The first violation of each type. */
export function getViolations({ compliance = [] }: Reviewed): Violation[] {
  const found = compliance.flat().flatMap(({ violations, message }) => violations ?? message?.violation ?? [])
  return found.filter(({ type }, index) => found.findIndex(other => other.type === type) === index)
}

const MOST_IN_BRIEF = 5

/** The violations as a list. `brief` shows only the first words of each. */
export function getViolationsDisplay(violations: Violation[], brief = false): SafeMarkup {
  const { comment, compPolicy, unavailable } = langDoc.controller
  const evidence = ({ facet, details }: Evidence) => {
    const rule = facet === 'Compliance Policy' ? compPolicy : facet
    return markup`<li>${rule} (${details === 'Unavailable' ? unavailable : details})</li>`
  }
  const parts = violations.map(({ type, evidences = [] }, index) => {
    const shown = brief ? evidences.slice(0, MOST_IN_BRIEF) : evidences
    const label = type === 'HYPERLINK' ? 'Article: ' : comment
    return markup`${index ? markup`<br>` : ''}${label}<ul>${shown.map(evidence)}</ul>`
  })
  return markup`${parts}`
}

export const showViolations = (article: Reviewed) =>
  showAlert(getViolationsDisplay(getViolations(article)), undefined, langDoc.shareTools.policyViolation)
