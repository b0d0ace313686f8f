/*
 * Runs the search page: it turns the typed terms and the choices into a query, loads the articles,
 * and narrows and sorts them on the page. The query goes through list.load to found, whose answer
 * feeds the computed articles, so a new filter or sort order needs no new request. hasSearched
 * decides whether results or saved searches are shown, and emptying the field resets it. Saved
 * searches put their values back into the same state and then run like typed ones.
 */
import { computed, reactive, ref, watch } from 'vue'
import { postLabel } from '@/articles/card/list'
import { runSearch as search, type SavedSearch, type SearchQuery } from '@/articles/content/search'
import type { CardHost } from '@/articles/types/CardHost'
import { pendoTrack } from '@/platform/analytics'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import { logUser } from '@/session/usageLog'
import { allowSharing, user } from '@/session/UserData'
import { takeText } from '@/ui/fields/takeText'
import { useLoaded } from '@/ui/lists/useLoaded'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { loadArticleSearchTerms } from '../Terms'
import { useSearchChoices } from './choices'
import { sortArticles, sortFilter, type SortKey } from './filters'
import { sinceDate } from './periods'
import { useSavedSearches } from './savedSearches'

const FIRST_CARDS = 10
/** Shorter texts would match nearly every term. */
const SHORTEST_PART = 3

/** The term that is being typed. */
export const lastTerm = (text: string) => text.slice(text.lastIndexOf(',') + 1).trim()

/** Given `terms` are searched for at once. */
export function SearchCtrl(terms = '') {
  // The field starts with the text that was last searched for, not with what was typed since.
  const searchedFor = keptParam('terms', terms)
  const newTerm = ref(searchedFor.value)
  const choices = useSearchChoices()
  const saved = useSavedSearches()
  const { chosen, scope } = choices
  /** Before the first search, the page shows the saved searches. */
  const hasSearched = keptParam('hasSearched', !!terms)

  function forgetSearch() {
    hasSearched.value = false
    searchedFor.value = ''
  }
  // This has to happen at once: loading a saved curated search without terms empties the field,
  // and runSearch then sets hasSearched to true. A later watcher would set it back to false and
  // cut that search short.
  watch(newTerm, text => text || forgetSearch(), { flush: 'sync' })

  // A falsy answer is passed on as it is. A blocked search counts as answered, with no articles,
  // and articles in other languages than the chosen one are dropped.
  const found = useLoaded(async (query: SearchQuery, lang: string) => {
    const answer = await search(query)
    const isBlocked = answer === 'blocked'
    return answer && { isBlocked, articles: isBlocked ? [] : answer.filter(article => article.lang === lang) }
  })
  const sort = keptParam<SortKey | undefined>('sort', undefined)
  // An article has to fit both the content type and the sharing permission.
  const articles = computed(() => {
    const filters = choices.filters()
    const wanted = found.answer.value?.articles.filter(article => filters.every(({ fits }) => fits(article)))
    return sortArticles(wanted ?? [], sort.value ?? 'relevancy')
  })

  const list = useLongList(
    useLoadedList(found.load, () => articles.value),
    { first: FIRST_CARDS },
  )

  /** Curated streams can be searched without a term. */
  function lacksTerm() {
    if (newTerm.value || scope.value.type === 'CURATED') return false
    void showAlert(langDoc.controller.typeInterest)
    return true
  }

  async function runSearch(filtersUsed = false) {
    if (lacksTerm()) return
    hasSearched.value = true
    // The text is held here because the field may change during the wait; below, the comma is
    // added only if it hasn't.
    const text = (searchedFor.value = newTerm.value)
    const query = choices.searchObj(text)
    const kind = filtersUsed ? 'Filtered' : 'Default'
    pendoTrack(`${kind} Search Button -- AQ | Search`, choices.facts(query))
    // If the field was emptied during the wait, hasSearched is false again and the late answer
    // must not scroll the page or show alerts.
    if (!(await list.load(query, chosen.lang)) || !hasSearched.value) return
    // A new result starts with ten cards, however many of the last one were open.
    list.artDis.totalToShow = FIRST_CARDS
    window.scrollTo({ top: 0 })
    const answer = found.answer.value!
    const { domainBlockedMsg, domainBlockedTitle } = langDoc.customSearch
    if (answer.isBlocked) void showAlert(domainBlockedMsg, 'OK', domainBlockedTitle)
    // The user can type the next term, unless that has happened already.
    if (answer.articles.length && text && newTerm.value === text && !text.endsWith(',')) newTerm.value += ','
  }

  async function loadMoreData() {
    await list.loadMoreData()
    // The number to show can exceed what there is: with 20 to show and 14 articles, 14 is logged.
    const count = Math.min(list.artDis.totalToShow, articles.value.length)
    logUser('loadMore', { type: 'customSearch', count })
  }

  // Terms.

  function suggest(typed: string) {
    const { lang, sid, type } = scope.value
    return typed.length < SHORTEST_PART
      ? []
      : loadArticleSearchTerms(typed, { lang, sid, type }, sinceDate(chosen.sinceDays))
  }

  function onItemSelected(term: string) {
    // Only the part after the last comma is replaced: "funds,ret" keeps "funds," and becomes
    // "funds,retirement". Without a comma, lastIndexOf gives -1, nothing is kept, and the term
    // replaces the whole text.
    newTerm.value = newTerm.value.slice(0, newTerm.value.lastIndexOf(',') + 1) + term
    return runSearch()
  }

  // Saved searches.

  async function saveSearch() {
    if (lacksTerm()) return
    // The query is built before takeText gets the field, so it holds the text as it was on the
    // click.
    const query = choices.searchObj(newTerm.value)
    pendoTrack('Save Filter Button -- AQ | Search', choices.facts(query))
    forgetSearch()
    // The article language is saved in place of the stream's, and applySavedSearch reads it back
    // as the chosen one.
    await takeText(newTerm, () => saved.saveSearch({ ...query, lang: chosen.lang }))
  }

  function loadSearchHistory(search: SavedSearch) {
    // Term, choices and sort order must all be set before runSearch, which builds its query right
    // away.
    newTerm.value = search.searchObj.interests?.join(',') ?? ''
    choices.applySavedSearch(search)
    sort.value = undefined
    return runSearch(true)
  }

  // This comes last because runSearch needs the list and the choices to be set up. It applies to
  // given terms and to a page that had searched before.
  if (hasSearched.value) void runSearch()

  return {
    newTerm,
    choices,
    saved,
    hasSearched,
    sort,
    list: { ...list, loadMoreData },
    runSearch,
    suggest,
    onItemSelected,
    saveSearch,
    loadSearchHistory,
    host: reactive({
      list: 'search',
      articles,
      allowShare: allowSharing(),
      showAsSections: !!user.settings.entTools?.allowSectionView,
      postLabel: computed(postLabel),
      sortedBy: computed(() => {
        // Relevancy has no figure that a card could show.
        const figure = sort.value
        return figure && figure !== 'relevancy' ? { figure, name: sortFilter(figure) } : undefined
      }),
    }) as CardHost,
  }
}

export type Search = ReturnType<typeof SearchCtrl>
