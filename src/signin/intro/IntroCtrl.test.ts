/*
 * Drives the controller of the intro screen through signing in, joining an organisation and the
 * first steps of a new user. A test calls `open`, acts through the methods of the controller,
 * answers popups with `answer`, and then compares the step, the stored values and what the sample
 * server holds. The server's answers can be replaced or cut off to play refusals and lost
 * connections. `root`, the form, the storage and the page's address are shared with the
 * controller, so the hooks set back what would otherwise leak into the next test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, reactive } from 'vue'
import { getAllTerms, setTermsByType } from '@/interests/Terms'
import { deployment } from '@/platform/deployment'
import { reloadTheApp } from '@/platform/windows'
import { loadAuthWin } from '@/session/auth/window'
import { post } from '@/session/http'
import { allTexts, langDoc, setInitLang, setLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { routerWith } from '@/session/testing'
import type { LoginChoice } from '@/session/types/DisObj'
import { loadSettings, updateSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, reconnect, replaceAnswer, requests, signInAs } from '@server/testing'
import { enterpriseForm, loadEnterpriseLogin } from '../joining/enterpriseForm'
import { setRootLogins } from '../loginOptions'
import { IntroCtrl, type Intro } from './IntroCtrl'

// Vitest moves these calls above the imports, so the controller gets the replaced function too.
// Spreading the original keeps the rest of the module real.
vi.mock(import('@/platform/windows'), async original => ({ ...(await original()), reloadTheApp: vi.fn() }))
vi.mock(import('@/session/auth/window'), async original => ({ ...(await original()), loadAuthWin: vi.fn() }))

const router = routerWith('signin', 'intro')

beforeAll(async () => {
  await setInitLang()
  await allTexts()
})

beforeEach(async () => {
  // Forgets the recorded calls, as several tests count how often the sign-in window or a reload
  // was asked for.
  vi.clearAllMocks()
  loadEnterpriseLogin(false)
  Object.assign(root, { enterprise: false, logout: false, isCallback: false, ssoInURL: false })
  // A test that finishes the intro leaves the router at `signin`, so each one starts from here
  // again.
  await router.push('/intro')
})
afterEach(() => window.history.replaceState(null, '', '/'))

/** Opens the screen as this user, or as a visitor. The earlier screen is closed, as by a reload. */
let leave = () => {}
/**
 * Without a name nobody is signed out: whoever the test signed in before is still there. The
 * sign-in has to come before the settings are loaded, since they belong to the current session,
 * and the login choices are set before the controller starts. The scope owns the controller's
 * watchers, so `leave` can stop them and an earlier screen doesn't react to the next one.
 */
async function open(name?: SampleName): Promise<Intro> {
  leave()
  if (name) await signInAs(name)
  setRootLogins((await loadSettings())!.disObj!)
  const visit = effectScope()
  leave = () => visit.stop()
  // `reactive` unwraps the refs, so tests read and set `VM.step` without `.value`.
  const VM = reactive(visit.run(IntroCtrl)!)
  await VM.start()
  return VM
}

/** Waits for a popup with these words and presses a button. */
async function answer(words: string, choice: number) {
  // Retries until exactly one popup is open; a second one that nobody answered would make this
  // time out.
  const popup = await vi.waitFor(() => {
    expect(popups).toHaveLength(1)
    return popups[0]!
  })
  expect(`${popup.title} ${popup.body}`).toContain(words)
  // `at` counts from the end for negative numbers: 0 is the first button, -1 the last.
  popup.tap(popup.buttons.at(choice)!)
}

const offered = () => Object.keys(root.login).filter(choice => root.login[choice as LoginChoice])

test.each([
  ['LT', ['LinkedIn', 'Twitter', 'SSO']],
  ['QOR', ['LinkedIn', 'SSO']],
  ['E', ['EntLogin', 'SSO']],
  ['-', ['SSO']],
])('an organisation’s link with ent=%s offers %o', async (ent, expected) => {
  window.history.replaceState(null, '', `/?ent=${ent}`)
  await open()
  expect(offered()).toEqual(expected)
  // One expected entry means that only single sign-on is left, and then its window opens by
  // itself, once. With two or more entries the user has to choose.
  expect(loadAuthWin).toHaveBeenCalledTimes(expected.length > 1 ? 0 : 1)
})

