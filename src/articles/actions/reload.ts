import { langDoc } from '@/session/LangService'
import { showToast } from '@/ui/messages/toasts'
import { roads } from '../openers'
import type { CardHost } from '../types/CardItem'

const RELOAD_DELAY = 200
/** By then the new articles are there. */
const TOAST_DELAY = 10_000

/** Toasts about sources lead to the settings where they can be changed. */
const toSettings = () =>
  roads.advancedSettings && { text: langDoc.card.advancedSettings, follow: roads.advancedSettings }

export const tellAboutSource = (message: string) =>
  showToast(message, { title: langDoc.card.success, link: toSettings() })

/** The person's sources have changed: thanks for that at once, and the details when the feed has been made anew. */
export function reloadFeed(host: CardHost, message: string) {
  showToast(langDoc.card.thanks, { kind: 'thanks' })
  void host.loadArticles?.(true, true, RELOAD_DELAY)
  setTimeout(tellAboutSource, TOAST_DELAY, message)
}
