/*
 * Runs the feed controller against the test server and compares its fields, the popups and the
 * settings as loaded anew. Each test signs in as the same member, whose record starts with three
 * feeds. The cases cover addresses that yield nothing, sites with one or several feeds, a save
 * that fails, and the limit of ten.
 */
import { beforeEach, expect, test } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings } from '@/session/UserData'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { FeedsCtrl } from './FeedsCtrl'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
})

const stored = async () => (await loadSettings())?.RSS?.map(({ title }) => title)
const own = ['Harbor Post', 'City Notes', 'Still Waters']

async function add(typed: string) {
  const VM = FeedsCtrl()
  VM.address.value = typed
  await VM.addRSS()
  return VM
}

test.each([
  ['not an address', 'The URL is not valid.'],
  ['blocked.example', 'program restriction'],
  ['https://northlight.example', 'cannot find any RSS'],
])('“%s” adds nothing and says why', async (typed, reason) => {
  const { address } = await add(typed)
  expect(popups[0]!.body).toContain(reason)
  expect([address.value, await stored()]).toEqual([typed, own])
})

test('the only feed of a site is added at once, of several the chosen one, and none twice', async () => {
  await add('fieldnotes.example')
  // When a site has just one feed, addRSS doesn't wait for addFeed, so the save may still be
  // running here and the result is polled.
  await expect.poll(stored).toEqual([...own, 'Field Notes'])

  const VM = await add('harborpost.example/money')
  const [known, money] = VM.suggestedRSS.value
  // The check for known links comes before any await in addFeed, so the popup can be looked at
  // right after the call.
  void VM.addFeed(known!)
  expect(popups[0]!.body).toContain('already')
  await VM.addFeed(money!)
  expect(await stored()).toEqual([...own, 'Field Notes', 'Harbor Post: Money'])
})

test('an address that can’t be saved is in the field again, unless the next one is; ten feeds are the most', async () => {
  const VM = FeedsCtrl()
  const feed = (n: number) => ({ title: `${n}`, link: `https://feed${n}.example` })
  disconnect(path => path === '/updateSettings')
  VM.address.value = 'fieldnotes.example'
  const first = VM.addRSS()
  expect(VM.address.value).toBe('')
  await first
  await expect.poll(() => VM.address.value).toMatch(/fieldnotes/)
  // The failed save puts the feed's address back only into an empty field, so this text has to
  // stay.
  VM.address.value = 'the next'
  await VM.addFeed(feed(0))
  expect([VM.address.value, VM.RSSFeeds.value.length]).toEqual(['the next', 3])
  reconnect()

  // Three feeds and the numbers 4 to 10 make ten.
  for (let n = 4; n <= 10; n++) await VM.addFeed(feed(n))
  expect(VM.isFull.value).toBe(true)
  await VM.deleteRSSFeed(feed(7))
  expect([VM.isFull.value, (await stored())!.length]).toEqual([false, 9])
})
