/*
 * Backs a settings list in which an entry pairs a domain with a limit. Both edits go to the
 * blocklist actions first, and only when these report success are the articles marked outdated. A
 * limit above 0 also has articles fetched under that limit before a toast confirms it, while a
 * block is confirmed without a fetch.
 */
import { computed, ref } from 'vue'
import { blocklist, limitOf, limitSite, MAX_BLOCKLIST_ITEMS, removeLimit } from '@/articles/actions/blocklist'
import { markOutdated } from '@/articles/content/Articles'
import { getArticlesWithLimits } from '@/articles/content/feedback'
import { langDoc } from '@/session/LangService'
import type { BlocklistEntry } from '@/session/types/UserSettings'
import { logUser } from '@/session/usageLog'
import { fillText } from '@/texts/fillText'
import { showToast } from '@/ui/messages/toasts'

/** The most articles of a limited site that a stream shows. */
const MAX_LIMIT = 5

/** Sites that the user has blocked (their limit is 0) or sees fewer articles of. */
export function BlocklistCtrl() {
  const searchQuery = ref('')
  const filteredBlocklist = computed(() => {
    const wanted = searchQuery.value.trim().toLowerCase()
    // An empty search matches every domain, since any string includes the empty one.
    return blocklist().filter(({ domain }) => domain.toLowerCase().includes(wanted))
  })
  const getBlocklistText = computed(() => {
    const { settingsDescription, settingsDescription__full } = langDoc.blocklist
    return blocklist().length < MAX_BLOCKLIST_ITEMS ? settingsDescription : settingsDescription__full
  })

  async function updateBlockListItem({ domain }: BlocklistEntry, typed: string) {
    // Text that isn't a number counts as 0 and so blocks the site, as does an empty field: "abc"
    // gives NaN and then 0, "-3" gives 0, "2.7" gives 2. "9" stays 9 here, is lowered to 5 on the
    // next line, and the difference brings up the toast.
    const wanted = Math.max(0, Math.trunc(Number(typed)) || 0)
    const limit = Math.min(wanted, MAX_LIMIT)
    const { limitAdjusted, limitExceeded } = langDoc.advFeatures
    if (wanted > limit) showToast(limitAdjusted, { kind: 'info', title: limitExceeded })

    logUser(limit ? 'blocklist__applylimit' : 'blocklist__removeDomain', domain)
    if (!(await limitSite(domain, limit))) return
    markOutdated()
    if (limit && !(await getArticlesWithLimits(true, domain, { [domain]: limit }))) return
    // The user may have chosen another one.
    if (limitOf(domain) !== limit) return
    const message = limit ? langDoc.card.limited : langDoc.card.blocked
    showToast(fillText(message, { '[limit]': limit, '[Domain]': domain }), { title: langDoc.card.success })
  }

  async function removeBlockListItem({ domain }: BlocklistEntry) {
    if (await removeLimit(domain, 'deleteBlocklist')) markOutdated()
  }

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
