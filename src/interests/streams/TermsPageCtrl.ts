import { computed, ref } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { Stream } from '@/session/types/Stream'
import { useUnsavedText } from '@/session/unsaved'
import { checkTerm, explainProblem, type TermLimits, type TermProblem } from '../newTerm'
import { changeTerms, getAllTerms, includesTerm, suggestTerms, withWeights, type InterestTerm } from '../Terms'
import { termsKey } from '../termsKey'
import type { StreamConfig } from './StreamConfigCtrl'

const LIMITS: TermLimits = { maxTerms: 12 }
const [RANK, WEIGHT] = [2, 1]

export function TermsPageCtrl(stream: Stream, { changed, terms }: Pick<StreamConfig, 'changed' | 'terms'>) {
  const key = termsKey(stream)
  let saved = withWeights(terms.value?.lists[key])
  const termList = ref(withWeights(saved))
  const { text: newTerm } = useUnsavedText(`interest ${stream.sid}`)

  let newest = saved
  let saving: Promise<unknown> = Promise.resolve()

  /** What the user has typed stays behind these terms. */
  function putIntoField(terms: string[]) {
    const typed = newTerm.value.split(', ').filter(Boolean)
    newTerm.value = [...new Set([...terms, ...typed])].join(', ')
  }

  /** Shows the change at once, and when all changes are answered, what the server has. Answers whether it was saved. */
  async function save(change: (list: InterestTerm[]) => InterestTerm[]): Promise<boolean> {
    const list = (termList.value = newest = change(termList.value))
    changed.value.interests = true
    const answer = await changeTerms(key, change)
    saved = answer ?? saved
    if (newest === list) {
      termList.value = withWeights(saved)
      if (terms.value) terms.value.lists[key] = saved
    }
    return !!answer
  }

  /** If it can't be saved, the term goes back into the field. */
  async function saveNew(term: string) {
    const isSaved = await save(list => [[term, RANK, WEIGHT], ...list.filter(entry => !includesTerm([entry], term))])
    if (!isSaved) putIntoField([term])
  }

  async function add(term: string): Promise<TermProblem | undefined> {
    const problem = await checkTerm(term, () => termList.value, LIMITS, [stream])
    if (!problem) saving = saveNew(term)
    return problem
  }

  const addTerm = notTwice(async (term: string = newTerm.value) => {
    const typed = newTerm.value
    const problem = await add(term.trim())
    if (problem) void explainProblem(problem, LIMITS)
    else if (newTerm.value === typed) newTerm.value = ''
  })

  /** Adds the term that is still in the field. Answers whether all terms are saved, so that the page can close. */
  async function finish(): Promise<boolean> {
    if (newTerm.value.trim()) await addTerm()
    await whileLoading(() => saving)
    return !newTerm.value.trim()
  }

  /** Adds the terms that another screen proposes; those that don't fit stay in the field. */
  async function addTerms(given: string[]) {
    for (const [index, term] of given.entries()) {
      const problem = await add(term)
      if (problem && problem !== 'known') await explainProblem(problem, LIMITS)
      if (problem !== 'full') continue
      return putIntoField(given.slice(index))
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
    saved = newest = withWeights(answer.lists[key])
    termList.value = withWeights(saved)
    changed.value.interests = true
    if (!saved.length) await showAlert(translateLanguageAlert)
  }

  return { termList, newTerm, search, addTerm, addTerms, finish, removeTerm, weigh, allowTranslate, translateTypeLang }
}
