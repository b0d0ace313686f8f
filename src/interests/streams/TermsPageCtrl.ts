import { computed, ref } from 'vue'
import { asAct } from '@/session/acts'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { asChange } from '@/session/changes'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { Stream } from '@/session/types/Stream'
import { useUnsavedText } from '@/session/unsaved'
import { explainProblem, findBlock, problemOf, type TermLimits } from '../newTerm'
import {
  changeTerms,
  getAllTerms,
  includesTerm,
  suggestTerms,
  withWeights,
  type InterestTerm,
  type TermsChange,
} from '../Terms'
import { termsKey } from '../termsKey'
import type { StreamConfig } from './StreamConfigCtrl'

const LIMITS: TermLimits = { maxTerms: 12 }
const [RANK, WEIGHT] = [2, 1]

export function TermsPageCtrl(stream: Stream, { changed, terms }: Pick<StreamConfig, 'changed' | 'terms'>) {
  const key = termsKey(stream)
  let saved = withWeights(terms.value?.lists[key])
  /** Changes that the page shows already. Each answers whether it was saved. */
  const pending = new Map<TermsChange, Promise<boolean>>()
  const termList = ref(withWeights(saved))
  const { text: newTerm } = useUnsavedText(`interest ${stream.sid}`)

  function show(list = saved) {
    saved = list
    termList.value = [...pending.keys()].reduce((shown, change) => change(shown), withWeights(saved))
    if (terms.value) terms.value.lists[key] = saved
  }

  /** Shows a change at once, and takes it back if it isn't `allowed` or can't be saved. Answers whether it was saved. */
  function save(change: TermsChange, allowed?: Promise<boolean>): Promise<boolean> {
    async function run() {
      const list = (await allowed) === false ? undefined : await changeTerms(key, change)
      pending.delete(change)
      show(list)
      return !!list
    }
    const isSaved = asAct(asChange(run))
    pending.set(change, isSaved)
    show()
    changed.value.interests = true
    return isSaved
  }

  /** What the user has typed stays behind these terms. */
  function putIntoField(terms: string[]) {
    const typed = newTerm.value.split(', ').filter(Boolean)
    newTerm.value = [...new Set([...terms, ...typed])].join(', ')
  }

  /** Adds a term that fits. If it turns out to be blocked, the user is told; if it can't be saved, it is back in the field. */
  async function add(term: string) {
    const block = findBlock(term, [stream])
    const isSaved = await save(
      list => [[term, RANK, WEIGHT], ...list.filter(entry => !includesTerm([entry], term))],
      block.then(problem => !problem),
    )
    if ((await block) === 'blocked') void explainProblem('blocked', LIMITS, term)
    else if (!isSaved) putIntoField([term])
  }

  function addTerm(typed = newTerm.value) {
    const term = typed.trim()
    const problem = problemOf(term, termList.value, LIMITS)
    if (problem) return void explainProblem(problem, LIMITS)
    newTerm.value = ''
    void add(term)
  }

  /** Adds the term that is still in the field. Answers whether all is saved, so that the page can close. */
  async function finish(): Promise<boolean> {
    if (newTerm.value.trim()) addTerm()
    const outcomes = await whileLoading(() => Promise.all(pending.values()))
    return outcomes.every(Boolean) && !newTerm.value.trim()
  }

  /** Adds the terms that another screen proposes; those that don't fit stay in the field. */
  async function addTerms(given: string[]) {
    for (const [index, term] of given.entries()) {
      const problem = problemOf(term, termList.value, LIMITS)
      if (!problem) void add(term)
      else if (problem !== 'known') await explainProblem(problem, LIMITS)
      if (problem === 'full') return putIntoField(given.slice(index))
    }
  }

  const removeTerm = ([term]: InterestTerm) => save(list => list.filter(([text]) => text !== term))
  const weigh = ([term, , weight]: InterestTerm) =>
    save(list => list.map(entry => (entry[0] === term ? [term, entry[1], weight] : entry)))

  const search = (typed: string) => suggestTerms(typed, stream.type.includes('PROF') ? 'pf' : 'ps', stream.lang)

  /** A new list in another language can start with the user's English interests. */
  const allowTranslate = computed(
    () => stream.lang !== 'en' && !termList.value.length && !!terms.value?.lists[stream.type]?.length,
  )

  async function translateTypeLang() {
    const { btnNotNow, btnYesPlease, translate2, translateEnglishIntoMsg, translateLanguageAlert, translatingMsg } =
      langDoc.controller
    const question = `${translateEnglishIntoMsg}${stream.language ?? stream.lang}? `
    if (!(await confirmAlert(translate2, question, noOrYes(btnNotNow, btnYesPlease)))) return
    const answer = await whileLoading(() => getAllTerms({ lang: stream.lang, type: stream.type }), translatingMsg)
    if (!answer) return
    terms.value = answer
    show(withWeights(answer.lists[key]))
    changed.value.interests = true
    if (!saved.length) await showAlert(translateLanguageAlert)
  }

  return { termList, newTerm, search, addTerm, addTerms, finish, removeTerm, weigh, allowTranslate, translateTypeLang }
}
