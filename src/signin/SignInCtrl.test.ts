/*
 * Plays the start of the app from the sign-in page to its first screen, against the test server.
 * `start` puts the router on the sign-in route, runs `enter` and returns once the screen has
 * changed or the start has failed; the tests then look at the route, the account and the popups.
 * The router, `root`, `user` and the browser's storage are shared by the tests, so many of them
 * blank fields or sign out between two starts. Links have to be on `root` or in the address before
 * `start` is called.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { get } from '@/session/http'
import { setInitLang } from '@/session/LangService'
import { loader } from '@/session/loader'
import { interruptVisit } from '@/session/navigation'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { routerWith } from '@/session/testing'
import type { LoginChoice } from '@/session/types/DisObj'
import { unsavedPlace } from '@/session/unsaved'
import { loadSettings, updateSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { signInFlags } from './loginOptions'
import { SignInCtrl, type SignInOptions } from './SignInCtrl'

/**
 * `vi.mock` is moved above the imports and its factory runs while they load, so this object has to
 * be hoisted to exist by then.
 */
const page = vi.hoisted(() => ({ hasReturned: false }))
vi.mock(import('@/platform/windows'), async original => ({
  ...(await original()),
  reloadTheApp: vi.fn(),
  // A getter, so that a test can change the answer after the module has loaded. A plain property
  // would keep the first value.
  get hasReturned() {
    return page.hasReturned
  },
}))

const names = ['signin', 'intro', 'main.articles', 'main.smscontacts', 'main.shares.history', 'main.settings.adv']
const more = ['main.delegation', 'main.shares.recommended', 'main.compose']
/**
 * Stands for a screen whose code can't be fetched: the route exists, but opening it fails.
 */
const lost = {
  name: 'main.lost',
  path: '/lost',
  component: () => Promise.reject(new TypeError('Failed to fetch')),
}
const router = routerWith(...names, ...more, lost)

beforeAll(async () => {
  await setInitLang()
  // Loaded during a test, it would ask its questions in the next test.
  await import('./afterSignIn/afterSignIn')
})
// Resets these five fields and no others: `artReShareId`, for one, keeps what a test gave it.
beforeEach(() => void Object.assign(root, { userSignedIn: false, urlPath: '', urlIntent: null, logout: false }))

const route = () => router.currentRoute.value.name
/** Waits for the first screen; questions over it stay open. */
async function start(options: SignInOptions = {}) {
  // An earlier test leaves the router on another screen, and `arrived` would then hold before the
  // start had done anything.
  await router.push('/signin')
  const VM = SignInCtrl(options)
  void VM.enter()
  // The route changes before the loader is hidden, so waiting for both lets the controller finish
  // its work on the new screen.
  const arrived = () => expect([route() !== 'signin' || VM.failed.value, loader.shown]).toEqual([true, false])
  await vi.waitFor(arrived, 5000)
  return VM
}
const nextPopup = () => vi.waitFor(() => expect(popups).toHaveLength(1), 5000).then(() => popups[0]!)

test('the link that a visitor followed waits for the sign-in', async () => {
  // The same two links with and without an intent: alone, `urlPath` decides and the history opens;
  // with `urlIntent` set, the compose screen wins over it.
  const places = { urlPath: 'main.shares.history', artReShareId: 'q1', urlIntent: '' }
  for (const [wanted, screen] of [
    [places, 'main.shares.history'],
    [{ ...places, urlIntent: 'https://a.example' }, 'main.compose'],
  ] as const) {
    Object.assign(root, wanted)
    await start()
    expect([route(), root.userSignedIn]).toEqual(['intro', false])

    // Blanks the links as a new page would, so that they can only come back from what
    // `keepIntents` stored during the visitor's start.
    Object.assign(root, { urlPath: '', artReShareId: '', urlIntent: '' })
    await signInAs('member')
    await start()
    expect([route(), root.artReShareId, root.urlIntent]).toEqual([screen, 'q1', wanted.urlIntent])
    await get('/logout')
    root.userSignedIn = false
  }
})

