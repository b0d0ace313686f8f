/*
 * Sends links into the running app and checks where they lead. `open` prepares the user, hands a
 * link to the platform's link handling and waits, after which the tests read the route, the
 * popups, `root` or local storage. Together the cases cover a signed-in user, a visitor, a
 * newcomer and a sign-in that is still going on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { handleOpenURL, receiveIntents } from '@/platform/launch/deepLinks'
import { local } from '@/platform/storage'
import { setInitLang } from '@/session/LangService'
import { currentRoute, routeParams } from '@/session/navigation'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { loadSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { signInAs } from '@server/testing'
import { startEmptyRouter } from '../testing'
import { arrivingIntents } from './arrivingIntents'

beforeEach(async () => {
  startEmptyRouter()
  await setInitLang()
  // `arrivingIntents` leaves out `loadOAuth`, so a mock completes the receiver.
  receiveIntents({ ...arrivingIntents, loadOAuth: vi.fn() })
})

/**
 * The record and `userSignedIn` must be set before the link arrives, because `arrive` decides by
 * them at that moment whether to open or to keep it.
 */
async function open(link: string, as?: SampleName) {
  if (as) await signInAs(as)
  await loadSettings()
  root.userSignedIn = !!as
  handleOpenURL(`amplisto://?${link}`)
  // Nothing here returns a promise for the navigation that the link sets off, so the test gives it
  // a fixed time.
  await new Promise(resolve => setTimeout(resolve, 150))
}

/**
 * Encoded, since the address has a "?" and a "=" of its own that would otherwise mix with the
 * link's query.
 */
const page = encodeURIComponent('https://harborpost.example/1?a=b')

test.each([
  ['the user’s e-mail address opens compose', `uts=${page}&email=maya.lindgren%40northlight.example`, 'main.compose'],
  ['no e-mail address opens the feed', `uts=${page}`, 'main.articles'],
  ['another e-mail address opens the feed', `uts=${page}&email=x%40y.example`, 'main.articles'],
  ['an article opens the feed', `ats=${page}&sid=s1`, 'main.articles'],
  ['a stream opens the feed', 'sid=s-news', 'main.articles'],
  ['a subscription opens its e-mail', 'ecommSub=1&ecommSch=2', 'main.eCommunication.subscribe'],
  ['an e-mail opens its schedule', 'ecommSch=2', 'main.eCommunication.schedule'],
])('a link with %s', async (_, link, route) => {
  await open(link, 'member')
  expect(currentRoute()).toBe(route)
})

// The receiver clears both ids in `root` before it navigates and passes them on as route
// parameters instead.
test('an e-mail link passes both ids on, and leaves nothing for the next sign-in', async () => {
  await open('ecommSub=1&ecommSch=2', 'member')
  expect(routeParams().message).toEqual({ subscribableid: '1', ecommid: '2' })
  expect(root.ecommSubscribeIntent).toBeNull()
})

test('a link to something that the user may not open says so, and the page stays', async () => {
  const before = currentRoute()
  await open('ecommSch=2', 'consumer')
  expect([currentRoute(), popups[0]?.title]).toEqual([before, 'Content not available'])
})

test('a link waits for a visitor to sign in, and for a newcomer to finish the first steps', async () => {
  await open(`uts=${page}`)
  expect(currentRoute()).not.toBe('main.articles')
  expect(local.get('urlIntent')).toBe('https://harborpost.example/1?a=b')

  // The newcomer is signed in, yet the link is kept, because unfinished first steps are checked
  // before `userSignedIn`.
  await open('ecommSch=2', 'newcomer')
  expect(local.get('ecommScheduleIntent')).toBe('2')
})

test('a link that comes during sign-in is left to the sign-in', async () => {
  // With empty settings `valid` is undefined, not false, so `arrive` neither keeps nor opens the
  // link: it stays in `root` and doesn't reach local storage.
  user.settings = {}
  root.userSignedIn = false
  handleOpenURL(`amplisto://?ats=${page}`)
  await new Promise(resolve => setTimeout(resolve, 150))
  expect(root.articleIntent).toBe('https://harborpost.example/1?a=b')
  expect(local.get('articleIntent')).toBeNull()
})
