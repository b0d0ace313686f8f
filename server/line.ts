import type { MiddlewareHandler } from 'hono'
import { setTimeout as wait } from 'node:timers/promises'
import { isClientCall } from './guard'
import { perWorld, type CallEnv } from './world'

/** How long each answer takes to reach the client, as on a phone's line. */
export const line = perWorld(() => ({ seconds: 0 }))

/** The work is done at once; only its answer is on its way for so long. */
export const slowLine: MiddlewareHandler<CallEnv> = async (c, next) => {
  await next()
  const { seconds } = line(c)
  if (seconds && isClientCall(c)) await wait(seconds * 1000)
}
