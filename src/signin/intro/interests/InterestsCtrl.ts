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
import type { IntroForm } from '../introForm'
import type { StepAction } from '../stepOrder'
import { loadTerms, suggestMore } from './proposals'

/** The server replaces a name that is only the e-mail address. */
const updateName = () => send('POST', '/updateName', undefined, { params: { email: user.settings.profile?.email } })

const MOST = 8
const LONGEST = 30
const SHORTEST_SEARCH = 3

export function InterestsCtrl(form: IntroForm, fromArticles: Readonly<Ref<string[]>>) {
  const newTerm = ref('')
  const suggested = ref<string[]>([])
  const termsToAdd = computed(() =>
    [...new Set([...fromArticles.value, ...suggested.value])]
      .slice(0, MOST)
      .filter(term => !includesTerm(form.termList ?? [], term)),
  )

  async function showTerms(afresh = false): Promise<StepAction> {
    if (afresh || !form.termList) form.termList = (await loadTerms()) ?? null
    suggested.value = form.termList ? await suggestMore(form.termList) : []
    return 'show'
  }

  // Each language has its own interests.
  watch(professionalKey, () => form.termList && whileLoading(() => showTerms(true)))

  const search = (typed: string) =>
    typed.length < SHORTEST_SEARCH ? [] : suggestTerms(typed, 'pf', professionalLanguage())

  /** Adds the term at the top of the list, or explains why not. Returns whether it was added. */
  async function addSuggestedTerm(term: string): Promise<boolean> {
    const refuse = (reason: string) => showAlert(reason).then(() => false)
    const { termList } = form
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

  const removeTerm = (index: number) => save(form.termList!.filter((_, place) => place !== index))

  function save(terms: InterestTerm[]) {
    form.termList = terms
    void setTermsByType(professionalKey(), terms)
  }

  async function adjustInterests(): Promise<StepAction> {
    pendoTrack('Adjust Interests Button -- AQ | Onboarding')
    return 'show'
  }

  /** Saves the weights, then that the first steps are done. Returns whether that worked. */
  async function interestsComplete(): Promise<boolean> {
    const { termList } = form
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

/** Whether the organisation blocks the term for a professional stream; `undefined` when a request failed. */
async function isBlocked(term: string): Promise<boolean | undefined> {
  const answers = await Promise.all(professionalStreams().map(({ lang }) => isTermBlockedByType(term, 'PROF', lang)))
  return answers.includes(undefined) ? undefined : answers.some(Boolean)
}
