import { computed, ref } from 'vue'
import { getContactsByIds, getSegments, type RecipientIds } from '../ECommunicationData'
import type { EmailContact, MailingList } from '../records'

/** Whoever writes to more people keeps them in a list. */
export const MOST_CONTACTS = 50

export interface Recipients {
  contacts: EmailContact[]
  segments: MailingList[]
}

const nobody: RecipientIds = { contacts: [], segments: [] }

/** Who is to get an e-mail. What was saved has to be there before it may be saved again: it would be replaced by less. */
export function useRecipients() {
  const chosen = ref<Recipients>({ contacts: [], segments: [] })
  const phase = ref<'loading' | 'failed' | 'ready'>('loading')
  let saved = nobody
  let before = ''

  async function load(ids: RecipientIds = nobody) {
    saved = ids
    phase.value = 'loading'
    const [contacts, segments] = await Promise.all([
      ids.contacts.length ? getContactsByIds(ids.contacts) : { result: [] },
      ids.segments.length ? getSegments() : { result: [] },
    ])
    if (!contacts?.result || !segments?.result) return void (phase.value = 'failed')
    const wanted = new Set(ids.segments.map(String))
    chosen.value = {
      contacts: contacts.result,
      segments: segments.result.filter(({ id }) => wanted.has(String(id))),
    }
    phase.value = 'ready'
    before = choice()
  }

  const idsOf = (list: { id: number }[]) => list.map(({ id }) => id)
  const ids = computed<RecipientIds>(() => ({
    contacts: idsOf(chosen.value.contacts),
    segments: idsOf(chosen.value.segments),
  }))
  const isEmpty = computed(() => !chosen.value.contacts.length && !chosen.value.segments.length)

  const choice = () => JSON.stringify(Object.values(ids.value).map(list => [...list].sort()))
  /** Others are chosen than were saved. */
  const isChanged = () => phase.value === 'ready' && choice() !== before

  return { chosen, ids, isEmpty, isChanged, phase, load, again: () => load(saved) }
}
