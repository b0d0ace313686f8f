import { campaign } from '@/email/campaign'
import { langDoc } from '@/session/LangService'
import { canOpen, go } from '@/session/navigation'
import { followButtonUrl } from './buttonUrl'
import type { Notification } from './Notification'

interface Action {
  text: string
  open(): unknown
}

interface Kind {
  title?(notification: Notification): string | undefined
  text(notification: Notification): string | undefined
  /** What its button says, which leads to `buttonUrl`. Without an address, the button in the feed opens the dialog. */
  button(notification: Notification): string | undefined
  /** In the dialog and in the history, another button takes its place. */
  action?(notification: Notification): Action | undefined
  /** Shows a card with share buttons. */
  hasArticle?: boolean
}

const ownButton = ({ buttonLabel }: Notification) => buttonLabel

const article: Kind = {
  // The link in the comment is made when the article is shared.
  text: ({ comment, commentURL }) =>
    [comment, commentURL && langDoc.shareTools.commentURLPlaceholder].filter(Boolean).join(' '),
  button: ownButton,
  hasArticle: true,
}

const kinds: Record<string, Kind> = {
  Text: { title: ({ title }) => title, text: ({ body }) => body, button: ownButton },
  'Email Template': {
    title: ({ ecommTitle }) => ecommTitle,
    text: ({ ecommDescription }) => ecommDescription,
    button: () => langDoc.intro.view,
    action: emailAction,
  },
  Video: { ...article, text: ({ comment }) => comment },
  article,
  media: article,
  pdf: article,
}

/** A kind that isn't in the table is an article if it brings one, else a text. */
export const kindOf = ({ comment, Link, type, videoUrl }: Notification): Kind =>
  kinds[type] ?? (Link || videoUrl || comment ? article : kinds.Text!)

/** The button of the dialog and of the history. */
export function actionOf(notification: Notification): Action | undefined {
  const { action, button, hasArticle } = kindOf(notification)
  if (action) return action(notification)
  const { buttonUrl = '' } = notification
  const text = buttonUrl && !hasArticle && button(notification)
  return text ? { text, open: () => followButtonUrl(buttonUrl) } : undefined
}

/** An e-mail can be sent once, or people can be subscribed to its series. */
function emailAction({ ecommFrequency, ecommSubscribeId, template: ecommid }: Notification) {
  const { schedule, subscribe } = langDoc.eCommunication.message.action
  const isSentOnce = ecommFrequency === 'onetime'
  const route = `main.eCommunication.${isSentOnce ? 'schedule' : 'subscribe'}`
  const target = isSentOnce
    ? campaign('schedule', { ecommid })
    : campaign('subscribe', { ecommid, subscribableid: ecommSubscribeId })
  if (!canOpen(route)) return undefined
  return { text: isSentOnce ? schedule.create : subscribe.create, open: () => go(route, target) }
}
