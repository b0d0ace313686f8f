import { computed, ref } from 'vue'
import { isPlanned } from '@/articles/card/facts'
import { openers, type Openers } from '@/articles/openers'
import { rulesOf } from '@/articles/types/cardRules'
import type { Share } from '@/articles/types/Share'
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { root } from '@/session/root'
import { currentlyDelegating, mainAcc, user } from '@/session/UserData'
import { getSchedule } from '@/shares/ShareArticleService'
import { showToast } from '@/ui/messages/toasts'
import { rememberComment } from './comment/givenComments'
import { mayShareNow, shareNowText } from './compliance/shareNow'
import { isNewPost, type Editing } from './editing'
import { tabsFor } from './openShareTools'
import { shareForSeveral } from './owners/shareForSeveral'
import { saveShare, type SaveType } from './saving/saveShare'
import { watchUpload } from './saving/watchUpload'
import { deleteShare } from './shareActions'
import { forgetUnsaved, keepUnsaved } from './unsaved/unsaved'

export interface Action {
  text: string
  act(): unknown
  isMain?: boolean
  disabled?: boolean
}

/** What somebody may have changed. */
const edited = ({ media, share }: Editing) =>
  JSON.stringify([
    share.comment ?? '',
    share.networkSuggestedComments,
    share.date,
    share.time,
    share.socialNetworks,
    share.Link,
    share.Images,
    media.map(({ id }) => id),
  ])

/** The share tools on one article or share; `done` closes them. */
export function ShareToolsCtrl(editing: Editing, done: () => void) {
  const { card, host, share } = editing
  const { stage } = rulesOf(host)
  const isNew = isNewPost(editing)
  const isDraft = stage === 'draft' || !!card.draft
  /** As it was opened: when only some networks take it, the rest is still new. */
  const isSaved = !!card.shared
  const publishes = mainAcc(true)
  const isClassic = !!user.settings.entTools?.useOldShareModal
  const isTakingLink = ref(false)
  const isSaving = computed(() => !!card.running || isTakingLink.value)

  let atFirst = edited(editing)
  rememberComment(card)
  keepUnsaved(editing)

  /** Proposes the next free moment, unless the person has been quicker. A draft keeps one that was chosen for it. */
  async function proposeMoment() {
    if (isDraft ? share.slot === false && isPlanned(share.postTime) : isSaved) return
    const untouched = edited(editing) === atFirst
    const slot = await getSchedule(share)
    if (!slot || editing.changedMoment) return
    Object.assign(share, slot)
    if (untouched) atFirst = edited(editing)
  }
  void proposeMoment()

  /** What goes out takes the link along that was typed last. What is said about that, the person hears first. */
  async function isWhole(): Promise<boolean> {
    if (isTakingLink.value) return false
    isTakingLink.value = true
    const isTaken = (await editing.takeLink?.()) ?? true
    isTakingLink.value = false
    return isTaken
  }

  async function save(type: SaveType, asDraft = false) {
    if (!(await isWhole())) return
    const outcome = await saveShare(editing, type, asDraft)
    if (outcome?.kind !== 'saved') return
    done()
    if (outcome.share.artReShareId) await showAgain(outcome.share)
    else if (type === 'draft') await go('main.shares.schedule')
  }

  /** What was shared again has no card here: it is shown where it waits, or with what has gone out already. */
  function showAgain({ draft, origTitle, postNow, sURL = '', Title }: Share) {
    root.artReShareId = sURL
    if (publishes && !postNow && !draft) showToast(langDoc.shareTools.newPostScheduled, { title: origTitle || Title })
    const stays = postNow && root.nav === 'main.shares.history'
    return go(stays ? 'main.shares.history' : 'main.shares.schedule', {}, true)
  }

  const submit = () => (editing.rows ? shareForSeveral(editing, done) : save(editing.when))

  function finish() {
    forgetUnsaved(editing)
    done()
  }

  /** Has the person's own device send it. A post that has been mailed can still be published. */
  async function hand(send: Openers['deviceShare']) {
    if (!(await isWhole())) return
    const attached = { files: editing.media.map(({ file }) => file), watched: watchUpload(editing) }
    const isSent = await send?.(share, editing.position ?? 0, { ...host, attached })
    editing.upload = undefined
    if (isSent && !isNew) finish()
  }

  async function remove() {
    done()
    await deleteShare(card)
  }

  const offers = computed(() => {
    const { controller, shareTools, social } = langDoc
    const { adding, preCheck, rows } = editing
    const sendsNothing = preCheck.running || !!card.running || adding > 0
    const sendsNoPost = sendsNothing || preCheck.disposition === 'rejected'
    const isNow = editing.when === 'now'
    const submitText = isClassic ? shareTools.schedule : shareTools.submit
    return {
      remove: !rows &&
        (!!host.allowDelete || isSaved) && {
          text: isDraft ? controller.removeDraft : publishes ? controller.unschedule : controller.unrecommend,
          act: remove,
          disabled: sendsNothing,
        },
      keepDraft: !rows &&
        (isDraft || !isSaved) && {
          text: controller.saveDraft,
          act: () => save('date', true),
          disabled: sendsNothing,
        },
      shareNow: !rows &&
        mayShareNow(host) && { text: shareNowText(editing.share), act: () => save('now'), disabled: sendsNoPost },
      submit: isDraft
        ? stage === 'draft' && {
            text: !publishes ? controller.recommend : isNow ? shareNowText(share) : shareTools.schedule,
            act: () => save(isNow ? 'now' : 'draft'),
            isMain: true,
            disabled: sendsNoPost,
          }
        : {
            text: isSaved && !card.delegateRec && !rows ? social.update : publishes ? submitText : controller.recommend,
            act: submit,
            isMain: true,
            disabled: sendsNoPost,
          },
    }
  })

  const actions = computed<Action[]>(() => {
    const { companyModal, compose, shareTools } = langDoc
    const { tab } = editing
    if (tab === 'email' || tab === 'sms') {
      const send = tab === 'email' ? openers.deviceShare : openers.SMSShare
      const text = tab === 'email' ? shareTools.btnEmail : shareTools.btnSMS
      return [{ text, isMain: true, act: () => hand(send), disabled: editing.adding > 0 }]
    }
    const { keepDraft, remove, submit } = offers.value
    const text = isNew ? compose.btnReset : companyModal.btnCancel
    const cancel = { text, act: close, disabled: editing.preCheck.running || isSaving.value }
    return [isClassic || isNew ? cancel : remove, keepDraft, submit].filter(action => !!action)
  })

  /** The older layout has a way out at once in place of a choice, and what removes the share beside it. */
  const options = computed<Action[]>(() => {
    const { remove, shareNow } = offers.value
    return isClassic && editing.tab === 'social' ? [shareNow, remove].filter(action => !!action) : []
  })

  /** Asks before anything that was written or chosen is given up. */
  async function close() {
    if (isSaving.value) return
    const { discardChanges, updateLost } = langDoc.controller
    if (edited(editing) === atFirst || (await confirmAlert(discardChanges, updateLost))) finish()
  }

  const tabs = tabsFor(share, !!editing.rows)

  return {
    /** The bar is left out where there is nothing to choose. */
    tabs: tabs.length > 1 && stage !== 'scheduled' && !currentlyDelegating() ? tabs : [],
    title: computed(() => langDoc.shareTools[isSaved || isDraft ? 'editPost' : 'createPost']),
    actions,
    options,
    isClassic,
    isSaving,
    close,
  }
}
