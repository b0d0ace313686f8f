import { computed, reactive, shallowRef, toRef } from 'vue'
import { checkIfLinkIsBlocklisted, getArticleMeta, type ArticleMeta } from '@/articles/content/lookups'
import type { CardItem } from '@/articles/types/CardItem'
import { readAddress } from '@/platform/address'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { getDomain, validateURL } from '@/ui/format/links'
import { kindsOf, type Post } from '../Medium'

/** Comes with a link that has opened the application. */
interface Launched {
  stream?: string
  comment?: string
}

const pictureAddress = /^(https?|ftp):\/\/[^\s/$.?#].\S*$/
const isPdf = (link = '') => /pdf$/i.test(link)

const streamByTitle = (title: string) =>
  Object.values(user.settings.artStreams ?? {}).find(stream => stream.title?.toLowerCase() === title.toLowerCase())

/** Organisations can allow videos of some sites to be posted as videos, not as links. */
function postsAsVideo(link: string, { videoUrl }: ArticleMeta): boolean {
  const { allowFrontendShareVideoFromKaltura = !user.settings.entTools, listofAllowableVideoExtractionDomains = '' } =
    user.settings.entTools ?? {}
  if (!videoUrl || !allowFrontendShareVideoFromKaltura) return false
  const site = readAddress(link)?.hostname
  return !!site && listofAllowableVideoExtractionDomains.split(';').includes(site)
}

/** The fields of a post that come from the page of its link. */
function fromPage(
  link: string,
  page: ArticleMeta,
  hasMedia: boolean,
  { comment, stream }: Launched,
): Partial<CardItem> {
  const { Content, CreatedOn, Description, Domain, Image, lang, Link, videoUrl } = page
  const title = [page.Title].flat()[0]
  const own = stream ? streamByTitle(stream) : undefined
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
      postsAsVideo(link, page) && {
        ...{ video: true, videoUrl, addedComposeMedia: true, addedImage: true, shareFormat: 'media' },
      }),
  }
}

/** A button that the user is pressing must not move before the press has ended. */
async function noButtonIsPressed() {
  while (document.querySelector('button:active')) await new Promise(resolve => setTimeout(resolve, 30))
}

/** The field for the link of a post. */
export function useLink(post: Post) {
  const text = toRef(post, 'typedLink')
  /** The latest address that was checked, and why it was refused. */
  const tried = reactive({ address: '', problem: '' })
  const isTried = computed(() => text.value.trim() === tried.address)

  const checking = shallowRef<Promise<boolean>>()
  /** Adds the typed link to the post. Returns false when an alert has appeared. */
  const addLink = (from?: Launched) => (checking.value ??= check(from).finally(() => (checking.value = undefined)))
  // Beside a video or a document, the link is ignored.
  post.takeLink = async () =>
    !text.value.trim() || kindsOf(post).some(kind => kind === 'video' || kind === 'document') || addLink()

  async function check(from: Launched = {}): Promise<boolean> {
    if (root.userExploresWithoutTakingAction)
      Object.assign(root.userExploresWithoutTakingAction, { isExploring: true, location: window.location.href })
    const typed = text.value.trim()
    if (!typed || post.adding) return true
    Object.assign(tried, { address: typed, problem: '' })
    const link = /^https?:/i.test(typed) ? typed : `http://${typed}`
    if (!validateURL(link)) return refuse(langDoc.controller.invalidLink)

    const isBlocked = await checkIfLinkIsBlocklisted(link)
    if (isBlocked) return refuse(langDoc.controller.linkBlocked)
    const page = isBlocked === false ? await getArticleMeta(link) : undefined
    await noButtonIsPressed()
    // After a lost connection, the address stays in its field.
    return page !== undefined && take(link, page ?? {}, from)
  }

  /** Adds the link when the user leaves the field, but doesn't repeat an alert. */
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
      shareFormat: isPdf(Link) ? 'pdf' : 'article',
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
