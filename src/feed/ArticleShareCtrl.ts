/*
 * Joins the list, filters, sections, notices and suggested terms of the feed into one object for
 * its screen. The view and the flags from `user.settings` are read once, when `ArticleShareCtrl`
 * is called, so settings must be loaded before and another view needs a new controller. `init`
 * then loads articles and notification side by side, restores a kept place, and only after that
 * starts what the first cards can do without. `useFeedCards` merges the results into `cards` and
 * `notice`, while `host` gives the cards their actions.
 */
import { promiseTimeout } from '@vueuse/core'
import { computed, nextTick, reactive } from 'vue'
import { loadPart, ModernCard, NoticeCard } from '@/articles/card/lazyParts'
import { postLabel } from '@/articles/card/list'
import { getRSSRefreshDate } from '@/articles/content/RSSService'
import { openers } from '@/articles/openers'
import { pendoTrack } from '@/platform/analytics'
import { fetchPatiently } from '@/platform/connection/connection'
import { USUAL_DAYS } from '@/platform/launch/earlyRequests'
import { noteStart } from '@/platform/launch/lastStart'
import { markup } from '@/platform/markup'
import { local } from '@/platform/storage'
import { showAlert, tellNoAccess } from '@/session/alerts'
import { post, get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { go, notePage } from '@/session/navigation'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { allowCompose, allowSharing, allowSocialShare, hasOneSolrSearchOn, user } from '@/session/UserData'
import { markupText } from '@/texts/markupText'
import { openModal } from '@/ui/dialogs/modals'
import { useFeedFilters } from './filters/filters'
import type { ArticleLink } from './links/articleLink'
import { useFeedCards } from './list/cards'
import { CORPORATE_WINDOW, useFeedLoading } from './list/loading'
import type { FeedPlace } from './list/keptPlace'
import { useFeedNotices } from './notices/notices'
import { TERM_CARD_POSITION, useTermImprovement } from './notices/termCard'
import { loadOnBoarding, setArticleTooltips, useFirstScrolling } from './notices/walkthrough'
import { useFeedSections } from './sections/sections'
import { isCurated, isInterestStream, streamOf } from './sections/streams'
import { BOOKMARKS, HIDDEN, readView, titleOfView, type RequestedView } from './view'

/**
 * A missing answer counts as not restricted.
 */
async function getIsNetworkRestricted() {
  user.isNetworkRestricted = !!(await get<boolean>('/isNetworkRestricted'))
}

export interface FeedParams extends RequestedView, ArticleLink {
  /** The user has just finished the introduction. */
  onBoardingComplete?: boolean | null
  /** The title of a stream whose subscription page opens. */
  streamModal?: string
}

export const loadStreamChoice = () => import('./filters/StreamChoice.vue')

/** How long the first cards wait for a notice above them, in ms. */
const NOTICE_WAIT = 300

/** The home feed: all streams as sections or as one list, or one stream on a page of its own. */
export function ArticleShareCtrl(given: FeedParams) {
  const { disObj, entTools } = user.settings
  const view = readView(given)
  const isAll = view.artType === 'All'
  // They have been shown once: the next start doesn't open them by itself.
  if (view.artType === BOOKMARKS) local.set('bookmarksIntent', 'false')
  // Only `entTools` without `allowSectionView` turn sections off; a user who has no `entTools`
  // gets them. A stream page is a list of single cards either way, hence `inSections` as a second
  // flag.
  const showAsSections = !entTools || !!entTools.allowSectionView
  const inSections = isAll && showAsSections
  const origCard = !!disObj?.origCard
  const canShare = allowSocialShare()
  const stream = computed(() => streamOf(view.artType))

  const list = useFeedLoading(view)
  const filters = useFeedFilters(view, list, { showAsSections, origCard })
  const sections = useFeedSections()
  const notices = useFeedNotices()
  // `loadArticles` is declared further down, so this callback must not be called before the setup
  // has passed that line.
  const terms = useTermImprovement(() => loadArticles(true, true))
  root.sysGenNotification = false

  const loadArticles = (reload: boolean, getNew: boolean) => list.loadArticles({ reload, getNew })

  const forms = [...(origCard ? [] : [ModernCard]), ...(showAsSections ? [] : [NoticeCard])]
  // Starts before `init`, alongside the articles. `allSettled` never rejects, so a part that can't
  // be fetched doesn't keep the articles from showing.
  const cardCode = Promise.allSettled(forms.map(loadPart))

  /** Shows the view from the top, or as the user left it. Resolves when the articles are there. */
  async function init(place?: FeedPlace) {
    // Taken before the first `await`: it tells later steps whether the user is still on this page.
    const isHere = notePage()
    // A period of null means that no limit in days is set for the list.
    const usual = stream.value.type === 'CORP' ? CORPORATE_WINDOW : (disObj?.allStrRange ?? null)
    const daysAgo = inSections ? USUAL_DAYS : usual
    // Notes the usual period of the whole feed, not one that the user has chosen for this visit.
    if (isAll) noteStart({ daysAgo })
    const chosen = filters.chosenDays.value
    const notified = notices.loadNotification()
    // The whole feed asks the server anew, a stream page only for a chosen period, and a return to
    // a kept place not at all. With 3 days chosen on a stream page, `reload` and `chosen` are true
    // and `daysAgo` is 3. The notification holds the cards up for 300 ms at most; the code of the
    // cards has no such limit.
    const coming = list.loadArticles({
      reload: (isAll || !!chosen) && !place,
      daysAgo: chosen ?? daysAgo,
      chosen: !!chosen,
      // The cards don't move later when the notification, or their layout, arrives.
      waitFor: () => Promise.all([cardCode, Promise.race([notified, promiseTimeout(NOTICE_WAIT)])]),
    })
    logUser('articleStreams', view.filter)
    // Without new articles `init` ends here, and the intents on `root` stay for a later call.
    if (!(await coming)) {
      // The old articles are still shown, and so are the user's feeds.
      if (inSections && list.phase.value === 'ready') void sections.loadRSSArticles()
      return
    }

    if (place) {
      if (place.sort !== 'Newest') list.filterSIForArticles(place.sort)
      list.artDis.totalToShow = place.totalToShow
      sections.sectionsToShow.value = place.sectionsToShow
    }
    void terms.loadTermCard(place?.terms)
    // The alert explains an empty feed, but would be out of place once the user has moved on.
    if (view.feed && !list.articles.value.length && isHere()) void showAlert(explainFeed(view.feed.title))
    setArticleTooltips(canShare)
    // Lets Vue draw the cards before the less urgent work begins.
    await nextTick()
    loadTheRest()
    // What was asked for waits for the next visit.
    if (isHere()) void followIntents(isHere)
  }

  // Nothing here is awaited, so a slow answer holds up neither the cards nor the links that are
  // followed next.
  function loadTheRest() {
    if (list.articles.value.length) loadOnBoarding()
    if (given.onBoardingComplete && entTools) void post('/setOnboardingCompleted', undefined, { quiet: true })
    if (inSections) void sections.loadRSSArticles()
    void getIsNetworkRestricted()
  }

  /** Opens what a link or a push message asked for. */
  async function followIntents(isHere: () => boolean) {
    if (given.streamModal) void openers.streamConfig({ title: given.streamModal })
    else if (root.loadStreamCon) void openers.streamConfig()
    // Cleared in either case, so that the subscriptions don't open again on the next visit.
    root.loadStreamCon = false
    const { followArticleLink, followComposeLink } = await fetchPatiently(() => import('./links/articleLink'))
    // Fetching the code can take a while. If the user has left by then, the links still on `root`
    // wait for the next visit.
    if (!isHere()) return
    // Only one link is followed: an article comes before a post to write, and both before a
    // stream. A `streamIntent` that loses stays on `root`.
    if ((await followArticleLink(given, host)) || (await followComposeLink())) return
    const { firstCardLink, streamIntent } = root
    // Cleared before it is followed, so that it opens only once; the same goes for `streamIntent`
    // below.
    root.firstCardLink = ''
    if (firstCardLink) void notices.goToUrl(firstCardLink)

    if (!streamIntent) return
    root.streamIntent = null
    const { title } = streamOf(streamIntent)
    // A stream without a title isn't among those the user can open.
    if (!title) return void tellNoAccess()
    if (root.streamSubModalIntent !== 'open') return void loadFilter(streamIntent, title)
    root.streamSubModalIntent = null
    void openers.streamConfig({ title })
  }

  function explainFeed(title: string) {
    const { feedIssueMsg1, feedIssueMsg2 } = langDoc.controller
    return feedIssueMsg1 + title + feedIssueMsg2
  }

  /** The list may be empty only because the user chose a short period. */
  const isNarrow = () => filters.showsSince.value && (list.articleSinceDaysAgo.value ?? USUAL_DAYS) < USUAL_DAYS

  const loadFilter = (filter: string, streamName?: string) => go('main.articles', { streamName, filter }, true)

  async function showStreamConfigModal() {
    pendoTrack('Filter Content (Streams) Button -- AQ | Homepage')
    const chosen = await openModal(loadStreamChoice, { shown: view.filter })
    // Nothing is chosen when the dialog is dismissed, and choosing the shown stream again doesn't
    // navigate.
    if (chosen && chosen.filter !== view.filter) await loadFilter(chosen.filter, chosen.title)
  }

  // On the whole feed only the RSS sections are fetched again, and the other articles stay.
  const reloadRSS = () => (isAll ? sections.loadRSSArticles(true) : list.loadArticles({ reload: true }))

  const noteScrolling = useFirstScrolling()

  async function loadMore() {
    if (inSections) return sections.loadMoreSections()
    // Checked before the list grows, so that the card comes with the next cards. The comparison is
    // exact: the steps 18, 24, 30 have to meet the position.
    if (list.artDis.totalToShow === TERM_CARD_POSITION && (isAll || stream.value.type === 'PROF')) terms.offerTerms()
    await list.loadMoreData()
    if (isAll || isInterestStream(stream.value)) noteScrolling(list.artDis.totalToShow)
  }

  // The first reason that applies wins: what the view is, then a period that is too short, and
  // only then how the articles are selected.
  function getNoArticlesMsg() {
    const { noArticleMsg, noArticleMsg2Solr, noArticleTitle, noBookmarks, noHiddenArticlesMsg } = langDoc.taball
    if (view.artType === BOOKMARKS) return markupText(noBookmarks)
    if (view.artType === HIDDEN) return markupText(noHiddenArticlesMsg)
    if (view.feed) return markup`${explainFeed(view.feed.title)}`
    if (isNarrow()) return markupText(`${noArticleTitle}<br /><br />${langDoc.service.tryDateChanging}`)
    // For the whole feed the search setting decides, for a stream whether it is curated or
    // trending.
    const managed = isAll ? !hasOneSolrSearchOn() : isCurated(stream.value) || stream.value.isTrending
    return markupText(managed ? noArticleMsg : noArticleMsg2Solr)
  }

  // `reactive` unwraps the refs, so cards read plain values that stay current. `terms` is
  // undefined until there is a suggestion, and brings its two actions along with the card.
  const host = reactive({
    list: 'feed' as const,
    view: view.artType,
    filter: view.filter,
    articles: list.articles,
    showAsSections,
    origCard,
    allowShare: allowSharing(),
    postLabel: computed(postLabel),
    terms: computed(() => {
      const card = terms.termImprovementCard.value
      return card && { card, add: terms.addTerms, adjust: terms.customize }
    }),
    follow: notices.goToUrl,
    closeNotice: notices.closeNotification,
    show: loadFilter,
    reload: () => loadArticles(true, true),
  })

  const { cards, notice } = useFeedCards(list, notices, terms, { isAll, showAsSections })
  // In sections, more means further streams, not further articles of one list.
  const canLoadMore = computed(() => (inSections ? sections.moreSections.value : list.moreDataCanBeLoaded.value))

  // In `body` the spread of `list` has to come first: the keys after it replace the list's own
  // `loadMoreData` and `moreDataCanBeLoaded`, so one component can grow by sections or by cards.
  return {
    view,
    list,
    /** For `CardList`, which draws sections or single cards. */
    body: {
      ...list,
      entries: inSections ? sections.sections : cards,
      moreDataCanBeLoaded: canLoadMore,
      loadMoreData: loadMore,
      again: init,
    },
    filters,
    sections,
    notices,
    terms,
    host,
    cards,
    notice,
    showAsSections,
    inSections,
    showCompose: allowCompose(),
    streamName: computed(() => titleOfView(view)),
    stream,
    canLoadMore,
    init,
    loadMore,
    loadFilter,
    showStreamConfigModal,
    rssRefreshDate: computed(getRSSRefreshDate),
    reloadRSS,
    getNoArticlesMsg,
  }
}
