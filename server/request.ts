import { HTTPException } from 'hono/http-exception'
import { table, wrongField, type Check } from './is'
import type { Call } from './world'

// What the server can't read it refuses before it changes anything.

/** Ends a request that can't be answered. `message` is all that its page shows. */
export const unreadable = (message: string) => new HTTPException(400, { message })

type Fields<Checks> = { [Key in keyof Checks]: Checks[Key] extends Check<infer T> ? T : never }

/** In letters. A customised e-mail holds its pictures. */
const LONGEST = 20_000_000

/**
 * Reads the JSON of a request. Fields without a check are left out.
 *
 *     const { name, since } = await bodyOf(c, { name: is.text, since: is.optional(is.number) })
 */
export async function bodyOf<Checks extends Record<string, Check<unknown>>>(
  c: Call,
  checks: Checks,
): Promise<Fields<Checks>> {
  const body = await recordOf(c, table)
  const wrong = wrongField(body, checks)
  if (wrong) throw unreadable(`“${wrong}” is missing in this request, or has the wrong form.`)
  const named = Object.entries(body).filter(([key]) => Object.hasOwn(checks, key))
  return Object.fromEntries(named) as Fields<Checks>
}

/** Reads the JSON of a request as a whole. */
export async function recordOf<T>(c: Call, check: Check<T>): Promise<T> {
  const sent = await c.req.text()
  const body = sent.length <= LONGEST ? parse(sent) : undefined
  if (check(body)) return body
  throw unreadable('The record in this request can’t be read.')
}

export function parse(json: string): unknown {
  try {
    return JSON.parse(json)
  } catch {
    return undefined
  }
}

/** Reads a number from the address. If it isn't there, it is `usual`. */
export function numberIn(c: Call, name: string, [least, most]: [number, number], usual = least): number {
  const number = Number(c.req.query(name) || usual)
  if (number >= least && number <= most) return number
  throw unreadable(`“${name}” must be a number from ${least} to ${most}.`)
}

/** Reads a moment from the address, or with `time` the moment on the day that stands there. */
export function momentIn(c: Call, name: string, time = ''): number {
  const moment = Date.parse(`${c.req.query(name)}${time}`)
  if (Number.isNaN(moment)) throw unreadable(`“${name}” must be a date.`)
  return moment
}

/** Minutes behind UTC. No time zone is further away. */
export const ZONES: [number, number] = [-900, 900]
