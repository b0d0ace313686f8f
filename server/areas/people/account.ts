import { deleteCookie } from 'hono/cookie'
import { html } from 'hono/html'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import { renew, signOut } from '../../guard'
import { answerPage } from '../../page'
import type { Person } from '../../sample/person'
import { accountOf, area, perWorld, settingsOf, type Call } from '../../world'
import { textMails } from './membership'

export const account = area()

/** The actions that the client has reported. `/sample/log` shows them. */
export const usageLog = perWorld(() => [] as { a: string; d: unknown; timeZone: number }[])

account.post('/log', async c => {
  usageLog(c).push(await c.req.json())
  return c.json({})
})

account.get('/logout', c => {
  // A picture or a link with this address must not sign the user out.
  if ((c.req.header('sec-fetch-dest') ?? 'empty') !== 'empty') return c.notFound()
  signOut(c)
  return c.json({})
})

account.get('/refreshSession', c => {
  renew(c)
  return c.json({})
})

account.post('/clearCookie', async c => {
  const { cname } = await c.req.json<{ cname: string }>()
  if (cname === 'sessionExpiry' || cname === 'sessionLastUpdated') deleteCookie(c, cname, { path: '/' })
  return c.json({})
})

// Compliance.

/** In this account, each network needs an approval of its own. */
export const isSupervised = (c: Call) => accountOf(c).name === 'owner'

/** The approved networks by name, and the approved pages by id. */
export function approvedProfiles({ name, settings }: Person): Record<string, boolean> {
  const { extraNetworks: _, ...networks } = settings.socialNetworks ?? {}
  const pages = Object.values(networks).flatMap(({ accounts = {} }) => Object.keys(accounts))
  const approved = Object.fromEntries([...Object.keys(networks), ...pages].map(key => [key, true]))
  return { ...approved, LinkedIn: name !== 'owner' }
}

account.get('/getApprovedNetworks', c => c.json(approvedProfiles(accountOf(c))))
account.get('/isApprovalRequired', c => c.json(isSupervised(c)))
account.get('/isNetworkRestricted', c => c.json(isSupervised(c)))
account.get('/getComplianceVendor', c => c.json('ng'))
account.post('/addToPendingApprovalList', c => c.json({}))

const complianceAccount = perWorld(() => ({ connected: false }))
const installLink = '/sample/compliance'

account.get('/validateCompliantAccount', c => {
  const { connected } = complianceAccount(c)
  const { type, companyId } = c.req.query()
  const network = settingsOf(c).socialNetworks?.[type as NetworkKey]
  const checked = companyId ? network?.accounts?.[companyId] : network
  if (connected && checked) checked.compliantValid = true
  return c.json({ compliantValid: connected, email: settingsOf(c).profile?.email, installLink })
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

account.post('/sendFeedbackEmail', async c => {
  const { response, email } = (await c.req.json<{ data: { response: string; email: string[] | string } }>()).data
  textMails(c).push(`Feedback to ${[email].flat().join(' and ')}: ${response}`)
  return c.json({})
})
