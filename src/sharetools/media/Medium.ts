import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { endingOf, type MediaKind } from '@/platform/fileFormats'

/** A file that is attached to a post and not stored by the server yet. */
export interface Medium {
  id: string
  kind: MediaKind
  file: File
  /** The first frame of a video. */
  still?: Blob
}

export interface Post {
  share: CardItem
  media: Medium[]
  /** How many groups of files are still being added: until then, the post can't be sent. */
  adding: number
  /** What stands in the field for the link. */
  typedLink: string
  /** Adds the typed link. Returns false when the user has to look at something before the post is sent. */
  takeLink?: () => Promise<boolean>
}

/** The post can't be sent while `work` is running. */
export async function whileAdding<T>(post: Post, work: () => Promise<T>): Promise<T> {
  post.adding++
  try {
    return await work()
  } finally {
    post.adding--
  }
}

export const isGif = (address = '') => endingOf(address) === 'gif'

/** The kinds of the media that the server has stored, or of the video behind the post's link. */
export function storedKinds({ Images = [], isUpload, shareFormat, video, videoUrl }: Share): MediaKind[] {
  if (video && videoUrl) return ['video']
  if (shareFormat === 'pdf' && isUpload) return ['document']
  return Images.map(image => (isGif(image) ? 'gif' : 'picture'))
}

export const kindsOf = ({ media, share }: Post) => [...storedKinds(share), ...media.map(({ kind }) => kind)]

/** The pictures of a post can be edited until it goes out. */
export const takesEdits = ({ composed, posted, shareAgain }: Share) => !!composed && !posted && !shareAgain

/** Media can be added and removed until a post is saved, and in drafts. */
export const takesMedia = ({ composed, draft, shareAgain, shared }: Share) =>
  !!composed && !shareAgain && (!shared || !!draft)
