import { computed, ref } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { CardItem } from '@/articles/types/CardItem'
import { get } from '@/session/http'
import { whileLoading } from '@/session/loader'
import type { Arrival } from '../stepOrder'

/** An article that colleagues share, with what it is about. */
export interface TrendingArticle extends CardItem {
  topTerms?: { text: string; score: string }[]
  clicks?: number
  posts?: number
}

const OFFERED = 5
const TERMS_OF_EACH = 6

/** A first share, made of what colleagues read: which article, whether and when it goes out, and how it looks then. */
export function FirstShareCtrl(goOn: () => unknown, skip: () => unknown) {
  const topIndustryArticles = ref<TrendingArticle[]>([])
  const selected = ref<string[]>([])
  const selectedArticles = computed(() => topIndustryArticles.value.filter(({ auid }) => selected.value.includes(auid)))
  /** The share that is proposed, and made. */
  const article = ref<TrendingArticle>()

  /** What the chosen articles are about, the strongest first. */
  const terms = computed(() =>
    selectedArticles.value
      .flatMap(({ topTerms = [] }) => topTerms.slice(0, TERMS_OF_EACH))
      .sort((a, b) => Number(b.score) - Number(a.score))
      .map(({ text }) => text),
  )

  /** Too few articles aren't worth a choice. */
  async function arrive(): Promise<Arrival> {
    const articles = await get<TrendingArticle[]>('/getTrendingArticles', {}, { quiet: true })
    if (!Array.isArray(articles) || articles.length < OFFERED) return 'pass'
    topIndustryArticles.value = getArticlePermissions(articles.slice(0, OFFERED))
    return 'show'
  }

  const arriveAtShare = async (): Promise<Arrival> => (article.value ? 'show' : 'pass')

  function selectArticle({ auid }: TrendingArticle) {
    const others = selected.value.filter(other => other !== auid)
    selected.value = others.length < selected.value.length ? others : [...others, auid]
  }

  /** Proposes the first of the chosen articles, if there is a way for it to go out. */
  async function shareTutorial() {
    const { prepareFirstShare } = await import('@/sharetools/firstShare')
    article.value = await whileLoading(() => prepareFirstShare(selectedArticles.value[0]!))
    return goOn()
  }

  async function share() {
    const { scheduleFirstShare } = await import('@/sharetools/firstShare')
    if (article.value && (await scheduleFirstShare(article.value))) await goOn()
  }

  function skipShareTutorial() {
    article.value = undefined
    return skip()
  }

  return {
    topIndustryArticles,
    selected,
    article,
    terms,
    arrive,
    arriveAtShare,
    selectArticle,
    shareTutorial,
    share,
    skipShareTutorial,
  }
}
