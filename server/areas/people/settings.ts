/*
 * Gives a page its settings and takes back what the user changed. A signed-in account gets its own
 * record, and a visitor a fixed one with the sign-in choices. A full update passes through
 * `takeChanges`, which decides field by field what is stored, and may then end or move the
 * automatic posts. A partial update touches only `disObj`.
 */
import type { NetworkAccount } from '@/session/types/NetworkAccount'
import type { ServerMessage } from '@/session/types/ServerMessage'
import type { UserSettings } from '@/session/types/UserSettings'
import * as is from '../../is'
import { bodyOf, unreadable } from '../../request'
import { area, settingsOf } from '../../world'
import { yearInReview } from '../reports/yearInReview'
import { visitorMessage } from '../service/messages'
import { endAutoPosts, moveAutoPosts } from '../shares/autopost'
import { takeChanges } from './savedFields'

export const settings = area()

/** Visitors may sign in in every way. `langSelLogin` shows the language link on the sign-in screen. */
const visitorRecord = (serverMsg?: ServerMessage): UserSettings => ({
  valid: false,
  serverMsg,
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
  // The review is added to a copy for the answer and doesn't enter the stored record.
  if (own) return c.json({ ...own, yearInReview: yearInReview(c) })
  const { message } = visitorMessage(c)
  // The message is shown once: it was read just before, and the next request of the visitor finds
  // none.
  visitorMessage(c).message = undefined
  return c.json(visitorRecord(message))
})

const part = is.optional(is.table)

/**
 * Checks only the outer shape, so that `takeChanges` can look into the parts and accounts. The
 * fields themselves are checked there.
 */
const isSettings = is.record<UserSettings>({
  disObj: part,
  entTools: part,
  profile: part,
  socialNetworks: is.optional(is.tableOf(is.record<NetworkAccount>({ accounts: is.optional(is.tableOf(is.table)) }))),
})

settings.post('/updateSettings', async c => {
  const { settings: sent, t } = await bodyOf(c, { settings: isSettings, t: is.text })
  const stored = settingsOf(c)
  // Kept before the update, because `takeChanges` may put other streams in the record and
  // `moveAutoPosts` is given the former ones.
  const { artStreams } = stored
  if (!takeChanges(stored, sent)) throw unreadable('The changed settings can’t be read.')
  if (t === 'unrollAP') endAutoPosts(c)
  if (t === 'enrollAP') moveAutoPosts(c, artStreams)
  const { valid: _, ...answer } = stored
  return c.json(answer)
})

settings.post('/updateSettingsPartial', async c => {
  const { settings: part } = await bodyOf(c, { settings: isSettings })
  const stored = settingsOf(c)
  // Merges one level deep: a field that is sent replaces the stored one whole, and the others
  // stay.
  if (part.disObj) stored.disObj = { ...stored.disObj, ...part.disObj }
  return c.json({})
})
