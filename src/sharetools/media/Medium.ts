import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { endingOf, type MediaKind } from '@/platform/fileFormats'

/** Something that has been attached to a post, and isn't stored yet. */
export interface Medium {
  id: string
  kind: MediaKind
  file: File
  /** What shows a video: its first frame. */
  still?: Blob
}

/** A post that is being written, with what has been attached to it. */
export interface Post {
  share: CardItem
  media: Medium[]
  /** Files that are still being looked at: they would be missing if the post went out now. */
  adding: number
  /** Has the post take the link that was typed; says whether it can go out without another look. */
  takeLink?: () => Promise<boolean>
}

/** Has a post wait for something that is being added to it. */
export async function whileAdding<T>(post: Post, work: () => Promise<T>): Promise<T> {
  post.adding++
  try {
    return await work()
  } finally {
    post.adding--
  }
}

export const isGif = (address = '') => endingOf(address) === 'gif'

/** What a post has already: the server keeps it, or it is the video of its link. */
export function storedKinds({ Images = [], isUpload, shareFormat, video, videoUrl }: Share): MediaKind[] {
  if (video && videoUrl) return ['video']
  if (shareFormat === 'pdf' && isUpload) return ['document']
  return Images.map(image => (isGif(image) ? 'gif' : 'picture'))
}

/** All that a post has, which is of one kind. */
export const kindsOf = ({ media, share }: Post) => [...storedKinds(share), ...media.map(({ kind }) => kind)]

/** A post of one's own that hasn't gone out: its pictures can still be edited. */
export const takesEdits = ({ composed, posted, shareAgain }: Share) => !!composed && !posted && !shareAgain

/** One that can also be given other media: it hasn't been saved, or only as a draft. */
export const takesMedia = ({ composed, draft, shareAgain, shared }: Share) =>
  !!composed && !shareAgain && (!shared || !!draft)
