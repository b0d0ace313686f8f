import { computed, ref } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { Stream } from '@/session/types/Stream'
import { termCharBlocklist } from '@/ui/format/texts'
import {
  getAllTerms,
  includesTerm,
  isTermBlockedByType,
  setTermsByType,
  suggestTerms,
  weighed,
  type InterestTerm,
} from '../Terms'
import { termsKey } from '../termsKey'
import type { StreamConfig } from './StreamConfigCtrl'

const MOST = 12
const SHORTEST_SEARCH = 3
const [RANK, WEIGHT] = [2, 1]

/** What one stream looks for. */
export function TermsPageCtrl(stream: Stream, { changed, terms }: Pick<StreamConfig, 'changed' | 'terms'>) {
  const key = termsKey(stream)
  const termList = ref<InterestTerm[]>(weighed(terms.value?.lists[key]))
  const newTerm = ref('')

  let agreed = termList.value
  let newest = agreed
  let turn: Promise<unknown> = Promise.resolve()

  /** Shows a change at once. The server gets the whole list, one after the other; what it didn't get is taken back. */
  function save(list: InterestTerm[]) {
    termList.value = newest = list
    changed.value.interests = true
    turn = turn.then(async () => {
      if (await setTermsByType(key, list)) agreed = list
      if (newest !== list) return
      termList.value = agreed
      if (terms.value) terms.value.lists[key] = agreed
    })
    return turn
  }

  /** Puts an interest in front of the others, or answers why it can't be there. */
  async function add(term: string): Promise<string | undefined> {
    const { alreadyInListInterest, invalidTerm, maxInterest, termBlocked, typeInterest } = langDoc.controller
    if (termList.value.length >= MOST) return maxInterest
    if (!term) return typeInterest
    if (termCharBlocklist.test(term)) return invalidTerm
    const blocked = await isTermBlockedByType(term, stream.type, stream.lang)
    // The person has been told that it couldn't be asked.
    if (blocked === undefined) return ''
    if (blocked) return termBlocked
    if (includesTerm(termList.value, term)) return alreadyInListInterest
    void save([[term, RANK, WEIGHT], ...termList.value])
  }

  async function addTerm(term = newTerm.value) {
    const objection = await add(term.trim())
    if (objection) await showAlert(objection)
    if (objection === undefined) newTerm.value = ''
  }

  /** Whoever is done means what stands in the field, too. Says whether nothing has to be mended there. */
  async function finish(): Promise<boolean> {
    if (newTerm.value.trim() && termList.value.length < MOST) await addTerm()
    else newTerm.value = ''
    return !newTerm.value
  }

  /** Adds what another screen proposes; what no longer fits stays in the field. */
  async function addTerms(given: string[]) {
    const { alreadyInListInterest, maxInterest } = langDoc.controller
    for (const [place, term] of given.entries()) {
      const objection = await add(term)
      if (objection && objection !== alreadyInListInterest) await showAlert(objection)
      if (objection !== maxInterest) continue
      newTerm.value = given.slice(place).join(', ')
      return
    }
  }

  const removeTerm = (place: number) => save(termList.value.filter((_, other) => other !== place))
  const weigh = () => save([...termList.value])

  const search = (typed: string) =>
    typed.length < SHORTEST_SEARCH ? [] : suggestTerms(typed, stream.type.includes('PROF') ? 'pf' : 'ps', stream.lang)

  /** Whoever has interests in English needn't type them again. */
  const allowTranslate = computed(
    () => stream.lang !== 'en' && !termList.value.length && !!terms.value?.lists[stream.type]?.length,
  )

  async function translateTypeLang() {
    const { btnNotNow, btnYesPlease, translate2, translateEnglishIntoMsg, translateLanguageAlert, translatingMsg } =
      langDoc.controller
    const question = `${translateEnglishIntoMsg}${stream.language ?? stream.lang}? `
    if (!(await confirmAlert(translate2, question, noOrYes(btnNotNow, btnYesPlease)))) return
    const answer = await whileLoading(() => getAllTerms(stream.lang, stream.type), translatingMsg)
    if (!answer) return
    terms.value = answer
    termList.value = agreed = newest = weighed(answer.lists[key])
    changed.value.interests = true
    if (!agreed.length) await showAlert(translateLanguageAlert)
  }

  return { termList, newTerm, search, addTerm, addTerms, finish, removeTerm, weigh, allowTranslate, translateTypeLang }
}
