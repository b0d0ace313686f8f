import { shallowRef } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import { asChange, upToDate } from '@/session/changes'
import { get } from '@/session/http'
import { logUser } from '@/session/usageLog'
import { onAccountSwitch } from '@/session/UserData'
import { kindOf } from './kinds'
import type { Notification } from './Notification'

type Reported = { nid?: string; style?: string }

/** The server shows one notification at a time. */
export const current = shallowRef<Notification>()
onAccountSwitch(() => (current.value = undefined))

function report(what: 'view/add' | 'click/add' | 'close', { nid = '', style }: Reported) {
  const action = style === 'modal' ? 'modalNotification' : 'firstCardNotification'
  logUser(action, { viewed: true, closed: what === 'close', clicked: what === 'click/add' })
  const send = () => get(`/notification/${what}`, { nid })
  // Once it is clicked or closed, the server has another one to show.
  return what === 'view/add' ? send() : asChange(send)
}

/** Loads the active notification. It is shown at once, and removed if the server can't count it as seen. */
export async function loadNotification(): Promise<Notification | undefined> {
  const answer = await upToDate(() =>
    get<{ valid?: boolean; notification?: Notification | null }>('/notification/getActive'),
  )
  const found = answer?.valid ? (answer.notification ?? undefined) : undefined
  current.value = found
  if (found) void countAsSeen(found)
  return found
}

async function countAsSeen(found: Notification) {
  if ((await report('view/add', found)) === undefined && current.value === found) current.value = undefined
}

export const getAllActiveNotifications = (after: Date) =>
  get<Notification[]>('/notification/getAllActive', { after: after.toISOString() })

/** Tells the server that the user followed a notification: the current one, or that of a card. */
export async function clickNotification(notification: Reported | undefined = current.value) {
  if (notification) await report('click/add', notification)
}

/** Closes the current notification for good. It comes back if the server doesn't take that. */
export async function closeNotification(): Promise<boolean> {
  const closed = current.value
  if (!closed) return true
  current.value = undefined
  const isClosed = (await report('close', closed)) !== undefined
  if (!isClosed) current.value ??= closed
  return isClosed
}

/** A card with the words of a notification and one button. */
export function getNotice(notification: Notification): CardItem {
  const { body, buttonUrl, ecommThumbnail, Image, nid, title } = notification
  const kind = kindOf(notification)
  return {
    auid: `notification-${nid}`,
    nid,
    notification: true,
    title: title ?? kind.title?.(notification),
    body: body ?? kind.text(notification),
    Image: ecommThumbnail ?? Image,
    buttonLabel: kind.button(notification),
    buttonUrl,
  }
}

/** The article of a notification, as a card that can be shared. */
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