test.each([
  ['straight away', {}, true],
  ['not after signing out', { logout: true }, false],
  ['not on the way back from it', { isCallback: true }, false],
  ['not where the address asked for a choice', { ssoInURL: true }, false],
])('where single sign-on is the only way, it opens %s', async (_, state, opens) => {
  const VM = await open()
  // `open` has just set the logins from the settings, so the state is changed afterwards and the
  // choices are started a second time. `EntLogin` beside `SSO` doesn't count as another way in.
  Object.assign(root, state, { login: { SSO: true, EntLogin: true } })
  await VM.choices.start()
  expect(vi.mocked(loadAuthWin).mock.calls).toEqual(opens ? [['SSO']] : [])
  // Signing out holds the window back only once: the flag is cleared by the start that heeded it.
  expect(root.logout).toBe(false)
})

// An access code wins over `sso`: the form is shown and the `sso` field stays false. With `sso`
// but no code, the window opens at once for that address. An address alone fills in nothing.
test.each([
  ['/?email=a%40b.example&accessCode=x1&sso=t', { email: 'a@b.example', code: 'x1', sso: false }, true, undefined],
  ['/?email=a%40b.example&sso=t', { email: 'a@b.example', code: '', sso: true }, false, 'a@b.example'],
  ['/?email=a%40b.example', { email: '', code: '', sso: false }, false, undefined],
])('the link %s fills the form', async (link, expected, shown, ssoEmail) => {
  window.history.replaceState(null, '', link)
  const VM = await open()
  expect([VM.choices.joining.enterpriseObj, enterpriseForm.shown]).toMatchObject([expected, shown])
  expect(vi.mocked(loadAuthWin).mock.calls).toEqual(ssoEmail ? [['SSO', false, ssoEmail]] : [])
})

test('a link to the phone app fills the form once, and not at all after a sign-in', async () => {
  // In the app the values come from local storage instead of the page's address.
  const leaveLink = () => ['email', 'accessCode', 'sso'].forEach(key => localStorage.setItem(key, 'given'))
  deployment.app = true
  leaveLink()
  expect((await open()).choices.joining.enterpriseObj.code).toBe('given')
  expect((await open()).choices.joining.enterpriseObj.code).toBe('')
  leaveLink()
  // The start of a signed-in user drops the values too, although no form has used them.
  await open('newcomer')
  deployment.app = false
  expect(localStorage.getItem('accessCode')).toBeNull()
})

test('a wrong access code and a lost connection leave the fields as typed; the right code leads on', async () => {
  const VM = await open()
  const { joining } = VM.choices
  Object.assign(joining.enterpriseObj, { email: 'nora.blum@northlight.example', code: 'wrong' })
  // Not awaited, because the check goes on only after its popup has been answered, which the next
  // line does.
  void joining.checkAccessCode()
  await answer('This isn’t the access code', 0)
  disconnect()
  await joining.checkAccessCode()
  reconnect()
  expect([VM.step, joining.enterpriseObj.code]).toEqual(['signIn', 'wrong'])
  // Reads all values of both storages, so this also proves that the access code is kept nowhere.
  // The inner quotes are there because values are stored as JSON.
  expect(Object.values({ ...localStorage, ...sessionStorage })).toEqual(['"nora.blum@northlight.example"'])

  joining.enterpriseObj.code = 'welcome'
  await joining.checkAccessCode()
  expect([VM.step, offered()]).toEqual(['connect', ['LinkedIn', 'Facebook', 'Twitter', 'EntLogin', 'SSO']])

  joining.enterpriseObj.email = 'maya.lindgren@northlight.example'
  await joining.checkAccessCode()
  expect(reloadTheApp).toHaveBeenCalledOnce()
})

