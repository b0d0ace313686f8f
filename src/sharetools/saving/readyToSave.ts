import { isPlanned } from '@/articles/card/facts'
import type { CardItem } from '@/articles/types/CardItem'
import { rulesOf } from '@/articles/types/cardRules'
import type { Share, Targets } from '@/articles/types/Share'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { isAccOwner } from '@/session/UserData'
import { checkValidPost, shareIsExpired, type ShareType } from '@/shares/ShareArticleService'
import { focusComment } from '../comment/focusComment'
import { withMandatoryTags } from '../comment/mandatoryTags'
import { charactersLeftOn } from '../comment/networkComments'
import type { Editing } from '../editing'
import { contentProblem, withoutInstagram } from '../media/rules/networkRules'

/** "accept": an account owner accepts what a delegate has recommended. */
export type SaveType = ShareType | 'accept'

/** Turns off the targets for which the comment is too long. */
export function withoutTooLong(share: CardItem): Targets {
  const fits = (target: string) => !/^(LinkedIn|Twitter|Facebook)/.test(target) || charactersLeftOn(target, share) >= 0
  return Object.fromEntries(
    Object.entries(share.socialNetworks ?? {}).map(([target, chosen]) => [target, chosen && fits(target)]),
  )
}

const someChosen = (targets: Targets = {}) => Object.values(targets).some(Boolean)

/** Whether a post has no content at all, which the user is told. */
export function isEmptyPost({ media, share: { comment, composed, Image, Link, videoUrl } }: Editing): boolean {
  if (!composed || comment?.trim() || Image || Link || videoUrl || media.length) return false
  const { btnOk, emptyShare, emptyShareAlert } = langDoc.controller
  void showAlert(emptyShareAlert, btnOk, emptyShare)
  return true
}

/** A recommendation without a moment in the future gets one from the server. */
function accepted({ delegateRec: _, shared: __, ...share }: CardItem): CardItem {
  const moment = isPlanned(share.postTime) ? {} : { postTime: undefined, date: undefined, time: undefined, slot: false }
  return { ...share, ...moment, accOwnerAccept: true }
}

/** The share as it can be saved; nothing when something is missing, which the user has been told. */
export function readyToSave(editing: Editing, type: SaveType, asDraft: boolean): Share | undefined {
  const { host, preCheck, share } = editing
  const { articleListingCtrl, service } = langDoc
  if (isEmptyPost(editing) || shareIsExpired(share)) return undefined

  const targets = withoutTooLong(share)
  if (someChosen(share.socialNetworks) && !someChosen(targets))
    return void showAlert(`${articleListingCtrl.commentLen}\n\n${service.chooseOneSocialNetwork}`)
  share.socialNetworks = targets

  const { draft, policyViolations: _, preCheckDisposition: __, ...edited } = share
  if (asDraft || (draft && type === 'date'))
    return { ...edited, draft: true, preCheckDisposition: preCheck.disposition, policyViolations: preCheck.violations }

  const comment = withMandatoryTags(share)
  if (comment !== (share.comment ?? '')) {
    share.comment = comment
    // The user reads the added tags before the share goes out.
    if (type !== 'week') return void focusComment()
  }

  const problem = type === 'week' ? undefined : contentProblem(editing)
  if (problem) {
    // As the alert says, the other networks get it when the user saves again.
    const others = withoutInstagram(share)
    if (problem.code === 'notForInstagram' && someChosen(others)) share.socialNetworks = others
    return void showAlert(problem.text)
  }

  const accepts = type === 'accept' || (rulesOf(host).stage === 'recommended' && isAccOwner())
  if (accepts) return accepted({ ...edited, comment })
  return checkValidPost({ ...edited, comment }, type)
}
