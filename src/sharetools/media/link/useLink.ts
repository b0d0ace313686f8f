import { computed, reactive, ref, shallowRef } from 'vue'
import { checkIfLinkIsBlocklisted, getArticleMeta, type ArticleMeta } from '@/articles/content/lookups'
import type { CardItem } from '@/articles/types/CardItem'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { getDomain, validateURL } from '@/ui/format/links'
import type { Post } from '../Medium'

/** What a link that opened the application says beside its address. */
interface Launched {
  stream?: string
  comment?: string
}

const pictureAddress = /^(https?|ftp):\/\/[^\s/$.?#].\S*$/
const isPdf = (link = '') => /pdf$/i.test(link)

/** The person's stream by its title. */
const streamCalled = (title: string) =>
  Object.values(user.settings.artStreams ?? {}).find(stream => stream.title?.toLowerCase() === title.toLowerCase())

/** The page is a video that the organisation lets its members share as their own. */
function bringsVideo(link: string, { videoUrl }: ArticleMeta): boolean {
  const { allowFrontendShareVideoFromKaltura = !user.settings.entTools, listofAllowableVideoExtractionDomains = '' } =
    user.settings.entTools ?? {}
  if (!videoUrl || !allowFrontendShareVideoFromKaltura || !URL.canParse(link)) return false
  return listofAllowableVideoExtractionDomains.split(';').includes(new URL(link).hostname)
}

/** What a post takes over of a page that could be read. */
function fromPage(
  link: string,
  page: ArticleMeta,
  hasMedia: boolean,
  { comment, stream }: Launched,
): Partial<CardItem> {
  const { Content, CreatedOn, Description, Domain, Image, lang, Link, videoUrl } = page
  const title = [page.Title].flat()[0]
  const own = stream ? streamCalled(stream) : undefined
  return {
    Link: link,
    Title: title,
    origTitle: title,
    ...{ Domain, CreatedOn, Description, quotes: undefined },
    ...(Image && { Image }),
    ...(Content && { Content }),
    ...(lang && { lang }),
    ...(own && { streamType: own.title, searchType: own.title, sid: own.sid }),
    ...(comment && { comment }),
    shareFormat: isPdf(Link) ? 'pdf' : 'article',
    ...(!hasMedia &&
      bringsVideo(link, page) && {
        ...{ video: true, videoUrl, addedComposeMedia: true, addedImage: true, shareFormat: 'media' },
      }),
  }
}

/** Whoever leaves the field for a button finds it in its place until they let it go. */
async function buttonIsFree() {
  while (document.querySelector('button:active')) await new Promise(resolve => setTimeout(resolve, 30))
}

/** The link of a post: from the address that somebody types to what its page says. */
export function useLink(post: Post) {
  const text = ref('')
  /** What was looked at last, and why it can't be posted. */
  const tried = reactive({ address: '', problem: '' })
  const isTried = computed(() => text.value.trim() === tried.address)

  const checking = shallowRef<Promise<boolean>>()
  /** Has the post take the typed link, unless there is something to be said about it. */
  const addLink = (from?: Launched) => (checking.value ??= check(from).finally(() => (checking.value = undefined)))
  // A video or a document leaves no room for one.
  post.takeLink = async () =>
    !text.value.trim() || post.media.some(({ kind }) => kind === 'video' || kind === 'document') || addLink()

  async function check(from: Launched = {}): Promise<boolean> {
    if (root.userExploresWithoutTakingAction)
      Object.assign(root.userExploresWithoutTakingAction, { isExploring: true, location: window.location.href })
    const typed = text.value.trim()
    if (!typed || post.adding) return true
    Object.assign(tried, { address: typed, problem: '' })
    const link = typed.includes('http') ? typed : `http://${typed}`
    if (!validateURL(link)) return refuse(langDoc.controller.invalidLink)

    const isBlocked = await checkIfLinkIsBlocklisted(link)
    if (isBlocked) return refuse(langDoc.controller.linkBlocked)
    const page = isBlocked === false ? await getArticleMeta(link) : undefined
    await buttonIsFree()
    // What got lost leaves the address as it was typed.
    return page !== undefined && take(link, page ?? {}, from)
  }

  /** As `addLink`, for somebody who goes on to something else. */
  const leaveText = () => isTried.value || addLink()

  function tell(...said: Parameters<typeof showAlert>) {
    void showAlert(...said)
    return false
  }

  function refuse(reason: string) {
    tried.problem = reason
    return tell(reason)
  }

  function take(link: string, page: ArticleMeta, from: Launched): boolean {
    const { blocklistedTerm, Image, key, Link, retry, Title } = page
    const { fakeLink, imageError, linkContainsBlockedTerms, linkNotFound, titleNotFoundMsg, titleNotFoundTitle } =
      langDoc.controller
    if (key === 'fake link') return refuse(fakeLink)
    if (blocklistedTerm) return refuse(fillText(linkContainsBlockedTerms, { '[blockedTerm]': `"${blocklistedTerm}"` }))

    text.value = ''
    tried.address = ''
    if (Title?.length) {
      Object.assign(post.share, fromPage(link, page, post.media.length > 0, from))
      return !Image || pictureAddress.test(Image) || tell(imageError)
    }
    const { comment, stream } = from
    Object.assign(post.share, {
      Link: link,
      Domain: getDomain(link),
      ...(stream && { streamType: stream, searchType: stream }),
      ...(comment && { comment }),
      ...(isPdf(Link) && { shareFormat: 'pdf' }),
    })
    if (retry) return tell(linkNotFound)
    return !!Image || isPdf(Link) || post.media.length > 0 || tell(titleNotFoundMsg, 'OK', titleNotFoundTitle)
  }

  return {
    text,
    problem: computed(() => (isTried.value ? tried.problem : '')),
    isChecking: computed(() => !!checking.value),
    addLink,
    leaveText,
  }
}
