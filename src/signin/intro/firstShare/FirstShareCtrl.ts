/*
 * Turns trending articles into a new user's first share. `prepareArticles` loads the choice,
 * `shareTutorial` makes a proposal from the first chosen article, and `share` schedules it. These
 * steps are linked by `article`: while it is empty, `prepareShare` skips both the preview and the
 * congratulations. The chosen articles also supply topics for the interests through `findTerms`.
 */
import { computed, ref } from 'vue'
import { getArticleMeta, type ArticleMeta } from '@/articles/content/lookups'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { CardItem } from '@/articles/types/CardItem'
import { get } from '@/session/http'
import { whileLoading } from '@/session/loader'
import type { StepAction } from '../stepOrder'

/** An article that colleagues share. */
interface TrendingArticle extends CardItem, Pick<ArticleMeta, 'topTerms' | 'terms'> {
  clicks?: number
  posts?: number
}

const OFFERED = 5
const TERMS_OF_EACH = 6

export function FirstShareCtrl(goOn: () => unknown, skip: () => unknown) {
  const topIndustryArticles = ref<TrendingArticle[]>([])
  /** The places of the chosen articles. */
  const selected = ref<string[]>([])
  // Keeps the order of the offer, not of the choosing: with "3" chosen before "0", the article at
  // 0 comes first and is the one proposed.
  const selectedArticles = computed(() =>
    topIndustryArticles.value.filter((_, index) => selected.value.includes(String(index))),
  )
  /** The proposed share, which is scheduled when the user agrees. */
  const article = ref<TrendingArticle>()

  async function termsOf({ Link = '', terms, topTerms = terms }: TrendingArticle) {
    // The page is looked up only if the article has neither `topTerms` nor `terms`; an empty list
    // counts as having them.
    const page = topTerms ? undefined : await getArticleMeta(Link, { quiet: true })
    return (topTerms ?? page?.topTerms ?? page?.terms ?? []).slice(0, TERMS_OF_EACH)
  }

  /** Topics of the chosen articles, strongest first. */
  const findTerms = async () =>
    (await Promise.all(selectedArticles.value.map(termsOf)))
      .flat()
      .sort((a, b) => Number(b.score) - Number(a.score))
      .map(({ text }) => text)

  async function prepareArticles(): Promise<StepAction> {
    const articles = await get<TrendingArticle[]>('/getTrendingArticles', {}, { quiet: true })
    // A full set or nothing: four articles skip the step, and of eight the first five are offered.
    if (!Array.isArray(articles) || articles.length < OFFERED) return 'skip'
    topIndustryArticles.value = getArticlePermissions(articles.slice(0, OFFERED))
    return 'show'
  }

  const prepareShare = async (): Promise<StepAction> => (article.value ? 'show' : 'skip')

  /** Proposes the first chosen article; without a network for it, the next steps are skipped. */
  async function shareTutorial() {
    const { prepareFirstShare } = await import('@/sharetools/firstShare')
    // Call this only with at least one article chosen, as the lines below rely on `first`.
    const [first] = selectedArticles.value
    const Content = (first!.topTerms ?? []).map(({ text }) => text).join(', ')
    const auid = first!.auid ?? String(Date.now())
    const share = { ...first!, auid, searchType: 'Recommended', Content }
    article.value = await whileLoading(() => prepareFirstShare(share))
    return goOn()
  }

  async function share() {
    const isShared = await whileLoading(async () => {
      const { scheduleFirstShare } = await import('@/sharetools/firstShare')
      return scheduleFirstShare(article.value!)
    })
    // Without a scheduled share the preview stays open and `article` is kept, so the user can try
    // again or decline.
    if (isShared) await goOn()
  }

  function skipShareTutorial() {
    // With the proposal gone, `prepareShare` skips its steps if they come up again.
    article.value = undefined
    return skip()
  }

  return {
    topIndustryArticles,
    selected,
    article,
    findTerms,
    prepareArticles,
    prepareShare,
    shareTutorial,
    share,
    skipShareTutorial,
  }
}
