import { deployment } from '@/platform/deployment'
import { escapeRegExp } from '@/platform/escapeRegExp'
import { escapeHtml, sanitise, type SafeMarkup } from '@/platform/markup'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import './comment.css'
import { cut } from './texts'

/** What formatting reads of an article or share. */
export interface Commented {
  comment?: string
  Link?: string
  Image?: string
  Images?: string[]
  video?: unknown
  fromQuote?: boolean
  linkedinMentions?: { mention: string; vanityName?: string }[]
  /** The hashtags and mentions that a share of it must carry. */
  HashtagsAndMentions?: string[] | string
}

/** How much of a comment a card shows, and what a line of it counts at least. */
export function commentBudget(comment: string, isCommentOnly = false): [maxCharLimit: number, txtLimPerLine: number] {
  if (isCommentOnly) return [800, 40]
  const start = comment.slice(0, 105)
  if (!/[\r\n]/.test(start)) return [135, 45]
  return [start.split('\n').length > 3 ? 60 : 105, 45]
}

/** Room for the link that shows the rest. */
const SEE_MORE_ROOM = 15

/** Cuts a comment to a number of characters, of which every line takes at least a line's width. */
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

/** Tags and mentions of more than one word, which a hashtag's characters alone wouldn't find, as the comment has them. */
function wordyTags(comment: string, tags: Commented['HashtagsAndMentions'] = []) {
  const list = typeof tags === 'string' ? tags.split(',') : tags
  return list
    .map(tag => tag.trim())
    .filter(tag => tag.includes(' '))
    .flatMap(tag => comment.match(new RegExp(escapeRegExp(tag), 'i'))?.[0] ?? [])
}

/** A text in pieces, of which every second one matches. */
const split = (text: string, pattern: RegExp) => text.split(new RegExp(`(${pattern.source})`, pattern.flags))

function markMatches(text: string, pattern: RegExp, wrap: (match: string, escaped: string) => string) {
  return split(text, pattern)
    .map((piece, place) => (place % 2 ? wrap(piece, escapeHtml(piece)) : escapeHtml(piece)))
    .join('')
}

const longestFirst = (texts: string[]) => [...texts].sort((a, b) => b.length - a.length)

/** Hashtags, and whatever else stands out in a comment on an article. */
function marksIn(comment: string, { HashtagsAndMentions, linkedinMentions = [] }: Commented) {
  const mentions = linkedinMentions.map(({ mention }) => `@${mention}`)
  const names = longestFirst([...mentions, ...wordyTags(comment, HashtagsAndMentions)])
  return new RegExp([...names.map(escapeRegExp), hashtag].join('|'), 'g')
}

/** A comment in pieces, of which every second one stands out. */
export const commentPieces = (comment: string, article: Commented) => split(comment, marksIn(comment, article))

/**
 * A comment as a card shows it: hashtags in bold, mentions as links to the member's profile. The original card cuts a
 * long one, unless it is a quote; its "see more" acts through the area around it. With objected words it shows whole,
 * and only those are marked.
 */
export function hashComment(
  comment: string | undefined,
  badWords?: string[] | null,
  article: Commented = {},
  isCommentOnly = false,
  fromQuote = false,
): SafeMarkup {
  if (!comment) return sanitise('')
  if (badWords) {
    const words = longestFirst(badWords.filter(Boolean)).map(escapeRegExp)
    if (!words.length) return sanitise(escapeHtml(comment))
    return sanitise(
      markMatches(
        comment,
        new RegExp(words.join('|'), 'gi'),
        (_, word) => `<mark class="comment-objected">${word}</mark>`,
      ),
    )
  }

  const cuts = user.settings.disObj?.origCard && !fromQuote
  const shown = cuts ? formatComment(comment, ...commentBudget(comment, isCommentOnly)) : { comment, overflow: false }

  const profiles = new Map(article.linkedinMentions?.map(({ mention, vanityName }) => [`@${mention}`, vanityName]))
  const markup = markMatches(shown.comment, marksIn(comment, article), (match, escaped) => {
    if (!profiles.has(match)) return `<b>${escaped}</b>`
    const vanityName = profiles.get(match)
    if (!vanityName) return `<b class="comment-mention">${escaped}</b>`
    return `<a class="comment-mention" href="${escapeHtml(linkedInProfile(vanityName))}">${escaped}</a>`
  }).replace(/\r\n?|\n/g, '<br>')

  const seeMore = `<span class="comment-more" role="button" tabindex="0">... ${langDoc.intro.seeMore.toLowerCase()}</span>`
  return sanitise(shown.overflow ? `${markup} ${seeMore}` : markup)
}

/** Says whether there is a comment and nothing to go with it. */
export const isCommentOnly = ({ comment, Link, Image, Images, video }: Commented) =>
  !!comment && !Link && !Image && !Images?.length && !video

/** The comment of an article, or a comment by itself, as `hashComment` shows it. */
export function unsafeComment(commented: Commented | string, commentOnly = false): SafeMarkup {
  if (typeof commented === 'string') return hashComment(commented, null, {}, commentOnly)
  return hashComment(commented.comment, null, commented, isCommentOnly(commented), commented.fromQuote)
}
