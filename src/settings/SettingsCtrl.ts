/*
 * Builds the list of settings entries for the current user, each with a text, an icon and what
 * opening it does. Page entries depend on whether their route can be opened; others depend on a
 * right or on whether logging out is offered. Being computed, the list is worked out again when
 * reactive values it has read change.
 */
import { Bell, CircleUserRound, Layers, LogOut, MessageSquareHeart, SlidersHorizontal } from '@lucide/vue'
import { computed, type Component } from 'vue'
import { openers } from '@/articles/openers'
import { networks, shortNetworkNames } from '@/articles/targets'
import { langDoc } from '@/session/LangService'
import { signOut } from '@/session/leaving'
import { go, canOpen } from '@/session/navigation'
import { showLogout, user, validSocialNetwork } from '@/session/UserData'

interface Entry {
  text: string
  /** Examples of what the page holds. */
  about?: string[]
  icon: Component
  open(): unknown
}

/** No entry for a page that the user can't open. */
const page = (route: string, entry: Omit<Entry, 'open'>) => canOpen(route) && { ...entry, open: () => go(route) }

export function SettingsCtrl() {
  const entries = computed(() => {
    const { account, advFeatures, customSearch, feedback, settings, sideMenu } = langDoc
    const { publishAllowed } = user
    // Only networks that are valid for this user are named, as examples under the account entry.
    const connected = networks.filter(network => validSocialNetwork(network)).map(network => shortNetworkNames[network])
    // An entry that doesn't apply leaves a false or undefined in its place, which keeps the
    // display order readable here. Communication preferences need two things: the right to publish
    // and a route that can be opened. The content view opens a dialog of its own instead of a
    // route, so canOpen isn't asked for it.
    const list: (Entry | false | undefined)[] = [
      page('main.settings.account', { text: settings.account, about: connected, icon: CircleUserRound }),
      publishAllowed &&
        page('main.settings.notifications', {
          text: settings.notifications,
          about: [account.read, account.weeklyReport],
          icon: Bell,
        }),
      page('main.settings.adv', {
        text: customSearch.advanced,
        about: [advFeatures.language, advFeatures.timezone],
        icon: SlidersHorizontal,
      }),
      publishAllowed && { text: settings.filterStreams, icon: Layers, open: () => openers.streamConfig() },
      page('main.feedback', { text: sideMenu.feedback, about: [feedback.textBoxPrompt], icon: MessageSquareHeart }),
      showLogout() && { text: sideMenu.logout, icon: LogOut, open: signOut },
    ]
    // Drops the placeholders, so users of the list get entries only, in the order above.
    return list.filter(entry => !!entry)
  })

  return { entries }
}
