import { setFlagsFromString } from 'node:v8'
import { runInNewContext } from 'node:vm'
import { expect, test } from 'vitest'
import { app } from './app'
import { sampleNames } from './sample/person'

setFlagsFromString('--expose-gc')
const collectGarbage = runInNewContext('gc') as () => void

const heap = () => {
  collectGarbage()
  return process.memoryUsage().heapUsed / 1e6
}

/** A new browser, in which everybody signs in and reads their lists. */
async function lookAround() {
  const cookies = new Map<string, string>()
  const paths = Object.keys(sampleNames).flatMap(name => [
    `/auth/sample?as=${name}`,
    '/getSMSConversations',
    '/getShares',
  ])
  for (const path of paths) {
    const cookie = [...cookies].map(pair => pair.join('=')).join('; ')
    const response = await app.request(path, { headers: { cookie } })
    for (const [, name, value] of response.headers.getSetCookie().map(text => text.match(/^([^=]+)=([^;]*)/)!))
      cookies.set(name!, value!)
    expect(response.status).toBeLessThan(400)
  }
}

test('a browser’s world needs less than 5 MB, because all worlds share the sample content', async () => {
  await lookAround()
  const before = heap()
  const browsers = 5
  for (let n = 0; n < browsers; n++) await lookAround()
  expect((heap() - before) / browsers).toBeLessThan(5)
})
