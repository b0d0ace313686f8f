/*
 * Checks what happens to X accounts when the first place changes hands. The plain key “Twitter”
 * means whichever account is first, and “Twitter|||id” a certain one, so planned posts and
 * subscriptions must be renamed at each change. The tests remove and reconnect accounts through
 * the server's calls and compare the stored targets after each step.
 */
import { expect, test } from 'vitest'
import type { Share, Targets } from '@/articles/types/Share'
import { get, post, upload } from '@/session/http'
import type { UserSettings } from '@/session/types/UserSettings'
import { signInAs } from '../../testing'

test('posts and subscriptions stay with their X account when another one gets its place', async () => {
  await signInAs('member')
  async function plan(socialNetworks: Targets) {
    const form = new FormData()
    const share = {
      auid: Object.keys(socialNetworks).join(),
      comment: 'Hello',
      socialNetworks,
      postTime: '2100-03-05T09:30:00Z',
    }
    form.append('article', JSON.stringify(share))
    return (await upload<Share>('/addShare', form))!.sURL
  }
  // One post for the first account, by the plain key, and one for the further account, by its id.
  const planned = [await plan({ Twitter: true }), await plan({ 'Twitter|||50226': true })]
  const settings = (await get<UserSettings>('/getSettings'))!
  settings.artStreams!['s-weekly']!.networks = { LinkedIn: true, Twitter: true }
  await post('/updateSettings', { settings, t: 'articleStream toggle' })

  async function targets() {
    const { shares } = (await get<{ shares: Share[] }>('/getShares'))!
    const { artStreams } = (await get<UserSettings>('/getSettings'))!
    const ofPosts = planned.map(id => shares.find(({ sURL }) => sURL === id)!.socialNetworks!)
    // The keys are joined in their stored order, so the expectations also need the renaming to
    // keep that order.
    return [...ofPosts, artStreams!['s-weekly']!.networks!].map(chosen => Object.keys(chosen).join())
  }
  const [first, second] = ['Twitter|||tw-maya-lindgren', 'Twitter|||50226']
  // Without an `accountId` the first account goes and 50226 moves up. The first post now needs the
  // full key, while the second gets the plain one.
  await post('/removeSocial', { type: 'Twitter' })
  expect(await targets()).toEqual([first, 'Twitter', `LinkedIn,${first}`])
  // Now no X account is left, so the second post gets its full key back.
  await post('/removeSocial', { type: 'Twitter' })
  expect(await targets()).toEqual([first, second, `LinkedIn,${first}`])
  // Connecting again fills the empty first place with the member's own account, and its targets
  // return to the plain key.
  await fetch('/auth/done?t=tw', { method: 'POST', body: new URLSearchParams({ connect: 't' }) })
  expect(await targets()).toEqual(['Twitter', second, 'LinkedIn,Twitter'])
})

test('an X account that takes the first place, and is then renewed, becomes no default', async () => {
  await signInAs('member')
  // This leaves 50226 in the first place, so the next connection is stored among its further
  // accounts.
  await post('/removeSocial', { type: 'Twitter' })
  const connect = (how: string) =>
    fetch(`/auth/done?t=tw${how}`, { method: 'POST', body: new URLSearchParams({ connect: 't' }) })
  const first = async () => (await get<UserSettings>('/getSettings'))!.socialNetworks!.Twitter!
  await connect('')
  expect(Object.values((await first()).accounts!).map(({ handle }) => handle)).toEqual(['@maya_lindgren'])
  // The renewal concerns the account in the first place, which must keep its handle and become
  // valid without turning into a default.
  await connect('&refreshSocial=true')
  expect(await first()).toMatchObject({ handle: '@northlight_help', valid: true })
  expect((await first()).profDefault).toBeFalsy()
})
