/*
 * Sends messages of the server and push messages through the real popups, a router and a test
 * server, and looks at what the user is offered and where each choice leads. Only the functions
 * that would leave the page are replaced. Most tests start a message without awaiting it, because
 * it doesn't end until its popup is answered; they answer the popup and then await the rest. User,
 * root and popups are shared by all tests in the file.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { requests, signInAs } from '@server/testing'
import { setInitLang } from '../LangService'
import { popups, type PopupButton } from '../popups'
import { root } from '../root'
import { routerWith } from '../testing'
import type { ServerMessage } from '../types/ServerMessage'
import { loadSettings, user } from '../UserData'
import { loadNotificationMessage } from './pushMessages'
import { doServerMsg } from './serverMessages'
import { openContactWindow, storeLinks } from './support'

/**
 * The mock below is moved above the imports, so what it uses has to be hoisted as well, or it
 * wouldn't exist yet.
 */
const windows = vi.hoisted(() => ({ reloadTheApp: vi.fn(), openOutside: vi.fn(), loadMailProtocol: vi.fn() }))
vi.mock(import('@/platform/windows'), async original => ({ ...(await original()), ...windows }))

/**
 * The conversation needs its contact in the path, which the last push test reads back from the
 * full address.
 */
const router = routerWith('main.articles', 'main.help', 'main.shares.schedule', 'main.smscontacts', {
  name: 'main.smschat',
  path: '/smschat/:contactUID',
  component: {},
})

beforeAll(setInitLang)
// Each test starts signed in and on the articles, so that still being there afterwards means that
// no other screen was opened. The calls of the mocks are cleared too, or a link opened by an
// earlier case would count for a later one.
beforeEach(async () => {
  vi.clearAllMocks()
  await signInAs('member')
  await loadSettings()
  await router.push('/main.articles')
})

/**
 * Throws while no popup is open, which makes the waiting in tap try again.
 */
const labels = () => (popups[0]?.buttons as PopupButton[]).map(button => button.text)

/**
 * Answers as a press of the button would: the popup closes with the value of that button, which
 * may be undefined.
 */
async function tap(label: string) {
  await vi.waitFor(() => expect(labels()).toContain(label))
  const popup = popups[0]!
  popup.close(popup.buttons.find(button => button.text === label)!.value)
}

const message = (more: Partial<ServerMessage>): ServerMessage => ({ type: 'modal', message: '<b>Hello</b>', ...more })
const opened = (link: string) => expect(windows.openOutside).toHaveBeenCalledWith(link)
const at = (route: string) => expect(router.currentRoute.value.name).toBe(route)

// Each row holds a name, the fields of the message, the labels in their order, the label that is
// pressed, and a check of what follows.
test.each<[string, Partial<ServerMessage>, string[], string, () => unknown]>([
  ['says something', { title: 'News' }, ['OK'], 'OK', () => at('main.articles')],
  ['signs out', { type: 'login' }, ['OK'], 'OK', () => vi.waitFor(() => expect(requests).toContain('GET /logout'))],
  ['opens a screen', { type: 'route', route: 'main.help' }, ['OK'], 'OK', () => at('main.help')],
  [
    'opens a screen if the user wants to',
    { type: 'route', route: 'main.help', alertType: 'confirm' },
    ['Not now', 'Yes please!'],
    'Yes please!',
    () => at('main.help'),
  ],
  [
    'stays here if the user says no',
    { type: 'route', route: 'main.help', alertType: 'confirm' },
    ['Not now', 'Yes please!'],
    'Not now',
    () => at('main.articles'),
  ],
  [
    'insists on an update',
    { type: 'versionUpdate', link: 'https://store.example' },
    ['Update'],
    'Update',
    () => opened('https://store.example'),
  ],
  [
    'recommends an update',
    { type: 'versionUpdate', link: 'https://store.example', allowClose: true },
    ['Close', 'Update'],
    'Close',
    () => expect(windows.openOutside).not.toHaveBeenCalled(),
  ],
  [
    'asks for a page',
    { type: 'FacebookPersonal' },
    ['Ok', 'Add'],
    'Add',
    () => opened('https://www.facebook.com/pages/create/migrate'),
  ],
])('a message of the server %s', async (_, sent, buttons, choice, outcome) => {
  const done = doServerMsg(message(sent))
  // The texts are loaded before the popup opens, so it isn't there yet when the call returns its
  // promise.
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect(labels()).toEqual(buttons)
  await tap(choice)
  await done
  // Signing out goes on after the message is done, so that row's check waits for the request; for
  // the others the await makes no difference.
  await outcome()
})

const refresh = 'Refresh connection'
const expired = { type: 'SocialNetworkDisconnect', network: 'LinkedIn', message: '[Publisher], [Publisher]' } as const

