import type { Share } from '@/articles/types/Share'

/** The hashtags and mentions that the organisation requires in the comment. */
export function mandatoryTags({ HashtagsAndMentions = [], LockHashtagsAndMentions }: Share): string[] {
  if (!LockHashtagsAndMentions) return []
  return String(HashtagsAndMentions)
    .split(',')
    .filter(tag => tag.trim())
}

/** A single word must be there exactly. Of several words, each must be somewhere, also in another case. */
function holds(text: string, tag: string): boolean {
  const words = tag.trim().split(/\s+/)
  if (words.length === 1) return text.split(/\s+/).includes(words[0]!)
  return words.every(word => text.toLowerCase().includes(word.toLowerCase()))
}

/** Adds the missing tags on a new line. Comments for single networks stay as they are. */
export function withMandatoryTags(share: Share): string {
  let text = share.comment ?? ''
  if (share.networkSuggestedComments) return text
  let separator = '\r\n'
  for (const tag of mandatoryTags(share)) {
    if (holds(text, tag)) continue
    text += separator + tag
    separator = ' '
  }
  return text
}
