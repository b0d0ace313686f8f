/*
 * Follows a login's answer from the app link to what the user sees. `loadOAuth` puts the details
 * of the link into local storage and restarts the app; `checkMessaging` takes them out again and
 * leads to a popup or to fields of `root`. `returnWith` runs both halves in this order. Some tests
 * stop after the first half, to check what is stored and when the user must consent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reloadTheApp } from '@/platform/windows'
import { loadOAuth } from '@/session/auth/callback'
import { noteLoginStart } from '@/session/auth/loginStarted'
import { readCallback } from '@/session/auth/outcomes'
import { langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { disconnect, reconnect } from '@server/testing'
import { checkMessaging } from './checkMessaging'

// The restart is only recorded. The tests go on in the same page and call `checkMessaging`
// themselves, as the restarted app would.
vi.mock('@/platform/windows', async original => ({ ...(await original<object>()), reloadTheApp: vi.fn() }))

beforeEach(async () => {
  await setInitLang()
  // `returnWith` expects exactly one restart, so calls from an earlier test must not count.
  vi.mocked(reloadTheApp).mockClear()
  Object.assign(root, {
    nav: 'intro',
    urlPath: '',
    oauthType: '',
    refeshSocial: '',
    networkError: '',
    enterprise: false,
  })
})

/**
 * `outcome` is put in as it is, so a test has to encode its own values.
 */
const link = (outcome: string) => `amplisto://?oauth=true&${outcome}`

/** A login that this phone began comes back, and the app restarts. */
async function returnWith(outcome: string) {
  // Without this the login would count as a foreign one, and `loadOAuth` would not simply restart
  // the app.
  noteLoginStart()
  await loadOAuth(link(outcome))
  expect(reloadTheApp).toHaveBeenCalledOnce()
  await checkMessaging()
}

// The expected words are functions because the table is built before `setInitLang` has filled
// `langDoc`. Some rows check that values are decoded just once: `100%25%20Bank` must read `100%
// Bank`, and the lone percent sign in `wl=100%` must survive.
test.each<[string, () => string[]]>([
  ['error=tExp', () => [langDoc.controller.tokenExpired]],
  ['error=sunf', () => ['access to Tolvaro just yet']],
  ['error=unf&type=LI', () => ['access to Tolvaro just yet']],
  ['error=iau', () => [langDoc.inactiveUserModal.title, langDoc.inactiveUserModal.msg]],
  ['error=uaa', () => [langDoc.activatedUserModal.title, langDoc.activatedUserModal.msg]],
  ['error=sre&code=12&code2=&msg=', () => [langDoc.samlResponseErrorModal.title, 'Error Code: 12']],
  ['error=sre&code=12&code2=7&msg=Too%20late', () => ['Error Code: 12, 7\nToo late']],
  [
    'error=dna&entNames=R%26D%20%3Cb%3E&email=a%2Bb%40c.example',
    () => ['R&D <b> prevents', 'contact a+b@c.example to'],
  ],
  ['error=uie&entNames=100%25%20Bank&st=s', () => ['enterprise: 100% Bank. We']],
  ['error=wwl&wl=100%', () => ['Application: 100%. Please']],
  ['error=fsso&entNames=Acme%20Bank', () => ['Acme Bank has SSO']],
  ['error=twma&lb=true', () => ['attached to multiple Tolvaro accounts', 'to login.']],
  ['error=twma&lb=false', () => ['attached to multiple Tolvaro accounts', 'to attach it']],
  ['error=nnt', () => [langDoc.controller.existingTWAccount]],
  ['error=nafp', () => [langDoc.controller.createAcctPlugin + window.location.host]],
])('%s is explained, once', async (outcome, words) => {
  await returnWith(outcome)
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  const { title, body } = popups[0]!
  for (const text of words()) expect(`${title}\n${body}`).toContain(text)
  // Reading takes the details out of storage, so another start has nothing left to explain.
  expect(localStorage).toHaveLength(0)
})

