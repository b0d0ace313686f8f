import { afterEach, expect, test, vi } from 'vitest'
import { getArticles } from '@/articles/content/Articles'
import { deployment } from '@/platform/deployment'
import { device } from '@/platform/device'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { loadSettings, user } from '@/session/UserData'
import { signInAs } from '@server/testing'
import { SMSShare } from './SMSShare'

afterEach(() => {
  Object.assign(deployment, { app: false, mobile: false })
  delete device.smsComposer
  vi.restoreAllMocks()
})

async function share(by: 'phone' | 'app') {
  await signInAs('member')
  await fetch(`/sample/texting?by=${by}`)
  await setInitLang()
  await allTexts()
  await loadSettings()
  root.enterprise = true
  const { articles } = (await getArticles('All'))!
  const card = articles.find(({ Link, readOnly }) => Link && !readOnly)!
  const shared = SMSShare({ ...card, comment: 'Q&A #1' }, 0, { list: 'feed' })
  return { shared, text: new RegExp(`^Q&A #1\n\n${card.Title}\n${user.settings.sURLDomain}\\w+$`) }
}

/** The decoded address that was opened. */
const opened = (windows: { mock: { calls: unknown[][] } }) => decodeURIComponent(String(windows.mock.calls[0]![0]))

test('on a phone, a share by text message opens the app in which the user texts', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  Object.assign(deployment, { mobile: true })
  const link = await share('phone')
  expect(await link.shared).toBe(true)
  const [start, words] = opened(open).split('body=')
  expect([start, words]).toEqual(['sms:?&', expect.stringMatching(link.text)])

  device.smsComposer = { open: vi.fn() }
  const composer = await share('phone')
  await composer.shared
  expect(device.smsComposer.open).toHaveBeenCalledWith(expect.stringMatching(composer.text))

  Object.assign(deployment, { app: true })
  open.mockClear()
  root.cellTrustAppInstalled = true
  const other = await share('app')
  await other.shared
  expect(opened(open).split('?text=')).toEqual(['celltrust://compose', expect.stringMatching(other.text)])
})

test('nothing is shared when the user can’t get into the other app', async () => {
  const { shared } = await share('app')
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  popups[0]!.close()
  expect(await shared).toBe(false)
})
