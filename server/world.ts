import type { Context } from 'hono'
import { Hono } from 'hono'
import { randomUUID } from 'node:crypto'
import { samplePeople } from './sample/people'
import type { Person, SampleName } from './sample/person'

interface Session {
  person: Person
  /** Milliseconds until the session ends, unless it is renewed. */
  life: number
  renewed: number
}

/** Everything that one browser sees and changes. Each visitor and each test has its own. */
export interface World {
  id: string
  people: Map<SampleName, Person>
  sessions: Map<string, Session>
}

const createWorld = (id: string, origin: string): World => ({
  id,
  people: samplePeople(origin),
  sessions: new Map(),
})

const worlds = new Map<string, World>()
const MOST_WORLDS = 200

const isId = (id: string) => /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/.test(id)

/** The world of a browser. When there are too many, the one that was unused for longest is deleted. */
export function worldOf(origin: string, id = ''): World {
  const world = worlds.get(id) ?? createWorld(isId(id) ? id : randomUUID(), origin)
  worlds.delete(world.id)
  worlds.set(world.id, world)
  if (worlds.size > MOST_WORLDS) forgetWorld(worlds.values().next().value!)
  return world
}

const forgetActions: ((world: World) => void)[] = []

/** Runs when a world is deleted, for instance to remove its files from the disk. */
export const whenForgotten = (act: (world: World) => void) => void forgetActions.push(act)

export function forgetWorld(world: World) {
  worlds.delete(world.id)
  for (const act of forgetActions) act(world)
}

export const MOST_KEPT = 1000

/** Keeps what clients add from growing for ever. The oldest entries come first in `kept`. */
export function dropOldest(kept: unknown[] | Map<unknown, unknown>) {
  if (Array.isArray(kept)) kept.splice(0, Math.max(0, kept.length - MOST_KEPT))
  else for (const key of [...kept.keys()].slice(0, Math.max(0, kept.size - MOST_KEPT))) kept.delete(key)
}

export type CallEnv = {
  Variables: {
    world: World
    /** The signed-in user; a visitor has none. */
    person?: Person
    /** The account that the request is for: the user's own, or that of an owner. */
    account?: Person
  }
}

export type Call = Context<CallEnv>

/** A group of calls that belong together. `app.ts` lists all groups. */
export const area = () => new Hono<CallEnv>()

/**
 * Data of an area, one value for each world, created when it is first needed.
 *
 *     const feedback = perWorld(() => [] as string[])
 *     feedback(c).push(text)
 */
export function perWorld<T>(create: (world: World) => T): (c: Call | World) => T {
  const values = new WeakMap<World, T>()
  return c => {
    const world = 'people' in c ? c : c.get('world')
    if (!values.has(world)) values.set(world, create(world))
    return values.get(world)!
  }
}

/** Like `perWorld`, with one value for each account. Without `account`, it is the account of the request. */
export function perAccount<T>(create: (account: Person, world: World) => T): (c: Call, account?: Person) => T {
  const values = perWorld(() => new Map<Person, T>())
  return (c, account = accountOf(c)) => {
    const own = values(c)
    if (!own.has(account)) own.set(account, create(account, c.get('world')))
    return own.get(account)!
  }
}

/** Finds a person by id or e-mail address. */
export const personWith = (c: Call, key: string | undefined) =>
  [...c.get('world').people.values()].find(({ settings }) => [settings.uuid, settings.profile?.email].includes(key))

export function accountOf(c: Call): Person {
  const account = c.get('account')
  if (!account) throw new Error(`${c.req.path} needs a signed-in user. Calls for visitors are listed in guard.ts.`)
  return account
}

export const settingsOf = (c: Call) => accountOf(c).settings

/** False for a delegate who acts for an owner. */
export const isOwnAccount = (c: Call) => c.get('account') === c.get('person')

/** The address of this server. */
export const originOf = (c: Call) => new URL(c.req.url).origin
