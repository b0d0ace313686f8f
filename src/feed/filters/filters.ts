import { computed, ref, watch } from 'vue'
import type { Sort } from '@/articles/content/Articles'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import type { MenuItem } from '@/ui/menus/MenuItem'
import type { FeedLoading } from '../list/loading'
import { hasSinceDate, showStats, streamOf } from '../sections/streams'
import { BOOKMARKS, HIDDEN, type FeedView } from '../view'

const YEAR = 365

/** Periods in days; 0.1 is one hour. */
const periods = () => {
  const { allRecent, day, hour, month, threeDays, twoWeeks, week, year } = langDoc.controller
  return new Map([
    [0.1, hour],
    [1, day],
    [3, threeDays],
    [7, week],
    [14, twoWeeks],
    [30, month],
    [90, allRecent],
    [YEAR, year],
  ])
}

const sorts = (): Record<Sort, string> => {
  const { sidropdown2: clicks, sidropdown3: likesAndComments, sidropdown4: Newest } = langDoc.topPosts
  return { Newest, clicks, likesAndComments }
}

export function useFeedFilters(
  { artType }: FeedView,
  { articleSinceDaysAgo, engmntSortType, filterSIForArticles, loadArticles }: FeedLoading,
  { showAsSections, origCard }: { showAsSections: boolean; origCard: boolean },
) {
  /** RSS feeds, bookmarks and hidden articles can't be filtered. */
  const isListed = !['RSS', BOOKMARKS, HIDDEN].includes(artType)
  const isStream = isListed && artType !== 'All'

  const showsSince = computed(() => {
    if (articleSinceDaysAgo.value === null) return false
    const stream = streamOf(artType)
    if (showAsSections) return isStream && hasSinceDate(stream)
    return isListed && (!stream.isApprovalRequired || !!stream.isTrending)
  })
  const showsSort = computed(() => {
    if (!origCard) return false
    return showAsSections ? isStream && showStats(streamOf(artType)) : isListed && !root.isMobile
  })

  /** Offered once the server has answered with a year. */
  const APPRYearSearch = ref(false)
  watch(articleSinceDaysAgo, days => (APPRYearSearch.value ||= days === YEAR))

  const articleSinceDate = computed(() => {
    const { allRecent, day } = langDoc.controller
    const label = periods().get(articleSinceDaysAgo.value ?? 0) ?? day
    return label === allRecent ? label : `${langDoc.taball.fromThePast} ${label}`
  })

  const loadSince = (daysAgo: number) => loadArticles({ reload: true, getNew: true, daysAgo, chosen: true })

  const sinceChoices = (): MenuItem[] =>
    [...periods()]
      .filter(([days]) => days !== YEAR || APPRYearSearch.value)
      .map(([days, text]) => ({ text, checked: days === articleSinceDaysAgo.value, act: () => void loadSince(days) }))

  const sortLabel = computed(() => sorts()[engmntSortType.value])
  const sortChoices = (): MenuItem[] =>
    (Object.entries(sorts()) as [Sort, string][]).map(([kind, text]) => ({
      text,
      checked: kind === engmntSortType.value,
      act: () => filterSIForArticles(kind),
    }))

  return { showsSince, showsSort, articleSinceDate, loadSince, sinceChoices, sortLabel, sortChoices }
}
