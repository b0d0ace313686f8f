import { computed, type ShallowUnwrapRef } from 'vue'
import { notTwice } from '@/platform/notTwice'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { useLoaded } from '@/ui/lists/useLoaded'
import { sameRecipients } from '../comparing'
import { getContactsByIds, getSegments, getSegmentSelected, type RecipientIds } from '../ECommunicationData'
import type { EmailContact, MailingList } from '../records'
import { isActive, type Audience } from './audience'

/** An e-mail to more people needs a mailing list. */
export const MOST_CONTACTS = 50

export interface Recipients {
  contacts: EmailContact[]
  segments: MailingList[]
}

const nobody: RecipientIds = { contacts: [], segments: [] }

const idsOf = ({ contacts, segments }: Recipients): RecipientIds => ({
  contacts: contacts.map(({ id }) => id),
  segments: segments.map(({ id }) => id),
})

/** Several e-mails of a page may ask at once. */
const listsNow = notTwice(getSegments)

/** Loads recipients as they are now; those that were deleted are missing. */
export async function loadRecipients({ contacts, segments }: RecipientIds): Promise<Recipients | undefined> {
  const [people, lists] = await Promise.all([
    contacts.length ? getContactsByIds(contacts) : { result: [] },
    segments.length ? listsNow() : { result: [] },
  ])
  if (!people?.result || !lists?.result) return undefined
  const listIds = new Set(segments.map(String))
  return { contacts: people.result, segments: lists.result.filter(({ id }) => listIds.has(String(id))) }
}

/** Leaves out those that are switched off, and empty lists. */
const reachedIds = ({ contacts, segments }: Recipients) =>
  idsOf({
    contacts: contacts.filter(isActive),
    segments: segments.filter(list => isActive(list) && list.memberCount > 0),
  })

export const reachesNobody = (recipients: Recipients) => sameRecipients(reachedIds(recipients), nobody)

/** The recipients that are chosen in a form. They can't be saved before they have loaded: that would replace them by fewer. */
export function useRecipients(form: string) {
  let saved = nobody
  /** Chosen before a reload. */
  let wanted: RecipientIds | undefined

  /** Loads the saved recipients, or those that are `left` from before a reload. */
  async function find(savedIds = nobody, left?: RecipientIds): Promise<Recipients | undefined> {
    wanted = left
    const found = await loadRecipients(left ?? savedIds)
    if (!found) return undefined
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

  function remove(fits: (entry: Audience) => boolean) {
    const isOther = (entry: Audience) => !fits(entry)
    const { contacts, segments } = chosen.value
    chosen.value = { contacts: contacts.filter(isOther), segments: segments.filter(isOther) }
  }

  /** What the user has chosen, unless the server has the same. */
  function unsavedIds(): RecipientIds | undefined {
    if (phase.value !== 'ready') return wanted
    return sameRecipients(ids.value, saved) ? undefined : ids.value
  }

  /** Whether the chosen recipients still get e-mails as the page shows. If not, the user is told and sees who does. */
  async function areCurrent(): Promise<boolean> {
    const now = await loadRecipients(ids.value)
    if (!now) return false
    const isSame = sameRecipients(reachedIds(now), reachedIds(chosen.value))
    chosen.value = now
    if (!isSame) void showAlert(langDoc.eCommunication.message.changedElsewhere.recipients)
    return isSame
  }

  /**
   * Counts the active people who would get the e-mail. Nothing: they can't be loaded. Unless `exactly`, the answer may be
   * 1 for many: the members of long lists aren't loaded, because one of them is surely active.
   */
  async function countReached(exactly: boolean): Promise<number | undefined> {
    const { contacts, segments } = chosen.value
    const lists = segments.filter(isActive)
    const hasMany = lists.some(({ memberCount }) => memberCount > MOST_CONTACTS)
    if (!exactly && (hasMany || contacts.some(isActive))) return 1
    const members = await Promise.all(lists.map(async ({ alias }) => (await getSegmentSelected(alias))?.result))
    if (members.includes(undefined)) return undefined
    const people = [...contacts, ...members.flatMap(contacts => contacts!)]
    return new Set(people.filter(isActive).map(({ id }) => id)).size
  }

  return {
    /** The name under which ticks are kept until the user is done with them. */
    keptAs: `recipients ${form}`,
    chosen,
    choose: (recipients: Recipients) => void (chosen.value = recipients),
    remove,
    ids,
    isEmpty,
    areCurrent,
    countReached,
    unsavedIds,
    phase,
    load,
    again,
  }
}

export type RecipientChoice = ShallowUnwrapRef<ReturnType<typeof useRecipients>>
