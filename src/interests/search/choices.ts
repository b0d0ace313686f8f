/*
 * Holds what a search is limited to: the scope, the period, the language and the filters. scope
 * and chosen are the shared state; picking a stream or applying a saved search changes both, and
 * searchObj turns them into a query. Some choices go to the server, while the content type, the
 * sharing permission and the chosen language only narrow what it has found. The period is also
 * stored and is the default next time.
 */
import { computed, reactive, watch } from 'vue'
import type { SavedSearch, SearchQuery } from '@/articles/content/search'
import { local } from '@/platform/storage'
import { getUserLang, langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import { languageName, user } from '@/session/UserData'
import { contentTypes, sharePermissions, type Filter } from './filters'
import { periodInWords, sinceDate } from './periods'
import { allStreams, scopes, type Scope } from './scopes'

const STORED_PERIOD = 'searchSinceDays'
const USUAL_PERIOD = '90'
/** Curated articles are searched a whole year back. */
const CURATED_PERIOD = '365'

/** At first, a search of all streams shows articles in the user's language. */
function ownLanguage() {
  // The entry for all streams counts as English, so a language passes only if it is "en" or one of
  // the user's streams has it.
  const lang = getUserLang(user.settings)
  return scopes().some(scope => scope.lang === lang) ? lang : 'en'
}

const nameOf = (name: Filter['name']) => langDoc.customSearch[name]

export function useSearchChoices() {
  const scope = keptParam('scope', allStreams())
  /** A group has no search type of its own and keeps that of the stream chosen before. */
  let searchType = (scope.value.code ? scope.value : allStreams()).type
  // Kept filters are spread last, so they win over the stored period and the defaults.
  const kept = keptParam('filters', {})
  const chosen = reactive({
    sinceDays: local.get(STORED_PERIOD) ?? USUAL_PERIOD,
    lang: ownLanguage(),
    contentType: 'all' as Filter['name'],
    sharePermission: 'all' as Filter['name'],
    includeSharedBefore: false,
    includeRelatedShares: false,
    ...kept.value,
  })
  // A copy is kept, so that later changes to chosen don't reach into the kept value.
  watch(chosen, () => (kept.value = { ...chosen }))

  // The scope of all streams is marked "en" whatever the user's language, so it can't be asked
  // here.
  const usualLanguage = () => (scope.value.sid === 'ALL' ? ownLanguage() : scope.value.lang)

  /** The filters that the user has changed, in words. */
  const filteredBy = computed(() => {
    const { contentType, includeRelatedShares, includeSharedBefore, lang, sharePermission, sinceDays } = chosen
    const { customSearch } = langDoc
    // Unchanged choices give false and are dropped. With 90 days and only videos chosen, the
    // result is just the name for videos.
    return [
      lang !== usualLanguage() && languageName(lang),
      Number(sinceDays) !== Number(USUAL_PERIOD) && periodInWords(sinceDays),
      contentType !== 'all' && nameOf(contentType),
      sharePermission !== 'all' && nameOf(sharePermission),
      includeSharedBefore && customSearch.includeSharedBefore,
      includeRelatedShares && customSearch.includeRelatedShares,
    ]
      .filter(Boolean)
      .join(', ')
  })

  function loadSince(days: string) {
    chosen.sinceDays = days
    local.set(STORED_PERIOD, days)
  }

  // The scope is set first because usualLanguage reads it. Groups and curated streams move the
  // period to 365 days, in storage too; other streams leave it alone.
  function setSelectedStream(next: Scope) {
    scope.value = next
    chosen.lang = usualLanguage()
    if (next.code) searchType = next.type
    if (!next.code || next.type === 'CURATED') loadSince(CURATED_PERIOD)
  }

  // The language here is the stream's; the chosen one is applied to the articles found. An empty
  // text needs its own case, as splitting it would give one empty interest instead of none.
  const searchObj = (text: string): SearchQuery => ({
    interests: text ? text.split(',') : [],
    sinceDays: chosen.sinceDays,
    sinceDate: sinceDate(chosen.sinceDays),
    lang: scope.value.lang,
    sid: scope.value.sid,
    type: scope.value.type,
    searchType,
    streamTitle: scope.value.title,
    code: scope.value.code,
    country: 'ALL',
    categories: [],
    domains: [],
    compliance: false,
    includeSharedBefore: chosen.includeSharedBefore,
    includeRelatedShares: chosen.includeRelatedShares,
  })

  /** Applies a saved search, even if its stream no longer exists. What it doesn't name is as at first. */
  function applySavedSearch({ searchObj: saved }: SavedSearch) {
    const {
      includeRelatedShares = false,
      includeSharedBefore = false,
      lang = 'en',
      sid,
      sinceDays,
      streamTitle,
    } = saved
    const all = scopes()
    // A saved search with a sid is matched by that alone, one without by type and language.
    const known = all.find(scope => (sid ? scope.sid === sid : scope.type === saved.type && scope.lang === lang))
    // Without a code, setSelectedStream treats a vanished stream like a group: searchType stays
    // and the period becomes 365 days. If there is no sid either, all streams are searched
    // instead.
    const gone = { sid: sid ?? '', type: saved.type ?? '', lang, title: streamTitle ?? '', code: '' }
    // The order matters, as each step may replace the period. For 30 saved days, an ordinary
    // stream goes from 90 to 30, while a curated one goes from 90 to 365 and stays there.
    loadSince(USUAL_PERIOD)
    setSelectedStream(known ?? (sid ? gone : all[0]!))
    // This must follow setSelectedStream, which has just set the stream's usual language.
    chosen.lang = lang
    if (sinceDays && scope.value.type !== 'CURATED') loadSince(String(sinceDays))
    Object.assign(chosen, { includeSharedBefore, includeRelatedShares, contentType: 'all', sharePermission: 'all' })
  }

  /** For the usage statistics. */
  const facts = ({ includeRelatedShares, includeSharedBefore, interests }: SearchQuery) => ({
    searchTerms: interests?.filter(Boolean).join(', ') ?? '',
    language: chosen.lang,
    datePublished: periodInWords(chosen.sinceDays),
    contentType: nameOf(chosen.contentType),
    sharingPermission: nameOf(chosen.sharePermission),
    includeSharedBefore: String(includeSharedBefore),
    includeRelatedShares: String(includeRelatedShares),
  })

  // Each list is looked up separately because "text" occurs in both with different meanings. A
  // name that is no longer on offer matches nothing, so that choice doesn't narrow the result.
  const filters = () => [
    ...contentTypes().filter(({ name }) => name === chosen.contentType),
    ...sharePermissions().filter(({ name }) => name === chosen.sharePermission),
  ]

  return { scope, chosen, filteredBy, loadSince, setSelectedStream, searchObj, applySavedSearch, facts, filters }
}
