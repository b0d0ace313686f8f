import { langDoc } from '@/session/LangService'
import { showToast } from '@/ui/messages/toasts'
import type { CardHost } from '../card/types'
import { roads } from '../roads'

const RELOAD_DELAY = 200
/** By then the new articles are there. */
const TOAST_DELAY = 10_000

/** Toasts about sources lead to the settings where they can be changed. */
const toSettings = () =>
  roads.advancedSettings && { text: langDoc.card.advancedSettings, follow: roads.advancedSettings }

export const tellAboutSource = (message: string) =>
  showToast(message, { title: langDoc.card.success, link: toSettings() })

/** The person's sources have changed: the feed is made anew, and then told about it. */
export function reloadFeed(host: CardHost, message: string) {
  void host.loadArticles?.(true, true, RELOAD_DELAY)
  setTimeout(tellAboutSource, TOAST_DELAY, message)
}
