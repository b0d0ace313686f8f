import type { NetworkAccount } from '@/session/types/NetworkAccount'
import type { UserSettings } from '@/session/types/UserSettings'
import { createHash } from 'node:crypto'
import * as is from '../../is'
import { bodyOf, unreadable } from '../../request'
import { area, settingsOf } from '../../world'
import { yearInReview } from '../reports/yearInReview'
import { endAutoPosts } from '../shares/autopost'
import { isSaveReason, takeChange } from './savedFields'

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

const revisionOf = (own: UserSettings) => createHash('sha1').update(JSON.stringify(own)).digest('base64')

settings.get('/getSettings', c => {
  const own = c.get('account')?.settings
  return c.json(own ? { ...own, revision: revisionOf(own), yearInReview: yearInReview(c) } : visitorRecord())
})

const part = is.optional(is.table)

const isSettings = is.record<UserSettings>({
  disObj: part,
  entTools: part,
  profile: part,
  socialNetworks: is.optional(is.tableOf(is.record<NetworkAccount>({ accounts: is.optional(is.tableOf(is.table)) }))),
})

settings.post('/updateSettings', async c => {
  const { settings: sent, t } = await bodyOf(c, { settings: isSettings, t: is.text })
  const stored = settingsOf(c)
  if (!isSaveReason(t)) return c.text(`There is no reason “${t}” to save the settings.`, 400)
  if (sent.uuid !== stored.uuid) return c.json({ valid: false, message: 'These settings belong to another account.' })
  if (sent.revision && sent.revision !== revisionOf(stored)) return c.json({ error: 'outdated' })
  if (!takeChange(stored, sent, t)) throw unreadable('The changed settings can’t be read.')
  if (t === 'unrollAP') endAutoPosts(c)
  const { valid: _, ...answer } = stored
  return c.json({ ...answer, revision: revisionOf(stored) })
})

settings.post('/updateSettingsPartial', async c => {
  const { settings: part } = await bodyOf(c, { settings: isSettings })
  const stored = settingsOf(c)
  if (part.disObj) stored.disObj = { ...stored.disObj, ...part.disObj }
  return c.json({})
})
