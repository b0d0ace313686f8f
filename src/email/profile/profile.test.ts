/*
 * Runs the profile controller against a test server and mostly checks a save by reading the
 * profile back. `beforeEach` signs in and loads the texts and settings before a controller is
 * created, because the controller reads its settings right at the start. Calling `openProfile`
 * again stands for another tab or a reload, since each call makes a new controller.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { routerWith } from '@/session/testing'
import { loadSettings } from '@/session/UserData'
import { toasts } from '@/ui/messages/toasts'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { getProfile } from '../ECommunicationData'
import { ECommunicationProfileCtrl } from './ProfileCtrl'
import { phoneOf } from './senderLines'

beforeEach(async () => {
  routerWith('start', 'main.eCommunication.dashboard')
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
})

/**
 * A controller starts with an empty profile, so a test that edits it has to wait for the load.
 */
async function openProfile() {
  const VM = ECommunicationProfileCtrl()
  await vi.waitFor(() => expect(VM.saved.phase.value).toBe('ready'))
  return VM
}

test('a signature links to one account on each network, and to a website only if its address is right', async () => {
  const VM = await openProfile()
  const [first, second] = VM.accounts.value!.filter(({ network }) => network === 'linkedin')
  VM.toggleAccount(first!)
  VM.toggleAccount(second!)
  VM.profile.value.web = 'nowhere'
  // The watcher in the controller runs after the change, not during it.
  await vi.waitFor(() => expect(VM.profile.value.webShow).toBe(false))
  await VM.saveSettings()
  expect(toasts.at(-1)?.message).toContain(langDoc.eCommunication.profile.website.notShown)

  const { profile } = (await getProfile())!
  expect(profile).toMatchObject({
    linkedinShow: true,
    linkedinHandle: second!.handle,
    twitterShow: false,
    webShow: false,
  })
  expect((await openProfile()).isOn(second!)).toBe(true)
})

test('a profile that hasn’t loaded whole can’t be saved', async () => {
  disconnect(path => path.endsWith('/hotspots/load'))
  const VM = ECommunicationProfileCtrl()
  await vi.waitFor(() => expect(VM.saved.phase.value).toBe('failed'))

  reconnect()
  await VM.saved.again()
  const [linkedin] = VM.accounts.value!
  VM.toggleAccount(linkedin!)
  await VM.saveSettings()

  const again = await openProfile()
  // Without accounts the save must keep the stored links and not clear them.
  again.sender.value.socialProfile = undefined
  await again.saveSettings()
  expect((await getProfile())!.profile).toMatchObject({ linkedinShow: true, linkedinLink: linkedin!.link })
})

test('changes stay on the page when the server refuses them', async () => {
  const VM = await openProfile()
  VM.profile.value.web = 'northlight.example/test:refused'
  // Not awaited: on a refusal `saveSettings` returns what the alert returns, so the test looks for
  // the popup instead.
  void VM.saveSettings()
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect([VM.isUnsaved(), VM.profile.value.web]).toEqual([true, 'northlight.example/test:refused'])
})

test('a saved profile keeps what another tab has changed', async () => {
  // Both load before either saves, so `VM` later saves from an outdated profile.
  const [VM, otherTab] = [await openProfile(), await openProfile()]
  otherTab.profile.value.web = 'harbour.example'
  otherTab.toggleAccount(otherTab.accounts.value!.find(({ network }) => network === 'facebook')!)
  await otherTab.saveSettings()
  // Only this differs from what `VM` has loaded. It has no Facebook account chosen before or
  // after, which is no change, so the other tab's choice stays.
  VM.profile.value.headshotShow = !VM.profile.value.headshotShow
  await VM.saveSettings()
  expect((await getProfile())!.profile).toMatchObject({
    web: 'harbour.example',
    facebookShow: true,
    headshotShow: VM.profile.value.headshotShow,
  })
})

test('unsaved changes outlive a reload', async () => {
  const page = effectScope()
  // `openProfile` creates the controller before its first `await`, while the scope is still
  // active, so `page.stop()` reaches it.
  const VM = await page.run(openProfile)!
  VM.profile.value.addressShow = !VM.profile.value.addressShow
  page.stop()
  const again = await openProfile()
  expect([again.isUnsaved(), again.profile.value]).toEqual([true, VM.profile.value])
})

// In the first case phone 1 has a number but no label, and is passed over.
test.each([
  [{ phoneNumber1: '1', phoneLabel2: 'Office', phoneNumber2: '2' }, '2'],
  [{ phoneLabel1: 'Office', phoneNumber1: '1', phoneExtension1: '7' }, '1 x 7'],
  [{}, 'N/A'],
])('from the phones %o the signature takes %s', (profile, phone) => expect(phoneOf(profile)).toBe(phone))
