import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, nextTick, reactive } from 'vue'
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
import { disconnect, garble, reconnect, requests, signInAs } from '@server/testing'
import { enterpriseForm, loadEnterpriseLogin } from '../joining/enterpriseForm'
import { setRootLogins } from '../loginOptions'
import { IntroCtrl, type Intro } from './IntroCtrl'

vi.mock(import('@/platform/windows'), async original => ({ ...(await original()), reloadTheApp: vi.fn() }))
vi.mock(import('@/session/auth/window'), async original => ({ ...(await original()), loadAuthWin: vi.fn() }))

const router = routerWith('signin', 'intro')

beforeAll(async () => {
  await setInitLang()
  await allTexts()
})

beforeEach(async () => {
  vi.clearAllMocks()
  loadEnterpriseLogin(false)
  Object.assign(root, { enterprise: false, logout: false, isCallback: false, ssoInURL: false })
  await router.push('/intro')
})
afterEach(() => window.history.replaceState(null, '', '/'))

/** Opens the screen as somebody, or as a visitor; a later visit leaves the former one as a reload would. */
let leave = () => {}
async function open(name?: SampleName): Promise<Intro> {
  leave()
  if (name) await signInAs(name)
  setRootLogins((await loadSettings())!.disObj!)
  const visit = effectScope()
  leave = () => visit.stop()
  const VM = reactive(visit.run(IntroCtrl)!)
  await VM.start()
  return VM
}

/** Waits for a question, and answers it with one of its buttons. */
async function answer(words: string, choice: number) {
  const popup = await vi.waitFor(() => {
    expect(popups).toHaveLength(1)
    return popups[0]!
  })
  expect(`${popup.title} ${popup.body}`).toContain(words)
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
  expect(loadAuthWin).toHaveBeenCalledTimes(expected.length > 1 ? 0 : 1)
})

test.each([
  ['straight away', {}, true],
  ['not after signing out', { logout: true }, false],
  ['not on the way back from there', { isCallback: true }, false],
  ['not where the address asked for a choice', { ssoInURL: true }, false],
])('where single sign-on is the only way, it opens %s', async (_, state, opens) => {
  const VM = await open()
  Object.assign(root, state, { login: { SSO: true, EntLogin: true } })
  await VM.choices.start()
  expect(vi.mocked(loadAuthWin).mock.calls).toEqual(opens ? [['SSO']] : [])
  expect(root.logout).toBe(false)
})

test.each([
  ['/?email=a%40b.example&accessCode=x1&sso=t', { email: 'a@b.example', code: 'x1', sso: false }, true, undefined],
  ['/?email=a%40b.example&sso=t', { email: 'a@b.example', code: '', sso: true }, false, 'a@b.example'],
  ['/?email=a%40b.example', { email: '', code: '', sso: false }, false, undefined],
])('the link %s fills the form', async (link, expected, shown, ssoEmail) => {
  window.history.replaceState(null, '', link)
  const VM = await open()
  expect([VM.choices.organisation.enterpriseObj, enterpriseForm.shown]).toMatchObject([expected, shown])
  expect(vi.mocked(loadAuthWin).mock.calls).toEqual(ssoEmail ? [['SSO', false, ssoEmail]] : [])
})

test('a link to the phone app fills the form once, and is forgotten when somebody is signed in', async () => {
  const leaveLink = () => ['email', 'accessCode', 'sso'].forEach(key => localStorage.setItem(key, 'given'))
  deployment.app = true
  leaveLink()
  expect((await open()).choices.organisation.enterpriseObj.code).toBe('given')
  expect((await open()).choices.organisation.enterpriseObj.code).toBe('')
  leaveLink()
  await open('newcomer')
  deployment.app = false
  expect(localStorage.getItem('accessCode')).toBeNull()
})

