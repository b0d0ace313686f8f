import { asChange } from '@/session/changes'
import { get, post, send, upload, type RequestOptions } from '@/session/http'
import { contains, sameRecipients } from './comparing'
import type { ContactDetails } from './contactFields'
import type {
  ContactJobStatus,
  Customization,
  EmailContact,
  EmailMessage,
  MailingList,
  QueuedMessage,
  ScheduledMessage,
  SenderDetails,
  SenderProfile,
  SentMessage,
  SentStatistics,
  SentTotals,
  SingleMessage,
  Subscription,
} from './records'

/**
 * The requests of the e-mail screens. After a failed request the answer is undefined, and the user has seen the error.
 * An answer without `success` is a refusal, which the caller explains.
 */

export interface Paging {
  page: number
  sort?: string
  dir?: 'asc' | 'desc'
}

export interface Page<T> {
  result?: T[]
  total?: number
}

export interface Saved {
  success?: boolean
}

/** Answers whether the server has done what it was asked for. Nothing: it can't be asked. */
type Check = () => Promise<boolean | undefined>

/** For a request that changes something: before the user is told that its answer got lost, `isDone` looks for its result. */
const checked = (isDone: Check): RequestOptions => ({
  wantsRecord: true,
  findLost: async () => ((await isDone()) ? ({ success: true } satisfies Saved) : undefined),
})

const address = (...parts: (string | number)[]) => ['/e-communication', ...parts.map(encodeURIComponent)].join('/')

export const CONTACTS_PER_PAGE = 30
/** E-mails are searched and filtered in the client, so all of them are loaded at once. */
const MOST_MESSAGES = 300

const contactQuery = ({ page, sort = 'lastname', dir = 'asc' }: Paging, size = CONTACTS_PER_PAGE) => ({
  page,
  size,
  sort,
  dir,
})
const messageQuery = ({ page, sort = 'activeDate', dir = 'asc' }: Paging) => ({ page, size: MOST_MESSAGES, sort, dir })

// First visit and hints

export const userOnboarded = () =>
  get<{ onBoarded?: boolean; requiredUserSetup?: unknown } | null>(address('onboarded'))
export const completeUserOnboarding = () => post(address('onboarding', 'complete'))
/** Answers whether to show hints. */
export async function loadHotspots(): Promise<boolean | undefined> {
  const answer = await get(address('hotspots', 'load'), {}, { quiet: true })
  return answer === undefined ? undefined : answer !== false
}
export const hideHotspots = () => post(address('hotspots', 'hide'), undefined, { quiet: true })

// Contacts

function contactsPath(term: string) {
  if (!term) return address('contacts')
  // Without the blank, "." and ".." would mean a folder of the address.
  return address('contacts', 'search', /^\.\.?$/.test(term) ? `${term} ` : term)
}

export const getContacts = (paging: Paging, term = '') =>
  get<Page<EmailContact>>(contactsPath(term), contactQuery(paging))
export const getAllContacts = (order: Omit<Paging, 'page'>, count: number, term = '') =>
  get<Page<EmailContact>>(contactsPath(term), contactQuery({ ...order, page: 1 }, count))
export const getContactsByIds = (ids: number[]) => post<Page<EmailContact>>(address('contacts', 'ids'), { ids })
export const getContact = (id: number, uuid: string) => get<EmailContact | null>(address('contact', id, uuid))
export const getContactSegments = (id: number, uuid: string) =>
  get<Page<MailingList>>(address('contact', 'segments', id, uuid))

export interface ContactForm extends ContactDetails {
  active: boolean
  /** All lists that hold the contact: it is removed from the others. */
  segments: number[]
}

export interface ContactSaved extends Saved {
  /** Another contact of the user has this address. */
  duplicateOwn?: boolean
  /** A colleague's contact has this address. */
  duplicateOther?: boolean
}

export type KnownContact = Pick<EmailContact, 'id' | 'uuid'>

/** Without `known` it adds a contact. */
export const manageContact = (form: ContactForm, known?: KnownContact, isDone: Check = async () => false) =>
  known
    ? post<ContactSaved>(address('contact', known.id, known.uuid, 'edit'), form, checked(isDone))
    : post<ContactSaved>(address('contact', 'create'), { ...form, active: true }, checked(isDone))
