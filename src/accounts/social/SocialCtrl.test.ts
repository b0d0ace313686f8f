import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { reloadTheApp } from '@/platform/windows'
import { outcome } from '@/session/auth/connectionResult'
import { loadAuthWin } from '@/session/auth/window'
import { get, post } from '@/session/http'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import type { SocialNetworks } from '@/session/types/NetworkAccount'
import { loadAccountOwnersSettings, loadSettings, updateSettings, user } from '@/session/UserData'
import { modals } from '@/ui/dialogs/modals'
import { useInstagram } from '@/ui/dialogs/networkPrompts'
import type { SampleName } from '@server/sample/person'
import { requests, signInAs } from '@server/testing'
import { authorizeBrevano } from './brevano'
import { checkEnterpriseEmail } from './consumer/upgrade'
import { updateCompanyPages } from './pages'
import { openRemoveProfileModal, removeSocial } from './remove'
import type { AccountRow } from './rows'
import { SocialCtrl } from './SocialCtrl'

vi.mock(import('@/platform/windows'), async original => ({ ...(await original()), reloadTheApp: vi.fn() }))
vi.mock(import('@/session/auth/window'), async original => ({ ...(await original()), loadAuthWin: vi.fn() }))

beforeAll(async () => {
  await setInitLang()
  await allTexts()
})

async function open(name: SampleName) {
  await signInAs(name)
  await loadSettings()
  await vi.waitFor(() => expect(requests).toContain('GET /getSettings'))
  root.enterprise = !!user.settings.entTools
  user.complianceVendor = 'ng'
  return SocialCtrl()
}

beforeEach(() => {
  vi.clearAllMocks()
  outcome.value = undefined
  Object.assign(root, { oauthType: '', refeshSocial: '', networkError: '' })
})

/** Presses a button of the next popup and returns the popup's text. */
async function answer(index = 0) {
  const popup = await vi.waitFor(() => {
    expect(popups).toHaveLength(1)
    return popups[0]!
  })
  popup.tap(popup.buttons[index]!)
  return typeof popup.body === 'object' && 'html' in popup.body ? popup.body.html : String(popup.body)
}

/** Closes the next dialog with this result. */
async function choose(result: unknown) {
  await vi.waitFor(() => expect(modals).toHaveLength(1))
  modals[0]!.close(result)
}

const rowsOf = ({ columns }: ReturnType<typeof SocialCtrl>) =>
  columns.value.flat().flatMap(({ groups }) => groups.flatMap(({ rows }) => rows))

/** An account in one line: its trouble, its actions, and how many defaults it has. */
const inWords = ({ trouble, actions, defaults }: AccountRow) =>
  [trouble ?? 'fine', ...actions.map(({ text }) => text), defaults.length].join(', ')

const noApproval = { approvalRequired: true, approvedNetworks: {} }

test.each<[network: string, id: string, change: (networks: SocialNetworks) => unknown, expected: string]>([
  ['LinkedIn', '', () => {}, 'fine, Manage profile, 2'],
  ['LinkedIn', '', n => (n.LinkedIn!.valid = false), 'Connection expired, Refresh connection, Manage profile, 0'],
  ['LinkedIn', '', n => (n.LinkedIn!.compliantValid = false), 'Not Compliant, verify compliance, Manage profile, 0'],
  ['LinkedIn', '', () => Object.assign(user, noApproval), 'Profile Pending, Check profile status, Manage profile, 0'],
  ['LinkedIn', '', n => (n.LinkedIn!.share = false), 'fine, 0'],
  ['LinkedIn', '20114', () => Object.assign(user, noApproval), 'fine, Manage page, 2'],
  ['Twitter', '50226', () => {}, 'Connection expired, Refresh connection, Manage profile, 0'],
  ['Twitter', '50226', n => (n.Twitter!.accounts!['50226']!.valid = true), 'fine, Manage profile, 2'],
  ['Facebook', '', () => Object.assign(user, noApproval), 'fine, 0'],
  [
    'Facebook',
    '30881',
    () => Object.assign(user, noApproval),
    'Profile Pending, Check profile status, Manage profile, 0',
  ],
  ['Facebook', '30917', () => {}, 'Not Compliant, verify compliance, Manage profile, 0'],
  ['IG', '40552', () => Object.assign(user, noApproval), 'fine, 2'],
  ['extraNetworks', 'webShare', () => {}, 'fine, 2'],
])('%s %s shows what can be done', async (network, id, change, expected) => {
  const VM = await open('member')
  change(user.settings.socialNetworks!)
  expect(
    rowsOf(VM)
      .filter(row => row.network === network && row.id === id)
      .map(inWords),
  ).toEqual([expected])
})

