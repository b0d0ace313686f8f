import { computed, ref, watch, type Ref } from 'vue'
import {
  includesTerm,
  isTermBlockedByType,
  professionalKey,
  professionalLanguage,
  professionalStreams,
  setTermsByType,
  suggestTerms,
  type InterestTerm,
} from '@/interests/Terms'
import { pendoTrack } from '@/platform/analytics'
import { showAlert } from '@/session/alerts'
import { send } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { updateSettings, user } from '@/session/UserData'
import { termCharBlocklist } from '@/ui/format/texts'
import type { Entries } from '../introForm'
import type { Arrival } from '../stepOrder'
import { loadTerms, suggestBeside } from './proposals'

/** A name that is only the e-mail address gets a better one. */
const updateName = () => send('POST', '/updateName', undefined, { params: { email: user.settings.profile?.email } })

const MOST = 8
const LONGEST = 30
const SHORTEST_SEARCH = 3

/** What somebody wants to read about, and how much of it. */
export function InterestsCtrl(entries: Entries, fromArticles: Readonly<Ref<string[]>>) {
  const newTerm = ref('')
  const suggested = ref<string[]>([])
  const termsToAdd = computed(() =>
    [...new Set([...fromArticles.value, ...suggested.value])]
      .slice(0, MOST)
      .filter(term => !includesTerm(entries.termList ?? [], term)),
  )

  async function showTerms(afresh = false): Promise<Arrival> {
    if (afresh || !entries.termList) entries.termList = (await loadTerms()) ?? null
    suggested.value = entries.termList ? await suggestBeside(entries.termList) : []
    return 'show'
  }

  // Whoever goes on in another language has interests of their own there.
  watch(professionalKey, () => entries.termList && whileLoading(() => showTerms(true)))

  const search = (typed: string) =>
    typed.length < SHORTEST_SEARCH ? [] : suggestTerms(typed, 'pf', professionalLanguage())

  /** Puts a term in front of the list, or says why it can't be there. */
  async function addSuggestedTerm(term: string): Promise<boolean> {
    const refuse = (reason: string) => showAlert(reason).then(() => false)
    const { termList } = entries
    if (!termList) return false
    const objection = objectionTo(term, termList)
    if (objection) return refuse(objection)
    const blocked = await whileLoading(() => isBlocked(term))
    if (blocked === undefined) return false
    if (blocked) return refuse(langDoc.controller.termBlocked)
    if (includesTerm(termList, term)) return refuse(langDoc.controller.alreadyInListInterest)
    save([[term, 1, 1], ...termList])
    return true
  }

  async function addTerm(typed = newTerm.value) {
    if (await addSuggestedTerm(typed.trim())) newTerm.value = ''
  }

  const removeTerm = (index: number) => save(entries.termList!.filter((_, place) => place !== index))

  function save(terms: InterestTerm[]) {
    entries.termList = terms
    void setTermsByType(professionalKey(), terms)
  }

  async function adjustInterests(): Promise<Arrival> {
    pendoTrack('Adjust Interests Button -- AQ | Onboarding')
    return 'show'
  }

  /** Saves the weights, and that the first steps are done; says whether that worked. */
  async function interestsComplete(): Promise<boolean> {
    const { termList } = entries
    if (termList && !(await setTermsByType(professionalKey(), termList))) return false
    if (!(await updateSettings('introDone', record => delete record.intro))) return false
    void updateName()
    return true
  }

  return {
    newTerm,
    termsToAdd,
    showTerms,
    search,
    addTerm,
    addSuggestedTerm,
    removeTerm,
    adjustInterests,
    interestsComplete,
  }
}

function objectionTo(term: string, list: InterestTerm[]): string | undefined {
  const { max8Interest, typeInterest, max30Characters, invalidTerm } = langDoc.controller
  if (list.length >= MOST) return max8Interest
  if (!term) return typeInterest
  if (term.length > LONGEST) return max30Characters
  return termCharBlocklist.test(term) ? invalidTerm : undefined
}

/** Whether policy keeps a term out of a stream that would follow it; nothing when one of them couldn't tell. */
async function isBlocked(term: string): Promise<boolean | undefined> {
  const answers = await Promise.all(professionalStreams().map(({ lang }) => isTermBlockedByType(term, 'PROF', lang)))
  return answers.includes(undefined) ? undefined : answers.some(Boolean)
}
