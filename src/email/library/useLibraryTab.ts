import { computed, ref, toRaw, watch } from 'vue'
import { forSearch } from '@/ui/format/forSearch'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import { choicesOf } from '@/ui/menus/MenuItem'
import type { EmailMessage } from '../records'

const STEP = 12
/** A shorter term would find nearly all e-mails. */
const MIN_LETTERS = 4

const contains = ({ title, description, subject }: EmailMessage, sought: string) =>
  [title, description, subject].some(text => forSearch(text).includes(sought))

const matches = ({ bookmarked, frequency, editableTemplateType, categoryid = [] }: EmailMessage, filter: string) =>
  filter === 'bookmarked' ? !!bookmarked : [frequency, editableTemplateType, ...categoryid].includes(filter)

/** An empty value stands for all e-mails. */
export type Filter = { value: string; text: string }

/** A tab of the library. All its e-mails are loaded at once, and filtered and searched here. */
export function useLibraryTab(ask: () => Promise<EmailMessage[] | undefined>, filters: () => Filter[]) {
  const all = useLoadedList(ask)
  const filter = ref('')
  const searchText = ref('')
  const sought = computed(() => (searchText.value.length < MIN_LETTERS ? '' : forSearch(searchText.value)))

  // Vue doesn't track `toRaw`: an e-mail that loses its bookmark stays in the list until the filter changes.
  const entries = computed(() =>
    all.entries.value.filter(message => {
      const raw = toRaw(message)
      return (!filter.value || matches(raw, filter.value)) && contains(raw, sought.value)
    }),
  )
  const list = useLongList({ ...all, entries }, { first: STEP, step: STEP })
  watch([filter, sought], () => (list.artDis.totalToShow = STEP))

  function choose(wanted: string) {
    filter.value = wanted
    searchText.value = ''
  }
  const items = () => choicesOf(filters(), filter.value, choose)

  return { ...list, all: all.entries, searchText, items }
}
