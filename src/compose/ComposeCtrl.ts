import { computed, onScopeDispose, reactive, ref, shallowRef, watch } from 'vue'
import { getArticlePermissions } from '@/articles/content/permissions'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { noComposeLink } from '@/platform/launch/intents'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go, goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { currentlyDelegating, isSuperAdvisor, user } from '@/session/UserData'
import { forgetUnsaved, isUnsaved, startEditing, tabsFor } from '@/sharetools/onPage'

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

  const begin = () => startEditing(post, host, { tab: tabsFor(post)[0] })
  const editing = shallowRef<ReturnType<typeof begin>>()
  const isSaved = ref(false)

  /** A link that opened the application begins another post; an unfinished one is only given up for it on a yes. */
  async function makeRoom() {
    const { keepUnfinished, startNew, unfinished, unfinishedTitle } = langDoc.compose
    const left = begin()
    if (!root.urlIntent || !isUnsaved(left)) return
    if (await confirmAlert(unfinishedTitle, unfinished, noOrYes(keepUnfinished, startNew))) forgetUnsaved(left)
    else Object.assign(root, noComposeLink)
  }
  void makeRoom().then(() => (editing.value = begin()))

  const composeAnother = () => goInstead('main.compose', {}, true)

  /** The share tools are done: with a post that is saved now, or with one that was given up. */
  const close = () => (post.shared ? (isSaved.value = true) : composeAnother())
  watch(
    () => !!post.shared,
    isShared => isShared || composeAnother(),
  )

  root.userExploresWithoutTakingAction = { isActionTaken: false, isExploring: false, location: window.location.href }
  logUser('compose')
  onScopeDispose(() => Object.assign(root, { isPlugin: false, isPluginCompose: false }))

  return {
    post,
    host,
    editing,
    isSaved,
    close,
    /** What became of it, in a word. */
    outcome: computed(() => {
      const { compose, controller, tips } = langDoc
      if (post.draft) return compose.savedDraft
      if (post.delegateRec) return controller.recommended
      if (post.compliantShareNow) return tips.shareSoon
      return post.posted ? controller.postSent : controller.pstSchedule
    }),
    composeAnother,
    goToDrafts: () => go('main.shares.draft'),
  }
}
