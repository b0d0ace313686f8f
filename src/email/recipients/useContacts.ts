import { watchDebounced } from '@vueuse/core'
import { ref, shallowRef } from 'vue'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { isTooShort } from '@/ui/place'
import { CONTACTS_PER_PAGE, getAllContacts, getContacts } from '../ECommunicationData'
import type { EmailContact } from '../records'

/** A contact that was added meanwhile moves others to the next page, which then brings them twice. */
const unique = (contacts: EmailContact[]) => [...new Map(contacts.map(contact => [contact.id, contact])).values()]

/** The user's contacts, page by page. The server searches and sorts them. */
export function useContacts(sought = '') {
  const rows = shallowRef<EmailContact[]>([])
  const total = ref(0)
  /** The user has no contacts at all, whatever the search finds. */
  const hasNobody = ref(false)
  const term = ref(sought)
  const dir = ref<'asc' | 'desc'>('asc')
  const order = () => ({ sort: 'firstname', dir: dir.value })

  const typed = () => term.value.trim()
  let page = 1
  let newest = 0
  let askedTerm: string
  /** The term that found `rows`. */
  let shownTerm: string

  async function loadPage(number: number): Promise<boolean> {
    const mine = ++newest
    // The next page belongs to the shown rows, even if the user is typing a new term.
    askedTerm = number === 1 ? typed() : shownTerm
    const answer = await getContacts({ page: number, ...order() }, askedTerm)
    if (!answer?.result || mine !== newest) return false
    page = number
    shownTerm = askedTerm
    total.value = answer.total ?? 0
    hasNobody.value = !askedTerm && !answer.result.length
    rows.value = number === 1 ? answer.result : unique([...rows.value, ...answer.result])
    return true
  }

  async function getNextPage() {
    const before = rows.value.length
    // The user returns to a place further down: one request is faster than many.
    const all = isTooShort() && (await loadAll())
    if (all) rows.value = all
    else if (!(await loadPage(page + 1))) return 'failed'
    return rows.value.length > before ? 'more' : 'end'
  }

  const loaded = useLoadedList(
    () => loadPage(1),
    () => rows.value,
  )
  const list = useLongList(loaded, {
    first: CONTACTS_PER_PAGE,
    step: CONTACTS_PER_PAGE,
    getNextPage,
    hasPages: held => held.length < total.value,
  })
  watchDebounced(term, () => askedTerm !== typed() && list.load(), { debounce: 250 })

  function toggleDirection() {
    dir.value = dir.value === 'asc' ? 'desc' : 'asc'
    return list.load()
  }

  /** Answers all contacts that the search finds, on all pages. */
  async function loadAll(): Promise<EmailContact[] | undefined> {
    // The list may not show the result of the latest term yet.
    if (shownTerm !== typed() && !(await list.load())) return undefined
    if (rows.value.length === total.value) return rows.value
    return (await getAllContacts(order(), total.value, shownTerm))?.result
  }

  /** Draws the list as far as the contact with this address, and answers it if the search finds it. */
  async function drawUntil(email: string): Promise<EmailContact | undefined> {
    const all = await loadAll()
    const index = all?.findIndex(contact => contact.email === email) ?? -1
    if (!all || index < 0) return undefined
    rows.value = all
    const steps = Math.ceil((index + 1) / CONTACTS_PER_PAGE)
    list.artDis.totalToShow = Math.max(list.artDis.totalToShow, steps * CONTACTS_PER_PAGE)
    return all[index]
  }

  return { ...list, total, hasNobody, term, toggleDirection, loadAll, drawUntil }
}
