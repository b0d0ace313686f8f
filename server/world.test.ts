/*
 * Measures how much heap each further browser costs the server. One visit runs first and stays out
 * of the count, so that whatever is loaded once is already there; three more visits then run
 * between two heap readings, and the growth is divided by three.
 */
import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { expect, test } from 'vitest'
import { app } from './app'
import { cookiesFrom } from './testing'

// Must come before the new context is created: `gc` exists only in contexts made after the flag is
// set.
setFlagsFromString('--expose-gc')
const collectGarbage = runInNewContext('gc') as () => void

const heap = () => {
  collectGarbage()
  return process.memoryUsage().heapUsed / 1e6
}

/** A new browser, in which several people sign in and read their lists. */
async function lookAround() {
  const cookies = new Map<string, string>()
  const paths = ['member', 'owner', 'delegate', 'consumer'].flatMap(name => [
    `/auth/sample?as=${name}`,
    '/getSMSConversations',
    '/getShares',
  ])
  for (const path of paths) {
    const cookie = [...cookies].map(pair => pair.join('=')).join('; ')
    const response = await app.request(path, { headers: { cookie } })
    for (const [, name, value] of cookiesFrom(response).map(text => text.match(/^([^=]+)=([^;]*)/)!))
      cookies.set(name!, value!)
    expect(response.status).toBeLessThan(400)
  }
}

test(
  'a browser’s world needs less than 5 MB, because all worlds share the sample content',
  { timeout: 60_000 },
  async () => {
    await lookAround()
    const before = heap()
    const browsers = 3
    for (let n = 0; n < browsers; n++) await lookAround()
    expect((heap() - before) / browsers).toBeLessThan(5)
  },
)
