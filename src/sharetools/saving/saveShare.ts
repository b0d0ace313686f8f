import { hasGoneOut } from '@/articles/card/share/shareState'
import { beingSaved } from '@/articles/card/shown'
import { savedId } from '@/articles/content/shares'
import type { Share } from '@/articles/types/Share'
import { sanitise } from '@/platform/markup'
import { confirmAlert, noOrYes } from '@/session/alerts'
import type { RequestOptions } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { accountKey, currentlyDelegating, getDelegateInfo, isSuperAdvisor, user } from '@/session/UserData'
import { addShare, getShares, type SaveOutcome, type ShareType } from '@/shares/ShareArticleService'
import { proposeComment } from '../comment/suggested/offers'
import { isNewPost, type Editing } from '../editing'
import { endEditing, hasEntries } from '../unsaved/unsaved'
import { reportSave } from './analytics'
import { findObstacle } from './elsewhere'
import { readyToSave } from './readyToSave'
import { sharePerNetwork } from './sharePerNetwork'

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

/** In bytes; smaller uploads need no progress bar. */
const WORTH_WATCHING = 2 ** 20

/** Has `UploadProgress` show the upload, with a button to stop it. */
export function watchUpload(editing: Editing): RequestOptions['watched'] {
  const size = editing.media.reduce((sum, { file }) => sum + file.size, 0)
  if (size < WORTH_WATCHING) return undefined
  const controller = new AbortController()
  const stop = () => controller.abort()
  return {
    signal: controller.signal,
    // A finished upload can't be stopped any more.
    progress: part => (editing.upload = part < 1 ? { part, stop } : undefined),
  }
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
  arrived?: (share: Share) => unknown,
): Promise<SaveOutcome | undefined> =>
  whileSaving(editing, async () => {
    const { card, host, position } = editing
    const wasSaved = !!savedId(card)
    const isWritten = hasEntries(editing)
    const findOut = (sent: Share) => findObstacle(editing, type, isWritten, sent)
    // If its time has come, another one would help no more.
    if (hasGoneOut(card) && !(await getShares())) return { kind: 'lost' }
    const over = hasGoneOut(card) ? await findOut(editing.share) : undefined
    if (over) return over
    const ready = readyToSave(editing, type)
    if (!ready || !(await hasConsent(editing))) return undefined

    const share = { ...ready, ...delegationMarks() }
    // Nothing else can have become of a new post or a new draft.
    const isAlone = !wasSaved && (type === 'draft' || card.composed)
    const check = isAlone ? undefined : findOut
    const outcome = share.networkSuggestedComments
      ? await sharePerNetwork(share, editing, check)
      : await addShare(share, {
          key: `${editing.id}`,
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
