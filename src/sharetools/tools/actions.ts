/*
 * Works out which buttons the share tools show for one editing session, with their texts and
 * states. Small builders return an action, or undefined where it doesn't apply, and two computed
 * lists filter out the gaps. Facts about the card are read once at the opening, while the lists
 * follow the changing state of `editing` and `isSaving`. The work itself is done by the callbacks
 * in `doing`.
 */
import { computed, type Ref } from 'vue'
import { savedId } from '@/articles/content/shares'
import { openers, type Openers } from '@/articles/openers'
import { langDoc } from '@/session/LangService'
import { mainAcc, user } from '@/session/UserData'
import { mayShareNow, shareNowText } from '../compliance/shareNow'
import { isNewPost, type Editing } from '../editing'
import type { ShareType } from '@/shares/ShareArticleService'

/** A button of the share tools. */
export interface Action {
  name: 'cancel' | 'remove' | 'saveDraft' | 'shareNow' | 'submit' | 'send'
  text: string
  act(): unknown
  isMain?: boolean
  disabled?: boolean
}

interface Doing {
  save(type: ShareType): unknown
  submit(): unknown
  sendFromDevice(send: Openers['deviceShare']): unknown
  remove(): unknown
  close(): unknown
}

export function useActions(editing: Editing, isSaving: Ref<boolean>, doing: Doing) {
  const { card, share } = editing
  const isNew = isNewPost(editing)
  const isDraft = !!card.draft
  // Stays as it was at the opening: when only some networks take the share, the rest is still new.
  const isSaved = !!savedId(card)
  const publishes = mainAcc(true)
  const { aiGeneratedUserCommentsWithChatGPT: writesComments, useOldShareModal } = user.settings.entTools ?? {}
  // A new post doesn't get the classic layout if `writesComments` is on, even with
  // `useOldShareModal`.
  const isClassic = !!useOldShareModal && !(isNew && writesComments)

  const isBusy = () => editing.preCheck.running || isSaving.value || editing.adding > 0
  const mayNotGoOut = () => isBusy() || editing.preCheck.disposition === 'rejected'

  function cancel(): Action {
    const text = isNew ? langDoc.compose.btnReset : langDoc.companyModal.btnCancel
    // Leaves out `editing.adding`, unlike `isBusy`, so that the user can still get out while
    // something is being added.
    return { name: 'cancel', text, act: doing.close, disabled: editing.preCheck.running || isSaving.value }
  }

  function remove(): Action | undefined {
    if (editing.rows || !isSaved) return undefined
    const { removeDraft, unrecommend, unschedule } = langDoc.controller
    const withdraw = card.delegateRec ? langDoc.sharedTerms.remove : unschedule
    // A draft is removed as such, whoever edits it. Otherwise somebody who publishes withdraws the
    // share, and a delegate takes back the recommendation.
    const text = isDraft ? removeDraft : publishes ? withdraw : unrecommend
    return { name: 'remove', text, act: doing.remove, disabled: isBusy() }
  }

  function saveDraft(): Action | undefined {
    // A saved share that is no draft can't be turned back into one.
    if (editing.rows || (isSaved && !isDraft)) return undefined
    const act = () => doing.save('draft')
    return { name: 'saveDraft', text: langDoc.controller.saveDraft, act, disabled: isBusy() }
  }

  function shareNow(): Action | undefined {
    if (editing.rows || !mayShareNow(editing)) return undefined
    return { name: 'shareNow', text: shareNowText(share), act: () => doing.save('now'), disabled: mayNotGoOut() }
  }

  function submitText(): string {
    const { controller, shareTools, social } = langDoc
    // A scheduled share is updated. A recommendation goes on to the next lines: a delegate
    // recommends it again, and somebody who publishes gets the text for scheduling or submitting.
    if (isSaved && !isDraft && !card.delegateRec && !editing.rows) return social.update
    if (!publishes) return controller.recommend
    if (isDraft && editing.when === 'now') return shareNowText(share)
    return isDraft || isClassic ? shareTools.schedule : shareTools.submit
  }

  const submit = (): Action => ({
    name: 'submit',
    text: submitText(),
    act: doing.submit,
    isMain: true,
    disabled: mayNotGoOut(),
  })

  function send(): Action {
    const isEmail = editing.tab === 'email'
    const { btnEmail, btnSMS } = langDoc.shareTools
    const act = () => doing.sendFromDevice(isEmail ? openers.deviceShare : openers.SMSShare)
    return { name: 'send', text: isEmail ? btnEmail : btnSMS, act, isMain: true, disabled: editing.adding > 0 }
  }

  const actions = computed(() => {
    const isSocial = editing.tab === 'social'
    if (!isSocial && !isNew && !isDraft) return [send()]
    // In the classic layout `remove` stands among the `options` of the social tab, so `cancel`
    // takes its place here. A saved draft in the other layout gets `remove`, `saveDraft` and
    // `submit`.
    const first = isClassic || isNew ? cancel() : remove()
    return [first, saveDraft(), isSocial ? submit() : send()].filter(action => !!action)
  })

  /** The classic layout has more buttons in place of the choice between now and later. */
  const options = computed(() =>
    isClassic && editing.tab === 'social' ? [shareNow(), remove()].filter(action => !!action) : [],
  )

  return { actions, options, isClassic }
}
