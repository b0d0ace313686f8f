import { computed, ref, shallowRef, watch } from 'vue'
import { explainProblem, problemOf, type TermLimits } from '@/interests/newTerm'
import { sharesOf, suggestTerms } from '@/interests/Terms'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { ContentLanguage } from '@/session/types/UserSettings'
import { workingCopy } from '@/session/workingCopy'
import { truncateText } from '@/ui/format/texts'
import type { ContactTerms, InterestKind } from './records'

const languageNames = {
  en: 'english',
  fr: 'french',
  es: 'spanish',
  it: 'italian',
  pt: 'portuguese',
  de: 'german',
} as const
const languages = Object.keys(languageNames) as ContentLanguage[]
export const languageName = (code: ContentLanguage) => langDoc.searchCtrl[languageNames[code]]

const LIMITS: TermLimits = { maxTerms: 10 }
const LABEL = 30
/** A typed term counts most. */
const TYPED_WEIGHT = 2
/** The `flag` of a term that the user typed, or accepted. */
const [TYPED, ACCEPTED] = [1, 100]

/** The interests of a contact. The user can refine them while the page is open; that isn't saved. */
export function useInterests(given: ContactTerms) {
  const { newTerms, ...own } = workingCopy(given)
  const known = languages.filter(code => own[code])
  // Without any known interests, the user enters some.
  if (!known.length) Object.assign(own, { en: { professional: [], personal: [] } })
  const terms = ref<Omit<ContactTerms, 'newTerms'>>(own)
  const offered = ref(newTerms ?? {})
  const language = ref<ContentLanguage>(known[0] ?? 'en')
  const shown = computed(() => terms.value[language.value]!)

  const lacksTerms = () => !shown.value.professional.length
  const askForTerms = () => showAlert(langDoc.controller.addTerm)
  watch([language, lacksTerms], () => lacksTerms() && void askForTerms(), { immediate: true })

  /** The list that is being refined. */
  const refined = shallowRef<InterestKind>()
  const newTerm = ref('')

  /** Starts to refine a list, or stops. Adds the term in the field first; if that fails, it answers false. */
  function refine(kind?: InterestKind): boolean {
    if (refined.value && newTerm.value.trim() && !addTerm(refined.value)) return false
    refined.value = kind
    newTerm.value = ''
    return true
  }

  const suggest = (kind: InterestKind) => (typed: string) =>
    suggestTerms(typed, kind === 'professional' ? 'pf' : 'ps', language.value)

  /** Answers whether the term was added. If not, an alert says why. */
  function addTerm(kind: InterestKind, text = newTerm.value): boolean {
    const term = text.trim()
    const problem = problemOf(term, shown.value[kind], LIMITS)
    if (problem) {
      void explainProblem(problem, LIMITS)
      return false
    }
    shown.value[kind].unshift([term, TYPED_WEIGHT, TYPED])
    newTerm.value = ''
    return true
  }

  const removeTerm = (kind: InterestKind, index: number) => void shown.value[kind].splice(index, 1)

  /** Interests that the server found since the last time. */
  const getNewTerms = (kind: InterestKind) => Object.keys(offered.value[language.value]?.[kind] ?? {})

  function addNewTerms(kind: InterestKind) {
    const found = offered.value[language.value]!
    for (const [text, weight] of Object.entries(found[kind] ?? {})) shown.value[kind].push([text, weight, ACCEPTED])
    delete found[kind]
  }

  const chartOf = (kind: InterestKind) => {
    const { labels, values } = sharesOf(shown.value[kind])
    return { labels: labels.map(label => truncateText(LABEL, label)), values }
  }

  return {
    terms,
    language,
    languages: known,
    shown,
    lacksTerms,
    askForTerms,
    refined,
    refine,
    newTerm,
    suggest,
    addTerm,
    removeTerm,
    getNewTerms,
    addNewTerms,
    chartOf,
  }
}
