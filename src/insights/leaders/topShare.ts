import { imagesPage } from '@/articles/actions/addresses'
import { canShare } from '@/articles/card/facts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { allowCompose, user } from '@/session/UserData'
import { loadExternalWin } from '@/ui/externalLinks'
import { cut } from '@/ui/format/texts'
import type { TopShare } from '../records'

const LONGEST = 100

/** The title of an article, or the start of the comment. */
export function titleOf({ comment, title, type }: TopShare) {
  if (!['Image', 'Video', 'Text'].includes(type)) return title
  if (!comment) return langDoc.topPosts.composedMedia
  return comment.length > LONGEST ? `${cut(comment, LONGEST - 3)}...` : comment
}

/** The address where the share can be seen. */
export const targetOf = ({ image, link, type, videoUrl }: TopShare) =>
  new Map([
    ['article', link],
    ['video', videoUrl],
    ['image', image],
  ]).get(type.toLowerCase())

/** Opens the share in the feed, to be shared again; a user who may not do that sees it in a new window. */
export function loadLeaderBoardLink(share: TopShare) {
  const { artid, images, link, sid, sURL, title, type, videoUrl } = share
  const follows = !!sid && !!user.settings.artStreams?.[sid]
  if ((canShare() && follows) || allowCompose())
    return go('main.articles', { ats: link || sURL, sid, sURL, artid }, true)
  const media =
    type === 'Video' ? videoUrl : type === 'Image' ? imagesPage({ Title: title, Images: images }) : undefined
  return loadExternalWin(link || media)
}
