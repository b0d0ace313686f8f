import { computed, ref } from 'vue'
import { getContactsByIds, getSegments, getSegmentSelected, type RecipientIds } from '../ECommunicationData'
import type { EmailContact, MailingList } from '../records'

/** Whoever writes to more people keeps them in a list. */
export const MOST_CONTACTS = 50

export interface Recipients {
  contacts: EmailContact[]
  segments: MailingList[]
}

const nobody: RecipientIds = { contacts: [], segments: [] }

export const isActive = ({ status }: EmailContact) => status === 1

/** The same text for the same recipients, in whatever order. */
export const textOf = ({ contacts, segments }: RecipientIds) =>
  JSON.stringify([contacts, segments].map(ids => ids.map(String).sort()))

/** Who is to get an e-mail. What was saved has to be there before it may be saved again: it would be replaced by less. */
export function useRecipients() {
  const chosen = ref<Recipients>({ contacts: [], segments: [] })
  const phase = ref<'loading' | 'failed' | 'ready'>('loading')
  let asked: [saved: RecipientIds, left?: RecipientIds] = [nobody]
  let before = ''

  /** Brings those who were saved, or whoever was `left` in their place before a reload. */
  async function load(saved: RecipientIds = nobody, left?: RecipientIds) {
    asked = [saved, left]
    const wanted = left ?? saved
    phase.value = 'loading'
    const [contacts, segments] = await Promise.all([
      wanted.contacts.length ? getContactsByIds(wanted.contacts) : { result: [] },
      wanted.segments.length ? getSegments() : { result: [] },
    ])
    if (!contacts?.result || !segments?.result) return void (phase.value = 'failed')
    const lists = new Set(wanted.segments.map(String))
    chosen.value = {
      contacts: contacts.result,
      segments: segments.result.filter(({ id }) => lists.has(String(id))),
    }
    phase.value = 'ready'
    before = textOf(left ? saved : ids.value)
  }

  const idsOf = (list: { id: number }[]) => list.map(({ id }) => id)
  const ids = computed<RecipientIds>(() => ({
    contacts: idsOf(chosen.value.contacts),
    segments: idsOf(chosen.value.segments),
  }))
  const isEmpty = computed(() => !chosen.value.contacts.length && !chosen.value.segments.length)

  /** Whether anybody would get it: people and lists that are switched off don't. */
  async function reachesSomebody(): Promise<boolean> {
    const { contacts, segments } = chosen.value
    const lists = segments.filter(({ isPublished }) => isPublished)
    // Of so many somebody will be there.
    if (contacts.some(isActive) || lists.some(({ memberCount }) => memberCount > MOST_CONTACTS)) return true
    const members = await Promise.all(lists.map(({ alias }) => getSegmentSelected(alias)))
    return members.some(answer => !answer?.result || answer.result.some(isActive))
  }

  /** Others are chosen than were saved. */
  const isChanged = () => phase.value === 'ready' && textOf(ids.value) !== before

  return { chosen, ids, isEmpty, reachesSomebody, isChanged, phase, load, again: () => load(...asked) }
}
