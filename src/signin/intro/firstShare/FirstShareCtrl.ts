import { computed, ref } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { CardItem } from '@/articles/types/CardItem'
import { get } from '@/session/http'
import { whileLoading } from '@/session/loader'
import type { StepAction } from '../stepOrder'

/** An article that colleagues share. */
interface TrendingArticle extends CardItem {
  topTerms?: { text: string; score: string }[]
  clicks?: number
  posts?: number
}

const OFFERED = 5
const TERMS_OF_EACH = 6

export function FirstShareCtrl(goOn: () => unknown, skip: () => unknown) {
  const topIndustryArticles = ref<TrendingArticle[]>([])
  const selected = ref<string[]>([])
  const selectedArticles = computed(() => topIndustryArticles.value.filter(({ auid }) => selected.value.includes(auid)))
  /** The proposed share, which is scheduled when the user agrees. */
  const article = ref<TrendingArticle>()

  /** Topics of the chosen articles, strongest first. */
  const terms = computed(() =>
    selectedArticles.value
      .flatMap(({ topTerms = [] }) => topTerms.slice(0, TERMS_OF_EACH))
      .sort((a, b) => Number(b.score) - Number(a.score))
      .map(({ text }) => text),
  )

  async function prepareArticles(): Promise<StepAction> {
    const articles = await get<TrendingArticle[]>('/getTrendingArticles', {}, { quiet: true })
    if (!Array.isArray(articles) || articles.length < OFFERED) return 'skip'
    topIndustryArticles.value = getArticlePermissions(articles.slice(0, OFFERED))
    return 'show'
  }

  const prepareShare = async (): Promise<StepAction> => (article.value ? 'show' : 'skip')

  /** Proposes the first chosen article; without a network for it, the next steps are skipped. */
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
    prepareArticles,
    prepareShare,
    shareTutorial,
    share,
    skipShareTutorial,
  }
}
