import { computed, ref, toRef, watch } from 'vue'
import { explainProblem, findBlock, problemOf, type TermLimits } from '@/interests/newTerm'
import {
  includesTerm,
  professionalKey,
  professionalLanguage,
  professionalStreams,
  setTermsByType,
  suggestTerms,
  type InterestTerm,
} from '@/interests/Terms'
import { pendoTrack } from '@/platform/analytics'
import { send } from '@/session/http'
import { whileLoading } from '@/session/loader'
import { updateSettings, user } from '@/session/UserData'
import { takeText } from '@/ui/fields/takeText'
import type { IntroForm } from '../introForm'
import type { StepAction } from '../stepOrder'
import { loadTerms, suggestMore } from './proposals'

/** The server replaces a name that is only the e-mail address. */
const updateName = () => send('POST', '/updateName', undefined, { params: { email: user.settings.profile?.email } })

const LIMITS: TermLimits = { maxTerms: 8, maxLength: 30 }

export function InterestsCtrl(form: IntroForm, findInArticles: () => Promise<string[]>) {
  const newTerm = toRef(form, 'newTerm')
  const suggested = ref<string[]>([])
  const termsToAdd = computed(() =>
    suggested.value.slice(0, LIMITS.maxTerms).filter(term => !includesTerm(form.termList ?? [], term)),
  )

  async function showTerms(afresh = false): Promise<StepAction> {
    if (afresh || !form.termList) form.termList = (await loadTerms()) ?? null
    const [ofArticles, ofColleagues] = await Promise.all([
      findInArticles(),
      form.termList ? suggestMore(form.termList) : [],
    ])
    suggested.value = [...new Set([...ofArticles, ...ofColleagues])]
    return 'show'
  }

  // Each language has its own interests.
  watch(professionalKey, () => form.termList && whileLoading(() => showTerms(true)))

  const search = (typed: string) => suggestTerms(typed, 'pf', professionalLanguage())

  /** Adds the term at the top of the list, or explains why not. Returns whether it was added. */
  async function addSuggestedTerm(term: string): Promise<boolean> {
    if (!form.termList) return false
    const findProblem = () => problemOf(term, form.termList ?? [], LIMITS)
    const problem =
      findProblem() ??
      (await whileLoading(() => findBlock(term, professionalStreams()))) ??
      // The list may have changed in the meantime.
      findProblem()
    if (problem) void explainProblem(problem, LIMITS)
    else save([[term, 1, 1], ...form.termList])
    return !problem
  }

  const addTerm = (chosen?: string) => takeText(newTerm, typed => addSuggestedTerm((chosen ?? typed).trim()))

  /** Adds the term that is still in the field. Returns whether the user can go on. */
  const addTyped = async () => !newTerm.value.trim() || addTerm()

  const removeTerm = (index: number) => save(form.termList!.filter((_, other) => other !== index))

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
    addTyped,
    addSuggestedTerm,
    removeTerm,
    adjustInterests,
    interestsComplete,
  }
}
