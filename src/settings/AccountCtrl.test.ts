/*
 * Opens the communication preferences as a sample user, flips switches and compares three things:
 * what the switch shows, what the page's record holds and what the server returns on a fresh load.
 * Refusals are simulated by cutting the connection for the save path. The number of save requests
 * shows which attempt was refused.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { loadSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { AccountCtrl } from './AccountCtrl'

beforeEach(async () => {
  await setInitLang()
  await allTexts()
})

async function open(name: SampleName) {
  await signInAs(name)
  await loadSettings()
  return AccountCtrl()
}

const saves = () => requests.filter(request => request === 'POST /updateSettings').length

test('a preference changes at once and is saved', async () => {
  const { readNotify } = (await open('member')).preferences
  readNotify.value = false
  // Checked without waiting: the switch has to show the new value before the save is through.
  expect(readNotify.value).toBe(false)
  await vi.waitFor(() => expect(user.settings.notifications?.readNotify).toBe(false))
  await vi.waitFor(async () => expect((await loadSettings())?.notifications?.readNotify).toBe(false))
  expect(saves()).toBe(1)
})

test('refused changes go back, however fast they were made, and the next save leaves them out', async () => {
  const { readNotify, queueNotify } = (await open('member')).preferences
  disconnect(path => path === '/updateSettings')
  readNotify.value = false
  readNotify.value = true
  // Three quick flips end on false, the opposite of the stored true, so going back is visible.
  // Each flip sends its own save, which makes three.
  readNotify.value = false
  expect(readNotify.value).toBe(false)
  await vi.waitFor(() => expect(readNotify.value).toBe(true))
  expect(saves()).toBe(3)

  // The condition is checked per request, so just the fourth save, the one for readNotify, is
  // refused. The fifth, for queueNotify, goes through.
  disconnect(path => path === '/updateSettings' && saves() === 4)
  readNotify.value = false
  queueNotify.value = false
  await vi.waitFor(() => expect([saves(), readNotify.value]).toEqual([5, true]))
  reconnect()
  // Loaded afresh from the server: the refused readNotify must not travel along with the save of
  // queueNotify.
  await vi.waitFor(async () =>
    expect((await loadSettings())?.notifications).toMatchObject({ readNotify: true, queueNotify: false }),
  )
})

test.each<[SampleName, string]>([
  ['member', 'readNotify queueNotify reportNotify achievementsNotify / readPushNotify queuePushNotify'],
  ['owner', 'readNotify queueNotify reportNotify achievementsNotify recommendNotify / readPushNotify queuePushNotify'],
])('%s is offered %s', async (name, offered) => {
  const { groups } = await open(name)
  // Joins the keys of a group with spaces and the groups with a slash, so the order of the rows is
  // tested as well.
  expect(groups.value.map(({ rows }) => rows.map(([key]) => key).join(' ')).join(' / ')).toBe(offered)
})
