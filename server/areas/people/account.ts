/*
 * Answers the client's requests about the session, the compliance approvals and the profile. Most
 * approval answers depend on whether the account is the one named owner, while the validation
 * routes depend on a flag that opening /sample/compliance sets. The usage log and the text mails
 * are shared state that these routes append to and then trim.
 */
import { deleteCookie } from 'hono/cookie'
import { html } from 'hono/html'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import { renew, signOut } from '../../guard'
import * as is from '../../is'
import { answerPage } from '../../page'
import { bodyOf } from '../../request'
import type { Person } from '../../sample/person'
import { accountOf, area, dropOldest, perWorld, settingsOf, type Call } from '../../world'
import { invitation, textMails } from './membership'

export const account = area()

/** The actions that the client has reported. `/sample/log` shows them. */
export const usageLog = perWorld(() => [] as { a: string; d: unknown; timeZone: number }[])

account.post('/log', async c => {
  usageLog(c).push(await bodyOf(c, { a: is.text, d: is.anything, timeZone: is.number }))
  dropOldest(usageLog(c))
  return c.json({})
})

// The invitation's email goes together with the session, because the next login in this world
// calls accept on the same invitation.
account.get('/logout', c => {
  signOut(c)
  invitation(c).email = ''
  return c.json({})
})

account.get('/refreshSession', c => {
  renew(c)
  return c.json({})
})

// Only these two cookies can be cleared; other names get the same empty answer. The path is
// needed, since a browser removes a cookie only if its path matches.
account.post('/clearCookie', async c => {
  const { cname } = await bodyOf(c, { cname: is.text })
  if (cname === 'sessionExpiry' || cname === 'sessionLastUpdated') deleteCookie(c, cname, { path: '/' })
  return c.json({})
})

// Compliance.

/** In this account, each network needs an approval of its own. */
export const isSupervised = (c: Call) => accountOf(c).name === 'owner'

/** The approved networks by name, and the approved pages by id. */
export function approvedProfiles({ name, settings }: Person): Record<string, boolean> {
  // extraNetworks lies among the networks but isn't one, so it is taken out before the names and
  // pages are collected. A LinkedIn record with the page "p1" gives the keys LinkedIn and p1.
  const { extraNetworks: _, ...networks } = settings.socialNetworks ?? {}
  const pages = Object.values(networks).flatMap(({ accounts = {} }) => Object.keys(accounts))
  const approved = Object.fromEntries([...Object.keys(networks), ...pages].map(key => [key, true]))
  // LinkedIn comes last to override the collected value: it is false for the owner, and true for
  // others even when it is not connected.
  return { ...approved, LinkedIn: name !== 'owner' }
}

account.get('/getApprovedNetworks', c => c.json(approvedProfiles(accountOf(c))))
account.get('/isApprovalRequired', c => c.json(isSupervised(c)))
account.get('/isNetworkRestricted', c => c.json(isSupervised(c)))
account.get('/getComplianceVendor', c => c.json('ng'))
account.post('/addToPendingApprovalList', c => c.json({}))

/**
 * Both validation routes read this flag, and it holds for the whole world, not for one account.
 */
const complianceAccount = perWorld(() => ({ connected: false }))
const installLink = '/sample/compliance'

account.get('/validateCompliantAccount', c => {
  const { connected } = complianceAccount(c)
  const { type, companyId } = c.req.query()
  const network = settingsOf(c).socialNetworks?.[type as NetworkKey]
  // With a companyId the page is checked, otherwise the network itself. Either may be absent.
  const checked = companyId ? network?.accounts?.[companyId] : network
  // Writes the approval into the settings, so the record stays valid there. Before the connection,
  // an existing record counts as valid unless it says false, and an absent one does not.
  if (connected && checked) checked.compliantValid = true
  // A profile that only waits for its approval has a record already.
  const compliantValid = connected || (!!checked && checked.compliantValid !== false)
  return c.json({ compliantValid, email: settingsOf(c).profile?.email, installLink })
})
account.get('/validateAllCompliantAccounts', c => {
  const { connected } = complianceAccount(c)
  return c.json({ compliantValid: connected, installLink })
})
account.get('/sample/compliance', c => {
  complianceAccount(c).connected = true
  return answerPage(c, 'Your accounts are connected', html`<p>Go back to Amplisto and choose “Done”.</p>`)
})

// Profile.

account.get('/connectedAccounts', c => c.json([{ sourceType: 'SALESFORCE' }]))

account.get('/dismissExpiryNotification', c => {
  const tools = settingsOf(c).entTools
  if (tools) tools.hasExpiringRecommendedArticles = false
  return c.json({})
})

const isFeedback = is.record<{ response: string; email: string[] | string }>({
  response: is.text,
  email: value => is.text(value) || is.listOf(is.text)(value),
})

account.post('/sendFeedbackEmail', async c => {
  const { response, email } = (await bodyOf(c, { data: isFeedback })).data
  // Flattening makes one address and a list alike: "a" gives "a", and ["a", "b"] gives "a and b".
  textMails(c).push(`Feedback to ${[email].flat().join(' and ')}: ${response}`)
  dropOldest(textMails(c))
  return c.json({})
})
