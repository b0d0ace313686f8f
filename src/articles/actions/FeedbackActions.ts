/*
 * Gives and takes back likes, and limits how many articles of a site are shown. A tap puts its
 * choice into `changing`, which the card shows before the loaded likes; `setLike` then compares
 * with the server and saves in turn. When the choice leaves `changing`, the card falls back on
 * `thumbsUpData`, so a failure needs no undoing. The likes are shared by all hosts and forgotten
 * when the account changes.
 */
import { ref, shallowReactive } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { asAct } from '@/session/acts'
import type { RequestOptions } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { lateNews } from '@/session/lateNews'
import { hideLoader, showSpinner } from '@/session/loader'
import { logUser } from '@/session/usageLog'
import { onAccountSwitch, user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { showToast } from '@/ui/messages/toasts'
import { getArticlesWithLimits, getThumbsUpData, saveThumbsUp } from '../content/feedback'
import type { ThumbsUpRecord } from '../types/Article'
import type { CardHost } from '../types/CardHost'
import type { CardItem } from '../types/CardItem'
import { hasSource, isLimited, limitOf, lowerLimit, removeLimit } from './blocklist'
import { oncePerArticle } from './oncePerArticle'
import { reloadFeed, tellAboutSource } from './reload'

/** All articles that the user likes; every list of cards loads them again. */
const thumbsUpData = ref<ThumbsUpRecord[]>()
/** Likes that are being given or taken back. */
const changing = shallowReactive(new Map<string, { likes: boolean }>())

onAccountSwitch(() => (thumbsUpData.value = undefined))

/** Answers whether it is known now what the user likes. */
async function loadThumbsUpData(options?: RequestOptions): Promise<boolean> {
  // Without a `uuid` nothing is asked and the answer is false. A failed request keeps the likes
  // loaded earlier.
  const likes = user.settings.uuid ? await getThumbsUpData(options) : undefined
  if (likes) thumbsUpData.value = likes
  return !!likes
}

/** A like belongs to the article with its title; without a title, with its address. */
const isFor =
  ({ Title = '', Link = '' }: CardItem) =>
  ({ art_title, art_url }: ThumbsUpRecord) =>
    art_title === Title && (Title !== '' || art_url === Link)

const isLiked = (article: CardItem) => !!thumbsUpData.value?.some(isFor(article))
const keyOf = ({ Link, Title }: CardItem) => Title || Link || ''
const isThumbsUp = (article: CardItem) => changing.get(keyOf(article))?.likes ?? isLiked(article)

/** One after the other: an answer that comes late would hide a newer like. */
const inOrder = inTurn((act: () => Promise<boolean>) => act())

/** Answers whether the server has it so. */
async function setLike(article: CardItem, likes: boolean): Promise<boolean> {
  // The server only turns a like into its opposite, and another page may have changed it.
  if (!(await loadThumbsUpData({ inPassing: true }))) return false
  // The wish is met already, perhaps by another page; sending the like now would reverse it.
  if (isLiked(article) === likes) return true
  const { Domain = '', Link = '', Title = '' } = article
  const like = { art_domain: Domain, art_url: Link, art_title: Title, timestamp: new Date().toISOString() }
  const isDone = async () => (await loadThumbsUpData()) && isLiked(article) === likes
  // The check passed along loads the likes again to see whether the change arrived. A false
  // becomes `undefined`, so it can only confirm a save, not deny one.
  const isSaved = await saveThumbsUp(like, async () => (await isDone()) || undefined)
  if (isSaved) {
    // Entries for this article are taken out first, so that a new like doesn't stand beside an old
    // one.
    const others = thumbsUpData.value?.filter(entry => !isFor(article)(entry)) ?? []
    thumbsUpData.value = likes ? [...others, like] : others
  }
  return isSaved
}

const FEWER_POSTS = 3

export function useFeedbackActions(host: CardHost) {
  void inOrder(loadThumbsUpData)

  async function thumbsUpArticle(article: CardItem, control: HTMLElement) {
    const news = lateNews()
    const key = keyOf(article)
    const choice = { likes: !isThumbsUp(article) }
    changing.set(key, choice)
    // Compares the object, not its value: after like, unlike, like, the first and third choices
    // are equal, but only the third is in the map.
    const isLatest = () => changing.get(key) === choice
    // A choice that was replaced while it waited in the queue answers false without any request.
    const isSet = await asAct(inOrder(async () => isLatest() && setLike(article, choice.likes)))
    if (!isLatest()) return
    // Comes after `setLike` has updated `thumbsUpData`; removed earlier, the card would briefly
    // show the old state.
    changing.delete(key)
    if (!isSet) return
    if (choice.likes) news(() => showToast(langDoc.card.thanks, { kind: 'thanks', positionElement: control, article }))
    else showToast(langDoc.card.undone, { title: langDoc.card.success, article })
  }

  const showFewerPosts = oncePerArticle(async (article, most: number = FEWER_POSTS) => {
    const domain = article.Domain ?? ''
    logUser('blocklist__applylimit', domain)
    showSpinner()
    // Saving and loading run side by side, and the toast appears only if both succeed.
    const [saved, articles] = await Promise.all([
      lowerLimit(domain, most),
      getArticlesWithLimits(true, domain, { [domain]: most }),
    ])
    hideLoader()
    if (!saved || !articles) return
    // Read again after saving, because a lower limit is kept: with 0 present and 3 wanted it is 0,
    // and the text about blocking is chosen.
    const limit = limitOf(domain) ?? most
    tellAboutSource(
      fillText(limit ? langDoc.card.limited : langDoc.card.blocked, { '[limit]': limit, '[Domain]': domain }),
    )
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
