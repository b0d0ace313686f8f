import type { NetworkAccount, SocialNetworks, SubAccount } from '@/session/types/NetworkAccount'
import type { SaveReason, UserSettings } from '@/session/types/UserSettings'
import { area, settingsOf } from '../../world'
import { yearInReview } from '../reports/yearInReview'
import { endAutoPosts } from '../shares/autopost'

export const settings = area()

/** Visitors may sign in in every way. `langSelLogin` shows the language link on the sign-in screen. */
const visitorRecord = (): UserSettings => ({
  valid: false,
  langSelArr: ['en', 'fr'],
  langSelLogin: true,
  disObj: {
    rootAllowLogins: { LinkedIn: true, Facebook: true, Twitter: true, EntLogin: true, SSO: true, Apple: true },
    loginDisclaimer: '',
    androidStoreLink: '/sample/store?of=android',
    iosStoreLink: '/sample/store?of=ios',
    contactEmail: 'support@amplisto.example',
  },
})

settings.get('/getSettings', c => {
  const own = c.get('account')?.settings
  return c.json(own ? { ...own, yearInReview: yearInReview(c) } : visitorRecord())
})

/** The client can't change these fields. */
const serverOwned = ['uuid', 'valid', 'publish', 'sURLDomain', 'yearInReview'] as const

settings.post('/updateSettings', async c => {
  const { settings: sent, t } = await c.req.json<{ settings: UserSettings; t: SaveReason }>()
  const stored = settingsOf(c)
  if (sent.uuid !== stored.uuid) return c.json({ valid: false, message: 'These settings belong to another account.' })

  const kept = Object.fromEntries(serverOwned.map(key => [key, stored[key]]))
  const entTools = stored.entTools && { ...stored.entTools, ...seenByPerson(sent) }
  const socialNetworks = withChoices(stored.socialNetworks, sent.socialNetworks, t)
  for (const key of Object.keys(stored) as (keyof UserSettings)[]) delete stored[key]
  Object.assign(stored, sent, kept, { socialNetworks }, entTools && { entTools })

  if (t === 'unrollAP') endAutoPosts(c)
  const { valid: _, ...answer } = stored
  return c.json(answer)
})

/**
 * The stored networks, with the user's choices from the sent record. A page that is open for long may send connections
 * that have ended since, so only the choices count.
 */
function withChoices(stored: SocialNetworks = {}, sent: SocialNetworks = {}, reason: SaveReason): SocialNetworks {
  const { extraNetworks: _, ...networks } = stored
  const chosen = ['profDefault', 'persDefault', 'visible', 'pubWarn']
  if (reason === 'setIGValid' || reason === 'clearNetworkDefaults') chosen.push('valid')
  const choose = <T extends NetworkAccount | SubAccount>(account: T, by: object = {}): T => ({
    ...account,
    ...Object.fromEntries(Object.entries(by).filter(([key]) => chosen.includes(key))),
  })
  const entries = Object.entries(networks).map(([key, network]) => {
    const by = sent[key as keyof typeof networks]
    if (!network.accounts) return [key, choose(network, by)]
    const accounts = Object.entries(network.accounts).map(([id, page]) => [id, choose(page, by?.accounts?.[id])])
    return [key, { ...choose(network, by), accounts: Object.fromEntries(accounts) }]
  })
  return { ...Object.fromEntries(entries), extraNetworks: sent.extraNetworks }
}

/** The few fields of `entTools` that the client may write. */
function seenByPerson({ entTools }: UserSettings) {
  const { emailMsg, hasExpiringRecommendedArticles, confirmedOptOutMsgOn } = entTools ?? {}
  return { emailMsg, hasExpiringRecommendedArticles, confirmedOptOutMsgOn }
}

settings.post('/updateSettingsPartial', async c => {
  const { settings: part } = await c.req.json<{ settings: UserSettings }>()
  const stored = settingsOf(c)
  if (part.disObj) stored.disObj = { ...stored.disObj, ...part.disObj }
  return c.json({})
})
