/*
 * Checks that switching accounts or reloading waits for the acts still running, and what the user
 * can choose when one takes long or fails. Acts are begun with `asAct` or by requests that change
 * something. A switch shows in the `account` parameter of the sign-in route, a reload in calls of
 * the replaced `reloadTheApp`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { signInAs } from '@server/testing'
import { asAct } from './acts'
import { showAlert } from './alerts'
import { get, post } from './http'
import { langDoc, setInitLang } from './LangService'
import { leaveAccount, reloadOnceDone } from './leaving'
import { routeParams } from './navigation'
import { keepOpen, popups, showPopup } from './popups'
import { routerWith } from './testing'
import { loadSettings } from './user/record'
import { loadOwnersAccount } from './user/ownersAccount'
import { updateSettings } from './user/save'
import { user } from './user/state'
import { updateTimezone } from './user/timezone'

/**
 * `vi.mock` is moved above the imports, so the function it uses has to be created just as early.
 * The other exports of the module stay real.
 */
const reloadTheApp = vi.hoisted(() => vi.fn())
vi.mock(import('@/platform/windows'), async original => ({ ...(await original()), reloadTheApp }))

beforeEach(async () => {
  await signInAs('delegate')
  await loadSettings()
  await setInitLang()
  // Starts on a route without an `account`, so `accountToOpen` gives undefined until a switch has
  // led to the sign-in route.
  await routerWith('signin', 'page').push('/page')
})
afterEach(() => void vi.useRealTimers())

/** The account that the sign-in route opens. */
const accountToOpen = () => (routeParams().account as { oid: string } | undefined)?.oid

test('the account changes when all that was begun in it is done', async () => {
  const done: string[] = []
  // Notes the account at the moment the act ends. 'for null' shows that the switch hadn't happened
  // yet.
  const note = (name: string) => () => void done.push(`${name} for ${user.oid}`)
  void updateSettings('isLeaderOptIn', record => (record.isLeaderOptIn = false)).then(note('setting'))
  void updateTimezone('Europe/Zurich').then(note('zone'))
  // The `GET` isn't an act by itself. Only the `asAct` around the whole search keeps the switch
  // from coming between its two requests.
  const search = async () => {
    await get('/getTerms')
    await post('/sendFeedbackEmail', {})
  }
  void asAct(search()).then(note('act'))
  loadOwnersAccount('u-owner')
  await vi.waitFor(() => expect(accountToOpen()).toBe('u-owner'))
  // Sorted, because the order in which the three end doesn't matter.
  expect(done.sort()).toEqual(['act for null', 'setting for null', 'zone for null'])
})

test('a reload that the server wants waits for the user’s act', async () => {
  reloadTheApp.mockClear()
  const sending = asAct(post('/sendFeedbackEmail', {}))
  reloadOnceDone()
  await sending
  expect(reloadTheApp).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(reloadTheApp).toHaveBeenCalledOnce())
})

/**
 * Loaded here and not in `beforeEach`, since the table below needs the texts while the tests are
 * still being collected.
 */
const { EN } = (await import('@/texts')).langLib
// Each row has the choice, the account that opens and the number of reloads. 'ends after all' is
// no button's text, so in that row the act itself ends and the switch goes ahead.
test.each([
  ['ends after all', 'u-owner', 0],
  [EN.controller.btnCancel, undefined, 0],
  [EN.stillSending.dontWait, undefined, 1],
])('the user hears what still runs, and chooses: %s', async (choice, account, reloads) => {
  vi.useFakeTimers()
  reloadTheApp.mockClear()
  // The promise below puts its `resolve` here at once, so the test decides when the act ends.
  let end = () => {}
  void asAct(new Promise<void>(resolve => (end = resolve)), 'post')
  loadOwnersAccount('u-owner')
  await vi.advanceTimersByTimeAsync(11_000)
  expect(popups.map(({ title }) => title)).toEqual([langDoc.stillSending.post])

  const [popup] = popups
  const button = popup!.buttons.find(({ text }) => text === choice)
  if (button) popup!.tap(button)
  else end()
  await vi.advanceTimersByTimeAsync(100)
  expect([popups.length, accountToOpen(), reloadTheApp.mock.calls.length]).toEqual([0, account, reloads])
  // After a cancelled switch or a reload, the late end of the act must not open the account any
  // more. In the first row it has ended already, and this does nothing.
  end()
  await vi.advanceTimersByTimeAsync(100)
  expect(accountToOpen()).toBe(account)
})

test.each([
  [EN.stillLeave.leave, 'u-owner'],
  [EN.stillLeave.stay, undefined],
])('the user reads in its account that something failed, and chooses: %s', async (choice, account) => {
  const title = () => popups.map(({ title }) => title)
  const tap = (text: string) => popups[0]!.tap(popups[0]!.buttons.find(button => button.text === text)!)
  // The act ends while its alert is still open. The question whether to leave comes only after
  // that alert has been closed.
  const send = async () => {
    await post('/sendFeedbackEmail', {})
    void showAlert('It wasn’t sent', 'OK', 'Failure')
  }
  void asAct(send())
  loadOwnersAccount('u-owner')
  await vi.waitFor(() => expect(title()).toEqual(['Failure']))
  tap('OK')
  await vi.waitFor(() => expect(title()).toEqual([EN.stillLeave.title]))
  expect(accountToOpen()).toBeUndefined()
  tap(choice)
  // Gives a wrongly started switch the time to show, as with 'stay' there is no change to wait
  // for.
  await new Promise(resolve => setTimeout(resolve))
  expect(accountToOpen()).toBe(account)
})

test('what the user reads while leaving can lead elsewhere', async () => {
  const open = vi.fn()
  // Begins another departure from within the popup, and answers `keepOpen` so that the tap doesn't
  // close it.
  const onTap = () => (leaveAccount(open), keepOpen)
  const send = async () => {
    await post('/sendFeedbackEmail', {})
    void showPopup({ buttons: [{ text: 'Sign in again', onTap }] })
  }
  void asAct(send())
  loadOwnersAccount('u-owner')
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  const [popup] = popups
  popup!.tap(popup!.buttons[0]!)
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce())
  popup!.close()
  await new Promise(resolve => setTimeout(resolve))
  // The later departure has taken the place of the first: closing the popup no longer leads to
  // `u-owner`.
  expect([popups.length, accountToOpen()]).toEqual([0, undefined])
})
