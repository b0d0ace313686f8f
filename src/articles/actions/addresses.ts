import { user } from '@/session/UserData'
import { isImagePost } from '../card/facts'
import type { CardItem } from '../types/CardItem'

/** Marks an address whose clicks are counted; the user's own reading doesn't count. */
const TRACKING = /tlv=/

export function withoutTracking(address: string): string {
  const [page = '', ...fragments] = address.split('#')
  const [base = '', ...queries] = page.split('?')
  const parameters = queries.join('?').split('&').filter(Boolean)
  const mark = parameters.findIndex(parameter => TRACKING.test(parameter))
  if (mark < 0) return address
  parameters.splice(mark, 1)
  const query = parameters.length ? `?${parameters.join('&')}` : ''
  return base + query + (fragments.length ? `#${fragments.join('#')}` : '')
}

/** The service's page with all pictures of a post. */
export function imagesPage({ Title = '', Images = [] }: Pick<CardItem, 'Title' | 'Images'>): string {
  const images = Images.map(encodeURIComponent).join(',')
  return `${user.settings.sURLDomain ?? ''}imagesPage?title=${encodeURIComponent(Title)}&images=${images}`
}

const picturesOf = (article: CardItem) => (isImagePost(article) ? imagesPage(article) : article.Image)

/** What a tap on a card opens; nothing for a video, which plays. */
export function openedAddress(article: CardItem, modern: boolean): string | undefined {
  const { commentBox, commentURL, Image, Images, Link, TrackLink, video } = article
  if (video) return undefined
  if (!Link) return Image && Images?.length ? picturesOf(article) : undefined
  if (commentURL && !(modern && commentBox)) return picturesOf(article)
  return withoutTracking(TrackLink || Link)
}

/** What the user reads of an article that can't be shared. */
export function readingAddress(article: CardItem): string | undefined {
  const { commentURL, Link, video, videoUrl } = article
  const own = video && videoUrl ? videoUrl : isImagePost(article) && !Link ? imagesPage(article) : Link
  return own && (commentURL || own)
}
