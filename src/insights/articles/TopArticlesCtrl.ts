/*
 * Loads the posts with the most responses, joins the organisation's and the user's figures for
 * each, and narrows the list step by step for the screen. The loaded posts are filtered by owner,
 * then by stream, then optionally filtered and sorted by a kind of response, and at last cut into
 * pages. Each step is computed from the one before, so a new choice flows down to the page shown.
 * Changes that may shorten the list also set the first shown post back to 0, since the old place
 * might lie beyond its end.
 */
import { computed, reactive, watch, type Ref } from 'vue'
import { langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import { logUser } from '@/session/usageLog'
import { useStreamFilter } from '@/shares/screens/streamFilter'
import { filterTopArticles } from '@/ui/format/articles'
import { choicesOf, chosenText } from '@/ui/menus/MenuItem'
import type { TopArticle } from '../records'
import { reportDays, useReport } from '../useReport'
import { getTopPosts } from './topPosts'

const PAGE = 10

const interactionsOf = ({ totalComments = 0, totalLikes = 0 }: TopArticle) => totalLikes + totalComments

/** Gives each post both the organisation's figures and the user's. */
function withFigures(posts: TopArticle[]): TopArticle[] {
  // Posts without a `groupId` are left out, or they would all match each other under one missing
  // key. If a group comes twice on the same side, the last post wins.
  const find = (fromClient: boolean) =>
    new Map(posts.filter(post => post.groupId && !!post.fromClient === fromClient).map(post => [post.groupId, post]))
  const [organisations, own] = [find(true), find(false)]
  return posts.map(post => {
    // A post is its own source for its side and looks up its counterpart for the other. With an
    // organisation's row of 12 clicks and the user's of 3 in one group, both rows end up with
    // `orgClicks` 12 and `userClicks` 3.
    const all = post.fromClient ? post : organisations.get(post.groupId)
    const mine = post.fromClient ? own.get(post.groupId) : post
    const userClicks = mine?.clicks ?? 0
    const userLikesAndComments = mine ? interactionsOf(mine) : 0
    // The organisation's figures fall back to the user's when they are missing or 0, hence `||`
    // and not `??`. The user's own 4 clicks thus show as 4 for the organisation too when no
    // organisation's row exists.
    return {
      ...post,
      statistics: all?.statistics ?? post.statistics,
      userClicks,
      userLikesAndComments,
      orgClicks: all?.clicks || userClicks,
      orgLikesAndComments: (all && interactionsOf(all)) || userLikesAndComments,
    }
  })
}

type Owner = 'All' | 'Org' | 'Your'
type Interactions = 'All' | 'clicks' | 'likesAndComments'

/** The posts with the most responses: the organisation's and the user's own. */
export function TopArticlesCtrl() {
  const owner = keptParam<Owner>('owner', 'All')
  const interactions = keptParam<Interactions>('interactions', 'All')
  const firstShown = keptParam('firstShown', 0)
  const report = useReport(async (...days) => {
    const posts = await getTopPosts(...days)
    return posts && reactive(withFigures(posts))
  })
  // The days are compared as text, so a new value that reads the same resets nothing.
  watch(() => String(reportDays()), filtersChanged)
  logUser('topArticles', 'reports')

  const posts = computed(() => report.answer.value ?? [])

  const ofOwner = computed(() => {
    if (owner.value !== 'All') return filterTopArticles(posts.value, owner.value)
    // A post that comes twice is listed once, as the user's own.
    const own = new Set(posts.value.filter(({ fromClient }) => !fromClient).map(({ groupId }) => groupId))
    // A post without a `groupId` can't be matched with another, so it stays in the list.
    return posts.value.filter(({ fromClient, groupId }) => !fromClient || !groupId || !own.has(groupId))
  })

  const showFirst = () => void (firstShown.value = 0)
  // Called when the days, the owner or the stream change: the order returns to "All" as well. A
  // change of the order itself calls just `showFirst`, or it would undo the choice being made.
  function filtersChanged() {
    interactions.value = 'All'
    showFirst()
  }
  const streams = useStreamFilter(() => ofOwner.value, filtersChanged)

  const articles = computed(() => {
    if (interactions.value === 'All') return streams.shares.value
    // The same function filters and sorts: a count of 0 is falsy, so posts without such a response
    // drop out. Clicks of 5, 0 and 9 give a list of 9 and 5. `filter` makes a new array, so the
    // sort leaves the stream filter's list in its order.
    const count = interactions.value === 'clicks' ? ({ clicks = 0 }: TopArticle) => clicks : interactionsOf
    return streams.shares.value.filter(count).sort((a, b) => count(b) - count(a))
  })

  /** The menu of a filter or an order, with its choice unless that is "All". */
  function menuOf<T extends string>(chosen: Ref<T>, changed: () => void, options: () => { value: T; text: string }[]) {
    // The choice is stored before `changed` runs, so the callback already sees the new value.
    function choose(value: T) {
      chosen.value = value
      changed()
    }
    const choices = () => choicesOf(options(), chosen.value, choose)
    return { choices, chosen: computed(() => (chosen.value === 'All' ? undefined : chosenText(choices()))) }
  }
  const content = menuOf(owner, filtersChanged, () => {
    const { dropdown1, dropdown2, dropdown3 } = langDoc.topPosts
    return [
      { value: 'All', text: dropdown1 },
      { value: 'Org', text: dropdown2 },
      { value: 'Your', text: dropdown3 },
    ]
  })
  const order = menuOf(interactions, showFirst, () => {
    const { sidropdown1, sidropdown2, sidropdown3 } = langDoc.topPosts
    return [
      { value: 'All', text: sidropdown1 },
      { value: 'clicks', text: sidropdown2 },
      { value: 'likesAndComments', text: sidropdown3 },
    ]
  })

  // Doesn't check the bounds: the caller relies on `isFirst` and `isLast`. With 23 articles the
  // pages start at 0, 10 and 20, and at 20 `isLast` holds because 30 >= 23.
  function turn(pages: 1 | -1) {
    firstShown.value += pages * PAGE
    window.scrollTo({ top: 0, behavior: 'smooth' })
  }

  return {
    report,
    streams,
    interactions,
    content,
    order,
    articles,
    shown: computed(() => articles.value.slice(firstShown.value, firstShown.value + PAGE)),
    hasPages: computed(() => articles.value.length > PAGE),
    isFirst: computed(() => firstShown.value === 0),
    isLast: computed(() => firstShown.value + PAGE >= articles.value.length),
    turn,
  }
}
