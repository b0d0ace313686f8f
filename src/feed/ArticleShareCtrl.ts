import { ref, shallowRef } from 'vue'
import { allowSharing, user } from '@/session/UserData'
import * as Articles from './content/Articles'
import type { Article } from './types'

const FIRST_CARDS = 18
const STEP = 6

/** The home feed: what it shows and what one can do there. */
export function ArticleShareCtrl() {
  const artType = ref('All')
  const articles = shallowRef<Article[]>([])
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  const totalToShow = ref(FIRST_CARDS)

  async function loadArticles(reload = false, getNew = false) {
    state.value = 'loading'
    const loaded = await Articles.getArticles(artType.value, { reload, getNew })
    if (loaded) articles.value = loaded.articles
    state.value = loaded ? 'ready' : 'failed'
  }

  async function loadMoreData() {
    totalToShow.value += STEP
  }

  return {
    suggested: true,
    artType,
    articles,
    state,
    totalToShow,
    allowShare: allowSharing(),
    origCard: !!user.settings.disObj?.origCard,
    loadArticles,
    loadMoreData,
  }
}
