import { beingSaved } from '@/articles/card/shown'
import { hasGoneOut } from '@/articles/card/share/shareState'
import { savedId, shareOfArticle } from '@/articles/content/shares'
import type { Share } from '@/articles/types/Share'
import { sanitise } from '@/platform/markup'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { findNow } from '@/session/meanwhile'
import { accountKey, currentlyDelegating, getDelegateInfo, isSuperAdvisor, user } from '@/session/UserData'
import { knownShare } from '@/shares/knownShare'
import { addShare, type SaveOutcome, type ShareType } from '@/shares/ShareArticleService'
import { fillText } from '@/texts/fillText'
import { proposeComment } from '../comment/suggested/offers'
import { isNewPost, type Editing } from '../editing'
import { endEditing, hasEntries } from '../unsaved/unsaved'
import { reportSave } from './analytics'
import { isAccepted, momentOf, whereNow } from './becameOf'
import { readyToSave } from './readyToSave'
import { sharePerNetwork } from './sharePerNetwork'
import { watchUpload } from './watchUpload'

/** Says which delegate made a share for an account owner, and whether the owner still has to accept it. */
export function delegationMarks(forOwner = currentlyDelegating()): Partial<Share> {
  if (!forOwner) return {}
  return { delegate: getDelegateInfo(), ...(isSuperAdvisor() ? { delegateScheduled: true } : { delegateRec: true }) }
}

/** Some organisations want to know that the people in a picture agree. */
async function hasConsent({ media }: Editing): Promise<boolean> {
  if (!user.settings.entTools?.imageUploadConsent || !media.some(({ kind }) => kind !== 'document')) return true
  const { btnCancel, btnOk, consent, consentTitle } = langDoc.compose
  return !!(await confirmAlert(consentTitle, sanitise(consent), noOrYes(btnCancel, btnOk)))
}

/** Whether a saved share can still be changed. If it was changed meanwhile, the user decides which version stays. */
async function findOut(editing: Editing): Promise<SaveOutcome | 'open'> {
  const { card, share } = editing
  const now = await findNow(knownShare(card))
  if (!now) return { kind: 'lost' }
  if (now.is === 'same') return 'open'
  // The user agrees to what they have seen, not to another version. What an owner has accepted stays as it is.
  if (now.is !== 'changed' || !hasEntries(editing) || isAccepted(card, now.record))
    return { kind: 'over', share: now.record }
  const { changedElsewhere, changedElsewhereTitle, replace } = langDoc.shareTools
  const answers = noOrYes(langDoc.controller.btnCancel, replace)
  const question = [whereNow(card, now.record), changedElsewhere].filter(Boolean).join('\n\n')
  if (!(await confirmAlert(changedElsewhereTitle, question, answers))) return { kind: 'refused', answer: now.record }
  share.sURL = now.record.sURL
  return 'open'
}

/**
 * Another page or device may have shared the article since the user saw its card. They decide whether they want a second
 * post; a press on the card alone makes none.
 */
export async function askAboutOther(editing: Editing, type: ShareType): Promise<SaveOutcome | undefined> {
  const other = shareOfArticle(editing.card)
  if (!other || editing.isAnother || (other.draft && type !== 'week')) return undefined
  if (type === 'week') return { kind: 'over', share: other }
  const { planned, published } = langDoc.shareTools.already
  const { cancel, yes } = langDoc.controller
  const question = fillText(hasGoneOut(other) ? published : planned, momentOf(other))
  editing.isAnother = !!(await confirmAlert('', question, noOrYes(cancel, yes)))
  return editing.isAnother ? undefined : { kind: 'refused', answer: other }
}

let newPost: { editing: Editing; account: string } | undefined

/** The new post that is being saved: the user may leave the compose page meanwhile, and come back. */
export const postBeingSaved = () => (newPost?.account === accountKey() ? newPost.editing : undefined)

/** Shows that a share is being saved. Answers nothing if it is being saved already. */
export async function whileSaving<T>(editing: Editing, work: () => Promise<T>): Promise<T | undefined> {
  const { keptAs } = editing
  if (beingSaved.has(keptAs)) return undefined
  beingSaved.add(keptAs)
  if (isNewPost(editing)) newPost = { editing, account: accountKey() }
  try {
    return await work()
  } finally {
    beingSaved.delete(keptAs)
    editing.upload = undefined
    if (newPost?.editing === editing) newPost = undefined
  }
}

/**
 * Puts the edited share on the schedule, publishes it, or keeps it as a draft. Returns nothing when it wasn't sent: the
 * user has been told why, and finds everything as they wrote it. `arrived` runs when the answer got lost, and the share
 * turns out to be saved.
 */
export const saveShare = (
  editing: Editing,
  type: ShareType,
  asDraft = false,
  arrived?: (share: Share) => void,
): Promise<SaveOutcome | undefined> =>
  whileSaving(editing, async () => {
    const { card, host, position } = editing
    const wasSaved = !!savedId(card)
    const state = wasSaved ? await findOut(editing) : 'open'
    if (state !== 'open') return state
    const ready = readyToSave(editing, type, asDraft)
    if (!ready || !(await hasConsent(editing))) return undefined

    const share = { ...ready, ...delegationMarks() }
    const check = asDraft || card.composed ? undefined : () => askAboutOther(editing, type)
    const outcome = share.networkSuggestedComments
      ? await sharePerNetwork(share, editing, check)
      : await addShare(share, {
          given: card.comment,
          files: editing.media.map(({ file }) => file),
          position,
          filter: host.filter,
          watched: watchUpload(editing),
          check,
          settle: found => void (found && arrived?.(found)),
        })
    if (outcome?.kind === 'saved') {
      endEditing(editing, outcome.share)
      reportSave(editing, type, wasSaved)
      if (!wasSaved) void proposeComment(outcome.share)
      host.saved?.(outcome.share)
    }
    return outcome
  })
