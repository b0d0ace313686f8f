import { expect, test } from 'vitest'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { get } from '../http'
import type { UserSettings } from '../types/UserSettings'
import { loadAccountOwnersSettings } from './acting'
import { loadSettings, reloadSettings, updateSettings, updateSettingsPartial } from './record'
import { user } from './state'
import { ensureTimezoneInitialized, removeTimezone, updateTimezone } from './timezone'

test('a change of the record is there after the next load, and what the server decides stays its own', async () => {
  await signInAs('member')
  await loadSettings()
  user.settings.RSS = [{ title: 'Daily', link: 'https://daily.example' }]
  user.settings.entTools!.compliance = false
  expect(await updateSettings(user.settings, 'addRSS')).toMatchObject({ RSS: [{ title: 'Daily' }] })
  await updateSettingsPartial({ disObj: { lW: true } }, 'ConfirmExtWin')

  const record = await loadSettings()
  expect(record).toMatchObject({ valid: true, RSS: [{ title: 'Daily' }], entTools: { compliance: true } })
  expect(record?.disObj).toMatchObject({ lW: true, lang: 'en' })
})

test('acting for an owner and back: records, rights, and no save under the wrong name', async () => {
  await signInAs('delegate')
  await loadSettings()
  const own = user.settings

  expect(loadAccountOwnersSettings('u-owner')).toBe(true)
  expect(await updateSettings(own, 'addRSS')).toBeUndefined()
  expect(requests).not.toContain('POST /updateSettings')

  await loadSettings()
  expect(user.settings.uuid).toBe('u-owner')
  expect(loadAccountOwnersSettings('u-owner')).toBe(false)
  expect(await updateSettings(own, 'addRSS')).toBeUndefined()

  expect(loadAccountOwnersSettings(null)).toBe(true)
  expect(user.settings.uuid).toBe('u-delegate')
})

test('an owner who has not approved the delegate yet stays closed', async () => {
  await signInAs('delegate')
  loadAccountOwnersSettings('u-french')
  expect(await loadSettings()).toMatchObject({ valid: false, error: 'accOwnErr' })
})

test('a session that has ended meanwhile leaves the record on screen alone', async () => {
  await signInAs('member')
  await loadSettings()
  await get('/logout')
  expect(await reloadSettings()).toBe(false)
  expect(user.settings.uuid).toBe('u-member')

  disconnect()
  expect(await reloadSettings()).toBeUndefined()
  reconnect()
})

test('the time zone is set up once, and after somebody switched it off only when they want it again', async () => {
  await signInAs('member')
  await loadSettings()
  const profile = user.settings.profile!
  const noZone: Partial<UserSettings> = { allowTimezone: false }
  Object.assign(user.settings, noZone)
  profile.timezone = null

  const [first, second] = await Promise.all([ensureTimezoneInitialized(), ensureTimezoneInitialized()])
  expect(first).toBe(Intl.DateTimeFormat().resolvedOptions().timeZone)
  expect(second).toBe(first)
  expect(requests.filter(request => request === 'POST /updateTimezone')).toHaveLength(1)

  await removeTimezone()
  Object.assign(user.settings, noZone)
  profile.timezone = null
  expect(await ensureTimezoneInitialized()).toBeNull()

  expect(await updateTimezone(null, 240, 300)).toMatchObject({ offset: -300, DSTOffset: -240 })
  expect(await ensureTimezoneInitialized()).toBe(first)
})
