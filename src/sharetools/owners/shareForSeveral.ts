/*
 * Offers an article to several accounts at once: a row for each account holds a working share, and
 * sending turns the selected rows into shares. The selected rows are checked in turn before the
 * first request, so a problem with one account stops all of them. The requests then go out
 * together, and editing ends only when there is no failure to show.
 */
import type { CardItem } from '@/articles/types/CardItem'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import { fullName, getAccountOwners, getMainUserSettings } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { addShare } from '@/shares/ShareArticleService'
import { openShareMultiError } from '@/ui/dialogs/notices'
import type { AccountRow, Editing } from '../editing'
import { usualTargets } from '../media/rules/networkRules'
import { reportSave } from '../saving/analytics'
import { findObstacle } from '../saving/elsewhere'
import { failuresOf } from '../saving/failures'
import { readyToSave } from '../saving/readyToSave'
import { delegationMarks } from '../saving/saveShare'
import { endEditing } from '../unsaved/unsaved'

/** The accounts for which the user may share an article: their own, and those of owners who allow it. */
export function accountRows(share: CardItem): AccountRow[] {
  const { profile, socialNetworks = {} } = getMainUserSettings()
  const row = (name: string, socialNetworks: SocialNetworks, oid?: string): AccountRow => ({
    ...{ name, oid, socialNetworks },
    share: { ...workingCopy(share), comment: '', socialNetworks: usualTargets(share, socialNetworks) },
    selected: false,
    hasOwnComment: false,
  })
  const owners = Object.values(getAccountOwners()).filter(
    ({ permissions }) => permissions?.content && permissions.activated,
  )
  return [
    row(`${profile?.firstName ?? ''} ${profile?.lastName ?? ''}`, socialNetworks),
    ...owners.map(owner => row(fullName(owner), owner.socialNetworks ?? {}, owner.oid)),
  ]
}

/** The share for one account; nothing when the user has to look at something first. */
function readyFor(editing: Editing, row: AccountRow) {
  const { postTime } = editing.share
  // A reference, not a copy: what is written to it below lands in the row or in the common share,
  // where the next row reads it.
  const written = row.hasOwnComment ? row.share : editing.share
  const { aiGenComment, comment, linkedinMentions } = written
  const share = { ...row.share, aiGenComment, comment, linkedinMentions, postTime, slot: false }
  // It changes the comment and networks of the object it gets, which is a new one here, so both
  // are copied back even when nothing is ready. Otherwise each press would add the required tags
  // anew and stop again.
  const ready = readyToSave({ ...editing, share }, 'date', row)
  // The tools show what the check has changed.
  written.comment = share.comment
  row.share.socialNetworks = share.socialNetworks
  // An explicit false keeps the user's own row free of marks; undefined would fall back to
  // `currentlyDelegating()`.
  return ready && { row, share: { ...ready, ...delegationMarks(!!row.oid) } }
}

/** Shares an article for all selected accounts. While one of them isn't ready, nothing is sent. */
export async function shareForSeveral(editing: Editing, done: () => void) {
  const { card, position, rows = [] } = editing
  const selected = rows.filter(({ selected }) => selected)
  // An empty selection would otherwise have no failures and end the editing like a success.
  if (!selected.length) return showAlert(langDoc.errorShareToAll.noAccounts)

  const ready: { row: AccountRow; share: CardItem }[] = []
  for (const row of selected) {
    const next = readyFor(editing, row)
    if (!next) return
    ready.push(next)
  }

  // The outcomes keep the order of `ready`, which is that of `selected`, so the index below joins
  // them.
  const shares = await whileLoading(() =>
    Promise.all(
      ready.map(async ({ row, share }) => ({
        name: row.name,
        outcome: await addShare(share, {
          key: `${editing.id} ${row.oid ?? ''}`,
          given: card.comment,
          owner: row.oid,
          isQuiet: true,
          position,
          check: row.oid ? undefined : sent => findObstacle(editing, 'date', true, sent),
        }),
      })),
    ),
  )
  reportSave(editing, 'date', false)
  const failures = failuresOf(shares)
  // With three accounts of which the second gets no answer, only the second stays selected. A
  // saved share that a network refused is listed too, but its row is turned off.
  if (failures) {
    // The next try is only for the accounts that failed.
    shares.forEach(({ outcome }, index) => (selected[index]!.selected = outcome.kind !== 'saved'))
    return openShareMultiError(failures)
  }

  endEditing(editing)
  done()
  const { shareToPublisher, shareToPublishers } = langDoc.shareTools
  void showAlert(shares.length > 1 ? shareToPublishers : shareToPublisher)
}
