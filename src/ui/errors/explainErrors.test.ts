/*
 * Checks what a user gets to see for each kind of failure written to `root.errorObj`. Every test
 * runs with the watcher from `explainErrors` installed: an assignment starts an explanation at
 * once, but its popup comes only after asynchronous steps, so the tests wait with `vi.waitFor`. A
 * record that needs no popup is recognised by `root.errorObj` returning to null while `popups`
 * gains nothing. Single records go through `explain`, arrays through `explainShareErrors`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { isConnected } from '@/platform/connection/connection'
import { showAlert } from '@/session/alerts'
import { post } from '@/session/http'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups, shownPopups } from '@/session/popups'
import { root } from '@/session/root'
import type { ErrorRecord, ShareNowError } from '@/session/types/ErrorRecord'
import { loadSettings, user } from '@/session/UserData'
import { disconnect, reconnect, replaceAnswer, requests, signInAs } from '@server/testing'
import { shownBar } from '../messages/snackBar'
import { explainErrors } from './explainErrors'
import { noteTold } from './notLoaded'

let stop: () => void

beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await signInAs('member')
  await loadSettings()
  stop = explainErrors()
  // The server has no such file any more.
  document.head.innerHTML = '<script src="/deployment.js"></script><script type="module" src="/assets/old.js"></script>'
  // The start page names another script than the document above does, so `hasNewerCode` finds a
  // newer version. Without that, an `oldVersion` record would get no popup at all.
  replaceAnswer('/', '<script type="module" src="/assets/new.js"></script>')
})
afterEach(() => {
  // A watcher left running would also handle the records of the next test.
  stop()
  root.errorObj = null
})

/**
 * A title or body is a plain string or an object with `html`. A missing title counts as an empty
 * text, so patterns starting with `^` can match the body directly.
 */
const words = (text: unknown) => (typeof text === 'string' ? text : ((text as { html?: string })?.html ?? ''))

/**
 * Waits for exactly one popup, so it suits only the first error of a test: with an earlier popup
 * still open, the count would not fit.
 */
async function explained(record: ErrorRecord) {
  root.errorObj = record
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  const { title, body, buttons, dismissal } = popups[0]!
  return { says: words(title) + words(body), buttons: buttons.map(({ text }) => text), dismissal }
}

// Each row gives the record, the text, the button labels and the dismissal. "never" goes with the
// errors after which the app can only start again. `allowClose` turns a refusal from such an error
// into one that a tap closes, and `msg` alone decides between the two texts for
// `oauth-enterprise`.
test.each<[string, ErrorRecord, RegExp, string[], string]>([
  [
    'an old version of the app',
    { error: 'oldVersion', allowClose: true },
    /^Your Tolvaro version is out of date/,
    ['OK'],
    'never',
  ],
  ['an ended session', { error: 'linkedin-init' }, /^Your session has expired, please login/, ['Login'], 'never'],
  ['a changed organisation', { error: 'oauth-enterprise' }, /has been updated/, ['Login'], 'tap'],
  ['an account that has ended', { error: 'oauth-enterprise', msg: 'x' }, /no longer valid/, ['OK'], 'tap'],
  [
    'an owner who has withdrawn the right',
    { error: 'accOwnErr', message: 'x' },
    /no longer have permission/,
    ['Close', 'Refresh'],
    'tap',
  ],
  [
    'a server that does not answer',
    { message: 'noConnection' },
    /a little problem.*support@/,
    ['Refresh', 'OK'],
    'tap',
  ],
  [
    'a refusal that the user can fix',
    { message: '<b>25</b> posts', allowClose: true },
    /^<b>25<\/b> posts$/,
    ['Close'],
    'tap',
  ],
  ['a file over the web server’s limit', { error: 'tooLarge' }, /^This is too large/, ['Close'], 'tap'],
  ['a refusal with its reason', { message: 'Not <i onclick="x()">now</i>' }, /^Not <i>now<\/i>$/, ['OK'], 'never'],
  ['a refusal without a reason', {}, /technical issues/, ['OK'], 'never'],
])('%s', async (_, record, says, buttons, dismissal) => {
  expect(await explained(record)).toEqual({ says: expect.stringMatching(says), buttons, dismissal })
})

test('a refused file is explained by the upload, not here', async () => {
  root.errorObj = { error: 'pdfScan' }
  // `explain` answers undefined for `pdfScan`, and `show` clears the record because no urgent
  // popup is open.
  await vi.waitFor(() => expect(root.errorObj).toBeNull())
  expect(popups).toHaveLength(0)
})

test('without a connection no restart is offered, and the explanation goes when the connection is back', async () => {
  disconnect()
  expect(await explained({ message: 'noConnection' })).toMatchObject({ says: langDoc.service.offline, buttons: ['OK'] })
  // `inPassing` leads to the snack bar instead of a second popup, so the count below stays at one.
  root.errorObj = { message: 'noConnection', inPassing: true }
  await vi.waitFor(() => expect(shownBar.value?.message).toBe(langDoc.service.offline))
  expect(popups).toHaveLength(1)

  reconnect()
  window.dispatchEvent(new Event('online'))
  // Both go by themselves: `solved` closes the popup and `tellNotLoaded` hides its own bar once
  // `whenConnected` settles.
  await vi.waitFor(() => expect([popups.length, shownBar.value]).toEqual([0, undefined]))
})

test('a request lost just before the connection came back is not explained', async () => {
  disconnect()
  // Lets the app notice the loss first. `explainLostConnection` reads `offline` as soon as the
  // record is assigned, and only a loss known by then, followed by a successful check, counts as
  // already over. Reconnecting before the assignment would test something else.
  await isConnected()
  root.errorObj = { message: 'noConnection' }
  reconnect()
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(root.errorObj).toBeNull())
  expect(popups).toHaveLength(0)
})

