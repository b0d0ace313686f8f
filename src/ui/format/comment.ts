import { deployment } from '@/platform/deployment'
import { escapeRegExp } from '@/platform/escapeRegExp'
import { markup, type SafeMarkup } from '@/platform/markup'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import './comment.css'
import { cut } from './texts'

export interface Commented {
  comment?: string
  Link?: string
  Image?: string
  Images?: string[]
  video?: unknown
  fromQuote?: boolean
  linkedinMentions?: { mention: string; vanityName?: string }[]
  /** The hashtags and mentions that every share must have. */
  HashtagsAndMentions?: string[] | string
}

/** How many characters of a comment a card shows. A short line counts as `txtLimPerLine` characters. */
export function commentBudget(comment: string, isCommentOnly = false): [maxCharLimit: number, txtLimPerLine: number] {
  if (isCommentOnly) return [800, 40]
  const start = comment.slice(0, 105)
  if (!/[\r\n]/.test(start)) return [135, 45]
  return [start.split('\n').length > 3 ? 60 : 105, 45]
}

/** Space for the link "see more", in characters. */
const SEE_MORE_ROOM = 15

export function formatComment(comment: string, maxCharLimit: number, txtLimPerLine: number) {
  const lines = comment.split(/\r\n?|\n/)
  if (lines.length === 1) {
    const overflow = comment.length > maxCharLimit
    return { comment: overflow ? cut(comment, maxCharLimit - SEE_MORE_ROOM) : comment, overflow }
  }

  const kept: string[] = []
  let count = 0
  let overflow = false
  for (const line of lines) {
    const counted = line ? Math.max(line.length, txtLimPerLine) : 0
    overflow = counted > 0 && count + counted >= maxCharLimit
    kept.push(overflow ? cut(line, maxCharLimit - count - SEE_MORE_ROOM) : line)
    if (overflow) break
    count += counted
  }
  return { comment: kept.join('\n').trim(), overflow }
}

export const linkedInProfile = (vanityName: string) => `${deployment.linkedInURL}/in/${encodeURIComponent(vanityName)}`

const hashtag = String.raw`#[\wÀ-ÖØ-ÝÀ-öø-ž#/\\-]+`

/** Hashtags and mentions with spaces, spelt as in the comment. The pattern `hashtag` doesn't find them. */
function tagsWithSpaces(comment: string, tags: Commented['HashtagsAndMentions'] = []) {
  const list = typeof tags === 'string' ? tags.split(',') : tags
  return list
    .map(tag => tag.trim())
    .filter(tag => tag.includes(' '))
    .flatMap(tag => comment.match(new RegExp(escapeRegExp(tag), 'i'))?.[0] ?? [])
}

/** Splits a text so that every second piece matches the pattern. */
const split = (text: string, pattern: RegExp) => text.split(new RegExp(`(${pattern.source})`, pattern.flags))

const withLineBreaks = (text: string) =>
  markup`${text.split(/\r\n?|\n/).map((line, index) => (index ? markup`<br>${line}` : markup`${line}`))}`

const markMatches = (text: string, pattern: RegExp, mark: (match: string) => SafeMarkup) =>
  split(text, pattern).map((piece, index) => (index % 2 ? mark(piece) : withLineBreaks(piece)))

const longestFirst = (texts: string[]) => [...texts].sort((a, b) => b.length - a.length)

/** A pattern for the hashtags and mentions in a comment. */
function tagPattern(comment: string, { HashtagsAndMentions, linkedinMentions = [] }: Commented) {
  const mentions = linkedinMentions.map(({ mention }) => `@${mention}`)
  const names = longestFirst([...mentions, ...tagsWithSpaces(comment, HashtagsAndMentions)])
  return new RegExp([...names.map(escapeRegExp), hashtag].join('|'), 'g')
}

/** Splits a comment so that every second piece is a hashtag or mention. */
export const commentPieces = (comment: string, article: Commented) => split(comment, tagPattern(comment, article))

/** A whole comment, in which only the words are marked that the review objects to. */
export function markObjected(comment: string, objected: string[]): SafeMarkup {
  const words = longestFirst(objected.filter(Boolean)).map(escapeRegExp)
  if (!words.length) return markup`${comment}`
  const pattern = new RegExp(words.join('|'), 'gi')
  return markup`${markMatches(comment, pattern, word => markup`<mark class="comment-objected">${word}</mark>`)}`
}

/**
 * A comment as a card shows it: hashtags are bold, mentions link to the member's profile. The original card cuts a long
 * comment, unless it is a quote; a tap on "see more" is handled by the element around the comment.
 */
export function hashComment(
  comment: string | undefined,
  article: Commented = {},
  isCommentOnly = false,
  fromQuote = false,
): SafeMarkup {
  if (!comment) return markup``

  const cuts = user.settings.disObj?.origCard && !fromQuote
  const shown = cuts ? formatComment(comment, ...commentBudget(comment, isCommentOnly)) : { comment, overflow: false }

  const profiles = new Map(article.linkedinMentions?.map(({ mention, vanityName }) => [`@${mention}`, vanityName]))
  const marked = markMatches(shown.comment, tagPattern(comment, article), tag => {
    if (!profiles.has(tag)) return markup`<b>${tag}</b>`
    const vanityName = profiles.get(tag)
    if (!vanityName) return markup`<b class="comment-mention">${tag}</b>`
    const address = linkedInProfile(vanityName)
    return markup`<a class="comment-mention" href="${address}" target="_blank" rel="noopener noreferrer">${tag}</a>`
  })
  if (!shown.overflow) return markup`${marked}`
  const seeMore = langDoc.intro.seeMore.toLowerCase()
  return markup`${marked} <span class="comment-more" role="button" tabindex="0">... ${seeMore}</span>`
}

export const isCommentOnly = ({ comment, Link, Image, Images, video }: Commented) =>
  !!comment && !Link && !Image && !Images?.length && !video

/** `hashComment` for an article, or for a comment alone. */
export function unsafeComment(commented: Commented | string, commentOnly = false): SafeMarkup {
  if (typeof commented === 'string') return hashComment(commented, {}, commentOnly)
  return hashComment(commented.comment, commented, isCommentOnly(commented), commented.fromQuote)
}
