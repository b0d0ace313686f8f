import { campaign } from '@/email/campaign'
import { langDoc } from '@/session/LangService'
import { go, canOpen } from '@/session/navigation'
import type { Notification } from './NotificationService'

/** What one can do with the e-mail of a notification: send it once, or subscribe people to its series. */
export function emailAction({ ecommFrequency, ecommSubscribeId, template: ecommid, type }: Notification) {
  if (type !== 'Email Template') return undefined
  const { schedule, subscribe } = langDoc.eCommunication.message.action
  const once = ecommFrequency === 'onetime'
  const route = `main.eCommunication.${once ? 'schedule' : 'subscribe'}`
  const target = once
    ? campaign('schedule', { ecommid })
    : campaign('subscribe', { ecommid, subscribableid: ecommSubscribeId })
  return canOpen(route) ? { text: once ? schedule.create : subscribe.create, open: () => go(route, target) } : undefined
}
