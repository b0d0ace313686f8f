/*
 * Offers the user's shares to other sites as an RSS address, a JSON address or a piece of HTML
 * with a widget. A switch adds or removes one fixed entry in the extra networks of the settings.
 * The link is computed from the chosen form and the profile's e-mail address, so it changes with
 * either.
 */
import { computed, ref } from 'vue'
import { deployment } from '@/platform/deployment'
import type { WebShareEntry } from '@/session/types/NetworkAccount'
import { user, useSavedChoice } from '@/session/UserData'

const webShare: WebShareEntry = {
  pic: '/img/www-icon.png',
  network: 'webShare',
  label: 'webShare',
  valid: true,
  persDefault: false,
  profDefault: true,
}

/** The service's address for readers of other sites. */
function getpath(): string {
  if (deployment.app) return deployment.serverURL
  const { protocol, host } = window.location
  // Only the site host is replaced by the app host; any other, such as localhost:4000, stays as it
  // is.
  return `${protocol}//${host === deployment.siteHost ? deployment.appHost : host}`
}

/** The text as a script literal; without `<` it can't end the script element early. */
const scriptText = (text: string) => JSON.stringify(text).replaceAll('<', '\\u003c')

/** The user's shares as a feed or a widget for other sites. */
export function WebSharesCtrl() {
  const webShares = useSavedChoice(
    'updateCustomWebShare',
    ({ socialNetworks }) => !!socialNetworks?.extraNetworks?.webShare,
    (record, on) => {
      const networks = (record.socialNetworks ??= {})
      // The old entry is split off in both directions, so switching on again replaces it.
      const { webShare: _, ...others } = networks.extraNetworks ?? {}
      const pages = on ? { ...others, webShare } : others
      // No empty object is left behind when webShare was the only entry.
      if (Object.keys(pages).length) networks.extraNetworks = pages
      else delete networks.extraNetworks
    },
  )

  const webShareVType = ref<'rss' | 'json' | 'embed'>('rss')
  const email = computed(() => user.settings.profile?.email ?? '')

  const getWebShareEmbed = () =>
    [
      '<div id="tlv-widget"></div>',
      `<script>var tlvAcc = ${scriptText(email.value)}</script>`,
      `<link rel="stylesheet" href="${getpath()}/webShare/widget.css">`,
      `<script src="${getpath()}/webShare/widget.js"></script>`,
    ].join('')

  const getWebShareLink = computed(() => {
    if (webShareVType.value === 'embed') return getWebShareEmbed()
    // Unencoded, a plus sign would be read as a space and an ampersand as the start of another
    // parameter.
    const feed = `${getpath()}/websiteShares?email=${encodeURIComponent(email.value)}`
    return webShareVType.value === 'rss' ? `${feed}&rss=true` : feed
  })

  return { webShares, webShareVType, getWebShareLink }
}
