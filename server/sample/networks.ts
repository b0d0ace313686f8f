import type { NetworkAccount, NetworkKey, SocialNetworks, SubAccount } from '@/session/types/NetworkAccount'
import type { Profile } from '@/session/types/UserSettings'
import type { Person } from './person'

/** The person whose accounts these are. */
type Holder = Pick<Profile, 'firstName' | 'lastName' | 'pic'>

const handleOf = ({ firstName, lastName }: Holder) => `${firstName} ${lastName}`

export function connected(holder: Holder, more: NetworkAccount = {}): NetworkAccount {
  const { pic } = holder
  return { valid: true, login: true, share: true, profDefault: true, handle: handleOf(holder), pic, ...more }
}

const page = (id: string, handle: string, more: Partial<SubAccount> = {}) => ({
  [id]: { id, handle, pic: `/pictures/page/${id}.svg`, visible: true, valid: null, compliantValid: null, ...more },
})

/** The user's web page with their shares. */
export const webPage = (): SocialNetworks['extraNetworks'] => ({
  webShare: {
    network: 'webShare',
    label: 'webShare',
    pic: '/img/www-icon.png',
    valid: true,
    profDefault: true,
    persDefault: false,
  },
})

export function everyNetwork(holder: Holder): SocialNetworks {
  const vanityName = handleOf(holder).toLowerCase().replace(' ', '-')
  return {
    LinkedIn: connected(holder, {
      id: `li-${vanityName}`,
      vanityName,
      companyShare: true,
      accountsLoaded: true,
      accounts: page('20114', 'Northlight Advisory'),
    }),
    Twitter: connected(holder, { id: `tw-${vanityName}`, handle: `@${vanityName.replace('-', '_')}` }),
    Facebook: connected(holder, {
      id: `fb-${vanityName}`,
      facebookId: `fb-${vanityName}`,
      companyShare: true,
      accountsLoaded: true,
      profDefault: false,
      accounts: page('30881', 'Northlight Advisory'),
    }),
    IG: connected(holder, {
      login: false,
      share: false,
      companyShare: true,
      accounts: page('40552', 'northlight.advisory'),
    }),
    extraNetworks: webPage(),
  }
}

/** Adds a second account to each network. The one on X has expired, the one on Facebook isn't compliant. */
export function addAccounts(networks: SocialNetworks) {
  const { LinkedIn, Twitter, Facebook, IG } = networks
  Object.assign(LinkedIn!.accounts!, page('20871', 'Careers at Northlight'))
  Object.assign(Twitter!, { companyShare: true, accounts: page('50226', '@northlight_help', { valid: false }) })
  Object.assign(Facebook!.accounts!, page('30917', 'Northlight Lyon', { compliantValid: false }))
  Object.assign(IG!.accounts!, page('40788', 'northlight.people'))
  networks.Brevano = { valid: null, share: true }
}

/** Networks that the user may connect. */
export const noNetwork = (): SocialNetworks => ({
  LinkedIn: { valid: null, login: true, share: true },
  Twitter: { valid: null, login: true, share: true },
  Facebook: { valid: null, login: true, companyShare: true },
})

/**
 * Connects a network or renews its connection. Another X account is added to the first. Only a network that was never
 * connected brings its defaults.
 */
export function connectNetwork({ settings }: Pick<Person, 'settings'>, key: NetworkKey, renews = false) {
  const networks = (settings.socialNetworks ??= {})
  const known = networks[key]
  const holder = settings.profile!
  const own = everyNetwork(holder)[key] ?? connected(holder)
  if (key === 'Twitter' && known?.id && !renews && (known.valid || known.id !== own.id)) {
    const accounts = (known.accounts ??= {})
    const { handle = '', id = '' } = own
    let next = { id, handle }
    for (let number = 2; next.id === known.id || accounts[next.id]; number++)
      next = { id: `${id}-${number}`, handle: `${handle}_${number}` }
    accounts[next.id] = { ...next, pic: holder.pic, valid: true }
    return
  }
  const isNew = (known?.valid ?? null) === null
  const entry: NetworkAccount = { ...(isNew && own), ...known, valid: true }
  networks[key] = entry
  if (key === 'Twitter') for (const account of Object.values(entry.accounts ?? {})) account.valid = true
  // Instagram works through Facebook.
  if (key === 'IG') connectNetwork({ settings }, 'Facebook', renews)
}

const unseen = { visible: false, profDefault: false, persDefault: false }

/** Pages that the user manages since the last connection. */
const newPages: { [key in NetworkKey]?: Record<string, SubAccount> } = {
  LinkedIn: { ...page('20955', 'Northlight Foundation', unseen), ...page('20968', 'Northlight Events', unseen) },
  Facebook: page('30944', 'Northlight Geneva'),
}

/**
 * Adds the pages that a renewal finds, and returns whether there were any. Facebook also brings the accounts on
 * Instagram.
 */
export function findPages(person: Pick<Person, 'settings'>, key: NetworkKey): boolean {
  const { profile, socialNetworks } = person.settings
  const network = socialNetworks?.[key]
  if (!network?.valid || !network.companyShare || key === 'Twitter') return false
  const managed = everyNetwork(profile!)
  addAccounts(managed)
  const found = Object.values({ ...managed[key]?.accounts, ...newPages[key] }).filter(
    ({ id }) => !network.accounts?.[id],
  )
  for (const page of found) (network.accounts ??= {})[page.id] = { ...page }
  const onInstagram = key === 'Facebook' && findPages(person, 'IG')
  return found.length > 0 || onInstagram
}

/** Without this permission, Facebook hides its pages and the accounts on Instagram. */
export function hidePages({ settings }: Pick<Person, 'settings'>) {
  const { Facebook, IG } = settings.socialNetworks ?? {}
  for (const network of [Facebook, IG]) if (network) network.accounts = {}
}

/** Removes a network, or only one account of it. If the first X account goes, the next one replaces it. */
export function removeNetwork(networks: SocialNetworks, key: NetworkKey, accountId?: string) {
  const { login, share, companyShare, accounts = {} } = networks[key]!
  if (accountId) return void delete accounts[accountId]
  const [next] = key === 'Twitter' ? Object.values(accounts) : []
  if (next) delete accounts[next.id]
  networks[key] = { valid: null, login, share, companyShare, ...(next && { ...next, accounts }) }
  if (key === 'Facebook' && networks.IG) removeNetwork(networks, 'IG')
}
