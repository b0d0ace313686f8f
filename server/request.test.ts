/*
 * Sends the server requests that it has to refuse, and checks both the answer and the state
 * afterwards. The first test sends its whole list from one session and only then reads the
 * ordinary pages, so damage done by any of the requests shows up as a page that fails. The others
 * check the wording of a refusal, and that addresses which change something do nothing when a
 * browser loads them as an image, a frame or a page.
 */
import { expect, test } from 'vitest'
import { signInAs } from './testing'

/**
 * `JSON.stringify` turns null into the text "null", so a null body is really sent.
 */
const post = (path: string, body: unknown) => fetch(path, { method: 'POST', body: JSON.stringify(body) })
/**
 * Spread into the settings, so that the other field is the one that is wrong.
 */
const own = { uuid: 'u-member' }
const email = '/e-communication'
/**
 * Valid recipients, so that they can't be the reason for the refusal.
 */
const recipients = { contacts: [1], segments: [] }

/** Each of them once left something behind, stopped the server for everybody, or both. */
const wrongRequests: [path: string, body?: unknown][] = [
  ['/getMessages', null],
  ['/setTermsByType', { type: 'PROF', terms: 'pensions' }],
  ['/setTermsByType', { type: 'PROF', terms: [null] }],
  ['/updateSettings', { t: 'pinnedStream', settings: { ...own, artStreams: [null] } }],
  ['/updateSettings', { t: 'addLocation', settings: { ...own, locations: [{}] } }],
  ['/updateSettings', { t: 'addRSS', settings: { ...own, RSS: [{ title: 'Mine' }] } }],
  ['/updateSettings', { t: 'deleteBlocklist', settings: { ...own, blocklist: {} } }],
  ['/updateSettings', { t: 'dismissedLeads', settings: { ...own, dismissedLeads: [null] } }],
  ['/updateSettings', { t: 'emailUpdate', settings: { ...own, profile: null } }],
  ['/updateTimezone', { timezone: 'Atlantis' }],
  ['/deleteCustomSearchItem', {}],
  ['/removeSocial', { type: 'extraNetworks' }],
  [`${email}/message/schedule/upsert`, { ecommid: 'fraud', customizationid: '', active: true, sendNow: true }],
  [`${email}/message/subscribe/upsert`, { ecommid: 'monday-thought', active: true }],
  [`${email}/message/customization/upsert`, { subject: 'Hello', collection: [null], ...recipients }],
  [`${email}/profile/upsert`, { designations: [null] }],
  [`${email}/contact/create`, { title: '', firstname: 'Ida', lastname: 'Wrong', email: 'ida@wrong.example' }],
  [`${email}/list/create`, { name: 'Wrong', description: '', isPublished: true }],
  ['/getSharesByDate?tz=x'],
  ['/getSharesByDate?sd=x&ed=2026-03-05'],
  ['/getUserInsights?sd=2026-03-05'],
  ['/getUserInsights?sd=2026-03-05&ed=2026-03-05&sdtz=x'],
  ['/getSocialInteractionsLeads?sd=2026-03-05&ed='],
  ['/getOfferLeads'],
  ['/getSchedule?ctz=1e20'],
  ['/getArticlesWithLimits?applyLimits=true&domainLimits=x'],
  ['/sample/leads?many=1e309'],
  ['/sample/search?many=300000'],
  ['/sample/later?hours=1e7'],
  ['/sample/contacts?number=1e9'],
  ['/sample/notify?as=toString'],
  ['/sample/tell?type=constructor'],
  ['/sample/texting?by=toString'],
]

/**
 * Split at any white space, so the line breaks and indentation in the text don't become part of a
 * path.
 */
const readings = `/getSettings /getArticles /getShares /getSchedule /getRSSArticles /getAllTerms /getTermImprovementCard
  /getSMSConversations /getLeads /addleads /getSocialInteractionsLeads?sd=2020-01-01&ed=2040-01-01
  /notification/getActive ${email}/messages/queued ${email}/history ${email}/preview/welcome`.split(/\s+/)

// The requests run one after the other, and the readings must come last, since they look for what
// the requests left behind.
test('wrong requests are refused, and leave nothing behind', { timeout: 60_000 }, async () => {
  await signInAs('member')
  for (const [path, body] of wrongRequests) {
    // Only a missing body makes it a GET; null is a body of its own and is posted.
    const { status } = await (body === undefined ? fetch(path) : post(path, body))
    // Any status from 400 to 499 counts as a refusal, while a 500 gives 5 and fails. Path and body
    // are compared along with it only so that a failure names the request.
    expect([path, body, Math.floor(status / 100)]).toEqual([path, body, 4])
  }
  for (const path of readings) expect([path, (await fetch(path)).status]).toEqual([path, 200])
  // Looks for the contact and the list that two of the requests above tried to create.
  for (const path of [`${email}/contacts/search/ida@wrong`, `${email}/lists/search/wrong`])
    expect(await (await fetch(path)).json()).toMatchObject({ total: 0 })
})

// 1e309 is too large for a number and becomes Infinity, which passes for a number but not for the
// upper limit. The page must hold the message and nothing else.
test('a limit is named on a short page', async () => {
  await signInAs('member')
  expect(await (await fetch('/sample/leads?many=1e309')).text()).toBe('“many” must be a number from 0 to 1000.')
})

// Browsers say in `Sec-Fetch-Dest` what a response will be used for. The settings are read
// afterwards because a 404 alone wouldn't prove that the session is still valid.
test.each([
  ['/logout', 'image'],
  ['/logout', 'document'],
  ['/deleteContact?id=c-1', 'image'],
  ['/setlead?status=D', 'iframe'],
  ['/sample/reset', 'image'],
])('%s does nothing when it is loaded as %s', async (path, use) => {
  await signInAs('member')
  expect((await fetch(path, { headers: { 'Sec-Fetch-Dest': use } })).status).toBe(404)
  expect((await (await fetch('/getSettings')).json()).valid).toBe(true)
})
