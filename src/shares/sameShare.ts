import { chosenTargets } from '@/articles/targetKeys'
import type { Share } from '@/articles/types/Share'
import { escapeRegExp } from '@/platform/escapeRegExp'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { toDate, type DateValue } from '@/ui/format/dates'
import { LINK_TOKEN } from './linkToken'

// The server gives a share its id. Until a page knows that, it finds its share by what the user would recognise.

const MINUTE = 60_000
/** How far the clocks of this device and of the server may differ. */
const CLOCK_DIFFERENCE = 10 * MINUTE

/** The comment without what the server changes: it puts a short link in, and spaces beside "<" and ">". */
function wordsOf({ comment = '', commentURL }: Share): string {
  const { sURLDomain } = user.settings
  const links = [LINK_TOKEN, langDoc.shareTools.commentURLPlaceholder, commentURL].filter(link => !!link)
  const shortLink = sURLDomain ? `|${escapeRegExp(sURLDomain)}\\w+` : ''
  const anyLink = new RegExp(links.map(link => escapeRegExp(link!)).join('|') + shortLink, 'g')
  return comment.replace(anyLink, '¶').replace(/[\s<>]/g, '')
}

const isSameMoment = (one: DateValue, other: DateValue) =>
  Math.abs((toDate(one)?.getTime() ?? 0) - (toDate(other)?.getTime() ?? 0)) < MINUTE

const isSamePost = (one: Share, other: Share) => one.auid === other.auid || (!!one.Link && one.Link === other.Link)

/** The link, the video and the pictures of a post that the user wrote; an article brings its own. */
export const mediaOf = ({ composed, Images = [], Link, videoUrl }: Share) =>
  composed ? [Link, videoUrl, ...Images].filter(address => !!address) : []

const hasSameMedia = (one: Share, other: Share) => String(mediaOf(one)) === String(mediaOf(other))
const hasSameNotes = (one: Share, other: Share) => (one.notes ?? '') === (other.notes ?? '')

/** Whether a share still has the words, media, targets, time and state with which the page knows it. */
export const isUnchanged = (known: Share) => (now: Share) =>
  wordsOf(now) === wordsOf(known) &&
  String(chosenTargets(now).sort()) === String(chosenTargets(known).sort()) &&
  isSameMoment(now.postTime, known.postTime) &&
  hasSameMedia(now, known) &&
  hasSameNotes(now, known) &&
  !!now.draft === !!known.draft &&
  !!now.delegateRec === !!known.delegateRec

/** A share on its way to the server. */
export interface Sent {
  share: Share
  /** When it was sent, in ms. */
  at: number
  /** The account owner's id, when a delegate makes the share. */
  owner?: string
  /** The names and sizes of the files that are sent with it. */
  files?: string[]
  /** The media that the share had on the server before. */
  before?: ReturnType<typeof mediaOf>
}

/** Whether two tries were to save the same media and notes, which can't be recognised for sure in what the server has. */
export const isRepeated = (one: Sent, other: Sent) =>
  hasSameMedia(one.share, other.share) &&
  hasSameNotes(one.share, other.share) &&
  String(one.files ?? []) === String(other.files ?? [])

/** Whether a changed share has its new notes and media. The server gives each new file an address of its own. */
function hasChanged({ before = [], files = [], share }: Sent, kept: Share): boolean {
  const [wanted, all] = [mediaOf(share), mediaOf(kept)]
  const added = all.filter(address => !wanted.includes(address))
  const isComplete = wanted.every(address => all.includes(address)) && added.length === files.length
  return hasSameNotes(kept, share) && isComplete && !added.some(address => before.includes(address))
}

/**
 * Whether the server has made or changed its share `kept` as it was asked to. A new share must not be made twice, so this
 * doesn't ask for more than the user would recognise; a change may well be sent again.
 */
export const isMadeFrom =
  (sent: Sent) =>
  (kept: Share): boolean => {
    const { share, at } = sent
    const wanted = chosenTargets(share)
    const refusedByAll = !!kept.errorArr?.length && !!share.postNow && !kept.posted
    const isSame =
      (share.sURL ? kept.sURL === share.sURL && hasChanged(sent, kept) : isSamePost(kept, share)) &&
      wordsOf(kept) === wordsOf(share) &&
      chosenTargets(kept).every(target => wanted.includes(target)) &&
      !!kept.draft === !!share.draft &&
      !refusedByAll
    if (!isSame || share.draft) return isSame
    // Without a moment the server chooses one. It also moves a share to before the article's end.
    const { forceScheduleDate, inActiveDate, postNow, postTime } = share
    if (postNow || !postTime) return (toDate(kept.postTime)?.getTime() ?? 0) > at - CLOCK_DIFFERENCE
    return [postTime, forceScheduleDate, inActiveDate].some(moment => moment && isSameMoment(moment, kept.postTime))
  }
