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

/** What the user wrote and attached. An article brings its own link and pictures. */
const contentOf = (share: Share) => {
  const { composed, draft, Images, Link, notes, videoUrl } = share
  return JSON.stringify([wordsOf(share), !!draft, notes || '', composed && [Link || '', videoUrl || '', Images ?? []]])
}

/** Whether a share still has the content, targets, time and state with which the page knows it. */
export const isUnchanged = (known: Share) => (now: Share) =>
  contentOf(now) === contentOf(known) &&
  String(chosenTargets(now).sort()) === String(chosenTargets(known).sort()) &&
  ((now.postNow && known.postNow) || isSameMoment(now.postTime, known.postTime)) &&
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
}

/**
 * Whether the server has made or changed its share `kept` as it was asked to. A new one must not be made twice, so words,
 * targets and time are enough. A change may well be sent again, as new files can't be recognised.
 */
export const isMadeFrom =
  ({ at, files, share }: Sent) =>
  (kept: Share): boolean => {
    const wanted = chosenTargets(share)
    const refusedByAll = !!kept.errorArr?.length && !!share.postNow && !kept.posted
    const isSame =
      (share.sURL
        ? kept.sURL === share.sURL && contentOf(kept) === contentOf(share) && !files?.length
        : isSamePost(kept, share) && wordsOf(kept) === wordsOf(share)) &&
      chosenTargets(kept).every(target => wanted.includes(target)) &&
      !!kept.draft === !!share.draft &&
      !refusedByAll
    if (!isSame || share.draft) return isSame
    // Without a moment the server chooses one. It also moves a share to before the article's end.
    const { forceScheduleDate, inActiveDate, postNow, postTime } = share
    if (postNow || !postTime) return (toDate(kept.postTime)?.getTime() ?? 0) > at - CLOCK_DIFFERENCE
    return [postTime, forceScheduleDate, inActiveDate].some(moment => moment && isSameMoment(moment, kept.postTime))
  }