test('a link is followed once, not again after a reload or by the next user', async () => {
  window.history.replaceState(null, '', '/?UTS=https%3A%2F%2Fb.example&comment=Hi&from=mail')
  Object.assign(root, { urlIntent: 'https://b.example', urlPath: 'main.shares.history' })
  await signInAs('member')
  await start()
  // `UTS` and `comment` have gone from the address, while the unrelated `from=mail` stays.
  // `urlPath` is emptied too, so the next start finds nothing to follow and ends at the feed.
  expect([route(), window.location.search, root.urlPath]).toEqual(['main.compose', '?from=mail', ''])
  await start()
  expect(route()).toBe('main.articles')
})

test('after an expired session, the same user starts at the same place; all others start at the feed', async () => {
  // The second and third rounds differ only in who signs in: the interrupted visit belongs to
  // `u-member`, so the consumer doesn't get its place.
  for (const [ended, name, expected] of [
    ['', 'member', 'main.articles'],
    ['true', 'member', 'main.shares.history'],
    ['true', 'consumer', 'main.articles'],
  ] as const) {
    document.cookie = `inactivityLogout=${ended}`
    window.history.replaceState({ visit: { user: 'u-member' } }, '')
    interruptVisit('/main/shares/history')
    Object.assign(root, { urlPath: 'main.shares.history', logout: true })
    // This start has no signed-in user and ends at the intro. The one after `signInAs` has an
    // empty `urlPath` and must find the place in what was kept.
    await start()
    Object.assign(root, { urlPath: '', logout: false })
    await signInAs(name)
    await start()
    expect(route()).toBe(expected)
    await get('/logout')
  }
})

test('a new user goes on with the first steps, still signed in', async () => {
  await signInAs('newcomer')
  await start()
  expect(route()).toBe('intro')
  // `openIntro` removes the login cookie only if `valid` is false. A new user comes there because
  // of `intro` and must keep the session.
  expect(requests).not.toContain('GET /logout')
})

test('a start without a connection can be tried again', async () => {
  disconnect()
  const VM = await start()
  expect([route(), VM.failed.value]).toEqual(['signin', true])
  reconnect()
  await signInAs('smsonly')
  // Trying again calls `loadApp` rather than `enter`, so what a login window left isn't read a
  // second time.
  await VM.loadApp()
  expect([route(), VM.failed.value]).toEqual(['main.smscontacts', false])

  // Here the settings arrive but the screen's code doesn't: the route stays at `signin`, which
  // also counts as a failed start.
  root.urlPath = 'main.lost'
  expect((await start()).failed.value).toBe(true)
})

const actedFor = (oid: string, delegate = 'u-delegate') =>
  sessionStorage.setItem('actingFor', JSON.stringify({ oid, admin: false, user: delegate }))

// The columns after the description are the owner acted for, the user who acted, and the account
// expected. The last row has the same owner as the first, but `u-member` had acted for them, so
// the delegate stays in their own account.
test.each([
  ['the owner’s account', 'u-owner', 'u-delegate', 'u-owner'],
  ['their own account if the owner’s is closed to them', 'u-french', 'u-delegate', 'u-delegate'],
  ['their own account if another user acted for the owner', 'u-owner', 'u-member', 'u-delegate'],
])('when the app comes back by itself, a delegate is in %s', async (_, owner, delegate, account) => {
  actedFor(owner, delegate)
  page.hasReturned = true
  await signInAs('delegate')
  await start()
  expect([user.settings.uuid, route()]).toEqual([account, 'main.articles'])
  // `page` outlives this test, and the next one needs a page that has not come back by itself.
  page.hasReturned = false
})

test.each([
  ['Stay here', 'u-delegate'],
  ['Go on for Daniel Roth', 'u-owner'],
])('a delegate who has reloaded the page hears whose account it is: %s', async (choice, account) => {
  // `user` is set first, so that the unfinished post is stored while the delegate acts for
  // `u-owner`; the popup later mentions it.
  Object.assign(user, { settings: { uuid: 'u-delegate' }, oid: 'u-owner' })
  unsavedPlace('new post').write({})
  await signInAs('delegate')
  actedFor('u-owner')
  // Not awaited: the first screen is chosen only after the popup is answered, so `start` can't
  // return before the tap.
  void start()
  const { body, buttons, tap } = await nextPopup()
  expect(body).toContain('You were acting for Daniel Roth')
  expect(body).toContain('unfinished there: a post.')
  tap(buttons.find(({ text }) => text === choice)!)
  await vi.waitFor(() => expect([user.settings.uuid, route()]).toEqual([account, 'main.articles']), 5000)
})

