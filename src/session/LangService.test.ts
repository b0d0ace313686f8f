import { beforeEach, expect, test, vi } from 'vitest'
import { disconnect, requests, signInAs } from '@server/testing'
import { allTexts, currentLang, getUserLang, langDoc, setInitLang, setLang, withOverrides } from './LangService'
import { loadSettings, user } from './UserData'

beforeEach(async () => {
  await setLang('en')
  localStorage.clear()
})

test('the language chosen on the device wins and goes into the record; without a choice the record decides', async () => {
  await signInAs('french')
  await loadSettings()
  await setInitLang()
  expect(langDoc.sideMenu.home).toBe('Accueil')
  expect(requests).not.toContain('POST /updateSettings')

  localStorage.setItem('language', 'en')
  await setInitLang()
  expect(langDoc.sideMenu.home).toBe('Home')
  await vi.waitFor(async () => expect((await loadSettings())?.disObj?.lang).toBe('en'))
  expect(getUserLang(user.settings)).toBe('fr')
})

test('when the server refuses a language, the page switches back', async () => {
  await signInAs('member')
  await loadSettings()
  const shown: string[] = []
  disconnect(path => path === '/updateSettings' && !!shown.push(langDoc.sideMenu.home))
  await setLang('fr', false, true)
  shown.push(langDoc.sideMenu.home)
  expect(shown).toEqual(['Accueil', 'Home'])
  expect([user.settings.disObj?.lang, localStorage.getItem('language')]).toEqual(['en', 'en'])
})

test('a delegate’s language never reaches the owner’s record', async () => {
  await signInAs('delegate')
  await loadSettings()
  user.oid = 'u-owner'
  await loadSettings()
  localStorage.setItem('language', 'fr')
  await setInitLang()
  expect(currentLang()).toBe('fr')
  await setLang('en', false, true)
  await setLang('fr', false, true)
  expect([currentLang(), localStorage.getItem('language'), user.settings.disObj?.lang]).toEqual(['fr', 'fr', 'en'])
  expect(requests).not.toContain('POST /updateSettings')
})

test('a switch shows all texts of the other language at once', async () => {
  await allTexts()
  await setLang()
  expect([langDoc.sideMenu.logout, langDoc.sms.sendButton]).toEqual(['Se déconnecter', 'Envoyer'])
  localStorage.setItem('language', 'es')
  await setInitLang()
  expect(localStorage.getItem('language')).toBeNull()
})

test('an organisation’s own texts replace existing ones and nothing else', async () => {
  user.settings = {
    disObj: { langOverrides: { EN: { sideMenu: { home: 'Start', extra: 'x' }, enabled: { a: 'b' } } } },
  }
  await setInitLang()
  expect(langDoc.sideMenu.home).toBe('Start')
  expect(langDoc.sideMenu).not.toHaveProperty('extra')

  const hostile = JSON.parse('{"__proto__": {"polluted": "yes"}, "list": ["b"]}')
  expect(withOverrides({ list: ['a'] }, hostile)).toEqual({ list: ['b'] })
  expect({}).not.toHaveProperty('polluted')
})
