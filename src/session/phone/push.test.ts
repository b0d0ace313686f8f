/*
 * Plays sign-ins on a phone against the sample server, with a push service that gives the id
 * `token-1`. The helper `signIn` loads the settings and marks the user as signed in before it
 * starts the work under test. That work isn't awaited, so the tests poll for its effects in the
 * server's registrations, the request log, local storage and the popups.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { device } from '@/platform/device'
import { local } from '@/platform/storage'
import { replaceAnswer, signInAs, requests } from '@server/testing'
import { setInitLang } from '../LangService'
import { popups } from '../popups'
import { root } from '../root'
import { loadSettings } from '../UserData'
import { receiveNotification, registerPushandCheckVersion, storeDeviceToken } from './push'

type Registration = { id: string; uuid: string }
const registrations = async () => (await (await fetch('/sample/devices')).json()) as Registration[]
const sent = () => requests.filter(request => request === 'POST /setDeviceID').length

async function signIn(as: 'member' | 'owner') {
  await signInAs(as)
  await loadSettings()
  root.userSignedIn = true
  registerPushandCheckVersion()
}

beforeEach(async () => {
  device.push = { isAllowed: async () => true, register: async () => 'token-1' }
  root.userSignedIn = false
  await setInitLang()
})

test('registers the phone once for each user, and again after an update', async () => {
  local.set('installedAppVer', '1.0.0')
  await signIn('member')
  await vi.waitFor(async () => expect(await registrations()).toHaveLength(1))
  const [first] = await registrations()

  await signIn('member')
  // Nothing signals that a request was not sent, so the test gives it 50 ms to appear.
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(sent()).toBe(1)

  await signIn('owner')
  await vi.waitFor(() => expect(sent()).toBe(2))
  await vi.waitFor(async () => expect((await registrations())[0]?.uuid).not.toBe(first!.uuid))

  // Id and user are unchanged here: only 1.0.1 against the remembered 1.0.0 causes the third
  // request.
  local.set('installedAppVer', '1.0.1')
  await signIn('owner')
  await vi.waitFor(() => expect(sent()).toBe(3))
})

test('an id counts as registered only when the server has accepted it, and not after a failure of the push service', async () => {
  await signIn('member')
  await vi.waitFor(() => expect(local.get('deviceId')).toBe('token-1'))
  // The mere presence of `valid` marks a refusal, whatever its value, so `token-1` stays stored.
  // The empty object below counts as accepted, and the null id then removes the stored one.
  replaceAnswer('/setDeviceID', '{"valid":true}')
  await storeDeviceToken('token-2')
  expect(local.get('deviceId')).toBe('token-1')
  replaceAnswer('/setDeviceID', '{}')
  await storeDeviceToken(null)
  expect(local.get('deviceId')).toBeNull()
})

test('without a signed-in user, the last message waits', async () => {
  // Both messages are written under the same key, so the second replaces the first.
  receiveNotification({ title: 'First', message: 'one', additionalData: {} })
  receiveNotification({ title: 'Second', message: 'two', additionalData: {} })
  expect(popups).toHaveLength(0)
  await signIn('member')
  await vi.waitFor(() => expect(popups.map(popup => popup.title)).toEqual(['Second']))
  expect(local.get('notification')).toBeNull()
})

test('shows the server’s message for the phone app once', async () => {
  await signInAs('member')
  await fetch('/sample/tell?type=modal&to=phone')
  await signIn('member')
  await vi.waitFor(() => expect(popups.map(popup => popup.title)).toEqual(['Planned maintenance']))
  // The second sign-in asks the server again, yet must add no popup.
  await signIn('member')
  await new Promise(resolve => setTimeout(resolve, 50))
  expect(popups).toHaveLength(1)
})
