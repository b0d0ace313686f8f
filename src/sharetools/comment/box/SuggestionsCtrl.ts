import { useDebounceFn } from '@vueuse/core'
import { computed, shallowRef, watch } from 'vue'
import { forSearch } from '@/ui/format/forSearch'
import { searchMembers, type Member } from './members'
import { proposedTags } from './proposedTags'
import { changeTo, isSearchable, nameAt, tagsFor, wordAt, type Change } from './typed'

/** A tag that the organisation proposes, or a member of LinkedIn. */
export interface Suggestion {
  text: string
  member?: Member
}

const PAUSE = 500
const MOST_MEMBERS = 5

/** Proposes tags and members of LinkedIn for the word at the caret. */
export function SuggestionsCtrl(lang: () => string | undefined, searchesMembers: () => boolean) {
  /** Not set while the suggestions are closed. */
  const typed = shallowRef<{ text: string; caret: number }>()
  const members = shallowRef<Member[]>([])

  const name = computed(() => {
    if (!typed.value || !searchesMembers()) return undefined
    return nameAt(typed.value.text, typed.value.caret)
  })

  const suggestions = computed<Suggestion[]>(() => {
    if (!typed.value) return []
    const { word } = wordAt(typed.value.text, typed.value.caret)
    return [
      ...members.value.map(member => ({ text: `@${member.name}`, member })),
      ...tagsFor(word, proposedTags.value[lang() ?? ''] ?? []).map(text => ({ text })),
    ]
  })

  let latestSearch = ''
  /** The members still fit while the user types more of the name. */
  const isCurrent = (start: string) => !!name.value?.startsWith(start)

  const search = useDebounceFn(async (start: string) => {
    if (!isCurrent(start)) return
    latestSearch = start
    const found = await searchMembers(start)
    if (latestSearch === start && isCurrent(start)) members.value = found.slice(0, MOST_MEMBERS)
  }, PAUSE)

  watch(name, typedName => {
    if (typedName === undefined) return void (members.value = [])
    const fits = (member: Member) => forSearch(member.name).includes(forSearch(typedName))
    // Enter must not put a member in place of another name.
    if (!isCurrent(latestSearch)) members.value = members.value.filter(fits)
    if (isSearchable(typedName)) void search(typedName)
  })

  function changeFor({ member, text }: Suggestion): Change {
    const { caret, text: whole } = typed.value!
    if (!member) return changeTo(text, whole, wordAt(whole, caret))
    const space = whole[caret] === ' ' ? '' : ' '
    return changeTo(text + space, whole, { start: caret - name.value!.length - 1, end: caret })
  }

  const type = (text: string, caret: number) => (typed.value = { text, caret })
  const close = () => (typed.value = undefined)

  return { typed, suggestions, changeFor, type, close }
}
