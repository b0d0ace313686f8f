import { formatMonthDateTime } from '@/articles/card/share/shareState'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { fillText } from '@/texts/fillText'
import { showToast } from '@/ui/messages/toasts'

/** A profile that the compliance service still has to approve. */
const PENDING = 5

/** Says what became of a share that was saved from a list: there, its card may stand elsewhere now, or not at all. */
export function tellSaved(share: Share) {
  const { compose, contactShare, schedule, sharesScreen } = langDoc
  const title = share.origTitle || share.Title
  // Nobody can say yet when it goes out.
  if (share.errorArr?.some(({ tcStatus }) => tcStatus === PENDING))
    return showToast(schedule.pendingApproval, { kind: 'info', title })
  const moment = formatMonthDateTime(share)
  const planned = moment ? fillText(sharesScreen.planned, { '[moment]': moment }) : contactShare.shared
  showToast(share.draft ? compose.savedDraft : planned, { title })
}
