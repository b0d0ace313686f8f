import { computed } from 'vue'
import { useLoaded } from '@/ui/lists/useLoaded'
import { sameRecipients } from '../comparing'
import { getContactsByIds, getSegments, getSegmentSelected, type RecipientIds } from '../ECommunicationData'
import type { EmailContact, MailingList } from '../records'

/** An e-mail to more people needs a mailing list. */
export const MOST_CONTACTS = 50

export interface Recipients {
  contacts: EmailContact[]
  segments: MailingList[]
}

const nobody: RecipientIds = { contacts: [], segments: [] }

export const isActive = ({ status }: EmailContact) => status === 1

const idsOf = ({ contacts, segments }: Recipients): RecipientIds => ({
  contacts: contacts.map(({ id }) => id),
  segments: segments.map(({ id }) => id),
})

/** The recipients that are chosen in a form. They can't be saved before they have loaded: that would replace them by fewer. */
export function useRecipients(form: string) {
  let saved = nobody
  /** Chosen before a reload. */
  let wanted: RecipientIds | undefined

  /** Loads the saved recipients, or those that are `left` from before a reload. */
  async function find(savedIds = nobody, left?: RecipientIds): Promise<Recipients | undefined> {
    wanted = left
    const chosen = left ?? savedIds
    const [contacts, segments] = await Promise.all([
      chosen.contacts.length ? getContactsByIds(chosen.contacts) : { result: [] },
      chosen.segments.length ? getSegments() : { result: [] },
    ])
    if (!contacts?.result || !segments?.result) return undefined
    const listIds = new Set(chosen.segments.map(String))
    const found = {
      contacts: contacts.result,
      segments: segments.result.filter(({ id }) => listIds.has(String(id))),
    }
    // Some may have been deleted since. That isn't a change by the user.
    saved = left ? savedIds : idsOf(found)
    return found
  }
  const { answer, phase, load, again } = useLoaded(find)

  const chosen = computed<Recipients>({
    get: () => answer.value ?? { contacts: [], segments: [] },
    set: recipients => (answer.value = recipients),
  })
  const ids = computed(() => idsOf(chosen.value))
  const isEmpty = computed(() => !chosen.value.contacts.length && !chosen.value.segments.length)

  /** What the user has chosen, unless the server has the same. */
  function unsavedIds(): RecipientIds | undefined {
    if (phase.value !== 'ready') return wanted
    return sameRecipients(ids.value, saved) ? undefined : ids.value
  }

  /**
   * Counts the active people who would get the e-mail. Nothing: they can't be loaded. Unless `exactly`, the answer may be
   * 1 for many: the members of long lists aren't loaded, because one of them is surely active.
   */
  async function countReached(exactly: boolean): Promise<number | undefined> {
    const { contacts, segments } = chosen.value
    const lists = segments.filter(({ isPublished }) => isPublished)
    const hasMany = lists.some(({ memberCount }) => memberCount > MOST_CONTACTS)
    if (!exactly && (hasMany || contacts.some(isActive))) return 1
    const members = await Promise.all(lists.map(async ({ alias }) => (await getSegmentSelected(alias))?.result))
    if (members.includes(undefined)) return undefined
    const people = [...contacts, ...members.flatMap(contacts => contacts!)]
    return new Set(people.filter(isActive).map(({ id }) => id)).size
  }

  return { keptAs: `recipients ${form}`, chosen, ids, isEmpty, countReached, unsavedIds, phase, load, again }
}