export const archiveContact = ({ id, uuid }: KnownContact) =>
  post<Saved>(
    address('contact', id, uuid, 'archive'),
    undefined,
    checked(async () => (await getContact(id, uuid)) === null),
  )
export const archiveMultipleContacts = (contacts: number[]) =>
  post<Saved>(
    `${address('contact', 'archive')}?type=multiple`,
    { contacts },
    checked(async () => (await getContactsByIds(contacts))?.result?.length === 0),
  )

// Import and synchronisation, which run on the server

/** The server may take so long to list a new job, in ms. */
export const JOB_APPEARS = 3000

/** The server starts a job only when the user has seen the result of the one before. */
async function hasNewJob() {
  await new Promise(resolve => setTimeout(resolve, JOB_APPEARS))
  return (await importStatus({ quiet: true }))?.notified === false
}

export function importContacts(file: File, csvHeaderIndex: Record<string, string>) {
  const form = new FormData()
  form.append('filename', file.name)
  form.append('filesize', String(file.size))
  form.append('csvHeaderIndex', JSON.stringify(csvHeaderIndex))
  form.append('file', file)
  return upload<Saved>(address('contacts', 'import'), form, checked(hasNewJob))
}
export const importStatus = (options?: RequestOptions) =>
  get<ContactJobStatus>(address('contacts', 'import', 'mostrecent'), {}, options)
export const importNotified = () => post(address('contacts', 'import', 'notified'), undefined, { quiet: true })
export const syncContacts = () =>
  post(address('contacts', 'sync'), undefined, { ...checked(hasNewJob), wantsRecord: false })

// Mailing lists

export const getSegments = () => get<Page<MailingList>>(address('lists'))
export const getSegment = (alias: string) => get<MailingList | null>(address('list', alias))
export const getSegmentSelected = (alias: string) => get<Page<EmailContact>>(address('list', alias, 'selected'))

export interface SegmentForm extends Pick<MailingList, 'name' | 'description' | 'isPublished'> {
  /** All contacts on the list: the others are removed. */
  members: number[]
}

export type KnownSegment = Pick<MailingList, 'id' | 'alias'>

/** Without `known` it adds a list. `duplicate`: another list has this name. */
export const manageSegment = (form: SegmentForm, known?: KnownSegment, isDone: Check = async () => false) =>
  known
    ? post<Saved & { duplicate?: boolean }>(address('list', known.id, known.alias, 'edit'), form, checked(isDone))
    : post<Saved & { duplicate?: boolean }>(address('list', 'create'), { ...form, isPublished: true }, checked(isDone))

export async function deleteSegment(id: number): Promise<Saved | undefined> {
  const isGone = async () => (await getSegments())?.result?.every(list => list.id !== id)
  const outcome = await send<Saved>('DELETE', address('list', id, 'delete'), undefined, checked(isGone))
  return outcome.kind === 'answer' ? outcome.body : undefined
}

// The sender

export const getProfile = () => get<SenderProfile>(address('profile'))
export const setProfile = (profile: SenderDetails) =>
  post<Saved>(
    address('profile', 'upsert'),
    profile,
    checked(async () => {
      const [answer, showHints] = await Promise.all([getProfile(), loadHotspots()])
      return answer && contains({ ...answer.profile, showHints }, profile)
    }),
  )
/** Brings the profile from the organisation to the server again. */
export const syncProfile = () => get<Saved & { syncEcommProfile?: boolean }>(address('profile', 'sync'))

/** Brings the organisation's lists to the server again. */
export const syncMailingList = () => post(address('lists', 'sync'), undefined, { quiet: true })

// The library

interface LibraryQuery extends Paging {
  lang?: string
}

const getCommunications = (frequency: 'onetime' | 'recurring', { lang, ...paging }: LibraryQuery) =>
  get<Page<EmailMessage>>(address('messages'), { ...messageQuery(paging), frequency, lang })

