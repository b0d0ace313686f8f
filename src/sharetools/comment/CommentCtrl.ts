import { computed, ref, watch, type Ref } from 'vue'
import type { LinkedInMention } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { isEdited } from '@/shares/sending/comment'
import { networksOf, type CommentNetwork } from './networkComments'
import type { Offer } from './suggested/wording'

/**
 * Removes mentions whose names are deleted from the comment, and adds them again when the names come back, as after cut
 * and paste. Returns a function that adds a mention.
 */
function useMentions(share: Ref<CardItem>) {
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

/**
 * `network` is set where each network has its own comment: `text` is the one of this network then. What doesn't go to
 * networks has one comment.
 */
export function CommentCtrl(share: Ref<CardItem>, toNetworks = () => true) {
  const networks = computed(() => (share.value.networkSuggestedComments && toNetworks() ? networksOf(share.value) : []))
  const chosen = ref<CommentNetwork>()
  const network = computed({
    get: () => networks.value.find(name => name === chosen.value) ?? networks.value[0],
    set: name => (chosen.value = name),
  })

  const text = computed({
    get: () => (network.value ? share.value.networkSuggestedComments![network.value] : share.value.comment) ?? '',
    set: written => {
      if (network.value) share.value.networkSuggestedComments![network.value] = written
      else share.value.comment = written
    },
  })

  /** The latest comment that was chosen, not typed. */
  let chosenText: string | undefined

  /** Uses a proposed comment. Returns false when the user wants to keep the comment that they wrote. */
  async function place(offer: Offer): Promise<boolean> {
    const needsQuestion = offer.more.aiGenComment || isEdited({ ...share.value, comment: text.value }, chosenText)
    if (text.value.trim() && needsQuestion && !(await confirmAlert('', langDoc.shareToolsAIComments.replaceComment)))
      return false
    Object.assign(share.value, offer.more)
    text.value = chosenText = offer.text
    return true
  }

  return { networks, network, text, place, addMention: useMentions(share) }
}
