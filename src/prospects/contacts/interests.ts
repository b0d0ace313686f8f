import { computed, ref, shallowRef, watch } from 'vue'
import { sharesOf, suggestTerms } from '@/interests/Terms'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { ContentLanguage } from '@/session/types/UserSettings'
import { workingCopy } from '@/session/workingCopy'
import { termCharBlocklist, truncateText } from '@/ui/format/texts'
import type { ContactTerm, ContactTerms, InterestKind } from './records'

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

const MOST = 10
const SHORTEST_SEARCH = 3
const LABEL = 30
/** A term that somebody has typed counts most. */
const [TYPED_WEIGHT, TYPED] = [2, 1]
const ACCEPTED = 100

/** What a contact is interested in, as it is refined on their page: nothing of that is kept. */
export function useInterests(given: ContactTerms) {
  const { newTerms, ...own } = workingCopy(given)
  const known = languages.filter(code => own[code])
  // Of somebody about whom nothing is known the person says what they know themselves.
  if (!known.length) Object.assign(own, { en: { professional: [], personal: [] } })
  const terms = ref<Omit<ContactTerms, 'newTerms'>>(own)
  const offered = ref(newTerms ?? {})
  const language = ref<ContentLanguage>(known[0] ?? 'en')
  const shown = computed(() => terms.value[language.value]!)

  const isUnreadable = () => !shown.value.professional.length
  const tellUnreadable = () => showAlert(langDoc.controller.addTerm)
  watch([language, isUnreadable], () => isUnreadable() && void tellUnreadable(), { immediate: true })

  /** The list that is being refined. */
  const refined = shallowRef<InterestKind>()
  const newTerm = ref('')

  /** Goes on to a list, or ends. What was typed last is added first; says whether nothing speaks against that. */
  function refine(kind?: InterestKind): boolean {
    if (refined.value && newTerm.value.trim() && !addTerm(refined.value)) return false
    refined.value = kind
    newTerm.value = ''
    return true
  }

  const suggest = (kind: InterestKind) => (typed: string) =>
    typed.length < SHORTEST_SEARCH ? [] : suggestTerms(typed, kind === 'professional' ? 'pf' : 'ps', language.value)

  /** Why a term can't be added. */
  function objection(list: ContactTerm[], term: string): string | undefined {
    const { alreadyInListInterest, invalidTerm, max10Terms, typeInterest } = langDoc.controller
    if (list.length >= MOST) return max10Terms
    if (!term) return typeInterest
    if (termCharBlocklist.test(term)) return invalidTerm
    return list.some(([text]) => text.toLowerCase() === term.toLowerCase()) ? alreadyInListInterest : undefined
  }

  /** Says whether the term could be added; the person is told if not. */
  function addTerm(kind: InterestKind, text = newTerm.value): boolean {
    const term = text.trim()
    const reason = objection(shown.value[kind], term)
    if (reason) {
      void showAlert(reason)
      return false
    }
    shown.value[kind].unshift([term, TYPED_WEIGHT, TYPED])
    newTerm.value = ''
    return true
  }

  const removeTerm = (kind: InterestKind, place: number) => void shown.value[kind].splice(place, 1)

  /** What the service has found out since. */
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
    isUnreadable,
    tellUnreadable,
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

export type Interests = ReturnType<typeof useInterests>
