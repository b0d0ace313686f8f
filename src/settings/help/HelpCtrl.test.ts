/*
 * Opens the help controller for several sample accounts and checks its sections, the page of a
 * single stream and the fallback to the usual questions. Fetches are counted among the requests
 * that the test server records, and the clock is moved to let kept articles grow old.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { loadSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, requests, signInAs } from '@server/testing'
import { HelpCtrl } from './HelpCtrl'
import { usualQuestions } from './questions'

const MINUTE = 60_000

beforeEach(async () => {
  await setInitLang()
  await allTexts()
})
afterEach(() => vi.useRealTimers())

async function signedIn(name: SampleName) {
  await signInAs(name, 120 * MINUTE)
  await loadSettings()
  // Two different values in a row change the field at least once, whatever it held before.
  user.oid = ''
  user.oid = null
}

async function open(streamName?: string) {
  const VM = HelpCtrl(streamName)
  await VM.init()
  return VM
}
const fetches = () => requests.filter(request => request === 'GET /getHelpArticles').length

test('every stream has its section and a page of its own, and its articles are kept for a while', async () => {
  await signedIn('member')
  const all = await open()
  expect(all.sections.value.map(({ cards, title }) => [title, cards.length])).toEqual([
    ['First steps', 3],
    ['Finding the right words', 3],
    ['On your phone', 1],
  ])

  const start = Date.now()
  // Articles are kept for 20 minutes: after 19 the first answer still serves, after 21 a second
  // request is made.
  for (const [minutes, expected] of [
    [19, 1],
    [21, 2],
  ] as const) {
    // Only Date is faked; real timers go on, so whatever waits for them can finish.
    vi.useFakeTimers({ now: start + minutes * MINUTE, toFake: ['Date'] })
    expect((await open('First steps')).cards.value).toHaveLength(4)
    expect(fetches()).toBe(expected)
  }
  expect((await open('Gone')).chosen.value).toBeUndefined()
  // Without a stream name, init forces a reload, hence the third request although the articles are
  // fresh. The page before it was answered from the kept ones.
  await open()
  expect(fetches()).toBe(3)
})

test('the usual questions are answered when there are no articles, not when the connection is lost', async () => {
  await signedIn('consumer')
  disconnect(path => path === '/getHelpArticles')
  // A failed load isn't an empty list, so the fallback stays off.
  expect((await open()).useOldHelpSection.value).toBe(false)
  await signedIn('consumer')
  disconnect(() => false)
  expect((await open()).useOldHelpSection.value).toBe(true)

  const contacts = () => usualQuestions().filter(({ ends }) => ends === 'contact').length
  const home = () => usualQuestions().find(({ title }) => title.includes('home screen'))!.list![0]
  expect([contacts(), home()]).toEqual([3, expect.stringContaining('a section for each stream')])
  // This account has entTools without the section view, which drops the three contact questions
  // and swaps the home screen's answer.
  await signedIn('listview')
  expect([contacts(), home()]).toEqual([0, expect.stringContaining('in one list')])
})
