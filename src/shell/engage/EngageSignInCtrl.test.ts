/*
 * Runs `loadApp` with different contacts, users and links, and checks which notice appears and
 * which address is opened in a new tab. `window.open` is replaced by a spy, so its return value
 * decides whether the tab counts as opened or blocked. The contact and the link are set on
 * `deployment` and `root` before each run, since `loadApp` reads them there.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { deployment } from '@/platform/deployment'
import type { PluginContact } from '@/prospects/contacts/records'
import { langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import type { SampleName } from '@server/sample/person'
import { signInAs } from '@server/testing'
import { EngageSignInCtrl } from './EngageSignInCtrl'

const open = vi.spyOn(window, 'open')
beforeEach(async () => {
  // The expected titles are read from `langDoc`, so the texts have to be there first.
  await setInitLang()
  open.mockClear().mockReturnValue(window)
  // While this is true, `findUser` returns early and wouldn't load the record of the next user.
  root.userSignedIn = false
})

const readable: PluginContact = { data: { cguid: 'c-1', en: { professional: [], personal: [] } } }
/**
 * An id alone doesn't make a contact readable: `data` needs a second key, and no `errorMsg`.
 */
const unreadable: PluginContact = { data: { cguid: 'c-1' } }
const failed: PluginContact = { data: { ...readable.data, errorMsg: 'Sorry' } }
const page = 'https://harborpost.example/1'

type Notice = 'iframeRedirectModal' | 'noPluginModal' | 'hardToReadModal' | 'noComposeAccessModal' | 'loginModal'

// The last column is the route behind the origin: '' opens the origin itself, while leaving it out
// means that no tab may open. Some rows meet several conditions and so fix the order of the
// checks, such as `showLogin` before the right to compose.
test.each<[string, SampleName | '', PluginContact, string | null, Notice, string?]>([
  ['a contact', 'member', readable, null, 'iframeRedirectModal', '/#!/main/plugin'],
  ['a link, even from an unreadable page', 'member', unreadable, page, 'iframeRedirectModal', '/#!/main/pluginCompose'],
  ['an unreadable page', 'member', unreadable, null, 'hardToReadModal'],
  ['a failure', 'member', failed, null, 'hardToReadModal'],
  ['nothing, as there is none', 'member', {}, null, 'noPluginModal'],
  ['a user who may not compose', 'smsonly', readable, page, 'noComposeAccessModal'],
  ['a visitor who has to sign in', 'smsonly', { ...readable, showLogin: true }, page, 'loginModal', ''],
  ['a user whose session the frame can’t see', '', readable, null, 'iframeRedirectModal', '/#!/main/plugin'],
])('the plug-in brings %s', async (_, who, contact, urlIntent, notice, route) => {
  if (who) await signInAs(who)
  deployment.contact = { ...contact }
  root.urlIntent = urlIntent
  await EngageSignInCtrl().loadApp()
  const texts = langDoc[notice]
  expect(popups.map(({ title }) => title)).toEqual(['title' in texts ? texts.title : texts.msg1])
  expect(open.mock.calls.map(([address]) => address)).toEqual(
    route === undefined ? [] : [window.location.origin + route],
  )
})

test('when the browser blocks the new tab, a link opens it', async () => {
  // A browser that blocks the tab answers null, and `loadApp` then passes the address on to the
  // notice.
  open.mockReturnValue(null)
  await signInAs('member')
  deployment.contact = { ...readable }
  root.urlIntent = null
  await EngageSignInCtrl().loadApp()
  const link = document.createElement('div')
  link.innerHTML = (popups[0]!.body as { html: string }).html
  expect(link.querySelector('a')?.href).toBe(`${window.location.origin}/#!/main/plugin`)
  expect(popups[0]!.title).toBe(langDoc.iframeRedirectModal.msg1)
})