test('a failed single sign-on names the entered address once, so that the user can enter another', async () => {
  localStorage.setItem('ssoEmail', 'maya@c.example')
  await returnWith('error=unf&type=SSO')
  await vi.waitFor(() => expect(popups[0]?.body).toContain('Email (maya@c.example). Please'))

  // The second `returnWith` in this test counts restarts from zero again.
  vi.mocked(reloadTheApp).mockClear()
  await returnWith('error=unf&type=SSO')
  // The first popup is still open, so the new one is at index 1. Its text names no address,
  // because the first explanation removed `ssoEmail`.
  await vi.waitFor(() => expect(popups[1]?.body).toContain('this Email. Please'))
})

test('the choice between accounts is asked again when its request fails', async () => {
  // Only this request fails; everything else still reaches the server.
  disconnect(path => path === '/confirmMultiAccount')
  await returnWith('error=mc&accounts=a@b.example,c@d.example&st=s')
  const question = () => vi.waitFor(() => expect(popups).toHaveLength(1)).then(() => popups[0]!)
  const first = await question()
  first.close({ email: 'a@b.example', st: 's' })
  // A higher id proves that the question was opened anew and isn't the first popup still standing
  // there.
  expect((await question()).id).toBeGreaterThan(first.id)
  reconnect()
  popups[0]!.close({ email: 'a@b.example', st: 's' })
  // One restart comes from `returnWith`, the other from the account that was selected at last.
  await vi.waitFor(() => expect(reloadTheApp).toHaveBeenCalledTimes(2))
})

test('after a login the app opens the page where it began, and the accounts screen gets the renewed network', async () => {
  await returnWith('nounce=once&path=/main/settings/account/&type=LI&refeshSocial=wa%7C%7C%7Ca%40b.example')
  expect(localStorage.getItem('appLoginNounce')).toBe('once')
  expect(root).toMatchObject({
    urlPath: 'main.settings.account',
    oauthType: 'LI',
    refeshSocial: 'wa|||a@b.example',
  })
  expect(popups).toHaveLength(0)
})

// The right column is the full set of entries for storage. `IG` is reported under `Facebook`, and
// an unknown error gives undefined instead of a set.
test.each([
  ['nounce=once&error=mc&path=/', { appLoginNounce: 'once', path: '/' }],
  ['error=t&type=IG', { authType: 'Facebook_error', path: '' }],
  ['error=t&type=SSO', { authType: 'SSO_error', path: '' }],
  ['error=uiop&entNames=&st=', { authType: 'uiop', path: '' }],
  ['error=uie&entNames=&st=', { authType: 'uie', errorTxt: '', st: '', path: '' }],
  ['error=nothing', undefined],
])('%s leaves only its own details in storage', (outcome, kept) => {
  expect(readCallback(link(outcome))).toEqual(kept)
})

test('a login that this phone did not begin needs the user’s consent', async () => {
  const answer = async (index: number) => {
    // Not awaited yet: `loadOAuth` waits for the answer that the next line taps, so the popup has
    // to be open as soon as the call returns.
    const callback = loadOAuth(link('nounce=foreign'))
    popups[0]!.tap(popups[0]!.buttons[index]!)
    await callback
  }
  // The first button refuses and stores nothing. The second accepts, which accounts for the single
  // restart expected at the end.
  await answer(0)
  expect(localStorage.getItem('appLoginNounce')).toBeNull()
  await answer(1)
  expect(localStorage.getItem('appLoginNounce')).toBe('foreign')
  expect(reloadTheApp).toHaveBeenCalledOnce()
})

test('a login that this phone did not begin in the last minutes asks for no decision', async () => {
  // Only the date is faked, so promises and timers still run while `loadOAuth` is awaited.
  vi.useFakeTimers({ toFake: ['Date'] })
  noteLoginStart()
  // Twenty minutes are past the time for which a noted login start counts. Unlike the foreign
  // login above, this outcome is dropped without a question or a restart.
  vi.advanceTimersByTime(20 * 60_000)
  await loadOAuth(link('error=uiop&st=foreign'))
  vi.useRealTimers()
  expect(popups).toHaveLength(0)
  expect(reloadTheApp).not.toHaveBeenCalled()
})
