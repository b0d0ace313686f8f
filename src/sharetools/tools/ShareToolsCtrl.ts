import { computed } from 'vue'
import { isPlanned } from '@/articles/card/facts'
import { beingSaved } from '@/articles/card/shown'
import { channelsOf } from '@/articles/content/permissions'
import { savedId } from '@/articles/content/shares'
import type { Openers } from '@/articles/openers'
import { rulesOf } from '@/articles/types/cardRules'
import type { Share } from '@/articles/types/Share'
import { onReturn } from '@/platform/onReturn'
import { confirmAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { go } from '@/session/navigation'
import { root } from '@/session/root'
import { tellSaved } from '@/shares/screens/tellSaved'
import { getSchedule, type ShareType } from '@/shares/ShareArticleService'
import { showToast } from '@/ui/messages/toasts'
import { dropVerdictWithChange } from '../compliance/preCheck'
import { isNewPost, type Editing } from '../editing'
import { shareForSeveral } from '../owners/shareForSeveral'
import { isEmptyPost } from '../saving/readyToSave'
import { saveShare, watchUpload, whileSaving } from '../saving/saveShare'
import { deleteShare, goOnAfter } from '../shareActions'
import { hasArrived } from '../unsaved/unfinishedShare'
import { endEditing, keepUnsaved } from '../unsaved/unsaved'
import { useActions } from './actions'

/** `done` closes the share tools. */
export function ShareToolsCtrl(editing: Editing, done: () => void) {
  const { card, host, share } = editing
  const { stage } = rulesOf(host)
  const isNew = isNewPost(editing)
  const isDraft = !!card.draft
  const isSaved = !!savedId(card)
  const isSaving = computed(() => beingSaved.has(editing.keptAs))

  // Opening.

  dropVerdictWithChange(editing)
  const { entries, isChanged } = keepUnsaved(editing)
  void hasArrived(editing.keptAs).then(isSaved => isSaved && finish())
  let proposal = proposeMoment()
  // After a night, it may have passed, or another post may have taken it.
  onReturn(() => (proposal = proposeMoment()))

  /** Proposes the next free moment, unless the share has one to come. Drafts keep only what the user has chosen. */
  async function proposeMoment() {
    if (isSaved && isPlanned(share.postTime) && (!isDraft || share.slot === false)) return
    const slot = await getSchedule(share)
    if (!editing.changedMoment || !share.postTime) Object.assign(share, slot)
  }

  // Saving.

  /**
   * Adds the link that is still in its field, and waits for the proposed moment if that is needed. Returns false when
   * the user has to look at something first.
   */
  const prepare = (needsMoment = false) =>
    whileSaving(editing, async () => {
      if (needsMoment) await proposal
      return (await editing.takeLink?.()) ?? true
    })

  async function save(type: ShareType) {
    if (!(await prepare(type === 'date'))) return
    const sent = entries()
    // If the user has gone on writing, the next save changes the share that has arrived.
    const outcome = await saveShare(editing, type, found => entries() === sent && finish(found))
    if (outcome?.kind !== 'saved' && outcome?.kind !== 'over') return
    done()
    if (outcome.kind === 'over') return goOnAfter(editing, outcome.share)
    const { share: saved } = outcome
    if (editing.isAnother && !isSaved && !saved.networkSuggested) await showNewShare(saved)
    else if (type === 'date' && stage === 'draft') await go('main.shares.schedule')
  }

  /** A share that was made beside another one has no card on this page: its list opens. */
  function showNewShare(share: Share) {
    const { delegateRec, draft, origTitle, postNow, sURL = '', Title } = share
    // Some lists have said so already.
    if (!host.saved) {
      if (draft || delegateRec) tellSaved(share)
      else if (!postNow) showToast(langDoc.shareTools.newPostScheduled, { title: origTitle || Title })
    }
    if (delegateRec && !draft) return undefined
    root.artReShareId = sURL
    const list = draft ? 'draft' : postNow && root.nav === 'main.shares.history' ? 'history' : 'schedule'
    return go(`main.shares.${list}`, { isJustSaved: true }, true)
  }

  async function submit() {
    if (!editing.rows) return save(editing.when)
    if (await prepare(true)) await shareForSeveral(editing, done)
  }

  /** Has the user's own device send the share. A new post stays open: it can still be published. */
  async function sendFromDevice(send: Openers['deviceShare']) {
    if (!(await prepare()) || isEmptyPost(editing)) return
    const attached = { files: editing.media.map(({ file }) => file), watched: watchUpload(editing) }
    const isSent = await send(share, editing.position ?? 0, { ...host, attached })
    editing.upload = undefined
    if (isSent && !isNew) finish()
  }

  // Closing.

  function finish(saved?: Share) {
    endEditing(editing, saved)
    done()
  }

  async function close() {
    if (isSaving.value) return
    const { discardChanges, updateLost } = langDoc.controller
    if (!isChanged() || (await confirmAlert(discardChanges, updateLost))) finish()
  }

  async function remove() {
    done()
    await deleteShare(editing.card)
  }

  const tabs = channelsOf(share)
  return {
    tabs: tabs.length > 1 && stage !== 'scheduled' && !editing.rows ? tabs : [],
    title: computed(() => langDoc.shareTools[isSaved || isDraft ? 'editPost' : 'createPost']),
    isSaving,
    close,
    ...useActions(editing, isSaving, { save, submit, sendFromDevice, remove, close }),
  }
}
