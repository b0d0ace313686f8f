import { watchDebounced } from '@vueuse/core'
import { ref, shallowRef } from 'vue'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { CONTACTS_PER_PAGE, getAllContacts, getContacts } from '../ECommunicationData'
import type { EmailContact } from '../records'

/** Each of them once: what was added meanwhile moves the others to the next page. */
const unique = (contacts: EmailContact[]) => [...new Map(contacts.map(one => [one.id, one])).values()]

/** The person's contacts, page by page; the server searches and sorts them. */
export function useContacts(sought = '') {
  const rows = shallowRef<EmailContact[]>([])
  const total = ref(0)
  /** There is nobody at all, not only nobody whom the search finds. */
  const hasNobody = ref(false)
  const term = ref(sought)
  const dir = ref<'asc' | 'desc'>('asc')
  const order = () => ({ sort: 'firstname', dir: dir.value })

  const typed = () => term.value.trim()
  let page = 1
  let newest = 0
  /** The search that is asked for, and the one that found those who are held. */
  let asked: string
  let listed: string

  async function add(wanted: number): Promise<boolean> {
    const mine = ++newest
    // While somebody types, the next page still belongs to what they see.
    asked = wanted === 1 ? typed() : listed
    const answer = await getContacts({ page: wanted, ...order() }, asked)
    if (!answer?.result || mine !== newest) return false
    page = wanted
    listed = asked
    total.value = answer.total ?? 0
    hasNobody.value = !asked && !answer.result.length
    rows.value = wanted === 1 ? answer.result : unique([...rows.value, ...answer.result])
    return true
  }

  async function getNextPage() {
    const held = rows.value.length
    if (!(await add(page + 1))) return 'failed'
    return rows.value.length > held ? 'more' : 'end'
  }

  const loaded = useLoadedList(
    () => add(1),
    () => rows.value,
  )
  const list = useLongList(loaded, {
    first: CONTACTS_PER_PAGE,
    step: CONTACTS_PER_PAGE,
    getNextPage,
    hasPages: held => held.length < total.value,
  })
  watchDebounced(term, () => asked !== typed() && list.load(), { debounce: 250 })

  function toggleDirection() {
    dir.value = dir.value === 'asc' ? 'desc' : 'asc'
    return list.load()
  }

  /** Everybody whom the search finds, also those who haven't come yet. */
  async function everybody(): Promise<EmailContact[] | undefined> {
    // Whoever is quick means what they have just typed.
    if (listed !== typed() && !(await list.load())) return undefined
    if (rows.value.length === total.value) return rows.value
    return (await getAllContacts(order(), total.value, listed))?.result
  }

  return { ...list, total, hasNobody, term, toggleDirection, everybody }
}