test('ten failures at once are explained once, and a later one again', async () => {
  disconnect()
  await Promise.all(Array.from({ length: 10 }, () => post('/terms')))
  // While the first popup is open, `isNew` turns away any explanation with the same body.
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  popups[0]!.close()
  await vi.waitFor(() => expect(root.errorObj).toBeNull())
  await post('/terms')
  await vi.waitFor(() => expect(popups).toHaveLength(1))
})

test('a failure that the page itself explains isn’t told again', async () => {
  root.errorObj = { message: 'noConnection' }
  // Must follow the assignment: `wasToldSince` compares this moment with that of the failure, and
  // the same millisecond still counts. The moment is kept in the module beyond this test, so for
  // 6000 ms `tellNotLoaded` shows no snack bar either.
  noteTold()
  await vi.waitFor(() => expect(root.errorObj).toBeNull())
  expect(popups).toHaveLength(0)
})

test('while the user reads that the page is closed to them, its refused requests aren’t explained', async () => {
  void showAlert(langDoc.errorModal.accessEnded)
  root.errorObj = { message: 'No permission', allowClose: true }
  // The record is cleared although the alert is still open, because `show` counts only urgent
  // popups. The one popup left is the alert itself.
  await vi.waitFor(() => expect(root.errorObj).toBeNull())
  expect(popups).toHaveLength(1)
})

test('a later error appears above an earlier one with its own buttons, and none above a fatal error', async () => {
  await explained({ message: 'Too long', allowClose: true })
  root.errorObj = { error: 'linkedin-init' }
  await vi.waitFor(() => expect(popups).toHaveLength(2))
  root.errorObj = { message: 'noConnection' }
  // Nothing will appear that could be waited for, so this gives the third explanation time to
  // finish. It is turned away because the popup with "Login" has the dismissal "never".
  await new Promise(resolve => setTimeout(resolve))
  expect(shownPopups.value.map(({ buttons }) => buttons[0]!.text)).toEqual(['Close', 'Login'])
})

/**
 * Builds the result for one network; `more` adds a `companyId` or the network's own `message`.
 */
const on = (type: ShareNowError['type'], tcStatus: ShareNowError['tcStatus'], more = {}) => ({
  type,
  tcStatus,
  ...more,
})
const LinkedIn = 'LinkedIn'
const Twitter = 'Twitter'

// Sign-in buttons come in the fixed order of `askToSignInAgain`, not in that of the results:
// Facebook before LinkedIn still gives `signinLI` first. The mixed row shows that a missing
// compliance engine goes before a lost authorisation, whose message "M" must not appear.
test.each<[string, ShareNowError[], RegExp, string[]]>([
  ['lost authorisations', [on('Facebook', 1), on(LinkedIn, 1)], /re-authenticate/, ['signinLI', 'signinFB', 'Close']],
  [
    'a network’s own words',
    [on(LinkedIn, 1), on(Twitter, 1, { message: '<b>M</b>' })],
    /<b>M<\/b>$/,
    ['signinLI', 'Close'],
  ],
  ['a refusal by Instagram', [on('IG', 2)], /re-authenticate/, ['Close']],
  [
    'no compliance engine',
    [on(Twitter, 3), on(LinkedIn, 3, { companyId: 'none' })],
    /Twitter: .*<br>LinkedIn<br>/,
    ['Ok'],
  ],
  [
    'mixed with a lost authorisation',
    [on(Twitter, 3), on(LinkedIn, 1, { message: 'M' })],
    /engine(?!.*M).*Twitter: /,
    ['Ok'],
  ],
  [
    'pending profiles',
    [on('IG', 5), on('Facebook', 5), on(Twitter, 4)],
    /IG: Maya Lindgren, Facebook: Maya Lindgren/,
    ['Dismiss', 'View connected accounts'],
  ],
])('a share that was not sent everywhere: %s', async (_, results, says, buttons) => {
  // A label that is a key of `langDoc.social` stands for its text, any other is compared as
  // written.
  const labels = buttons.map(text => (langDoc.social as Record<string, unknown>)[text] ?? text)
  expect(await explained(results)).toMatchObject({ says: expect.stringMatching(says), buttons: labels })
})

test('a delegate is told whose profiles are pending, and who can refresh them', async () => {
  // With another `oid` the user no longer acts for their own account: the text names the owner,
  // and the button to the connected accounts is missing.
  user.oid = 'u-owner'
  user.settings.profile = { ...user.settings.profile!, firstName: 'Daniel', lastName: 'Roth' }
  expect(await explained([on(LinkedIn, 5)])).toMatchObject({
    says: expect.stringMatching(/profiles of Daniel Roth .*Daniel Roth can refresh/),
    buttons: ['Dismiss'],
  })
})

test('a profile warning is shown once, and other errors are still explained afterwards', async () => {
  await explained([on(Twitter, 4)])
  popups[0]!.close()
  await vi.waitFor(() => expect(root.errorObj).toBeNull())

  requests.length = 0
  root.errorObj = [on(Twitter, 4)]
  await vi.waitFor(() => expect(root.errorObj).toBeNull())
  // The repeated warning is filtered out before anything is sorted, so not even the settings are
  // reloaded.
  expect(requests).toEqual([])

  // Status 4 would win over status 3 if it were still new. The "Ok" button proves that it was
  // dropped and the rest explained.
  expect(await explained([on(Twitter, 4), on(LinkedIn, 3)])).toMatchObject({ buttons: ['Ok'] })
})
