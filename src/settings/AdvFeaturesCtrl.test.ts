import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { ensureTimezoneInitialized, loadSettings, user } from '@/session/UserData'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { AdvFeaturesCtrl } from './AdvFeaturesCtrl'
import { TimezoneCtrl } from './cards/TimezoneCtrl'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
  requests.length = 0
})
afterEach(() => vi.unstubAllEnvs())

const asked = () => vi.waitFor(() => expect(popups).toHaveLength(1)).then(() => popups[0]!)
const saves = () => requests.filter(request => request === 'POST /updateSettings').length

test('leaving the Leaders is asked about, and coming back is welcomed', async () => {
  const { isLeaderOptIn } = AdvFeaturesCtrl()
  expect(isLeaderOptIn.value).toBe(true)
  isLeaderOptIn.value = false
  ;(await asked()).close()
  await vi.waitFor(() => expect(isLeaderOptIn.value).toBe(true))
  expect(saves()).toBe(0)

  isLeaderOptIn.value = false
  ;(await asked()).close(true)
  await vi.waitFor(() => expect(user.settings.isLeaderOptIn).toBe(false))

  isLeaderOptIn.value = true
  expect(await asked()).toMatchObject({ title: "You've just opted into Leaders" })
  expect(user.settings.isLeaderOptIn).toBe(true)
})

test('the hints follow their switch once it is saved', async () => {
  const { allowOnBoardingTooltips } = AdvFeaturesCtrl()
  allowOnBoardingTooltips.value = true
  await vi.waitFor(() => expect(root.hotspotsShow).toBe(true))
  disconnect()
  allowOnBoardingTooltips.value = false
  await vi.waitFor(() => expect(allowOnBoardingTooltips.value).toBe(true))
  expect(root.hotspotsShow).toBe(true)
})

test('the time zone: by region, off, and on again as the device has it', async () => {
  vi.stubEnv('TZ', 'America/Toronto')
  await ensureTimezoneInitialized()
  requests.length = 0
  const VM = TimezoneCtrl()
  await vi.waitFor(() => expect(VM.timezoneName.value).toMatch(/^\(GMT -0[45]:00\) Toronto$/))
  const [current, first] = VM.timezoneChoices()
  expect(current).toMatchObject({ text: expect.stringContaining('Toronto'), checked: true, apart: true })
  expect(first).toMatchObject({ checked: false })

  VM.regionChoices()
    .find(({ text }) => text === 'Europe')!
    .act()
  expect([saves(), VM.timezoneName.value]).toEqual([0, 'Choose'])
  VM.timezoneChoices()
    .find(({ text }) => text.includes('Zurich'))!
    .act()
  await vi.waitFor(() => expect(user.settings.profile?.timezone).toBe('Europe/Zurich'))
  expect(VM.timezoneRegionName.value).toBe('Europe')

  disconnect()
  VM.allowTimezone.value = false
  await vi.waitFor(() => expect(VM.allowTimezone.value).toBe(true))
  expect(user.settings.profile?.timezone).toBe('Europe/Zurich')
  reconnect()

  VM.allowTimezone.value = false
  await vi.waitFor(() => expect(requests).toContain('POST /removeTimezone'))
  expect([VM.timezoneRegionName.value, VM.timezoneName.value]).toEqual(['', ''])

  VM.allowTimezone.value = true
  expect(await asked()).toMatchObject({ title: 'How it works' })
  await vi.waitFor(() => expect(user.settings.profile?.timezone).toBe('America/Toronto'))
})
