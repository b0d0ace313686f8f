import type { Share } from '@/articles/types/Share'
import { sanitise } from '@/platform/markup'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { currentlyDelegating, getDelegateInfo, isSuperAdvisor, user } from '@/session/UserData'
import { addShare, type SaveOutcome, type ShareType } from '@/shares/ShareArticleService'
import { proposeComment } from '../comment/suggested/offers'
import type { Editing } from '../editing'
import { forgetUnsaved } from '../unsaved/unsaved'
import { reportSave } from './analytics'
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

/**
 * Puts the edited share on the schedule, publishes it, or keeps it as a draft. Returns nothing when it wasn't sent: the
 * user has been told why, and finds everything as they wrote it.
 */
export async function saveShare(editing: Editing, type: ShareType, asDraft = false): Promise<SaveOutcome | undefined> {
  const { card, host, position } = editing
  if (card.running) return undefined
  const ready = readyToSave(editing, type, asDraft)
  if (!ready || !(await hasConsent(editing))) return undefined

  const wasShared = !!card.shared
  card.running = true
  try {
    const share = { ...ready, ...delegationMarks() }
    const files = editing.media.map(({ file }) => file)
    const watched = watchUpload(editing)
    const outcome = share.networkSuggestedComments
      ? await sharePerNetwork(share, editing)
      : await addShare(share, { card, files, position, filter: host.filter, watched })
    if (outcome?.kind === 'saved') {
      forgetUnsaved(editing)
      reportSave(editing, type, wasShared)
      if (!wasShared) void proposeComment(card)
      host.saved?.(outcome.share)
    }
    return outcome
  } finally {
    card.running = false
    editing.upload = undefined
  }
}
