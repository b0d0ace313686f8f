/*
 * Runs the language switch against a test server and compares the texts in `langDoc`, the
 * `language` key in local storage and the user's record. After the record is loaded, `setInitLang`
 * takes the stored choice, else the record's language, else the present one. Module state outlives
 * a test, so each begins with English and empty storage.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { startLanguage } from '@/platform/launch/lastStart'
import type { SampleName } from '@server/sample/person'
import { disconnect, requests, signInAs } from '@server/testing'
import { allTexts, currentLang, getUserLang, langDoc, setInitLang, setLang, withOverrides } from './LangService'
import { loadSettings, user } from './UserData'

beforeEach(async () => {
  // Comes before the clearing, because for a visitor `setLang` itself writes the `language` key.
  await setLang('en')
  localStorage.clear()
})

const signIn = async (name: SampleName) => {
  await signInAs(name)
  await loadSettings()
  await setInitLang()
}

test('all users of a browser keep their own language; a visitor’s choice goes to the user who signs in next', async () => {
  await signIn('french')
  // Showing the record's language doesn't save it, so `noteStart` isn't called and the start
  // language stays `en`.
  expect([langDoc.sideMenu.home, startLanguage()]).toEqual(['Accueil', 'en'])
  await signIn('member')
  expect(langDoc.sideMenu.home).toBe('Home')
  await setLang('fr')
  await signIn('owner')
  expect([langDoc.sideMenu.home, startLanguage()]).toEqual(['Home', 'fr'])
  expect(requests.filter(request => request === 'POST /updateSettings')).toHaveLength(1)

  user.settings = {}
  await setLang('fr')
  expect(startLanguage()).toBe('fr')
  await signIn('consumer')
  // `setInitLang` doesn't wait for `saveLang`, so the record is polled until the choice arrives.
  await vi.waitFor(async () => expect((await loadSettings())?.disObj?.lang).toBe('fr'))
  expect(localStorage.getItem('language')).toBeNull()
  await signIn('owner')
  expect(langDoc.sideMenu.home).toBe('Home')
  expect(getUserLang({ disObj: { termsLang: 'fr' } })).toBe('fr')
})

test.each([
  ['fr-CA', 'fr'],
  ['de', 'en'],
])('the first page of a browser in %s is in %s', (browser, lang) => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(browser)
  expect(startLanguage()).toBe(lang)
  vi.restoreAllMocks()
})

test('when the server refuses a language, the page switches back', async () => {
  await signInAs('member')
  await loadSettings()
  const shown: string[] = []
  // `push` returns the new length, so the callback is true for this path and also notes the text
  // shown while the save is being sent.
  disconnect(path => path === '/updateSettings' && !!shown.push(langDoc.sideMenu.home))
  await setLang('fr')
  shown.push(langDoc.sideMenu.home)
  expect(shown).toEqual(['Accueil', 'Home'])
  expect(user.settings.disObj?.lang).toBe('en')
})

test('a delegate’s language never reaches the owner’s record', async () => {
  await signInAs('delegate')
  await loadSettings()
  user.oid = 'u-owner'
  await loadSettings()
  localStorage.setItem('language', 'fr')
  await setInitLang()
  expect(currentLang()).toBe('fr')
  // Switching to English first is needed: `setLang` returns early when the language asked for is
  // already wanted.
  await setLang('en')
  await setLang('fr')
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
    disObj: {
      langOverrides: {
        EN: { sideMenu: { home: 'Start', help: null as never, extra: 'x' }, enabled: { a: 'b' }, intro: null as never },
      },
    },
  }
  await setInitLang()
  expect([langDoc.sideMenu.home, langDoc.sideMenu.help]).toEqual(['Start', 'Help'])
  expect(langDoc.sideMenu).not.toHaveProperty('extra')

  // `JSON.parse` makes `__proto__` an own key, which an object literal wouldn't, so
  // `withOverrides` really meets it. It skips the key because the table has no own one.
  const hostile = JSON.parse('{"__proto__": {"polluted": "yes"}, "list": ["b"]}')
  expect(withOverrides({ list: ['a'] }, hostile)).toEqual({ list: ['b'] })
  expect({}).not.toHaveProperty('polluted')
})