export const getRecurringCommunications = (query: LibraryQuery) => getCommunications('recurring', query)
export const getOneTimeCommunications = (query: LibraryQuery) => getCommunications('onetime', query)
export const getCategories = (lang?: string) =>
  get<Page<{ categoryid: string; title: string }>>(address('message', 'schedule', 'types'), { lang })
export const getCommunication = (ecommid: string, lang?: string) =>
  get<SingleMessage | null>(address('message', ecommid), { lang })
/** Answers the address of a page that shows the e-mail as its recipients will see it. */
export const getCommunicationPreviewLink = (ecommid: string) => get<string>(address('message', 'previewLink', ecommid))
/** Sets or removes a bookmark. The request only turns it over, so the server is asked first whether it has it. */
export const setOneTimeBookmark = (ecommid: string, wanted: boolean) => asChange(() => setBookmark(ecommid, wanted))

async function setBookmark(ecommid: string, wanted: boolean): Promise<unknown> {
  const isDone = async () => {
    const all = (await getOneTimeCommunications({ page: 1 }))?.result
    return all?.some(message => message.ecommid === ecommid && !!message.bookmarked === wanted)
  }
  const wasDone = await isDone()
  if (wasDone !== false) return wasDone
  const path = address('message', 'schedule', 'bookmark', 'toggle')
  return post(path, { ecommid }, { ...checked(isDone), inPassing: true })
}

// Subscribing and scheduling

export const getSubscription = (subscribableid: string) =>
  get<Subscription | null>(address('message', 'subscription', subscribableid))

export interface RecipientIds {
  contacts: number[]
  segments: number[]
}

export const subscribeMessage = (subscribableid: string, recipients: RecipientIds, active: boolean) =>
  post<Saved>(
    address('message', 'subscribe', 'upsert'),
    { ecommid: subscribableid, ...recipients, active },
    checked(async () => {
      const own = (await getSubscription(subscribableid))?.subscription
      return own?.active === active && sameRecipients(own, recipients)
    }),
  )

export const getScheduled = (scheduleid: string) =>
  get<ScheduledMessage | null>(address('message', 'scheduled', scheduleid))

export interface ScheduleWish extends RecipientIds {
  ecommid: string
  /** Missing for a new schedule. */
  scheduleid?: string
  customizationid: string
  /** False cancels the schedule. */
  active: boolean
  sendNow: boolean
  deliverOn: Date
  /** Sends an e-mail of the history again, as a new one. */
  isDuplicateHistory?: boolean
  /** The review has asked for corrections. */
  isEdit: boolean
}

export interface ScheduleAnswer {
  successSubmission?: boolean
  /** The organisation reviews the e-mail first. */
  cspSubmission?: boolean
}

/** `findLost` looks for the schedule when the answer got lost. */
export const scheduleMessage = (wish: ScheduleWish, findLost?: () => Promise<ScheduleAnswer | undefined>) =>
  post<ScheduleAnswer>(address('message', 'schedule', 'upsert'), wish, { wantsRecord: true, findLost })

export const upsertMessageEdits = (
  edits: Pick<Customization, 'customizationid' | 'subject' | 'collection'> & { isSavedCustomization?: boolean },
) =>
  post<Saved & { customizationid?: string }>(address('message', 'customization', 'upsert'), edits, {
    wantsRecord: true,
  })
export const emptyEmailCustomizationPreview = (customizationid: string) =>
  post(address('message', 'customization', 'emptyPreview'), { customizationid }, { quiet: true })

// Scheduled and sent e-mails

export const queuedMessages = (paging: Paging) =>
  get<{ messages?: QueuedMessage[]; total?: number }>(address('messages', 'queued'), messageQuery(paging))
export const toggleDoNotDisplayState = (scheduleid: string) =>
  post(
    address('message', 'schedule', scheduleid, 'donotdisplay'),
    {},
    {
      ...checked(async () =>
        (await queuedMessages({ page: 1 }))?.messages?.every(row => row.scheduleid !== scheduleid),
      ),
      wantsRecord: false,
    },
  )
export const sentMessages = (paging: Paging) =>
  get<Page<SentMessage> & { stats?: SentTotals }>(address('history'), messageQuery(paging))
export const sentMessageStats = (id: string) => get<Partial<SentStatistics> | null>(address('history', id))
