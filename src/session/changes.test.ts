/*
 * Counts how often `upToDate` asks the server for a list while changes are running. Changes are
 * posted with `findLost`, as only those go through `asChange` and are counted.
 */
import { beforeEach, expect, test } from 'vitest'
import { requests, signInAs } from '@server/testing'
import { upToDate } from './changes'
import { get, post } from './http'

interface Entry {
  artid?: string
}
const bookmark = (artid: string) =>
  post('/bookmarkArticle', { article: { artid }, add: true }, { findLost: async () => undefined })
const load = () => upToDate(() => get<Entry[]>('/getBookmarks'))
const loads = () => requests.filter(request => request === 'GET /getBookmarks').length

beforeEach(async () => {
  await signInAs('member')
  await fetch('/sample/line?seconds=0.05')
})

test('a list has the changes that began before it came, however late their answers are', async () => {
  const early = load()
  const first = bookmark('new-1')
  const late = load()
  for (const list of [await early, await late]) expect(list).toContainEqual(expect.objectContaining({ artid: 'new-1' }))
  await first
  // `early` asks at once, finds that a change began meanwhile and asks again, which makes two.
  // `late` waits for the running change first and needs one.
  expect(loads()).toBe(3)
})

test('a list comes also while the user goes on changing things', async () => {
  let goesOn = true
  const changing = (async () => {
    for (let at = 0; goesOn; at++) await bookmark(`new-${at}`)
  })()
  expect(await load()).toBeDefined()
  goesOn = false
  await changing
  // Each answer finds a newer change, so the third is taken as it is, by `MOST_LOADS`.
  expect(loads()).toBe(3)
})