test('after a failed login, the organisation accepts the visitor again before a network is connected', async () => {
  let { joining } = (await open()).choices
  Object.assign(joining.enterpriseObj, { email: 'nora.blum@northlight.example', code: 'welcome' })
  await joining.checkAccessCode()
  await fetch('/logout')

  // Nothing is typed this time; the step follows from the earlier acceptance, which outlives the
  // failed login.
  expect((await open()).step).toBe('connect')
  await fetch('/auth/done?t=li', { method: 'POST', body: new URLSearchParams({ as: 'newcomer' }) })
  expect((await loadSettings())?.profile?.email).toBe('nora.blum@northlight.example')

  await fetch('/logout')
  // Once the organisation refuses, the visitor is back at the form, with the code still filled in
  // to be corrected.
  replaceAnswer('/getEntUser', '{"entValid":false,"msg":"The code has changed."}')
  const VM = await open()
  ;({ joining } = VM.choices)
  expect([VM.step, enterpriseForm.shown, joining.enterpriseObj.code]).toEqual(['signIn', true, 'welcome'])
})

test('an activation waits until the link in the e-mail is opened, even if the connection is lost', async () => {
  const VM = await open()
  const { joining } = VM.choices
  joining.enterpriseObj.email = 'nora.blum@northlight.example'
  // Stays pending through all the popups below and settles only once the link has been opened, so
  // it is awaited at the end.
  const activation = joining.requestActivation()
  await answer('Activate Your Account', -1)
  await answer('click the link', 0)
  disconnect()
  await answer('Activate Your Account', -1)
  // The popup's return shows that the request has failed. Reconnecting sooner could let that
  // request through, and the loss would go untested.
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  reconnect()

  const mailbox = await (await fetch('/sample/mail')).text()
  // Fetching the first mail address found in the mailbox stands for opening the link; the pattern
  // stops at the quote that ends the attribute.
  await fetch(mailbox.match(/\/sample\/mail\/[^"]+/)![0])
  replaceAnswer('/validatepagetoken', '{"entValid":true,"socialNetworks":{"LinkedIn":true}}')
  await answer('Activate Your Account', -1)
  await activation
  expect([VM.step, offered()]).toEqual(['connect', ['LinkedIn', 'EntLogin', 'SSO']])
})

test('a start without a connection can be tried again', async () => {
  await signInAs('newcomer')
  const record = (await loadSettings())!
  // A user who may share nowhere starts with the welcome step, which loads the settings again.
  replaceAnswer('/getSettings', JSON.stringify({ ...record, socialNetworks: {} }))
  let loaded = 0
  // Only requests for the settings are counted. The first is the one that `open` makes itself and
  // gets through; the second comes from the controller's start and fails.
  disconnect(path => path === '/getSettings' && ++loaded > 1)
  const VM = await open()
  expect([VM.step, VM.failed]).toEqual([undefined, true])
  reconnect()
  await VM.resume()
  expect([VM.step, VM.failed]).toEqual(['welcome', false])
})

test('the profile form survives a refusal and a reload, and only its user sees it', async () => {
  let VM = await open('newconsumer')
  await VM.goOn()
  const entered = { industry: 'Insurance', company: 'Haddad & Co', TCChecked: true }
  Object.assign(VM.form, entered)
  disconnect(path => path === '/updateSettings')
  await VM.profile.checkAccountEmail()
  // The step stays and the user's record still has its empty company, so a refused save doesn't
  // leave the entries in the settings.
  expect([VM.step, user.settings.profile!.company]).toEqual(['profile', ''])
  reconnect()

  // Another user on the same browser gets an empty form, so the kept entries are tied to the user
  // they belong to.
  expect((await open('newcomer')).form.company).toBe('')
  VM = await open('newconsumer')
  expect(VM.form).toMatchObject(entered)
})

test('an invalid e-mail address in the profile is asked for again', async () => {
  await signInAs('newconsumer')
  await loadSettings()
  await updateSettings('GDRP', ({ profile }) => {
    // The address lacks a domain. Industry and company are filled in, so that the e-mail address
    // is the only thing left to ask for.
    Object.assign(profile!, { email: 'leila@', industries: ['Insurance'], company: 'Haddad & Co' })
  })
  const VM = await open()
  await VM.goOn()
  expect([VM.step, VM.profile.asks]).toEqual(['profile', { email: true, industry: false, company: false }])
})

const connect = (network: string) =>
  fetch(`/auth/done?t=${network}`, { method: 'POST', headers: { Accept: 'text/html' } })

test('a member goes on once the networks are enough to sign in and the compliance engine is connected', async () => {
  await signInAs('newcomer')
  // This network alone isn't enough to sign in: going on brings a popup instead of the next step
  // until the second network is connected below.
  await connect('tw')
  let VM = await open()
  expect(VM.step).toBe('networks')
  void VM.goOn()
  await answer('attached to multiple Tolvaro accounts', 0)
  await connect('li')

  VM = await open()
  await VM.goOn()
  // No warning appears before the first check; only a check that finds no connection sets one.
  expect([VM.step, VM.compliance.warning]).toEqual(['compliance', undefined])
  await VM.compliance.checkCompliance()
  expect([VM.step, VM.compliance.warning]).toEqual(['compliance', 'notConnected'])
  await fetch('/sample/compliance')
  await VM.compliance.checkCompliance()
  expect(VM.step).toBe('welcome')
})

test('each article for the first share is chosen by itself, and brings its topics', async () => {
  await signInAs('newconsumer')
  const found = (await (await fetch('/getTrendingArticles')).json()) as { Title: string }[]
  // Covers three sources of topics: the second article has `topTerms`, the third `terms`, and the
  // others have neither and need the topics of their page.
  const articles = found.map(({ Title }, index) => {
    const topics = [{ text: `topic ${index}`, score: `0.${index}` }]
    return {
      Title,
      Link: `https://${index}.example`,
      ...(index === 1 && { topTerms: topics }),
      ...(index === 2 && { terms: topics }),
    }
  })
  replaceAnswer('/getTrendingArticles', JSON.stringify(articles))
  replaceAnswer('/getArticleMeta', '{"topTerms":[{"text":"of its page","score":"0.9"}]}')
  const VM = await open('newconsumer')
  VM.step = 'welcome'
  await VM.goOn()
  VM.firstShare.selected = ['1', '2', '3']
  // The expected order follows the scores, highest first: 0.9 for the page, then 0.2 and 0.1.
  expect(await VM.firstShare.findTerms()).toEqual(['of its page', 'topic 2', 'topic 1'])
  await VM.firstShare.shareTutorial()
  expect(VM.firstShare.article).toMatchObject({
    Title: articles[1]!.Title,
    searchType: 'Recommended',
    Content: 'topic 1',
  })
})

/**
 * Jumps over the earlier steps by setting the step directly, and fills in the industry that the
 * skipped profile step would have asked for.
 */
async function openInterests() {
  const VM = await open('newconsumer')
  user.settings.profile!.industries = ['Insurance']
  VM.step = 'congratulations'
  await VM.goOn()
  return VM
}
/**
 * The text is the first part of each entry. The result is undefined while there is no list, as
 * after a failed load.
 */
const termsOf = (VM: Intro) => VM.form.termList?.map(([text]) => text)

test('a term is added unless it is invalid, blocked or on the list already, or the list is full', async () => {
  const VM = await openInterests()
  const proposed = termsOf(VM)!
  expect([proposed.length, VM.interests.termsToAdd.length]).toEqual([6, 4])

  for (const [term, reason] of [
    ['', langDoc.controller.typeInterest],
    ['x'.repeat(31), langDoc.controller.max30Characters],
    ['what?', langDoc.controller.invalidTerm],
    ['Guaranteed Returns', langDoc.controller.termBlocked],
    [proposed[0]!.toUpperCase(), langDoc.controller.alreadyInListInterest],
  ] as const) {
    // `addTerm` without an argument takes what was typed into the field. The upper-case copy of a
    // proposed term shows that duplicates are found regardless of case.
    VM.interests.newTerm = term
    void VM.interests.addTerm()
    await answer(reason, 0)
  }
  // When the check for blocked terms can't be made, the term is left out rather than added
  // unchecked.
  disconnect(path => path === '/isTermBlockedByType')
  await VM.interests.addTerm('sailing')
  reconnect()
  expect(termsOf(VM)).toEqual(proposed)

  // Exactly 30 characters are still allowed. The list grows from 6 to 7 here and to 8 with the
  // suggestion, which leaves the suggestions at 3; a ninth term is refused.
  await VM.interests.addTerm('x'.repeat(30))
  await VM.interests.addSuggestedTerm(VM.interests.termsToAdd[0]!)
  void VM.interests.addTerm('sailing')
  await answer(langDoc.controller.max8Interest, 0)
  expect([termsOf(VM)!.length, VM.interests.termsToAdd.length]).toEqual([8, 3])
  // The list is saved without a further step by the user and not awaited by `addTerm`, hence the
  // polling.
  await vi.waitFor(async () => expect((await getAllTerms())!.lists.PROF).toEqual(VM.form.termList))
})

test('the interests follow the user’s language', async () => {
  const VM = await openInterests()
  const english = termsOf(VM)!
  await setLang('fr')
  await vi.waitFor(() => expect(termsOf(VM)).toContain('retraite'))
  await VM.interests.removeTerm(0)
  // French has a list of its own, `PROF_fr`, so removing a term there must leave the English one
  // as it was, which the last line checks.
  await vi.waitFor(async () => expect((await getAllTerms())!.lists.PROF_fr).toEqual(VM.form.termList))
  await setLang('en')
  await vi.waitFor(() => expect(termsOf(VM)).toEqual(english))
})

test('existing interests are kept when the proposals don’t load', async () => {
  await signInAs('newconsumer')
  await setTermsByType('PROF', [['cycling', 2, 1]])
  disconnect(path => path === '/loadInitTerms')
  const VM = await openInterests()
  await VM.interests.addTerm('sailing')
  await vi.waitFor(async () => expect((await getAllTerms())!.lists.PROF).toHaveLength(2))

  // Cuts off paths that end in `Terms`. A save to `setTermsByType` would still get through, so the
  // count below would notice it.
  disconnect(path => /Terms$/.test(path))
  // Closing comes first, so that the old screen's watchers can't write to the storage after it is
  // cleared. Clearing it takes away the kept form, from which the second screen could otherwise
  // fill its list.
  leave()
  localStorage.clear()
  const second = await openInterests()
  expect([second.step, second.form.termList]).toEqual(['interests', null])
  await second.interests.addTerm('sailing')
  // One request is the setup above, the other the first `sailing`. A third would mean that a list
  // which never loaded had replaced the stored terms.
  expect(requests.filter(request => request.includes('setTermsByType'))).toHaveLength(2)
})

test('the first steps end only when everything is saved', async () => {
  const VM = await openInterests()
  await VM.goOn()
  // The third part of an entry is its weight; the last line looks for it on the server.
  VM.form.termList![0]![2] = 0.2
  disconnect(path => path === '/updateSettings')
  await VM.goOn()
  // After a failed save the user stays at the last step and `intro` stays in the settings, so
  // going on can simply be repeated.
  expect([VM.step, !!user.settings.intro, router.currentRoute.value.name]).toEqual(['weights', true, 'intro'])
  reconnect()
  await VM.goOn()
  expect(router.currentRoute.value.name).toBe('signin')
  // Closed before the check, so that anything written on closing would be found as well.
  leave()
  expect(Object.keys(localStorage).filter(key => key.startsWith('unsaved'))).toEqual([])
  expect((await loadSettings())!.intro).toBeUndefined()
  expect((await getAllTerms())!.lists.PROF![0]![2]).toBe(0.2)
})

test('a member without a stream for interests keeps the existing terms', async () => {
  await signInAs('newcomer')
  await setTermsByType('PROF', [['cycling', 2, 1]])
  const record = (await loadSettings())!
  // Saves the whole record with no streams at all, so the intro ends right after the welcome step
  // and never reaches the interests, where a proposal could replace `cycling`.
  await post('/updateSettings', { settings: { ...record, artStreams: {} }, t: 'articleStream toggle' })
  const VM = await open()
  VM.step = 'welcome'
  await VM.goOn()
  expect(router.currentRoute.value.name).toBe('signin')
  expect((await getAllTerms())!.lists.PROF).toEqual([['cycling', 2, 1]])
})
