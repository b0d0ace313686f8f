/*
 * Runs the loading and saving functions against the test server and checks both what they answer
 * and what `user.settings` shows afterwards. `user` and `root` outlive a single test, so signing
 * in comes first. For a delegate, `loadAccountOwnersSettings` picks the account and the next
 * `loadSettings` fetches its record.
 */
import { expect, test } from 'vitest'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { get } from '../http'
import { root } from '../root'
import { loadAccountOwnersSettings } from './acting'
import { loadSettings, reloadSettings } from './record'
import { updateSettings, updateSettingsPartial } from './save'
import { user } from './state'

test('a change is still there after the next load, except for what only the server decides', async () => {
  await signInAs('member')
  await loadSettings()
  const daily = { title: 'Daily', link: 'https://daily.example' }
  const kept = await updateSettings('addRSS', record => {
    record.RSS = [daily]
    // This goes out with the whole record, but the server keeps its own value, so the next load
    // brings true again.
    record.entTools!.compliance = false
  })
  expect(kept).toBe(true)
  // The change merges `disObj` into the present one, so `lang`, which isn't sent, has to survive.
  await updateSettingsPartial({ disObj: { lW: true } }, 'ConfirmExtWin')

  const record = await loadSettings()
  expect(record).toMatchObject({ valid: true, RSS: [{ title: 'Daily' }], entTools: { compliance: true } })
  expect(record?.disObj).toMatchObject({ lW: true, lang: 'en' })
})

test('acting for an owner and back', async () => {
  await signInAs('delegate')
  await loadSettings()
  expect(loadAccountOwnersSettings('u-owner')).toBe(true)
  await loadSettings()
  expect(user.settings.uuid).toBe('u-owner')
  expect(loadAccountOwnersSettings('u-owner')).toBe(false)

  // Null leads back to the user's own account, whose record must be there at once, without another
  // load.
  expect(loadAccountOwnersSettings(null)).toBe(true)
  expect(user.settings.uuid).toBe('u-delegate')
})

test('the account of an owner who hasn’t approved the delegate stays closed', async () => {
  await signInAs('delegate')
  loadAccountOwnersSettings('u-french')
  expect(await loadSettings()).toMatchObject({ valid: false, error: 'accOwnErr' })
})

test('when the session has ended, the record stays', async () => {
  await signInAs('member')
  await loadSettings()
  await get('/logout')
  expect(await reloadSettings()).toBeUndefined()
  // `loadAgain` hands the closed answer to `tellClosed`, which fills `root.errorObj` and leaves
  // `user.settings` alone.
  expect([user.settings.uuid, root.errorObj]).toMatchObject(['u-member', { error: 'linkedin-init' }])

  disconnect()
  expect(await reloadSettings()).toBeUndefined()
  reconnect()
})
