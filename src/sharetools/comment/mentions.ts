import { watch, type Ref } from 'vue'
import type { LinkedInMention } from '@/articles/types/Article'
import type { Share } from '@/articles/types/Share'

/**
 * Removes mentions whose names are deleted from the comment, and adds them again when the names come back, as after cut
 * and paste. Returns a function that adds a mention.
 */
export function useMentions(share: Ref<Share>) {
  let removed: LinkedInMention[] = []

  watch(
    () => share.value.comment ?? '',
    comment => {
      const known = [...(share.value.linkedinMentions ?? []), ...removed]
      if (!known.length) return
      const isThere = ({ mention }: LinkedInMention) => comment.includes(`@${mention}`)
      share.value.linkedinMentions = known.filter(isThere)
      removed = known.filter(mention => !isThere(mention))
    },
  )

  return (mention: LinkedInMention) => {
    removed = removed.filter(({ id }) => id !== mention.id)
    share.value.linkedinMentions = [...(share.value.linkedinMentions ?? []), mention]
  }
}
