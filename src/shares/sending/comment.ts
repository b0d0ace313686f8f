import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { workingCopy } from '@/session/workingCopy'
import { shortLinkOf } from '../fromServer'
import { LINK_TOKEN } from '../linkToken'

/** Users see it in place of the link that the server will put into a comment. */
const sampleLink = () => langDoc.shareTools.commentURLPlaceholder

/** A copy of an article or share to be edited, and saved by `addShare`. */
export function editableCopy<T extends Share>(card: T): T {
  const copy = workingCopy(card)
  const { comment = '', commentURL } = copy
  const links = commentURL ? [LINK_TOKEN, commentURL, ...(copy.sURL ? [shortLinkOf(copy)] : [])] : []
  if (links.length) copy.comment = links.reduce((text, link) => text.replaceAll(link, sampleLink), comment)
  return copy
}

/** "#one#two" are two hashtags. */
const separateTags = (comment: string) =>
  comment.replace(/(^|\s)(#\S+)/g, (glued, before: string, tags: string) => {
    const names = tags.match(/[^#]+/g)
    return names ? before + names.map(name => `#${name}`).join(' ') : glued
  })

/** The comment of an edited copy, as the server keeps it. */
export function storedComment({ comment = '', commentURL }: Share): string {
  const text = separateTags(comment)
  return commentURL ? text.replaceAll(sampleLink(), LINK_TOKEN) : text
}

function withoutLinkAtEnd(comment: string, commentURL?: string) {
  const link = commentURL && [commentURL, LINK_TOKEN, sampleLink()].find(link => comment.endsWith(link))
  return link ? comment.slice(0, -link.length).replace(/\s$/, '') : comment
}

/** Whether the user has written a comment: it is neither the given nor a suggested one. */
export function isEdited({ comment = '', commentURL, suggestedComments = [] }: Share, given = ''): boolean {
  const words = withoutLinkAtEnd(comment, commentURL)
  return ![given, ...suggestedComments].some(offered => withoutLinkAtEnd(offered, commentURL) === words)
}