// Here the third column is laid over the user. With 2 days left the user's own connection has to
// be dealt with, with 5 it can wait. Where the user acts for an owner, nothing offers to stop
// publishing, and without the right to renew only OK is left.
test.each<[string, Partial<ServerMessage>, Partial<typeof user>, string[]]>([
  ['own, soon', { daysRem: 2, disconnectType: 'default' }, {}, ['Stop publishing to LinkedIn', refresh]],
  ['own, later', { daysRem: 5 }, {}, ['Remove LinkedIn from subscriptions', refresh, 'Close']],
  [
    'an owner’s, with the right to renew it',
    { daysRem: 2 },
    { oid: 'u-owner', mainUserSettings: { entTools: { cid: '', client: '', allowDelegateSocialUpdate: true } } },
    [refresh, 'Close'],
  ],
  ['an owner’s, without', { daysRem: 2 }, { oid: 'u-owner' }, ['OK']],
])('a connection that expires: %s', async (_, sent, who, buttons) => {
  // The first name carries markup to show that it ends up as text, in both places where the
  // message names the publisher.
  user.settings.profile!.firstName = '<i>Maya'
  Object.assign(user, who)
  const done = doServerMsg(message({ ...expired, ...sent }))
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect(labels()).toEqual(buttons)
  expect(popups[0]!.body).toEqual({ html: '&lt;i&gt;Maya Lindgren, &lt;i&gt;Maya Lindgren' })
  // Closing without a value chooses neither to stop nor to refresh, so the message ends without a
  // further step.
  popups[0]!.close()
  await done
})

test('publishing to a network whose connection expires can be stopped', async () => {
  // The type 'default' chooses the words for stopping to publish; otherwise the button speaks of
  // removing the network from subscriptions.
  const done = doServerMsg(message({ ...expired, disconnectType: 'default' }))
  await tap('Stop publishing to LinkedIn')
  await done
  expect((await loadSettings())!.socialNetworks!.LinkedIn).toMatchObject({ valid: false, profDefault: false })

  root.refeshSocial = 't'
  // With a renewal already marked on the root, the message ends before a popup opens, so it can be
  // awaited without an answer.
  await doServerMsg(message(expired))
  expect(popups).toHaveLength(0)
  root.refeshSocial = ''
})

// A row without a label expects no popup at all: the message has to end by itself.
test.each<[string, object, string | undefined, () => void]>([
  ['an article', { link: 'https://a.example', linkType: 'art' }, 'Article', () => opened('https://a.example')],
  [
    'a first card',
    { link: 'https://a.example', linkType: 'fc' },
    undefined,
    () => expect(root.firstCardLink).toBe('https://a.example'),
  ],
  [
    'a first card while the app is used',
    { link: 'x', linkType: 'fc', foreground: true },
    undefined,
    () => expect(root.firstCardLink).toBe(''),
  ],
  ['a share', { sURL: 'q1' }, 'Article', () => at('main.shares.schedule')],
  ['a text message', { contact: 'c1' }, 'View', () => at('main.smscontacts')],
  ['nothing else', {}, 'OK', () => at('main.articles')],
])('a push message about %s', async (_, additionalData, choice, outcome) => {
  // The root outlasts a test, so a link left by one first card would spoil the case that expects
  // none.
  root.firstCardLink = ''
  // On iOS the title comes in the message field and the text in the additional data; the next test
  // uses the other arrangement, where title and message are what they say.
  const done = loadNotificationMessage({ message: 'Title', additionalData: { body: 'Text', ...additionalData } }, 'ios')
  if (choice) await tap(choice)
  await done
  outcome()
  expect(popups).toHaveLength(0)
})

test('a text message opens its conversation, which then shows the next message itself', async () => {
  await router.push('/main.smscontacts')
  const push = { title: 'Ann', message: 'Hi', additionalData: { contact: 'c1' } }
  const done = loadNotificationMessage(push, 'android')
  await tap('View')
  await done
  expect(router.currentRoute.value.fullPath).toBe('/smschat/c1')
  // The route now shows the conversation with c1, so the same push returns before it opens
  // anything. For another contact it would ask again.
  await loadNotificationMessage(push, 'android')
  expect(popups).toHaveLength(0)
})

test('users write to support, unless the organisation has a contact page', () => {
  // The test changes the loaded settings in place, and each call of openContactWindow finds what
  // was added before it.
  const display = user.settings.disObj!
  openContactWindow()
  expect(windows.loadMailProtocol).toHaveBeenLastCalledWith(`mailto:${root.contactEmail}?subject=Tolvaro%20Support`)
  display.consContactEmail = 'people@amplisto.example'
  // The ampersand in the subject has to be encoded as %26, or it would end the subject and begin
  // another field of the mail address.
  openContactWindow(true, undefined, 'A & B', 'Hi')
  expect(windows.loadMailProtocol).toHaveBeenLastCalledWith(
    'mailto:people@amplisto.example?subject=A%20%26%20B&body=Hi',
  )
  display.contactLink = 'https://northlight.example/help'
  openContactWindow()
  opened('https://northlight.example/help')
  // Still two mails, although the organisation's mail address is set as well: its contact page
  // goes before it.
  expect(windows.loadMailProtocol).toHaveBeenCalledTimes(2)
})

test('only stores that have the phone app are offered', () => {
  Object.assign(root, { androidStoreLink: 'https://store.example', iosStoreLink: '' })
  // Asked without a store, the answer is true even though it is false for IOS alone.
  expect([storeLinks(), storeLinks('Android'), storeLinks('IOS')]).toEqual([true, true, false])
})
