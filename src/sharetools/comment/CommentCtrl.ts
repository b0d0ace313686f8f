import { computed, ref, type Ref } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { isEdited } from '@/shares/sending/comment'
import { useMentions } from './mentions'
import { networksOf, type CommentNetwork } from './networkComments'
import type { Offer } from './suggested/wording'

/** The comment of a share; where each network has its own, the one on show. */
export function CommentCtrl(share: Ref<CardItem>) {
  const networks = computed(() => (share.value.networkSuggestedComments ? networksOf(share.value) : []))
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

  /** What was put in last without being typed. */
  let placed: string | undefined

  /** Takes a comment over; what the person has written themselves is only replaced when they agree. */
  async function place(offer: Offer): Promise<boolean> {
    const isOwn = offer.more.aiGenComment || isEdited({ ...share.value, comment: text.value }, placed)
    if (text.value.trim() && isOwn && !(await confirmAlert('', langDoc.shareToolsAIComments.replaceComment)))
      return false
    Object.assign(share.value, offer.more)
    text.value = placed = offer.text
    return true
  }

  return { networks, network, text, place, addMention: useMentions(share) }
}
