import { formatMonthDateTime } from '@/articles/card/share/shareState'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { fillText } from '@/texts/fillText'
import { showToast } from '@/ui/messages/toasts'
import { isProfilePending } from '../sending/notices'

/** A message about a share that was saved from a list: its card may have moved or gone. */
export function tellSaved(share: Share) {
  const { compose, contactShare, controller, schedule, sharesScreen } = langDoc
  const title = share.origTitle || share.Title
  if (share.draft) return showToast(compose.savedDraft, { title })
  if (share.delegateRec) return showToast(controller.recommended, { title })
  // It isn't known yet when it goes out.
  if (share.errorArr?.some(isProfilePending)) return showToast(schedule.pendingApproval, { kind: 'info', title })
  const moment = formatMonthDateTime(share)
  showToast(moment ? fillText(sharesScreen.planned, { '[moment]': moment }) : contactShare.shared, { title })
}
