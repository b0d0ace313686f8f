import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { workingCopy } from '@/session/workingCopy'
import { toDate } from '@/ui/format/dates'
import { slotOf } from '@/ui/format/schedule'
import { LINK_TOKEN } from '../commentLength'

/** What people see in the place of the link that a comment will get. */
const sampleLink = () => langDoc.shareTools.commentURLPlaceholder

/**
 * A copy of a card's article or share to edit. The card takes the changes over when the copy has been saved by
 * `addShare`, which is told of it as `card`.
 */
export function editableCopy<T extends Share>(card: T): T {
  const copy = workingCopy(card)
  const { comment = '', commentURL } = copy
  const moment = toDate(copy.postTime)
  if (commentURL)
    copy.comment = [LINK_TOKEN, commentURL].reduce((text, link) => text.replaceAll(link, sampleLink), comment)
  return moment ? { ...copy, ...slotOf(moment) } : copy
}

/** "#one#two" are two hashtags. */
const separateTags = (comment: string) =>
  comment.replace(/(^|\s)(#\S+)/g, (glued, before: string, tags: string) => {
    const names = tags.match(/[^#]+/g)
    return names ? before + names.map(name => `#${name}`).join(' ') : glued
  })

/** An edited comment as the server keeps it. */
export function storedComment({ comment = '', commentURL }: Share): string {
  const text = separateTags(comment)
  return commentURL ? text.replaceAll(sampleLink(), LINK_TOKEN) : text
}

/** The words of a comment, without the link at its end. */
function wordsOf(comment: string, commentURL?: string) {
  const link = commentURL && [commentURL, LINK_TOKEN, sampleLink()].find(link => comment.endsWith(link))
  return link ? comment.slice(0, -link.length).replace(/\s$/, '') : comment
}

/** Says whether a comment is the person's own, and not the given one or one of those suggested. */
export function isEdited({ comment = '', commentURL, suggestedComments = [] }: Share, given = ''): boolean {
  const words = wordsOf(comment, commentURL)
  return ![given, ...suggestedComments].some(offered => wordsOf(offered, commentURL) === words)
}
