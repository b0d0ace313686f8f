import { chosenTargets, onlyWhere } from '@/articles/targetKeys'
import type { Share, Targets } from '@/articles/types/Share'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { mainAcc } from '@/session/UserData'
import { without } from '@/shares/sending/request'
import { checkValidPost, shareIsExpired, type ShareType } from '@/shares/ShareArticleService'
import { focusComment } from '../comment/focusComment'
import { withMandatoryTags } from '../comment/mandatoryTags'
import { isTooLong } from '../comment/networkComments'
import { numberProblem } from '../compliance/number'
import type { AccountRow, Editing } from '../editing'
import type { Post } from '../media/Medium'
import { contentProblem, withoutInstagram } from '../media/rules/networkRules'

const someChosen = (socialNetworks: Targets | undefined) => chosenTargets({ socialNetworks }).length > 0

/** Whether a post has no content at all, which the user is told. */
export function isEmptyPost({ media, share }: Pick<Post, 'media' | 'share'>): boolean {
  const { comment, composed, Image, Link, videoUrl } = share
  if (!composed || comment?.trim() || Image || Link || videoUrl || media.length) return false
  const { btnOk, emptyShare, emptyShareAlert } = langDoc.controller
  void showAlert(emptyShareAlert, btnOk, emptyShare)
  return true
}

/**
 * The share as it can be saved, for the user or for the account of a `row`. Nothing when something is missing: the user has
 * been told, or looks at what was added to the comment, before they try again.
 */
export function readyToSave(
  editing: Pick<Editing, 'host' | 'media' | 'preCheck' | 'share'>,
  type: ShareType,
  row?: AccountRow,
): Share | undefined {
  const { preCheck, share } = editing
  const { articleListingCtrl, service } = langDoc
  if (isEmptyPost(editing) || shareIsExpired(share)) return undefined
  const wrongNumber = numberProblem(editing)
  if (wrongNumber) return void showAlert(wrongNumber)

  const targets = onlyWhere(share.socialNetworks, target => !isTooLong(target, share))
  if (someChosen(share.socialNetworks) && !someChosen(targets))
    return void showAlert(`${articleListingCtrl.commentLen}\n\n${service.chooseOneSocialNetwork}`)
  share.socialNetworks = targets

  const edited = without(share, ['draft', 'policyViolations', 'preCheckDisposition'])
  if (type === 'draft')
    return { ...edited, draft: true, preCheckDisposition: preCheck.disposition, policyViolations: preCheck.violations }

  const comment = withMandatoryTags(share)
  if (comment !== (share.comment ?? '')) {
    share.comment = comment
    // The user reads the added tags before the share goes out.
    if (type !== 'week') return void focusComment(row)
  }

  const problem = type === 'week' ? undefined : contentProblem(editing)
  if (problem) {
    // As the alert says, the other networks get it when the user saves again.
    const others = withoutInstagram(share)
    if (problem.code === 'notForInstagram' && someChosen(others)) share.socialNetworks = others
    return void showAlert(problem.text, undefined, row?.name)
  }

  if (!share.delegateRec || !mainAcc()) return checkValidPost({ ...edited, comment }, type, row?.oid ? row : undefined)
  // An account owner accepts what a delegate has recommended.
  const accepted = { ...without(edited, ['delegateRec', 'postNow']), comment, accOwnerAccept: true }
  return checkValidPost(accepted, share.postNow ? 'now' : type)
}
