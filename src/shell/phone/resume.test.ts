/*
 * Checks what happens when the app returns after a short or a long absence. Every test begins
 * signed in on the settings screen with the absence just started by `pause`; `away` then moves the
 * clock, and `reloadFromAppResume` is called directly. The log of requests shows whether the
 * record was loaded again, and the route and popups show what the user sees.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { content } from '@/articles/content/lists/state'
import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { langDoc, setInitLang } from '@/session/LangService'
import { currentRoute, go } from '@/session/navigation'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { loadSettings, user } from '@/session/UserData'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { startEmptyRouter } from '../testing'
import { pause, reloadFromAppResume } from './resume'

const MINUTE = 60_000
let router: ReturnType<typeof startEmptyRouter>
const away = (minutes: number) => vi.setSystemTime(Date.now() + minutes * MINUTE)
const reloads = () => requests.filter(request => request === 'GET /getSettings').length

beforeEach(async () => {
  // Only the date is faked. Timers stay real, so `vi.waitFor` and the requests go on as usual.
  vi.useFakeTimers({ toFake: ['Date'] })
  router = startEmptyRouter()
  await setInitLang()
  await signInAs('member')
  await loadSettings()
  Object.assign(root, { userSignedIn: true, articleIntent: null, urlIntent: null })
  content.articleDate = Date.now()
  await go('main.settings')
  // Drops the requests of the preparation, so that `reloads` counts only those of the test.
  requests.length = 0
  pause()
})

afterEach(() => {
  vi.useRealTimers()
  // `device` is shared between the tests, and the folder set in the last one would otherwise stay.
  delete device.codeFolder
})

test('after a short absence nothing is loaded, and a new link opens', async () => {
  away(4)
  root.articleIntent = 'https://harborpost.example/1'
  await reloadFromAppResume()
  expect(currentRoute()).toBe('main.articles')
  expect(reloads()).toBe(0)

  // The link was used up by the first return, so a second one leaves the user on the settings
  // screen.
  await go('main.settings')
  await reloadFromAppResume()
  expect(currentRoute()).toBe('main.settings')
})

test('after a long absence the record is loaded once, and the server’s message appears', async () => {
  await fetch('/sample/tell?type=modal')
  away(6)
  await reloadFromAppResume()
  expect(currentRoute()).toBe('main.settings')
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  await vi.waitFor(() => expect(requests).toContain('POST /updateSettings'))
  expect(user.settings.serverMsg).toBeUndefined()

  requests.length = 0
  // There is no new `pause` here. The successful reload has ended the absence, so even 30 more
  // minutes count as none.
  away(30)
  await reloadFromAppResume()
  expect(reloads()).toBe(0)
})

// Offline by `navigator.onLine`, no request is made at all. After `disconnect` one is made but
// gets no answer, which keeps the absence open, so the next call loads again: two requests in all.
test('without a connection, loading waits', async () => {
  const onLine = vi.spyOn(window.navigator, 'onLine', 'get').mockReturnValue(false)
  away(6)
  await reloadFromAppResume()
  expect(reloads()).toBe(0)
  onLine.mockRestore()
  disconnect()
  await reloadFromAppResume()
  reconnect()
  await reloadFromAppResume()
  expect(reloads()).toBe(2)
})

test('old articles are loaded again in the feed; other screens stay', async () => {
  const visit = () => router.currentRoute.value.meta.visit!.id
  for (const [route, drawnAnew] of [
    ['main.settings', false],
    ['main.articles', true],
  ] as const) {
    await go(route)
    // With the 10 minutes away, the articles are 35 minutes old on return. Both screens lose the
    // articles' date, but only the feed gets a new visit.
    content.articleDate = Date.now() - 25 * MINUTE
    const before = visit()
    pause()
    away(10)
    await reloadFromAppResume()
    expect([currentRoute(), content.articleDate]).toEqual([route, null])
    await vi.waitFor(() => expect(visit() !== before).toBe(drawnAnew))
  }
  expect(reloads()).toBe(2)
})

test('starts again at signing in when the session has ended', async () => {
  // Ends the session on the server alone; the app still holds its record and learns of the end
  // from the reload.
  await fetch('/logout')
  const before = user.settings
  away(6)
  await reloadFromAppResume()
  expect(currentRoute()).toBe('signin')
  expect(user.settings).toBe(before)
})

test('when only the app store has an update, the app says so and stops', async () => {
  device.codeFolder = { moveIn: async () => undefined, install: async () => '', start: () => undefined }
  local.set('installedAppVer', '1.0.0')
  await fetch('/sample/update?as=store')
  away(6)
  await reloadFromAppResume()
  // An empty list of buttons leaves the user none to go on with. The update check comes before the
  // record, hence no reload.
  expect(popups).toMatchObject([{ body: langDoc.service.updateFromAppStoreMsg, buttons: [] }])
  expect(reloads()).toBe(0)
})