const noNewPages = 'Facebook has been successfully refreshed. No new Facebook pages were found. If adding'

test.each<[type: string, result: string, says: string, beside?: string]>([
  ['FB', 'f', noNewPages],
  ['FB', 't', 'Facebook pages updated.'],
  ['FB', 'wa|||a@x.example|||b@x.example', 'The Facebook account (a@x.example) you refreshed', 'Facebook'],
  ['LI', 'wa', 'The LinkedIn account () you refreshed', 'LinkedIn'],
])('a renewal at %s with “%s” is reported once, and a problem stays on the network’s card', async (...row) => {
  const [oauthType, refeshSocial, says, beside] = row
  const VM = await open('member')
  Object.assign(root, { oauthType, refeshSocial })
  void VM.enter()
  expect(await answer()).toContain(says)
  expect(outcome.value?.network).toBe(beside)
  expect([root.oauthType, root.refeshSocial, modals.length]).toEqual(['', '', 0])
})

test.each([
  ['', 'The account has been connected.'],
  ['t', 'X (Twitter) Refreshed'],
])('a connected or renewed X account (“%s”) is reported on the network’s card', async (refeshSocial, says) => {
  const VM = await open('member')
  Object.assign(root, { oauthType: 'TW', refeshSocial })
  await VM.enter()
  expect(outcome.value).toEqual({ network: 'Twitter', says, kind: 'good' })
})

test('a renewal of LinkedIn asks which pages to use, and reports the update once that is saved', async () => {
  const VM = await open('member')
  Object.assign(root, { oauthType: 'LI', refeshSocial: 'f' })
  void VM.enter()
  await vi.waitFor(() => expect(modals).toHaveLength(1))
  expect([popups.length, outcome.value]).toEqual([0, undefined])
  await choose(true)
  expect(await answer()).toBe('LinkedIn pages updated.')
})

test('newly chosen pages become defaults, hidden pages don’t stay defaults, and others don’t change', async () => {
  await open('member')
  const pages = () => user.settings.socialNetworks!.LinkedIn!.accounts!
  await updateSettings('socialUpdates', ({ socialNetworks }) => {
    Object.assign(socialNetworks!.LinkedIn!.accounts!['20114']!, { profDefault: true, persDefault: false })
  })
  await updateCompanyPages(['20114', '20871'], ['20114'])
  expect(pages()).toMatchObject({
    20114: { visible: true, profDefault: true, persDefault: false },
    20871: { visible: false, profDefault: false, persDefault: false },
  })
  await updateCompanyPages(['20871'], ['20871'])
  await loadSettings()
  expect(pages()).toMatchObject({
    20114: { visible: true, persDefault: false },
    20871: { visible: true, profDefault: true, persDefault: true },
  })
})

test('if Facebook lacks permissions, the user can remove and reconnect it', async () => {
  const VM = await open('member')
  const form = new URLSearchParams({ answer: '2' })
  await fetch('/auth/done?t=fb&refreshSocial=true', { method: 'POST', body: form })
  Object.assign(root, { oauthType: 'FB', refeshSocial: 'f' })
  void VM.enter()
  const warnings = () => VM.columns.value.flat().find(({ network }) => network === 'Facebook')!.warnings
  await vi.waitFor(() => expect(warnings()).toEqual([{ text: expect.stringContaining('remove and reconnect') }]))
  expect(await answer(1)).toContain('Reconnect Facebook')
  await vi.waitFor(() => expect(loadAuthWin).toHaveBeenCalledWith('FB'))
  expect(user.settings.socialNetworks).toMatchObject({ Facebook: { valid: null }, IG: { valid: null } })
  expect(warnings()).toEqual([])
})

test('Instagram is removed with Facebook, and comes back with its accounts', async () => {
  await open('member')
  const login = (query: string, form = 'connect=t') =>
    fetch(`/auth/done?${query}`, { method: 'POST', body: new URLSearchParams(form) })
  const accounts = async (network: 'Facebook' | 'IG') => {
    await loadSettings()
    return Object.keys(user.settings.socialNetworks![network]!.accounts ?? {})
  }
  await removeSocial('Facebook')
  await login('t=fb')
  expect([await accounts('Facebook'), await accounts('IG')]).toEqual([['30881'], []])
  await useInstagram().turnOnInstagram()
  // Without its permissions Instagram has no accounts until Facebook is renewed.
  await login('t=fb&refreshSocial=true', 'answer=2')
  expect([await accounts('Facebook'), await accounts('IG')]).toEqual([[], []])
  await login('t=fb&refreshSocial=true')
  expect([await accounts('Facebook'), await accounts('IG')]).toEqual([
    ['30881', '30917', '30944'],
    ['40552', '40788'],
  ])
})

