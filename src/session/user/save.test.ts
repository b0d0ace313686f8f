/*
 * Puts the save queue under strain: requests and answers get lost, answers are replaced, and other
 * pages save in between. A change is shown at once, waits among the pending ones and runs again on
 * the newest record in its turn. So the tests compare the answer of the call with what
 * `user.settings` shows and, in several cases, with what a fresh `loadSettings` finds on the
 * server. The record is module state that outlives a test, hence the load before each one. The
 * last test covers `workingCopy`, on which rerunning a change relies.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { disconnect, loseAnswers, replaceAnswer, requests, signInAs } from '@server/testing'
import { removeSocial } from '../AppSettings'
import { root } from '../root'
import type { SaveReason, UserSettings } from '../types/UserSettings'
import { workingCopy } from '../workingCopy'
import { loadSettings } from './record'
import { updateSettings, type Change } from './save'
import * as signedIn from './signedIn'
import { user } from './state'
import { updateTimezone } from './timezone'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
})

const limit = (domain: string) =>
  updateSettings('blocklist__applylimit', record => (record.blocklist ??= []).push({ domain, limit: 1 }))
/**
 * Gives undefined when the record has no list, but "" when the list is empty.
 */
const sites = () => user.settings.blocklist?.map(({ domain }) => domain).join()

test('an empty answer counts as saved', async () => {
  // Without a record in the answer, `save` shows what it sent and doesn't raise `answered`, so the
  // next change loads the record first.
  replaceAnswer('/updateSettings', '')
  expect([await limit('a'), sites()]).toEqual([true, 'a'])
})

test.each(['', '[]', '{"socialNetworks":null}'])(
  'a removed network is gone after the answer “%s”, and the rest of the record stays',
  async answer => {
    replaceAnswer('/removeSocial', answer)
    expect(await removeSocial({ type: 'Facebook' })).toEqual({})
    const { profile, socialNetworks } = user.settings
    // The removed network keeps its entry, with `valid` null. The name and LinkedIn would be
    // missing if the answer had replaced the record.
    expect([profile?.firstName, socialNetworks?.Facebook?.valid, socialNetworks?.LinkedIn?.valid]).toEqual([
      'Maya',
      null,
      true,
    ])
  },
)

/** Loses one of the next saves, by its number. */
function lose(which: number) {
  let saves = 0
  // Only saves are counted, as `&&` stops at other paths; the loads between them must get through.
  // With `which` 2, the second save fails and the third passes.
  disconnect(path => path === '/updateSettings' && ++saves === which)
}

test.each([
  [1, 'b,c'],
  [2, 'a,c'],
  [3, 'a,b'],
])('when number %i of three quick changes is lost, only that one is undone', async (lost, left) => {
  lose(lost)
  const saving = ['a', 'b', 'c'].map(limit)
  expect(sites()).toBe('a,b,c')
  expect(await Promise.all(saving)).toEqual([1, 2, 3].map(number => number !== lost))
  expect(sites()).toBe(left)
  await loadSettings()
  expect(sites()).toBe(left)
})

test('a change that needs a lost one is undone with it; later ones stay', async () => {
  lose(1)
  // Without the lost feed, `find` gives undefined and the assignment throws. `show` then drops
  // this change from the pending ones, and its `save` answers false without sending anything.
  const rename = () => updateSettings('addRSS', ({ RSS }) => (RSS!.find(({ link }) => link === 'x')!.title = 'Mine'))
  const adding = updateSettings('addRSS', record => (record.RSS = [{ title: 'X', link: 'x' }]))
  expect(await Promise.all([adding, rename(), limit('a')])).toEqual([false, false, true])
})

test('a pending change stays when the record is loaded again or changed by the server', async () => {
  const first = limit('a')
  const loading = loadSettings()
  const zone = updateTimezone('Europe/Zurich')
  const second = updateSettings('emailUpdate', ({ profile }) => (profile!.email = 'maya@private.example'))
  await loading
  // The load has replaced the whole record, but the email change is still waiting behind it. It's
  // visible only because `show` runs the pending changes again on the loaded record.
  expect([sites(), user.settings.profile?.email]).toEqual(['a', 'maya@private.example'])
  expect(await Promise.all([first, zone, second])).toEqual([true, true, true])
  const expected = { email: 'maya@private.example', timezone: 'Europe/Zurich' }
  expect(user.settings.profile).toMatchObject(expected)
  expect((await loadSettings())?.profile).toMatchObject(expected)
})

