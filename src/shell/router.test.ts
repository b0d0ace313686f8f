/*
 * Checks the real routes and guards against the sample server, with empty screens in place of the
 * real ones. A test calls startAt to put an address in the browser, start a new router and perhaps
 * sign a person in. It then navigates and compares the route it ends on, or the state in root,
 * user and popups. Those objects are shared by the tests, so what one test leaves there can reach
 * the next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { langDoc, setInitLang } from '@/session/LangService'
import * as navigation from '@/session/navigation'
import { popups, showPopup } from '@/session/popups'
import { root } from '@/session/root'
import { loadAccountOwnersSettings, loadSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, signInAs } from '@server/testing'
import { destinations, panelEntries, type Destination } from './menu/MenuService'
import { startEmptyRouter } from './testing'

async function startAt(address: string, person?: SampleName) {
  // The address has to be in the hash before the router starts, because the start reads it from
  // there and the sign-in page then replaces it.
  window.history.replaceState(null, '', `/#!${address}`)
  const router = startEmptyRouter()
  await router.push('/sign-in')
  // Also sets the flag back to false after a test with a signed-in person; otherwise the guard
  // would let a visitor through to the screens under /main/.
  root.userSignedIn = !!person
  if (person) {
    await signInAs(person)
    // Menu rights depend on the settings, so they are loaded before the test navigates. If nothing
    // was loaded, enterprise becomes false.
    root.enterprise = !!(await loadSettings())?.entTools
  }
  return router
}

beforeEach(async () => {
  await setInitLang()
  // The starts in these tests write to root: one leaves artReShareId at 'q1' and isPlugin at true,
  // which would show up in later tests.
  Object.assign(root, { urlPath: '', artReShareId: '', isPlugin: false, lastNav: null })
})

// The remembered path uses dots and decoded text: /main/articles/Acme%20Inc. becomes
// main.articles.Acme Inc. An empty last segment adds nothing, and addresses outside /main leave
// the path empty.
test.each([
  ['/main/shares/history', 'main.shares.history'],
  ['/main/articles/Acme%20Inc.', 'main.articles.Acme Inc.'],
  ['/main/articles/', 'main.articles'],
  ['/intro', ''],
  ['/', ''],
])('a start at %s opens the sign-in first and remembers "%s"', async (address, path) => {
  const router = await startAt(address)
  expect(router.currentRoute.value.name).toBe('signin')
  expect(root.urlPath).toBe(path)
})

test('a start keeps the share or the network in its address, and notes the plug-in’s route', async () => {
  await startAt('/main/shares/schedule?sURL=q1')
  expect(root.artReShareId).toBe('q1')
  await startAt('/main/settings/account?type=LI')
  expect(root.oauthType).toBe('LI')
  await startAt('/main/pluginCompose')
  expect(root).toMatchObject({ isPlugin: true, isPluginCompose: true })
})

test('a visitor who goes back to another user’s screens signs in first', async () => {
  const router = await startAt('/')
  await router.push('/intro')
  await router.push('/main/articles/Sales')
  expect(router.currentRoute.value.name).toBe('signin')
  expect(root.urlPath).toBe('main.articles.Sales')
})

// In the first case the request for the owner's settings fails; in the second it is answered.
// Either way, going back to an address under /main/ makes the guard call giveUpSwitch, which has
// to restore the delegate's own record.
test.each([
  ['did not load', 'u-owner'],
  ['is closed to the user', 'u-french'],
])('after going back from an account that %s, the user has their own again', async (_, oid) => {
  const router = await startAt('/', 'delegate')
  await navigation.go('main.delegation')
  await navigation.go('main.settings')
  if (oid === 'u-owner') disconnect(path => path === '/getSettings')
  // Takes the place of the settings page in the history, so a single step back lands on the
  // delegation page.
  await navigation.goInstead('signin', {}, true)
  loadAccountOwnersSettings(oid)
  await loadSettings()

  router.back()
  // back() returns no promise, so the test polls until the route has changed.
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('main.delegation'))
  expect([user.oid, user.settings.uuid]).toEqual([null, 'u-delegate'])
})

test('a user whose right to the open page ends hears it once, and stays there', async () => {
  const router = await startAt('/', 'member')
  await router.push('/main/compose')
  const { entTools } = user.settings
  // Compose doesn't depend on smsEnabled, so the page stays open and no message may appear.
  user.settings.entTools = { ...entTools!, smsEnabled: false }
  await nextTick()
  expect(popups).toHaveLength(0)
  // This popup has to be gone at the end: the router closes the open error dialogs before it shows
  // its own alert, so the list holds one entry and not two.
  showPopup({ body: 'Refused', buttons: [], urgent: true })
  user.settings.entTools = { ...entTools!, compose: false }
  await nextTick()
  expect(popups.map(({ body }) => body)).toEqual([langDoc.errorModal.accessEnded])
  expect(router.currentRoute.value.name).toBe('main.compose')
})

// Frames have no content, so /main and /main/eCommunication/activity lead to the sign-in, even for
// a signed-in user. A second segment after the lead's id selects main.share instead of
// main.detail.
test.each([
  ['/nowhere', 'signin'],
  ['/main', 'signin'],
  ['/main/eCommunication/activity', 'signin'],
  ['/main/detail/3', 'main.detail'],
  ['/main/detail/3/Ann', 'main.share'],
  ['/main/settings/account', 'main.settings.account'],
])('the address %s leads to %s', async (address, route) => {
  const router = await startAt('/', 'member')
  await router.push(address)
  expect(router.currentRoute.value.name).toBe(route)
})

// A screen marks the entry that its menu names: professionalBrand has the menu main.reports and so
// marks reports. The notification history names no menu and marks nothing. The marked names are
// joined, so a second marked entry would fail the test too.
test.each([
  ['articles/Sales', 'home'],
  ['reports/topTerms', 'reports'],
  ['professionalBrand', 'reports'],
  ['settings/account', 'settings'],
  ['prospects/prospects', 'leads'],
  ['eCommunication/activity/history', 'email'],
  ['notificationHistory', ''],
])('%s marks the menu entry "%s"', async (address, marked) => {
  const router = await startAt('/', 'member')
  await router.push(`/main/${address}`)
  const entries = panelEntries().filter(name => {
    const { route }: Destination = destinations[name]
    return route && navigation.isInMenuOf(route)
  })
  expect(entries.join()).toBe(marked)
})

// The chat's menu is main.smscontacts, so that is the page above it. The notification history has
// no menu and falls back to the feed.
test.each([
  ['smschat/5550104410', 'main.smscontacts'],
  ['notificationHistory', 'main.articles'],
])('from %s, opened by a link, the way back leads to %s', async (address, above) => {
  const router = await startAt('/', 'member')
  await router.replace(`/main/${address}`)
  await navigation.backFromPageModal()
  expect(router.currentRoute.value.name).toBe(above)
})

test.each<[SampleName, string]>([
  ['member', 'recommended delegation ostrel'],
  ['owner', 'ostrel'],
  [
    'consumer',
    `recommended delegation ostrel review smscontacts smschat dashboard onboarding profile contact contacts segment segments
      subscribe schedule messages history`,
  ],
  ['smsonly', 'compose recommended delegation ostrel'],
])('%s is refused the screens that the menu does not offer: %s', async (person, refused) => {
  const router = await startAt('/', person)
  // getRoutes gives each record's own meta, so only screens that state a permission themselves are
  // tried.
  const guarded = router.getRoutes().filter(({ meta }) => meta.permission)
  const turnedAway: string[] = []
  for (const { name } of guarded) {
    await navigation.go(String(name))
    // A refused screen redirects to the sign-in, so the current name differs. Only the last part
    // of the name is kept: main.eCommunication.collections.contacts is listed as contacts.
    if (router.currentRoute.value.name !== name) turnedAway.push(String(name).split('.').at(-1)!)
  }
  // Both lists are sorted, so their order doesn't matter, and splitting at any white space allows
  // the line break in the consumer's list.
  expect(turnedAway.sort()).toEqual(refused.split(/\s+/).filter(Boolean).sort())
})
