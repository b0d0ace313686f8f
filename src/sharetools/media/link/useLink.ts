import { computed, onScopeDispose, reactive, shallowRef, toRef } from 'vue'
import { checkIfLinkIsBlocklisted, getArticleMeta, type ArticleMeta } from '@/articles/content/lookups'
import type { CardItem } from '@/articles/types/CardItem'
import { readAddress } from '@/platform/address'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { getDomain, validateURL } from '@/ui/format/links'
import { postBeingSaved } from '../../saving/saveShare'
import { kindsOf, type Post } from '../Medium'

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
function fromPage(link: string, page: ArticleMeta, hasMedia: boolean, stream?: string): Partial<CardItem> {
  const { Content, CreatedOn, Description, Domain, Image, lang, Link, videoUrl } = page
  const title = [page.Title].flat()[0]
  const own = stream ? streamByTitle(stream) : undefined
  return {
    Link: link,
    Title: title,
    origTitle: title,
    ...{ Domain, CreatedOn, Description },
    ...(Image && { Image }),
    ...(Content && { Content }),
    ...(lang && { lang }),
    ...(own && { streamType: own.title, searchType: own.title, sid: own.sid }),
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
  const typed = computed(() => text.value.trim())
  /** The latest address that was checked, and why it was refused. */
  const tried = reactive({ address: '', problem: '' })
  const isTried = computed(() => typed.value === tried.address)
  /** Not beside a video or a document. */
  const takesLink = () => !kindsOf(post).some(kind => kind === 'video' || kind === 'document')

  let isLeft = false
  onScopeDispose(() => (isLeft = true), true)
  /** Not if the user has typed another link, attached a file in its place, or left the post unsent. */
  const isWanted = (address: string) => typed.value === address && takesLink() && (!isLeft || postBeingSaved() === post)

  /** The running check of the latest address. */
  const checking = shallowRef<{ address: string; isAdded: Promise<boolean> }>()
  const isChecking = computed(() => checking.value?.address === typed.value)

  /**
   * Adds the typed link to the post, with the name of its stream if it has opened the application. Returns false when an
   * alert has appeared.
   */
  function addLink(stream?: string): Promise<boolean> {
    const address = typed.value
    if (!address || !takesLink()) return Promise.resolve(true)
    if (isChecking.value) return checking.value!.isAdded
    const isAdded = add(address, stream).finally(() => {
      if (checking.value?.isAdded === isAdded) checking.value = undefined
    })
    checking.value = { address, isAdded }
    return isAdded
  }
  post.takeLink = () => addLink()

  async function add(address: string, stream?: string): Promise<boolean> {
    if (root.userExploresWithoutTakingAction)
      Object.assign(root.userExploresWithoutTakingAction, { isExploring: true, location: window.location.href })
    Object.assign(tried, { address, problem: '' })
    const link = /^https?:/i.test(address) ? address : `http://${address}`
    if (!validateURL(link)) return refuse(langDoc.controller.invalidLink)

    const isBlocked = await checkIfLinkIsBlocklisted(link)
    const page = isBlocked === false ? await getArticleMeta(link) : undefined
    await noButtonIsPressed()
    if (!isWanted(address)) return true
    if (isBlocked) return refuse(langDoc.controller.linkBlocked)
    // After a lost connection, the address stays in its field.
    return page !== undefined && take(link, page ?? {}, stream)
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

  function take(link: string, page: ArticleMeta, stream?: string): boolean {
    const { blocklistedTerm, Image, key, Link, retry, Title } = page
    const { fakeLink, imageError, linkContainsBlockedTerms, linkNotFound, titleNotFoundMsg, titleNotFoundTitle } =
      langDoc.controller
    if (key === 'fake link') return refuse(fakeLink)
    if (blocklistedTerm) return refuse(fillText(linkContainsBlockedTerms, { '[blockedTerm]': `"${blocklistedTerm}"` }))

    text.value = ''
    tried.address = ''
    if (Title?.length) {
      Object.assign(post.share, fromPage(link, page, kindsOf(post).length + post.adding > 0, stream))
      return !Image || pictureAddress.test(Image) || tell(imageError)
    }
    Object.assign(post.share, {
      Link: link,
      Domain: getDomain(link),
      ...(stream && { streamType: stream, searchType: stream }),
      shareFormat: isPdf(Link) ? 'pdf' : 'article',
    })
    if (retry) return tell(linkNotFound)
    return !!Image || isPdf(Link) || post.media.length > 0 || tell(titleNotFoundMsg, 'OK', titleNotFoundTitle)
  }

  return {
    text,
    problem: computed(() => (isTried.value ? tried.problem : '')),
    isChecking,
    addLink,
    leaveText,
  }
}
