import { computed, reactive, ref } from 'vue'
import { langDoc } from '@/session/LangService'
import { logUser } from '@/session/usageLog'
import { useStreamFilter } from '@/shares/screens/streamFilter'
import type { MenuItem } from '@/ui/menus/MenuItem'
import type { TopArticle } from '../records'
import { useReport } from '../useReport'
import { getTopPosts } from './topPosts'

const PAGE = 10

const interactionsOf = ({ totalComments = 0, totalLikes = 0 }: TopArticle) => totalLikes + totalComments

/** Gives each post both the organisation's figures and the user's. */
function withFigures(posts: TopArticle[]): TopArticle[] {
  const find = (fromClient: boolean) =>
    new Map(posts.filter(post => post.groupId && !!post.fromClient === fromClient).map(post => [post.groupId, post]))
  const [organisations, own] = [find(true), find(false)]
  return posts.map(post => {
    const all = post.fromClient ? post : organisations.get(post.groupId)
    const mine = post.fromClient ? own.get(post.groupId) : post
    const userClicks = mine?.clicks ?? 0
    const userLikesAndComments = mine ? interactionsOf(mine) : 0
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
  const owner = ref<Owner>('All')
  const interactions = ref<Interactions>('All')
  const index = ref(0)
  let listed = ''
  const report = useReport(async (...days) => {
    const posts = await getTopPosts(...days)
    // When the user returns to the page, it loads the same days again.
    if (String(days) !== listed) filtersChanged()
    listed = String(days)
    return posts && reactive(withFigures(posts))
  })
  logUser('topArticles', 'reports')

  const posts = computed(() => report.answer.value ?? [])

  const ofOwner = computed(() => {
    if (owner.value !== 'All') return posts.value.filter(({ fromClient }) => !!fromClient === (owner.value === 'Org'))
    // A post that comes twice is listed once, as the user's own.
    const own = new Set(posts.value.filter(({ fromClient }) => !fromClient).map(({ groupId }) => groupId))
    return posts.value.filter(({ fromClient, groupId }) => !fromClient || !groupId || !own.has(groupId))
  })

  function filtersChanged() {
    interactions.value = 'All'
    index.value = 0
  }
  const streams = useStreamFilter(() => ofOwner.value, {}, filtersChanged)

  const articles = computed(() => {
    if (interactions.value === 'All') return streams.shares.value
    const count = interactions.value === 'clicks' ? ({ clicks = 0 }: TopArticle) => clicks : interactionsOf
    return streams.shares.value.filter(count).sort((a, b) => count(b) - count(a))
  })

  const contentNames = (): Record<Owner, string> => {
    const { dropdown1, dropdown2, dropdown3 } = langDoc.topPosts
    return { All: dropdown1, Org: dropdown2, Your: dropdown3 }
  }
  const interactionNames = (): Record<Interactions, string> => {
    const { sidropdown1, sidropdown2, sidropdown3 } = langDoc.topPosts
    return { All: sidropdown1, clicks: sidropdown2, likesAndComments: sidropdown3 }
  }
  const choices = <T extends string>(names: Record<T, string>, chosen: T, choose: (key: T) => void) =>
    (Object.keys(names) as T[]).map((key): MenuItem => ({
      text: names[key],
      checked: key === chosen,
      act: () => choose(key),
    }))

  function turn(pages: 1 | -1) {
    index.value += pages * PAGE
    window.scrollTo({ top: 0, behavior: 'smooth' })
  }

  return {
    report,
    streams,
    interactions,
    content: {
      chosen: computed(() => (owner.value === 'All' ? undefined : contentNames()[owner.value])),
      choices: () =>
        choices(contentNames(), owner.value, key => {
          owner.value = key
          filtersChanged()
        }),
    },
    order: {
      chosen: computed(() => (interactions.value === 'All' ? undefined : interactionNames()[interactions.value])),
      choices: () =>
        choices(interactionNames(), interactions.value, key => {
          interactions.value = key
          index.value = 0
        }),
    },
    articles,
    shown: computed(() => articles.value.slice(index.value, index.value + PAGE)),
    hasPages: computed(() => articles.value.length > PAGE),
    isFirst: computed(() => index.value === 0),
    isLast: computed(() => index.value + PAGE >= articles.value.length),
    turn,
  }
}
