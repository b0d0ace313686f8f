/*
 * Exercises the advanced settings and the time zone card against the test server, with popups
 * answered by the tests themselves. Each test starts with the same member, freshly loaded settings
 * and an empty request list, because some of them count saves from zero. The checks look at what
 * happens around a save: questions before it, effects after it, and the return to the old value
 * when it is refused.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { allTexts, currentLang, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { ensureTimezoneInitialized } from '@/session/user/timezone'
import { allSaved } from '@/session/user/save'
import { loadSettings, user } from '@/session/UserData'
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
// Undoes the time zone that the last test stubs, so that it can't leak into another one.
afterEach(() => vi.unstubAllEnvs())

/**
 * Waits until exactly one popup is open. In these tests close() declines its question and
 * close(true) confirms it.
 */
const shownPopup = () => vi.waitFor(() => expect(popups).toHaveLength(1)).then(() => popups[0]!)
const saves = () => requests.filter(request => request === 'POST /updateSettings').length

test('leaving the Leaders asks first; coming back shows a welcome', async () => {
  const { isLeaderOptIn } = AdvFeaturesCtrl()
  expect(isLeaderOptIn.value).toBe(true)
  isLeaderOptIn.value = false
  ;(await shownPopup()).close()
  await vi.waitFor(() => expect(isLeaderOptIn.value).toBe(true))
  // Declining puts the switch back without a single save having been sent.
  expect(saves()).toBe(0)

  isLeaderOptIn.value = false
  ;(await shownPopup()).close(true)
  await vi.waitFor(() => expect(user.settings.isLeaderOptIn).toBe(false))

  isLeaderOptIn.value = true
  expect(await shownPopup()).toMatchObject({ title: "You've just opted into Leaders" })
  // By the time the welcome shows, the record already says true.
  expect(user.settings.isLeaderOptIn).toBe(true)
})

test('of two choices that follow each other at once, the last one counts', async () => {
  await fetch('/sample/line?seconds=0.05')
  const { allowOnBoardingTooltips, isLeaderOptIn, languageChoices } = AdvFeaturesCtrl()
  // Changed in the page only, so that the next line is a real change from off to on.
  user.settings.isLeaderOptIn = false
  isLeaderOptIn.value = true
  allowOnBoardingTooltips.value = true
  allowOnBoardingTooltips.value = false
  isLeaderOptIn.value = false
  ;(await shownPopup()).close(true)
  const [english, french] = languageChoices()
  french!.act()
  english!.act()
  // Waits for the fourth save to be sent and then for the pending ones to finish, so that the
  // outcome below is final.
  await vi.waitFor(() => expect(saves()).toBe(4))
  await allSaved()
  // The overtaken choices must leave no trace: no welcome for the opt-in that was taken back, and
  // no hints from the switch that was on for a moment.
  expect([currentLang(), popups, root.hotspotsShow]).toEqual(['en', [], false])
  expect(await loadSettings()).toMatchObject({
    isLeaderOptIn: false,
    allowOnBoardingTooltips: false,
    disObj: { lang: 'en' },
  })
})

test('the hints appear once their switch is saved', async () => {
  const { allowOnBoardingTooltips } = AdvFeaturesCtrl()
  allowOnBoardingTooltips.value = true
  await vi.waitFor(() => expect(root.hotspotsShow).toBe(true))
  disconnect()
  allowOnBoardingTooltips.value = false
  await vi.waitFor(() => expect(allowOnBoardingTooltips.value).toBe(true))
  // The hints follow the saved value, not the click. Switching off was refused here, so they stay.
  expect(root.hotspotsShow).toBe(true)
})

test('the time zone is chosen by region, removed, and taken from the device when switched on again', async () => {
  // Has to come before the set-up, which takes the zone that the device reports.
  vi.stubEnv('TZ', 'America/Toronto')
  await ensureTimezoneInitialized()
  requests.length = 0
  const VM = TimezoneCtrl()
  // Both offsets are accepted because Toronto is at -05:00 in winter and at -04:00 in summer.
  await vi.waitFor(() => expect(VM.timezoneName.value).toMatch(/^Toronto \(GMT -0[45]:00\)$/))
  // The zone in use heads the list, checked and set apart, and the other choices follow it.
  const [current, first] = VM.timezoneChoices()
  expect(current).toMatchObject({ text: expect.stringContaining('Toronto'), checked: true, apart: true })
  expect(first).toMatchObject({ checked: false })

  VM.regionChoices()
    .find(({ text }) => text === 'Europe')!
    .act()
  // Picking a region just changes which zones are listed. Nothing is saved and Toronto stays until
  // a zone is picked.
  expect([saves(), VM.timezoneName.value]).toEqual([0, expect.stringMatching(/^Toronto/)])
  VM.timezoneChoices()
    .find(({ text }) => text.includes('Zurich'))!
    .act()
  await vi.waitFor(() => expect(user.settings.profile?.timezone).toBe('Europe/Zurich'))
  expect(VM.timezoneRegionName.value).toBe('Europe')

  disconnect()
  VM.allowTimezone.value = false
  // The removal didn't reach the server, so the switch returns to on and Zurich is kept.
  await vi.waitFor(() => expect(VM.allowTimezone.value).toBe(true))
  expect(user.settings.profile?.timezone).toBe('Europe/Zurich')
  reconnect()

  VM.allowTimezone.value = false
  await vi.waitFor(() => expect(requests).toContain('POST /removeTimezone'))
  expect([VM.timezoneRegionName.value, VM.timezoneName.value]).toEqual(['', ''])

  VM.allowTimezone.value = true
  expect(await shownPopup()).toMatchObject({ title: 'How it works' })
  // Switching on again doesn't bring Zurich back; the zone comes from the stubbed device.
  await vi.waitFor(() => expect(user.settings.profile?.timezone).toBe('America/Toronto'))
})