test.each<[SampleName, string, string, string]>([
  ['delegate', 'Please accept or reject your delegation status for Camille Tremblay.', 'Go', 'main.delegation'],
  ['owner', 'Please approve and schedule all pre-selected content', 'View and edit', 'main.shares.recommended'],
])('the %s is asked an open question over the first screen', async (name, question, choice, target) => {
  await signInAs(name)
  await start()
  expect(route()).toBe('main.articles')
  // The start of an earlier test may have opened a popup too.
  const isAsked = () => popups.find(({ body }) => String(body).includes(question)) ?? expect.fail(question)
  const popup = await vi.waitFor(isAsked, 5000)
  popup.tap(popup.buttons.find(({ text }) => text === choice)!)
  await vi.waitFor(() => expect(route()).toBe(target))
  // Going back must lead to the feed, so the question's screen has to be added to the history and
  // not replace the first screen.
  router.back()
  await vi.waitFor(() => expect(route()).toBe('main.articles'))
})

test('a user without places for prospects is asked at each start until they answer', async () => {
  await signInAs('member')
  await loadSettings()
  // The question depends on `locations` being absent. An empty list counts as an answer.
  await updateSettings('deleteLocation', record => delete record.locations)
  await start()
  ;(await nextPopup()).close()

  await start()
  const popup = await nextPopup()
  // The first button says no and stores an empty list. Closing the popup, as above, stores
  // nothing, so the question comes again.
  popup.tap(popup.buttons[0]!)
  await vi.waitFor(async () => expect((await loadSettings())!.locations).toEqual([]))
})

test('a message of the server is shown once, in place of all questions', async () => {
  await signInAs('owner')
  await get('/sample/tell', { type: 'modal' })
  await start()
  expect((await nextPopup()).title).toBe('Planned maintenance')
  popups[0]!.close()
  // The message is removed from the settings as soon as it is shown. The owner's question about
  // recommended content, asked in an earlier test, must not follow it.
  await vi.waitFor(async () => expect((await loadSettings())!.serverMsg).toBeUndefined())
  expect(popups).toHaveLength(0)
})

// `social` goes before `sso`: with `li` and `sso: true` only LinkedIn is left. The unknown `t`
// selects no network, so all three stay, but the other two ways are still dropped.
test.each<[SignInOptions, (keyof typeof root.login)[]]>([
  [{}, ['LinkedIn', 'Facebook', 'Twitter', 'EntLogin', 'SSO']],
  [{ sso: true }, ['SSO']],
  [{ sso: false }, ['LinkedIn', 'Facebook', 'Twitter', 'EntLogin']],
  [{ sso: true, social: 'li' }, ['LinkedIn']],
  [{ social: 'fb,tw' }, ['Facebook', 'Twitter']],
  [{ social: 't' }, ['LinkedIn', 'Facebook', 'Twitter']],
])('the address %o offers %o', async (options, offered) => {
  await start(options)
  // The comparison includes the order, so the table lists the choices in the order of the keys of
  // `root.login`.
  expect(Object.keys(root.login).filter(choice => root.login[choice as LoginChoice])).toEqual(offered)
})

// Flags count before or after the hash and in any case: `TRUE` gives true and `LI,TW` gives
// `li,tw`. `yes` is neither true nor false and gives null, like a missing flag.
test.each([
  ['/?SSO=TRUE#!/intro', true, null],
  ['/?sso=yes', null, null],
  ['/#!/sign-in?sso=false&social=LI,TW#x', false, 'li,tw'],
])('the page %s narrows the ways to sign in to %s, %s', (page, sso, social) =>
  expect(signInFlags(page)).toEqual({ sso, social }),
)
