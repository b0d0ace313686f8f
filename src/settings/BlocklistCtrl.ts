/*
 * Lists the sites with a limit, filters them by name and saves edits to them. Both edits go
 * through one save function, which applies a change to the stored list and, if that worked, has
 * the articles searched anew. A new limit is first brought into range, then saved, and confirmed
 * to the user at the end.
 */
import { computed, ref } from 'vue'
import { blocklist, MAX_BLOCKLIST_ITEMS } from '@/articles/actions/blocklist'
import { searchAnew } from '@/articles/content/Articles'
import { getArticlesWithLimits } from '@/articles/content/feedback'
import { langDoc } from '@/session/LangService'
import type { BlocklistEntry, SaveReason } from '@/session/types/UserSettings'
import { logUser } from '@/session/usageLog'
import { fillText } from '@/texts/fillText'
import { showToast } from '@/ui/messages/toasts'
import { saveChange } from './parts/savedChoice'

/** The most articles of a limited site that a stream shows. */
const MAX_LIMIT = 5

/** The sites that the person has blocked, with the limit 0, or wants to see less of. */
export function BlocklistCtrl() {
  const searchQuery = ref('')
  const filteredBlocklist = computed(() => {
    // An empty search is part of every name, so it leaves the whole list. Case and outer spaces
    // don't matter.
    const wanted = searchQuery.value.trim().toLowerCase()
    return blocklist().filter(({ domain }) => domain.toLowerCase().includes(wanted))
  })
  const getBlocklistText = computed(() => {
    const { settingsDescription, settingsDescription__full } = langDoc.blocklist
    return blocklist().length < MAX_BLOCKLIST_ITEMS ? settingsDescription : settingsDescription__full
  })

  async function save(reason: SaveReason, change: (list: BlocklistEntry[]) => BlocklistEntry[]) {
    // A record without a blocklist counts as an empty list. The change returns a new list and
    // leaves the one it was given untouched.
    const saved = await saveChange(reason, ({ blocklist = [] }) => ({ blocklist: change(blocklist) }))
    if (saved) searchAnew()
    return saved
  }

  /** Takes what was typed as the new limit of a site; answers the limit that the site has then. */
  async function updateBlockListItem({ domain }: BlocklistEntry, typed: string) {
    // Turns what was typed into a whole number from 0 up: "2.9" gives 2, while "-3", "" and "abc"
    // give 0. A typed "7" stays 7 here and becomes 5 in the next line, which is how the notice
    // about the lowered limit is triggered.
    const wanted = Math.max(0, Math.trunc(Number(typed)) || 0)
    const limit = Math.min(wanted, MAX_LIMIT)
    const { limitAdjusted, limitExceeded } = langDoc.advFeatures
    if (wanted > limit) showToast(limitAdjusted, { kind: 'info', title: limitExceeded })

    const reason = limit ? 'blocklist__applylimit' : 'blocklist__removeDomain'
    logUser(reason, domain)
    // Replaces the entry in place, so the order stays. The name must match exactly, including
    // case.
    const saved = await save(reason, list => list.map(entry => (entry.domain === domain ? { domain, limit } : entry)))
    // No success message after a failed save. A limit above 0 also needs the request for limited
    // articles to succeed; a block, with limit 0, skips that request.
    if (!saved || (limit && !(await getArticlesWithLimits(true, domain, { [domain]: limit })))) return
    const message = limit ? langDoc.card.limited : langDoc.card.blocked
    showToast(fillText(message, { '[limit]': limit, '[Domain]': domain }), { title: langDoc.card.success })
  }

  const removeBlockListItem = ({ domain }: BlocklistEntry) =>
    save('deleteBlocklist', list => list.filter(entry => entry.domain !== domain))

  return {
    MAX_LIMIT,
    isEmpty: computed(() => !blocklist().length),
    searchQuery,
    filteredBlocklist,
    getBlocklistText,
    updateBlockListItem,
    removeBlockListItem,
  }
}
