import type { Share } from '@/articles/types/Share'

/** The hashtags and mentions that an organisation wants in the comment. */
export function mandatoryTags({ HashtagsAndMentions = [], LockHashtagsAndMentions }: Share): string[] {
  if (!LockHashtagsAndMentions) return []
  return String(HashtagsAndMentions)
    .split(',')
    .filter(tag => tag.trim())
}

/** A single word has to stand there just so; of a tag with several words, each somewhere. */
function holds(text: string, tag: string): boolean {
  const words = tag.trim().split(/\s+/)
  if (words.length === 1) return text.split(/\s+/).includes(words[0]!)
  return words.every(word => text.toLowerCase().includes(word.toLowerCase()))
}

/**
 * The comment with those mandatory tags that it lacks, on a line of their own. Comments for single networks go out as the
 * organisation and the person have worded them.
 */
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
