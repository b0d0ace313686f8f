import type { CardItem } from '@/articles/types/CardItem'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { addShare, checkValidPost } from '@/shares/ShareArticleService'
import { openShareMultiError } from '@/ui/dialogs/notices'
import type { AccountRow, Editing } from '../editing'
import { reportSave } from '../saving/events'
import { failuresOf } from '../saving/failures'
import { delegationMarks, withoutTooLong } from '../saving/saveShare'
import { forgetUnsaved } from '../unsaved/unsaved'

/** The share of one account, when it can go out as it is; the person has been told otherwise. */
function readyFor({ share }: Editing, row: AccountRow) {
  const { comment, date, postTime, time } = share
  const own = {
    ...row.share,
    comment: row.hasOwnComment ? row.share.comment : comment,
    date,
    postTime,
    time,
    slot: false,
  }
  own.socialNetworks = withoutTooLong(own)
  const ready = checkValidPost(own, 'date', row.oid ? { name: row.name, socialNetworks: row.networks } : undefined)
  return ready && { row, share: { ...ready, ...delegationMarks(!!row.oid) } }
}

/** Shares an article for each account that was chosen: for all of them, or while one isn't ready for none. */
export async function shareForSeveral(editing: Editing, done: () => void) {
  const { card, position, rows = [] } = editing
  const selected = rows.filter(({ selected }) => selected)
  if (!selected.length) return showAlert(langDoc.errorShareToAll.noAccounts)

  const ready: { row: AccountRow; share: CardItem }[] = []
  for (const row of selected) {
    const next = readyFor(editing, row)
    if (!next) return
    ready.push(next)
  }

  const shares = await whileLoading(() =>
    Promise.all(
      ready.map(async ({ row, share }) => ({
        name: row.name,
        outcome: await addShare(share, { card: row.oid ? undefined : card, owner: row.oid, position }),
      })),
    ),
  )
  reportSave(editing, 'date', false)
  const failures = failuresOf(shares)
  if (failures) {
    // Another press is for those that are left.
    shares.forEach(({ outcome }, place) => (selected[place]!.selected = outcome.kind !== 'saved'))
    return openShareMultiError(failures)
  }

  forgetUnsaved(editing)
  done()
  const { shareToPublisher, shareToPublishers } = langDoc.shareTools
  void showAlert(shares.length > 1 ? shareToPublishers : shareToPublisher)
}
