import { promiseTimeout } from '@vueuse/core'
import { computed, onScopeDispose, shallowRef, watch } from 'vue'
import { useGoneOut } from '@/articles/card/share/useGoneOut'
import { channelsOf, getArticlePermissions } from '@/articles/content/permissions'
import { shareWith } from '@/articles/content/shares'
import type { CardHost } from '@/articles/types/CardHost'
import type { CardItem } from '@/articles/types/CardItem'
import { noComposeLink } from '@/platform/launch/intents'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { endVisit, go, goInstead } from '@/session/navigation'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { currentlyDelegating, isSuperAdvisor, user } from '@/session/UserData'
import { forgetUnsaved, isWritten, postBeingSaved, startEditing } from '@/sharetools/onPage'

const newPost = (): CardItem => ({
  auid: String(Date.now()),
  CreatedOn: new Date().toISOString(),
  composed: true,
  Images: [],
  ...(user.settings.entTools?.allowComplianceNotes && { notes: '' }),
})

/** The post that the user has sent last may still be on its way. */
async function formerPostIsSaved() {
  while (postBeingSaved()) await promiseTimeout(100)
}

/** A new post: the user writes it in the share tools, and then sees it as a card. */
export function ComposeCtrl() {
  const { addToSched } = langDoc.articleCard
  const recommends = currentlyDelegating() && !isSuperAdvisor()
  const host: CardHost = {
    list: 'compose',
    allowShare: true,
    postLabel: recommends ? langDoc.controller.recommended : addToSched,
  }

  const blank = getArticlePermissions(newPost())
  const begin = () => postBeingSaved() ?? startEditing(blank, host, { tab: channelsOf(blank)[0] ?? 'social' })
  const editing = shallowRef<ReturnType<typeof begin>>()
  /** The post once it is saved. */
  const post = computed(() => shareWith(editing.value?.saved?.sURL))
  const isOut = useGoneOut(() => post.value ?? blank)

  /** A link that has opened the application starts a new post. The user is asked whether to drop an unfinished one. */
  async function dropUnfinishedPost() {
    if (!root.urlIntent) return
    if (postBeingSaved()) await whileLoading(formerPostIsSaved)
    const { keepUnfinished, startNew, unfinished, unfinishedTitle } = langDoc.compose
    const { keptAs } = begin()
    if (!isWritten(keptAs) || (await confirmAlert(unfinishedTitle, unfinished, noOrYes(keepUnfinished, startNew))))
      forgetUnsaved(keptAs)
    else Object.assign(root, noComposeLink)
  }
  void dropUnfinishedPost().then(() => (editing.value = begin()))

  const composeAnother = () => goInstead('main.compose', {}, true)

  /** The post is saved, given up or, from its card, deleted. */
  const close = () => (post.value ? endVisit() : composeAnother())
  watch(() => !!post.value, close)

  root.userExploresWithoutTakingAction = { isActionTaken: false, isExploring: false, location: window.location.href }
  logUser('compose')
  onScopeDispose(() => Object.assign(root, { isPlugin: false, isPluginCompose: false }))

  return {
    post,
    host,
    editing,
    close,
    /** Says what has happened to the saved post. */
    outcome: computed(() => {
      const { compose, controller, tips } = langDoc
      if (post.value?.draft) return compose.savedDraft
      if (post.value?.delegateRec) return controller.recommended
      if (isOut.value) return controller.postSent
      return post.value?.compliantShareNow ? tips.shareSoon : controller.pstSchedule
    }),
    composeAnother,
    goToDrafts: () => go('main.shares.draft'),
  }
}
