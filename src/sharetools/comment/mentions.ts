import { watch, type Ref } from 'vue'
import type { LinkedInMention } from '@/articles/types/Article'
import type { Share } from '@/articles/types/Share'

/**
 * A share knows whom the names in its comment mean as long as they stand there. Cut out and put in elsewhere, a name still
 * means the same person. Answers a function that adds a mention.
 */
export function useMentions(share: Ref<Share>) {
  let gone: LinkedInMention[] = []

  watch(
    () => share.value.comment ?? '',
    comment => {
      const known = [...(share.value.linkedinMentions ?? []), ...gone]
      if (!known.length) return
      const stands = ({ mention }: LinkedInMention) => comment.includes(`@${mention}`)
      share.value.linkedinMentions = known.filter(stands)
      gone = known.filter(mention => !stands(mention))
    },
  )

  return (mention: LinkedInMention) => {
    gone = gone.filter(({ id }) => id !== mention.id)
    share.value.linkedinMentions = [...(share.value.linkedinMentions ?? []), mention]
  }
}
