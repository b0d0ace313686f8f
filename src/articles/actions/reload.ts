import { langDoc } from '@/session/LangService'
import { go, canOpen } from '@/session/navigation'
import { showToast } from '@/ui/messages/toasts'
import type { CardHost } from '../types/CardHost'

/** By then the new articles are there. */
const TOAST_DELAY = 10_000

/** Toasts about sources lead to the settings where they can be changed. */
const toSettings = () =>
  canOpen('main.settings.adv')
    ? { text: langDoc.card.advancedSettings, follow: () => go('main.settings.adv') }
    : undefined

export const tellAboutSource = (message: string) =>
  showToast(message, { title: langDoc.card.success, link: toSettings() })

/** The person's sources have changed: thanks for that at once, and the details when the feed has been made anew. */
export function reloadFeed(host: CardHost, message: string) {
  showToast(langDoc.card.thanks, { kind: 'thanks' })
  void host.reload?.()
  setTimeout(tellAboutSource, TOAST_DELAY, message)
}
