import { computed, ref, toRaw, watch } from 'vue'
import { forSearch } from '@/ui/format/texts'
import { useLoadedList } from '@/ui/lists/useLoadedList'
import { useLongList } from '@/ui/lists/useLongList'
import type { MenuItem } from '@/ui/menus/MenuItem'
import type { EmailMessage } from '../records'

const STEP = 12
/** Fewer letters are in nearly every e-mail. */
const FEWEST_LETTERS = 4

const holds = ({ title, description, subject }: EmailMessage, sought: string) =>
  [title, description, subject].some(text => forSearch(text).includes(sought))

const fits = ({ bookmarked, frequency, editableTemplateType, categoryid = [] }: EmailMessage, filter: string) =>
  filter === 'bookmarked' ? !!bookmarked : [frequency, editableTemplateType, ...categoryid].includes(filter)

/** What one can narrow a tab to; the first one, without a value, is everything. */
export type Filter = { text: string; value: string }

/** One tab of the library. Its e-mails come in one go, and are filtered and searched here. */
export function useLibraryTab(ask: () => Promise<EmailMessage[] | undefined>, filters: () => Filter[]) {
  const all = useLoadedList(ask)
  const filter = ref('')
  const searchText = ref('')
  const sought = computed(() => (searchText.value.length < FEWEST_LETTERS ? '' : forSearch(searchText.value)))

  // Read untracked: an e-mail whose bookmark is taken away stays in view until the list is narrowed anew.
  const entries = computed(() =>
    all.entries.value.filter(message => {
      const raw = toRaw(message)
      return (!filter.value || fits(raw, filter.value)) && holds(raw, sought.value)
    }),
  )
  const list = useLongList({ ...all, entries }, { first: STEP, step: STEP })
  watch([filter, sought], () => (list.artDis.totalToShow = STEP))

  const items = (): MenuItem[] =>
    filters().map(({ text, value }) => ({
      text,
      checked: value === filter.value,
      act() {
        filter.value = value
        searchText.value = ''
      },
    }))
  const filterName = computed(() => filters().find(({ value }) => value === filter.value)?.text ?? '')

  return { ...list, all: all.entries, searchText, items, filterName }
}
