import { isPlanned } from '@/articles/card/facts'
import type { CardItem } from '@/articles/types/CardItem'
import { rulesOf } from '@/articles/types/cardRules'
import type { Share, Targets } from '@/articles/types/Share'
import { sanitise } from '@/platform/markup'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { currentlyDelegating, getDelegateInfo, isAccOwner, isSuperAdvisor, user } from '@/session/UserData'
import {
  addShare,
  checkValidPost,
  shareIsExpired,
  type SaveOutcome,
  type ShareType,
} from '@/shares/ShareArticleService'
import { focusComment } from '../comment/focusComment'
import { withMandatoryTags } from '../comment/mandatoryTags'
import { proposeComment } from '../comment/suggested/offers'
import { charactersLeftOn, type Editing } from '../editing'
import { contentProblem, withoutInstagram } from '../media/rules/networkRules'
import { forgetUnsaved } from '../unsaved/unsaved'
import { reportSave } from './events'
import { sharePerNetwork } from './sharePerNetwork'
import { watchUpload } from './watchUpload'

/** As `ShareType`; "accept" takes a share over that a delegate has recommended. */
export type SaveType = ShareType | 'accept'

/** The targets without those whose network has no room for the comment. */
export function withoutTooLong(share: CardItem): Targets {
  const fits = (target: string) => !/^(LinkedIn|Twitter|Facebook)/.test(target) || charactersLeftOn(target, share) >= 0
  return Object.fromEntries(
    Object.entries(share.socialNetworks ?? {}).map(([target, chosen]) => [target, chosen && fits(target)]),
  )
}

const someChosen = (targets: Targets = {}) => Object.values(targets).some(Boolean)

/** Who a share is made or recommended by, when that is for an account owner. */
export function delegationMarks(forOwner = currentlyDelegating()): Partial<Share> {
  if (!forOwner) return {}
  return { delegate: getDelegateInfo(), ...(isSuperAdvisor() ? { delegateScheduled: true } : { delegateRec: true }) }
}

/** A recommendation that an owner accepts; a moment that has passed, or was never meant, is chosen anew. */
function accepted(share: CardItem): CardItem {
  const { delegateRec: _, shared: __, ...own } = share
  const time = isPlanned(share.postTime) ? {} : { postTime: undefined, date: undefined, time: undefined, slot: false }
  return { ...own, ...time, accOwnerAccept: true }
}

const stopWith = (text: string) => void showAlert(text)

/** A post of one's own that says and shows nothing. */
const isEmpty = ({ media, share: { comment, composed, Image, Link, videoUrl } }: Editing) =>
  !!composed && !comment?.trim() && !Image && !Link && !videoUrl && !media.length

/** The share as it can be saved; nothing when something is missing, which the person has been told. */
function readyFor(editing: Editing, type: SaveType, asDraft: boolean): Share | undefined {
  const { host, preCheck, share } = editing
  if (isEmpty(editing)) {
    const { btnOk, emptyShare, emptyShareAlert } = langDoc.controller
    return void showAlert(emptyShareAlert, btnOk, emptyShare)
  }
  if (shareIsExpired(share)) return undefined

  const targets = withoutTooLong(share)
  if (someChosen(share.socialNetworks) && !someChosen(targets))
    return stopWith(`${langDoc.articleListingCtrl.commentLen}\n\n${langDoc.service.chooseOneSocialNetwork}`)
  share.socialNetworks = targets

  const { draft, policyViolations: _, preCheckDisposition: __, ...edited } = share
  if (asDraft || (draft && type === 'date'))
    return { ...edited, draft: true, preCheckDisposition: preCheck.disposition, policyViolations: preCheck.violations }

  const comment = withMandatoryTags(share)
  if (comment !== (share.comment ?? '')) {
    share.comment = comment
    // The person sees what has been added before it goes out.
    if (type !== 'week') return void focusComment()
  }
  const problem = type === 'week' ? '' : contentProblem(editing)
  if (problem) {
    // As it says: the others get it with the next press.
    const others = withoutInstagram(share)
    if (problem === langDoc.shareTools.igWarning && someChosen(others)) share.socialNetworks = others
    return stopWith(problem)
  }

  if (type === 'accept' || (rulesOf(host).stage === 'recommended' && isAccOwner()))
    return accepted({ ...edited, comment })
  return checkValidPost({ ...edited, comment }, type)
}

/** Some organisations want to know that the people on a picture agree. */
async function mayShowPictures({ media }: Editing): Promise<boolean> {
  if (!user.settings.entTools?.imageUploadConsent || !media.some(({ kind }) => kind !== 'document')) return true
  const { btnCancel, btnOk, consent, consentTitle } = langDoc.compose
  return !!(await confirmAlert(consentTitle, sanitise(consent), noOrYes(btnCancel, btnOk)))
}

/**
 * Saves what has been edited: puts it on the schedule, publishes it, or keeps it as a draft. Nothing comes back when it
 * stopped before anything was sent; the person has been told why, and all that they wrote is still there.
 */
export async function saveShare(editing: Editing, type: SaveType, asDraft = false): Promise<SaveOutcome | undefined> {
  const { card, host, position } = editing
  if (card.running) return undefined
  const ready = readyFor(editing, type, asDraft)
  if (!ready || !(await mayShowPictures(editing))) return undefined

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
