import type { Context } from 'hono'
import { Hono } from 'hono'
import { randomUUID } from 'node:crypto'
import { samplePeople } from './sample/people'
import type { Person, SampleName } from './sample/person'

interface Session {
  person: Person
  /** Milliseconds that it lasts without being renewed. */
  life: number
  renewed: number
}

/** Everything one browser sees and changes; visitors and tests each have their own. */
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

/** The world of a browser; the one that was asked for longest ago makes room for a new one. */
export function worldOf(id: string = randomUUID(), origin: string): World {
  const world = worlds.get(id) ?? createWorld(id, origin)
  worlds.delete(world.id)
  worlds.set(world.id, world)
  if (worlds.size > MOST_WORLDS) forgetWorld(worlds.values().next().value!)
  return world
}

const forgetActions: ((world: World) => void)[] = []

/** Has something done when a world is forgotten: what lies on the disk doesn't go by itself. */
export const whenForgotten = (act: (world: World) => void) => void forgetActions.push(act)

export function forgetWorld(world: World) {
  worlds.delete(world.id)
  for (const act of forgetActions) act(world)
}

export type CallEnv = {
  Variables: {
    world: World
    /** Who is signed in; a visitor has nobody. */
    person?: Person
    /** Whose account the request is for: the person's, or that of an owner they act for. */
    account?: Person
  }
}

export type Call = Context<CallEnv>

/** A group of calls that belong together; `app.ts` lists them all. */
export const area = () => new Hono<CallEnv>()

/**
 * What an area remembers: one value for each world, made when it is first needed.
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

/** As `perWorld`, with a value for each account; the one in force unless another is asked for. */
export function perAccount<T>(create: (account: Person, world: World) => T): (c: Call, account?: Person) => T {
  const values = perWorld(() => new Map<Person, T>())
  return (c, account = accountOf(c)) => {
    const own = values(c)
    if (!own.has(account)) own.set(account, create(account, c.get('world')))
    return own.get(account)!
  }
}

/** The person with this id or e-mail address, if there is one. */
export const personWith = (c: Call, key: string | undefined) =>
  [...c.get('world').people.values()].find(({ settings }) => [settings.uuid, settings.profile?.email].includes(key))

/** The account that a request of a signed-in person is for. */
export function accountOf(c: Call): Person {
  const account = c.get('account')
  if (!account) throw new Error(`${c.req.path} needs somebody signed in, or belongs on the list of calls for visitors`)
  return account
}

export const settingsOf = (c: Call) => accountOf(c).settings
