import { computed, ref } from 'vue'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import { forSearch } from '@/ui/format/forSearch'
import { useLongArray } from '@/ui/lists/useLongList'
import { showToast } from '@/ui/messages/toasts'
import { useTicks } from '../recipients/useTicks'
import type { EmailContact } from '../records'
import { sortList } from '../sortList'

const ROWS = 30

/** The members of a mailing list while it is edited, and a search among them. `list` names it in the browser's storage. */
export function useMembers(list: string) {
  const members = useTicks<EmailContact>()

  const term = ref('')
  const sorted = computed(() => sortList(members.all.value, { dir: 'asc' }))
  const found = computed(() => {
    const sought = forSearch(term.value.trim())
    if (!sought) return sorted.value
    return sorted.value.filter(({ firstname, lastname, email }) =>
      forSearch(`${firstname} ${lastname} ${email}`).includes(sought),
    )
  })
  const rows = useLongArray(() => found.value, { first: ROWS, step: ROWS })

  async function openContactSelectionModal() {
    const keptAs = `members of list ${list}`
    const chosen = await openModal(() => import('./MemberPicker.vue'), { before: members.all.value, keptAs })
    if (chosen) members.replace(chosen)
  }

  /** A list can't hold the user's own address. Answers whether other members are left. */
  function removeSelf(): boolean {
    const self = members.all.value.filter(({ email }) => email === user.settings.profile?.email)
    if (!self.length) return true
    if (self.length === members.all.value.length) return false
    members.remove(self)
    showToast(langDoc.eCommunication.segment.removeSelfContactFromMailingList, { kind: 'info' })
    return true
  }

  return { ...members, term, rows, openContactSelectionModal, removeSelf }
}