test('an access code is checked; what was typed stays until it is the right one', async () => {
  const VM = await open()
  const { organisation } = VM.choices
  Object.assign(organisation.enterpriseObj, { email: 'nora.blum@northlight.example', code: 'wrong' })
  void organisation.checkAccessCode()
  await answer('This isn’t the access code', 0)
  disconnect()
  await organisation.checkAccessCode()
  reconnect()
  expect([VM.step, organisation.enterpriseObj.code]).toEqual(['signIn', 'wrong'])
  expect(Object.values({ ...localStorage, ...sessionStorage })).toEqual(['nora.blum@northlight.example'])

  organisation.enterpriseObj.code = 'welcome'
  await organisation.checkAccessCode()
  expect([VM.step, offered()]).toEqual(['connect', ['LinkedIn', 'Facebook', 'Twitter', 'EntLogin', 'SSO']])

  organisation.enterpriseObj.email = 'maya.lindgren@northlight.example'
  await organisation.checkAccessCode()
  expect(reloadTheApp).toHaveBeenCalledOnce()
})

test('an activation waits for the link in the e-mail, also over a lost connection', async () => {
  const VM = await open()
  const { organisation } = VM.choices
  organisation.enterpriseObj.email = 'nora.blum@northlight.example'
  const activation = organisation.requestActivation()
  await answer('Activate Your Account', -1)
  await answer('click the link', 0)
  disconnect()
  await answer('Activate Your Account', -1)
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  reconnect()

  const mailbox = await (await fetch('/sample/mail')).text()
  await fetch(mailbox.match(/\/sample\/mail\/[^"]+/)![0])
  await answer('Activate Your Account', -1)
  await activation
  expect(VM.step).toBe('connect')
})

test('a start without a connection can be tried again', async () => {
  await signInAs('newcomer')
  const record = (await loadSettings())!
  // Whoever may share nowhere begins with the welcome, for which the record is loaded again.
  garble('/getSettings', JSON.stringify({ ...record, socialNetworks: {} }))
  let loaded = 0
  disconnect(path => path === '/getSettings' && ++loaded > 1)
  const VM = await open()
  expect([VM.step, VM.failed]).toEqual([undefined, true])
  reconnect()
  await VM.begin()
  expect([VM.step, VM.failed]).toEqual(['welcome', false])
})

test('entries of the profile survive a refusal and a reload, and are for their owner only', async () => {
  let VM = await open('newconsumer')
  await VM.goOn()
  const entered = { industry: 'Insurance', company: 'Haddad & Co', TCChecked: true }
  Object.assign(VM.entries, entered)
  disconnect(path => path === '/updateSettings')
  await VM.profile.checkAccountEmail()
  expect([VM.step, user.settings.profile!.company]).toEqual(['profile', ''])
  reconnect()

  expect((await open('newcomer')).entries.company).toBe('')
  VM = await open('newconsumer')
  expect(VM.entries).toMatchObject(entered)
})

test('an e-mail address that can’t be right is asked for, though there is one', async () => {
  await signInAs('newconsumer')
  await loadSettings()
  await updateSettings('emailUpdate', ({ profile }) => {
    Object.assign(profile!, { email: 'leila@', industries: ['Insurance'], company: 'Haddad & Co' })
  })
  const VM = await open()
  await VM.goOn()
  expect([VM.step, VM.profile.asks]).toEqual(['profile', { email: true, industry: false, company: false }])
})

const connect = (network: string) =>
  fetch(`/auth/done?t=${network}`, { method: 'POST', headers: { Accept: 'text/html' } })

test('a member goes on once they can sign in and the compliance engine knows them', async () => {
  await signInAs('newcomer')
  await connect('tw')
  let VM = await open()
  expect(VM.step).toBe('networks')
  void VM.goOn()
  await answer('attached to multiple Tolvaro accounts', 0)
  await connect('li')

  VM = await open()
  await VM.goOn()
  expect([VM.step, VM.engine.warning]).toEqual(['compliance', undefined])
  await VM.engine.checkCompliance()
  expect([VM.step, VM.engine.warning]).toEqual(['compliance', 'notConnected'])
  await fetch('/sample/compliance')
  await VM.engine.checkCompliance()
  expect(VM.step).toBe('welcome')
})

/** Somebody whose interests come next. */
async function openInterests() {
  const VM = await open('newconsumer')
  user.settings.profile!.industries = ['Insurance']
  VM.step = 'congratulations'
  await VM.goOn()
  return VM
}
const listed = (VM: Intro) => VM.entries.termList?.map(([text]) => text)

test('only terms that policy and the list allow are added', async () => {
  const VM = await openInterests()
  const proposed = listed(VM)!
  expect([proposed.length, VM.interests.termsToAdd.length]).toEqual([6, 4])

  for (const [term, reason] of [
    ['', langDoc.controller.typeInterest],
    ['x'.repeat(31), langDoc.controller.max30Characters],
    ['what?', langDoc.controller.invalidTerm],
    ['Guaranteed Returns', langDoc.controller.termBlocked],
    [proposed[0]!.toUpperCase(), langDoc.controller.alreadyInListInterest],
  ] as const) {
    VM.interests.newTerm = term
    void VM.interests.addTerm()
    await answer(reason, 0)
  }
  disconnect(path => path === '/isTermBlockedByType')
  await VM.interests.addTerm('sailing')
  reconnect()
  expect(listed(VM)).toEqual(proposed)

  await VM.interests.addTerm('x'.repeat(30))
  await VM.interests.addSuggestedTerm(VM.interests.termsToAdd[0]!)
  void VM.interests.addTerm('sailing')
  await answer(langDoc.controller.max8Interest, 0)
  expect([listed(VM)!.length, VM.interests.termsToAdd.length]).toEqual([8, 3])
  await vi.waitFor(async () => expect((await getAllTerms())!.lists.PROF).toEqual(VM.entries.termList))
})

test('interests are in the language that the person reads, also once they change it', async () => {
  const VM = await openInterests()
  const english = listed(VM)!
  await setLang('fr')
  await vi.waitFor(() => expect(listed(VM)).toContain('retraite'))
  await VM.interests.removeTerm(0)
  await vi.waitFor(async () => expect((await getAllTerms())!.lists.PROF_fr).toEqual(VM.entries.termList))
  await setLang('en')
  await vi.waitFor(() => expect(listed(VM)).toEqual(english))
})

test('interests that couldn’t be proposed don’t wipe those that are there', async () => {
  await signInAs('newconsumer')
  await setTermsByType('PROF', [['cycling', 2, 1]])
  disconnect(path => path === '/loadInitTerms')
  const VM = await openInterests()
  await VM.interests.addTerm('sailing')
  await vi.waitFor(async () => expect((await getAllTerms())!.lists.PROF).toHaveLength(2))

  disconnect(path => /Terms$/.test(path))
  sessionStorage.clear()
  const second = await openInterests()
  expect([second.step, second.entries.termList]).toEqual(['interests', null])
  await second.interests.addTerm('sailing')
  expect(requests.filter(request => request.includes('setTermsByType'))).toHaveLength(2)
})

test('the first steps end once everything is saved, and only then', async () => {
  const VM = await openInterests()
  await VM.goOn()
  VM.entries.termList![0]![2] = 0.2
  disconnect(path => path === '/updateSettings')
  await VM.goOn()
  expect([VM.step, !!user.settings.intro, router.currentRoute.value.name]).toEqual(['weights', true, 'intro'])
  reconnect()
  await VM.goOn()
  expect(router.currentRoute.value.name).toBe('signin')
  await nextTick()
  expect(sessionStorage.getItem('introEntries')).toBeNull()
  expect((await loadSettings())!.intro).toBeUndefined()
  expect((await getAllTerms())!.lists.PROF![0]![2]).toBe(0.2)
})

test('a member without a stream for their interests keeps the terms that they have', async () => {
  await signInAs('newcomer')
  await setTermsByType('PROF', [['cycling', 2, 1]])
  const record = (await loadSettings())!
  await post('/updateSettings', { settings: { ...record, artStreams: {} }, t: 'articleStream toggle' })
  const VM = await open()
  VM.step = 'welcome'
  await VM.goOn()
  expect(router.currentRoute.value.name).toBe('signin')
  expect((await getAllTerms())!.lists.PROF).toEqual([['cycling', 2, 1]])
})
