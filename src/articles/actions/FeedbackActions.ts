import { ref, watch } from 'vue'
import { langDoc } from '@/session/LangService'
import { hideLoader, showSpinner } from '@/session/loader'
import { logUser } from '@/session/usageLog'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { tellNotLoaded } from '@/ui/errors/notLoaded'
import { showToast } from '@/ui/messages/toasts'
import { getArticlesWithLimits, getThumbsUpData, saveThumbsUp } from '../content/feedback'
import type { ThumbsUpRecord } from '../types/Article'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { removeLimit, hasSource, isLimited, limitSite } from './blocklist'
import { oncePerArticle } from './oncePerArticle'
import { reloadFeed, tellAboutSource } from './reload'

/** All articles that the user likes; every list of cards loads them again. */
const thumbsUpData = ref<ThumbsUpRecord[]>()
/** An answer got lost: the list may not be what the server has. */
let isUncertain = false

watch(
  () => user.oid,
  () => (thumbsUpData.value = undefined),
  { flush: 'sync' },
)

const knowsLikes = () => !!thumbsUpData.value && !isUncertain

/** Answers whether it is known now what the user likes. */
async function loadThumbsUpData(): Promise<boolean> {
  const before = thumbsUpData.value
  const likes = user.settings.uuid ? await getThumbsUpData() : undefined
  // This answer doesn't know the likes given in the meantime.
  if (likes && thumbsUpData.value === before) {
    thumbsUpData.value = likes
    isUncertain = false
  }
  return knowsLikes()
}

/** A like belongs to the article with its title; without a title, with its address. */
const isFor =
  ({ Title = '', Link = '' }: CardItem) =>
  ({ art_title, art_url }: ThumbsUpRecord) =>
    art_title === Title && (Title !== '' || art_url === Link)

const isThumbsUp = (article: CardItem) => !!thumbsUpData.value?.some(isFor(article))

function setLike(article: CardItem, like?: ThumbsUpRecord) {
  const others = thumbsUpData.value?.filter(entry => !isFor(article)(entry))
  thumbsUpData.value = like && others ? [...others, like] : others
}

/** Answers whether the server has taken it. */
async function toggleLike(article: CardItem): Promise<boolean> {
  const { Domain = '', Link = '', Title = '' } = article
  const before = thumbsUpData.value?.find(isFor(article))
  const like = { art_domain: Domain, art_url: Link, art_title: Title, timestamp: new Date().toISOString() }
  setLike(article, before ? undefined : like)
  const isSaved = await saveThumbsUp(like, async () => {
    isUncertain = true
    return ((await loadThumbsUpData()) && isThumbsUp(article) === !before) || undefined
  })
  if (!isSaved) setLike(article, before)
  return isSaved
}

const FEWER_POSTS = 3

export function useFeedbackActions(host: CardHost) {
  const loaded = loadThumbsUpData()

  const thumbsUpArticle = oncePerArticle(async (article, control: HTMLElement) => {
    const wantsLike = !isThumbsUp(article)
    // The server only turns a like into its opposite, so it must be clear what it has.
    if (!knowsLikes()) await loaded
    if (!knowsLikes() && !(await loadThumbsUpData())) return tellNotLoaded()
    if (isThumbsUp(article) !== wantsLike && !(await toggleLike(article))) return
    if (wantsLike) showToast(langDoc.card.thanks, { kind: 'thanks', positionElement: control, article })
    else showToast(langDoc.card.undone, { title: langDoc.card.success, article })
  })

  const showFewerPosts = oncePerArticle(async (article, limit: number = FEWER_POSTS) => {
    const domain = article.Domain ?? ''
    logUser('blocklist__applylimit', domain)
    showSpinner()
    const [saved, articles] = await Promise.all([
      limitSite(domain, limit),
      getArticlesWithLimits(true, domain, { [domain]: limit }),
    ])
    hideLoader()
    if (saved && articles) tellAboutSource(fillText(langDoc.card.limited, { '[limit]': limit, '[Domain]': domain }))
  })

  const undoFeedback = oncePerArticle(async article => {
    logUser('blocklist__removeDomain', article.Domain)
    const saved = await removeLimit(article.Domain, 'blocklist__removeDomain')
    if (saved) reloadFeed(host, langDoc.card.sourceUndone)
  })

  return {
    isThumbsUp,
    thumbsUpArticle,
    hasSource,
    checkThumbsDownState: isLimited,
    showFewerPosts,
    undoFeedback,
  }
}
