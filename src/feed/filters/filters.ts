/*
 * Decides which filters a view offers and carries out what is chosen. The current period and sort
 * belong to the `FeedLoading` that is passed in; labels, menus and visibility are derived from
 * them. A period goes through `loadSince`, which keeps it and loads the articles anew, whereas a
 * sort goes straight to `filterSIForArticles`.
 */
import { computed, ref, watch } from 'vue'
import type { Sort } from '@/articles/content/Articles'
import { langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import { root } from '@/session/root'
import { choicesOf } from '@/ui/menus/MenuItem'
import type { FeedLoading } from '../list/loading'
import { hasSinceDate, showStats, streamOf } from '../sections/streams'
import { BOOKMARKS, HIDDEN, type FeedView } from '../view'

const YEAR = 365

/** Periods in days; 0.1 is one hour. */
const periods = () => {
  const { allRecent, day, hour, month, threeDays, twoWeeks, week, year } = langDoc.controller
  return [
    { value: 0.1, text: hour },
    { value: 1, text: day },
    { value: 3, text: threeDays },
    { value: 7, text: week },
    { value: 14, text: twoWeeks },
    { value: 30, text: month },
    { value: 90, text: allRecent },
    { value: YEAR, text: year },
  ]
}

const sorts = (): { value: Sort; text: string }[] => {
  const { sidropdown2, sidropdown3, sidropdown4 } = langDoc.topPosts
  return [
    { value: 'Newest', text: sidropdown4 },
    { value: 'clicks', text: sidropdown2 },
    { value: 'likesAndComments', text: sidropdown3 },
  ]
}

export function useFeedFilters(
  { artType }: FeedView,
  { articleSinceDaysAgo, engmntSortType, filterSIForArticles, loadArticles }: FeedLoading,
  { showAsSections, origCard }: { showAsSections: boolean; origCard: boolean },
) {
  /** RSS feeds, bookmarks and hidden articles can't be filtered. */
  const isListed = !['RSS', BOOKMARKS, HIDDEN].includes(artType)
  const isStream = isListed && artType !== 'All'

  // Null means that no period applies. With sections, only the page of a single stream can offer
  // one; without them the whole feed can too, but a stream that requires approval must be
  // trending.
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
  // `||=` never goes back to false: after an answer with 365 days, the year stays on offer even if
  // the user then picks 7.
  watch(articleSinceDaysAgo, days => (APPRYearSearch.value ||= days === YEAR))

  // 3 gives a label like “From The Past 3 Days”, while the text for 90 stands alone.
  const articleSinceDate = computed(() => {
    const { allRecent, day } = langDoc.controller
    const label = periods().find(({ value }) => value === articleSinceDaysAgo.value)?.text ?? day
    return label === allRecent ? label : `${langDoc.taball.fromThePast} ${label}`
  })

  // Undefined as long as the user has chosen nothing; `init` then takes the usual period.
  const chosenDays = keptParam<number | undefined>('daysAgo', undefined)
  function loadSince(daysAgo: number) {
    // Kept before loading, so that a reload of the page asks for the same period.
    chosenDays.value = daysAgo
    return loadArticles({ reload: true, getNew: true, daysAgo, chosen: true })
  }

  function sinceChoices() {
    const offered = periods().filter(({ value }) => value !== YEAR || APPRYearSearch.value)
    return choicesOf(offered, articleSinceDaysAgo.value, loadSince)
  }
  const sortChoices = () => choicesOf(sorts(), engmntSortType.value, filterSIForArticles)

  return { showsSince, showsSort, articleSinceDate, chosenDays, loadSince, sinceChoices, sortChoices }
}
