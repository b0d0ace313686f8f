import { reactive, ref } from 'vue'
import type { SavedSearch, SearchQuery } from '@/articles/content/search'
import { local } from '@/platform/storage'
import { getUserLang, langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { contentTypes, sharePermissions, type Filter } from './filters'
import { periodInWords, sinceDate } from './periods'
import { everything, scopes, type Scope } from './scopes'

const STORED_PERIOD = 'searchSinceDays'
/** What was chosen by hand stays worth reading. */
const CURATED_PERIOD = '365'

/** Of all streams, the articles in the person's own language are shown at first. */
function ownLanguage() {
  const lang = getUserLang(user.settings)
  return scopes().some(scope => scope.lang === lang) ? lang : 'en'
}

/** Where and how far back somebody searches, and what they want to see of it. */
export function useSearchChoices() {
  const scope = ref(everything())
  /** A group is no type of its own: it keeps that of the stream before it. */
  let searchType = scope.value.type
  const chosen = reactive({
    sinceDays: local.get(STORED_PERIOD) ?? '90',
    lang: ownLanguage(),
    contentType: 'all' as Filter['name'],
    sharePermission: 'all' as Filter['name'],
    includeSharedBefore: false,
    includeRelatedShares: false,
  })

  function loadSince(days: string) {
    chosen.sinceDays = days
    local.set(STORED_PERIOD, days)
  }

  function setSelectedStream(next: Scope) {
    scope.value = next
    chosen.lang = next.sid === 'ALL' ? ownLanguage() : next.lang
    if (next.code) searchType = next.type
    if (!next.code || next.type === 'CURATED') loadSince(CURATED_PERIOD)
  }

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

  /** Searches as somebody did before; a stream that is gone since is asked for all the same. */
  function takeOver({ searchObj: saved }: SavedSearch) {
    const {
      includeRelatedShares = false,
      includeSharedBefore = false,
      lang = 'en',
      sid,
      sinceDays,
      streamTitle,
    } = saved
    const all = scopes()
    const known = all.find(scope => (sid ? scope.sid === sid : scope.type === saved.type && scope.lang === lang))
    const gone = { sid: sid ?? '', type: saved.type ?? '', lang, title: streamTitle ?? '', code: '' }
    setSelectedStream(known ?? (sid ? gone : all[0]!))
    chosen.lang = lang
    if (sinceDays && scope.value.type !== 'CURATED') loadSince(String(sinceDays))
    Object.assign(chosen, { includeSharedBefore, includeRelatedShares })
  }

  const nameOf = (name: Filter['name']) => langDoc.customSearch[name]

  /** What the service's statistics are told of a search. */
  const facts = ({ includeRelatedShares, includeSharedBefore, interests }: SearchQuery) => ({
    searchTerms: interests?.filter(Boolean).join(', ') ?? '',
    language: chosen.lang,
    datePublished: periodInWords(chosen.sinceDays),
    contentType: nameOf(chosen.contentType),
    sharingPermission: nameOf(chosen.sharePermission),
    includeSharedBefore: String(includeSharedBefore),
    includeRelatedShares: String(includeRelatedShares),
  })

  /** The filters that the results have to pass. */
  const filters = () => [
    ...contentTypes().filter(({ name }) => name === chosen.contentType),
    ...sharePermissions().filter(({ name }) => name === chosen.sharePermission),
  ]

  return { scope, chosen, loadSince, setSelectedStream, searchObj, takeOver, facts, filters }
}

export type SearchChoices = ReturnType<typeof useSearchChoices>
