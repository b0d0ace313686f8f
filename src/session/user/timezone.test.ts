/*
 * Runs the time zone set-up against the test server and checks the requests sent, the zone that
 * ends up in the settings and whether a popup opens. The tests share the signed-in user, the
 * request list and the browser's storage, so most of them start from a helper that brings these to
 * a known state. Faults are set per path, either as an answer that gets lost or as a connection
 * that fails.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { disconnect, loseAnswers, requests, signInAs } from '@server/testing'
import { setInitLang } from '../LangService'
import { popups } from '../popups'
import { root } from '../root'
import { loadSettings } from './record'
import { updateSettings } from './save'
import { user } from './state'
import { ensureTimezoneInitialized, removeTimezone, updateTimezone } from './timezone'

const zoneHere = Intl.DateTimeFormat().resolvedOptions().timeZone

beforeEach(setInitLang)

/** Signs in as a user who has no time zone yet. */
async function signInWithoutZone(allowed = false) {
  await signInAs('member')
  await loadSettings()
  await removeTimezone()
  // Removing the zone also stored this user's id as the one who switched it off. With that entry
  // left in place, the set-up would answer null at once.
  localStorage.clear()
  await updateSettings('allowTimezone', record => (record.allowTimezone = allowed))
  await loadSettings()
  // Emptied last, so that a test sees the requests of its own set-up and not those made here.
  requests.length = 0
}

test('the time zone is set up once, and not again after the user has switched it off', async () => {
  await signInAs('member')
  await loadSettings()
  // Edits the record in the page without a request, so the server keeps what it has.
  const forget = () => {
    user.settings.allowTimezone = false
    user.settings.profile!.timezone = null
  }
  forget()

  const [first, second] = await Promise.all([ensureTimezoneInitialized(), ensureTimezoneInitialized()])
  expect(first).toBe(zoneHere)
  expect(second).toBe(first)
  // Both calls began before the first had finished and shared one run, hence a single request.
  expect(requests.filter(request => request === 'POST /updateTimezone')).toHaveLength(1)

  await removeTimezone()
  forget()
  // The record looks as it did at the first set-up, but the stored id now stops it.
  expect(await ensureTimezoneInitialized()).toBeNull()

  // The server's answer goes into the profile, not the numbers sent: 240 and 300 come back as -300
  // and -240. Success also deletes the stored id, so the set-up below can run again.
  expect(await updateTimezone(null, 240, 300)).toBe(true)
  expect(user.settings.profile).toMatchObject({ timezoneOffset: -300, timezoneDSTOffset: -240 })
  forget()
  // The server has found a zone with these offsets.
  expect(await ensureTimezoneInitialized()).toBe('America/Detroit')
})

test('a start that was interrupted after allowing the time zone is made up for', async () => {
  await signInWithoutZone(true)
  expect(await ensureTimezoneInitialized()).toBe(zoneHere)
  // With permission already in the record, no request to /updateSettings is needed.
  expect(requests).toEqual(['POST /updateTimezone'])
})

test('a zone that the user chooses during the set-up stays', async () => {
  await signInWithoutZone()
  // Deliberately not awaited: the choice below has to arrive while the set-up is still running.
  // The set-up waits for pending saves, then finds a zone and leaves it alone.
  const settingUp = ensureTimezoneInitialized()
  await updateTimezone('Europe/Zurich')
  expect([await settingUp, (await loadSettings())?.profile?.timezone]).toEqual(['Europe/Zurich', 'Europe/Zurich'])
})

test.each(['/updateSettings', '/updateTimezone'])('a lost answer to %s is no failure', async path => {
  await signInWithoutZone()
  loseAnswers(lost => lost === path)
  expect([await ensureTimezoneInitialized(), popups.length]).toEqual([zoneHere, 0])
})

test('a lost request is explained as such', async () => {
  await signInWithoutZone()
  disconnect(path => path === '/updateTimezone')
  expect([await ensureTimezoneInitialized(), popups.length]).toEqual([null, 0])
  // When no answer comes, updateTimezone leaves root.errorObj as it is, so this message isn't
  // replaced by the general error.
  expect(root.errorObj).toMatchObject({ message: 'noConnection' })
})

test('the user hears that the browser names no time zone', async () => {
  await signInWithoutZone()
  vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue({} as Intl.ResolvedDateTimeFormatOptions)
  expect([await ensureTimezoneInitialized(), popups.length]).toEqual([null, 1])
  vi.restoreAllMocks()
})
