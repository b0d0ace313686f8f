import { computed, reactive, shallowRef } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go, goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { allowCompose, currentlyDelegating, isSuperAdvisor, user } from '@/session/UserData'
import { startEditing } from '@/sharetools/onPage'
import { forgetUnsaved, isUnsaved } from '@/sharetools/unsaved'

const newPost = (): CardItem => ({
  auid: String(Date.now()),
  CreatedOn: new Date().toISOString(),
  composed: true,
  Images: [],
  ...(user.settings.entTools?.allowComplianceNotes && { notes: '' }),
})

/** A post of one's own: written in the share tools, and shown as a card once it has been saved. */
export function ComposeCtrl() {
  const post = reactive(getArticlePermissions(newPost()))
  const { addToSched } = langDoc.articleCard
  const recommends = currentlyDelegating() && !isSuperAdvisor()
  const host: CardHost = {
    list: 'compose',
    allowShare: true,
    postLabel: recommends ? langDoc.controller.recommended : addToSched,
  }

  const editing = shallowRef<ReturnType<typeof startEditing>>()
  const isSaved = computed(() => !!post.shared)

  /** A link that opened the application begins another post; what was written is only given up for it on a yes. */
  async function begin() {
    const { discardChanges, updateLost } = langDoc.controller
    const left = startEditing(post, host)
    if (root.urlIntent && isUnsaved(left)) {
      if (await confirmAlert(discardChanges, updateLost)) forgetUnsaved(left)
      else Object.assign(root, { urlIntent: null, composeStream: '', composeComment: '' })
    }
    editing.value = startEditing(post, host)
  }

  const composeAnother = () => goInstead('main.compose', {}, true)

  /** The share tools are done: with a post that is saved now, or with one that was given up. */
  const close = () => isSaved.value || composeAnother()

  root.userExploresWithoutTakingAction = { isActionTaken: false, isExploring: false, location: window.location.href }
  logUser('compose')
  void begin()

  return {
    post,
    host,
    editing,
    isSaved,
    close,
    /** What became of it, in a word. */
    outcome: computed(() => {
      const { compose, controller } = langDoc
      return post.draft ? compose.savedDraft : post.posted ? controller.postSent : controller.pstSchedule
    }),
    composeAnother: allowCompose() ? composeAnother : undefined,
    goToDrafts: () => go('main.shares.draft'),
  }
}
