import { useDebounceFn } from '@vueuse/core'
import { computed, shallowRef, watch } from 'vue'
import { searchMembers, type Member } from './members'
import { proposedTags } from './proposedTags'
import { changeTo, isSearchable, nameAt, tagsFor, wordAt, type Change } from './typed'

/** What a word may become: a tag that the organisation proposes, or the name of a member of LinkedIn. */
export interface Suggestion {
  text: string
  member?: Member
}

const PAUSE = 500
const MOST_MEMBERS = 5

/** Proposes names, which lead to their members, and tags for what is being typed into a comment. */
export function SuggestionsCtrl(lang: () => string | undefined, searchesMembers: () => boolean) {
  /** The text with the place of its caret; nothing once the person has turned to something else. */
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

  /** The name that was searched last. */
  let searched = ''
  /** Whoever goes on with a name still wants to see who has its beginning. */
  const isWanted = (search: string) => !!name.value?.startsWith(search)

  const search = useDebounceFn(async (asked: string) => {
    if (!isWanted(asked)) return
    searched = asked
    const found = await searchMembers(asked)
    if (searched === asked && isWanted(asked)) members.value = found.slice(0, MOST_MEMBERS)
  }, PAUSE)

  watch(name, asked => {
    if (asked === undefined) members.value = []
    else if (isSearchable(asked)) void search(asked)
  })

  /** What a suggestion changes in the text. */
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
