import { shallowRef, watch } from 'vue'
import type { ServerDate } from '@/articles/types/Article'
import type { CardItem } from '@/articles/types/CardItem'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { logUser } from '@/session/usageLog'
import { user } from '@/session/UserData'

/**
 * What the organisation, or the system itself, has to tell somebody: a message with a button, an article to share or an
 * e-mail of the library to send. It brings the fields of its article along.
 */
export interface Notification extends Omit<Partial<CardItem>, 'shareFormat'> {
  nid: string
  type: 'Text' | 'Email Template' | 'Video' | (string & {})
  /** Over the feed, above it, or with anything else as its first card. */
  style: 'modal' | 'banner' | (string & {})
  shareFormat?: string
  currentLang?: string
  Terms?: string[]
  /** From when to when it is shown. */
  startDate?: ServerDate
  endDate?: ServerDate
  /** An e-mail of the library: its id, and that of the series to which people can be subscribed. */
  template?: string
  ecommSubscribeId?: string
  ecommFrequency?: 'onetime' | (string & {})
  ecommTitle?: string
  ecommDescription?: string
  ecommThumbnail?: string
}

/** What the reports tell of the notification that they are about. */
type Reported = { nid?: string; style?: string }

/** The notification in force: the server names one at a time. */
export const current = shallowRef<Notification>()
watch(
  () => user.oid,
  () => (current.value = undefined),
  { flush: 'sync' },
)

function report(what: 'view/add' | 'click/add' | 'close', { nid = '', style }: Reported) {
  const action = style === 'modal' ? 'modalNotification' : 'firstCardNotification'
  logUser(action, { viewed: true, closed: what === 'close', clicked: what === 'click/add' })
  return get(`/notification/${what}`, { nid })
}

/** Asks for the active notification. It shows at once, and goes when it can't be counted as seen. */
export async function loadNotification(): Promise<Notification | undefined> {
  const answer = await get<{ valid?: boolean; notification?: Notification | null }>(
    '/notification/getActive',
    undefined,
    { inPassing: true },
  )
  const found = answer?.valid ? (answer.notification ?? undefined) : undefined
  current.value = found
  if (found) void countAsSeen(found)
  return found
}

async function countAsSeen(found: Notification) {
  if ((await report('view/add', found)) === undefined && current.value === found) current.value = undefined
}

/** What there has been to tell since a day. */
export const getAllActiveNotifications = (after: Date) =>
  get<Notification[]>('/notification/getAllActive', { after: after.toISOString() }, { inPassing: true })

/** Tells that somebody followed a notification: the one in force, or that of a card. */
export async function clickNotification(notification: Reported | undefined = current.value) {
  if (notification) await report('click/add', notification)
}

/** Closes the notification in force for good. Says whether the server took that. */
export const closeNotification = async () => !current.value || (await report('close', current.value)) !== undefined

export const getTitle = ({ type, title, ecommTitle }: Notification) =>
  (type === 'Text' ? title : type === 'Email Template' ? ecommTitle : '') ?? ''

/** What it says, with a sample for the link that its comment will get. */
export function getDescription({ type, body, ecommDescription, comment = '', commentURL }: Notification): string {
  if (type === 'Text') return body ?? ''
  if (type === 'Email Template') return ecommDescription ?? ''
  const link = commentURL && type !== 'Video' ? langDoc.shareTools.commentURLPlaceholder : ''
  return [comment, link].filter(Boolean).join(' ')
}

/** It is about an article that one can share. */
export const hasArticle = ({ type }: Notification) => type !== 'Text' && type !== 'Email Template'

/** The card that tells a notification in words; the button of an e-mail shows it whole. */
export function getNotice(notification: Notification): CardItem {
  const { body, buttonLabel, buttonUrl, ecommThumbnail, Image, nid, title, type } = notification
  return {
    auid: `notification-${nid}`,
    nid,
    notification: true,
    title: title ?? getTitle(notification),
    body: body ?? getDescription(notification),
    Image: ecommThumbnail ?? Image,
    buttonLabel: type === 'Email Template' ? langDoc.intro.view : buttonLabel,
    buttonUrl,
  }
}

/** The card with which lists of articles show a notification about an article. */
export function getArticle(notification: Notification): CardItem {
  const { type, style, currentLang, Terms = [], ...article } = notification
  return {
    ...article,
    auid: `notification-${article.nid}`,
    campaignNotification: true,
    modalNotification: style === 'modal',
    bannerNotification: style === 'banner',
    origTitle: article.Title,
    Content: Terms.join(', '),
    CreatedOn: article.CreatedOn ?? Date.now(),
    lang: currentLang,
    shareFormat: (article.shareFormat || type) as CardItem['shareFormat'],
  }
}
