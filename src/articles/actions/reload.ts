import { langDoc } from '@/session/LangService'
import { go, canOpen } from '@/session/navigation'
import { showToast } from '@/ui/messages/toasts'
import type { CardHost } from '../types/CardHost'

/** Until the new articles are loaded, in ms. */
const TOAST_DELAY = 10_000

const toSettings = () =>
  canOpen('main.settings.adv')
    ? { text: langDoc.card.advancedSettings, follow: () => go('main.settings.adv', { card: 'sources' }) }
    : undefined

export const tellAboutSource = (message: string) =>
  showToast(message, { title: langDoc.card.success, link: toSettings() })

/** After the user's sources have changed: thanks at once, details when the new articles are there. */
export function reloadFeed(host: CardHost, message: string) {
  showToast(langDoc.card.thanks, { kind: 'thanks' })
  void host.reload?.()
  setTimeout(tellAboutSource, TOAST_DELAY, message)
}