test('several X accounts are removed, the first one last, and the next takes its place', async () => {
  const VM = await open('member')
  await fetch('/auth/done?t=tw', { method: 'POST', body: new URLSearchParams({ connect: 't' }) })
  await loadSettings()
  const accounts = () => rowsOf(VM).flatMap(({ network, name }) => (network === 'Twitter' ? [name] : []))
  expect(accounts()).toEqual(['@maya_lindgren', '@northlight_help', '@maya_lindgren_2'])

  const removing = openRemoveProfileModal('Twitter')
  await choose(['', '50226'])
  await removing
  expect(accounts()).toEqual(['@maya_lindgren_2'])
  const [row] = rowsOf(VM).filter(({ network }) => network === 'Twitter')
  await row!.defaults[1]!.change(true)
  await loadSettings()
  expect(user.settings.socialNetworks!.Twitter).toMatchObject({ handle: '@maya_lindgren_2', persDefault: true })
})

test('once another page has removed the first X account, nothing here changes or removes the next one', async () => {
  const VM = await open('member')
  const [row] = rowsOf(VM).filter(({ network }) => network === 'Twitter')
  const removing = openRemoveProfileModal('Twitter')
  await post('/removeSocial', { type: 'Twitter' })
  await choose([''])
  await removing
  await row!.defaults[0]!.change(true)
  await loadSettings()
  const { handle, profDefault } = user.settings.socialNetworks!.Twitter!
  expect([handle, profDefault]).toEqual(['@northlight_help', undefined])
})

test('the only network that the user signs in with can’t be removed', async () => {
  await open('consumer')
  const remove = async (network: 'LinkedIn' | 'Twitter') => {
    const removing = openRemoveProfileModal(network)
    await choose([''])
    return removing
  }
  await remove('Twitter')
  void remove('LinkedIn')
  expect(await answer()).toContain('Please connect another one')
  expect(user.settings.socialNetworks!.LinkedIn!.valid).toBe(true)
})

test.each<[string, () => unknown]>([
  ['remove a network', () => openRemoveProfileModal('LinkedIn')],
  ['turn on Instagram', useInstagram().turnOnInstagram],
  ['connect Brevano', authorizeBrevano],
])('a delegate who may not %s for an owner is told before anything changes', async (_, change) => {
  await open('delegate')
  loadAccountOwnersSettings('u-owner')
  await loadSettings()
  requests.length = 0
  void change()
  expect(await answer()).toBe('You cannot change this while delegating.')
  expect([requests, modals.length]).toEqual([[], 0])
})

test('a page takes shares once the compliance engine is connected', async () => {
  const VM = await open('member')
  const page = () => rowsOf(VM).find(({ id }) => id === '30917')!
  void page().actions[0]!.act()
  const told = await answer()
  expect(told).toContain('maya.lindgren@northlight.example')
  expect(told).toContain('data-action="install"')
  await vi.waitFor(() =>
    expect(requests.filter(request => request === 'GET /validateCompliantAccount')).toHaveLength(2),
  )
  expect(popups).toHaveLength(0)

  await get('/sample/compliance')
  void page().actions[0]!.act()
  expect(await answer()).toContain('you may post to this account')
  expect(inWords(page())).toBe('fine, Manage profile, 2')
})

test('the status of a pending profile is that it waits for approval', async () => {
  const VM = await open('owner')
  Object.assign(user, noApproval)
  const pending = rowsOf(VM).find(({ trouble }) => trouble === 'Profile Pending')!
  void pending.actions[0]!.act()
  expect(await answer()).toBe(langDoc.controller.connectAccountProfileError)
})

test('a consumer joins an organisation with its code', async () => {
  await open('consumer')
  void checkEnterpriseEmail()
  const ask = async (email: string) => {
    await vi.waitFor(() => expect(popups[0]?.props).toBeTruthy())
    popups[0]!.close(email)
  }
  await ask('nobody@elsewhere.example')
  await answer()
  await ask('welcome')
  expect(await answer()).toContain('Upgraded')
  await vi.waitFor(() => expect(reloadTheApp).toHaveBeenCalledOnce())
  await loadSettings()
  expect(user.settings.entTools?.client).toBe('Northlight Advisory')
})
