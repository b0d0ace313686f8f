import { addShare } from '@/shares/ShareArticleService'
import type { Editing } from '../editing'
import { delegationMarks } from '../saving/saveShare'

/** Shares an article for each account that was chosen. */
export async function shareForSeveral({ rows = [], share }: Editing, done: () => void) {
  const chosen = rows.filter(({ selected }) => selected)
  await Promise.all(
    chosen.map(({ hasOwnComment, oid, share: own }) =>
      addShare(
        { ...own, comment: hasOwnComment ? own.comment : share.comment, ...delegationMarks(!!oid) },
        { owner: oid },
      ),
    ),
  )
  done()
}