/** Another page saves a change to the record that it loads now. */
async function otherPage() {
  // Plain `fetch` goes past this page's queue and state, so the page learns of the other save only
  // when it loads the record again.
  const record = (await (await fetch('/getSettings')).json()) as UserSettings
  return async (t: SaveReason, change: Change) => {
    change(record)
    await fetch('/updateSettings', { method: 'POST', body: JSON.stringify({ settings: record, t }) })
  }
}

test.each<[string, SaveReason, Change, Change]>([
  [
    'notifications',
    'notificationUpdates',
    record => (record.notifications!.readNotify = false),
    record => (record.notifications!.queueNotify = false),
  ],
  ['first steps', 'msgUpdate', record => (record.msg!.wt = 4), record => (record.msg!.sDR = false)],
  [
    'feeds',
    'addRSS',
    record => (record.RSS = []),
    record => (record.RSS = [...record.RSS!, { title: 'Mine', link: 'mine' }]),
  ],
])('two open pages keep each other’s %s', async (_, reason, theirs, ours) => {
  const saveThere = await otherPage()
  const expected = (await (await fetch('/getSettings')).json()) as UserSettings
  theirs(expected)
  ours(expected)

  await saveThere(reason, theirs)
  // This page still shows the old record, so `save` has to load first and run `ours` on the
  // result. For the feeds, `theirs` empties the list and `ours` adds one, which leaves just
  // "Mine"; sending the list shown here would bring the old feeds back.
  expect(await updateSettings(reason, ours)).toBe(true)
  const { notifications, msg, RSS } = expected
  expect(user.settings).toMatchObject({ notifications, msg, RSS })
  expect(await loadSettings()).toMatchObject({ notifications, msg, RSS })
})

test('what another page has removed doesn’t come back with the next change', async () => {
  const saveThere = await otherPage()
  await saveThere('deleteRSS', record => delete record.RSS)
  expect(await limit('a')).toBe(true)
  // `differences` looks at the keys of both records, so a member that the server no longer has is
  // set to undefined here.
  expect([user.settings.RSS, (await loadSettings())?.RSS, sites()]).toEqual([undefined, undefined, 'a'])
})

test('nothing is written over another user’s record', async () => {
  replaceAnswer('/getSettings', JSON.stringify({ uuid: 'u-french', valid: true }))
  // `loadAgain` finds another `uuid` and calls this instead of returning a record, so `save` has
  // nothing to send and undoes the change.
  const leave = vi.spyOn(signedIn, 'startAgain').mockReturnValue()
  expect([await limit('a'), sites()]).toEqual([false, ''])
  expect(leave).toHaveBeenCalled()
  expect(requests).not.toContain('POST /updateSettings')
})

test('a change whose answer got lost counts as saved when the server has it', async () => {
  root.errorObj = null
  // The server carries out the save, but the page doesn't hear of it. `postChange` then loads the
  // record, and `hasChange` finds the new site in it.
  loseAnswers(path => path === '/updateSettings')
  expect([await limit('a'), sites(), root.errorObj]).toEqual([true, 'a', null])
})

test('changes to a working copy leave its record alone', () => {
  const file = new File(['x'], 'x.pdf')
  const share = reactive({
    comment: 'Hello',
    networks: { LinkedIn: { on: true } },
    files: [file],
    time: 1 as number | undefined,
  })
  const copy = workingCopy(share)
  copy.networks.LinkedIn.on = false
  delete copy.time
  // A file has to be passed on as the same object, while plain objects such as `networks` are
  // copied in depth.
  expect(copy.files[0]).toBe(file)
  expect(share).toEqual({ comment: 'Hello', networks: { LinkedIn: { on: true } }, files: [file], time: 1 })
})
