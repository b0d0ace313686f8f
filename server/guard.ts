import type { MiddlewareHandler } from 'hono'
import { deleteCookie, getCookie, setCookie } from 'hono/cookie'
import { randomUUID } from 'node:crypto'
import { MINUTE } from './sample/dates'
import type { Person } from './sample/person'
import { textsFor } from './texts'
import { dropOldest, originOf, personWith, perWorld, worldOf, type Call, type CallEnv } from './world'

const SESSION_LIFE = 30 * MINUTE

const openToVisitors = new Set([
  '/getSettings',
  '/logout',
  '/log',
  '/clearCookie',
  '/refreshSession',
  '/getEntUser',
  '/emailvalidator',
  '/validatepagetoken',
  '/confirmMultiAccount',
  '/auth/apple',
  '/checkAppVersion',
])

/** The client makes these calls by itself. If they renewed the session, it would never end. */
const callsThatDontRenew = new Set(['/log', '/clearCookie', '/getSMSConversations', '/getMessages'])

/** These change something although they are read like a page. */
const changes = new Set([
  '/addleads',
  '/confirmAttachSocialProfile',
  '/convertUserToEnterprise',
  '/deleteContact',
  '/disableUserLocation',
  '/dismissExpiryNotification',
  '/e-communication/profile/sync',
  '/emailvalidator',
  '/logout',
  '/notification/click/add',
  '/notification/close',
  '/removeContactShare',
  '/setlead',
  '/validatepagetoken',
  '/validatepagetokenExistingUser',
])
const isForPages = (path: string) => /^\/(sample|auth)\//.test(path)

/** A picture, a link or a frame from outside must not act for the user. Only pages may open the sample addresses. */
function isHarmless(c: Call) {
  const use = c.req.header('sec-fetch-dest') ?? 'empty'
  if (isForPages(c.req.path)) return ['empty', 'document', 'iframe'].includes(use)
  return use === 'empty' || !changes.has(c.req.path)
}

export const isClientCall = (c: Call) => c.req.header('accept')?.startsWith('application/json') ?? false

/** The client shows the message in an alert. */
export const refuse = (c: Call, message: string) => c.json({ valid: false, message, allowClose: true })

/** Refuses calls for which the account lacks a right. */
export const needs =
  (hasRight: (c: Call) => unknown): MiddlewareHandler<CallEnv> =>
  async (c, next) =>
    hasRight(c) ? next() : refuse(c, textsFor(c).consoleAuthMessage.noPermission)

/** Finds the world, the user and the account of a request, and refuses requests without the right to them. */
export const guard: MiddlewareHandler<CallEnv> = async (c, next) => {
  if (!isHarmless(c)) return c.notFound()
  const world = worldOf(originOf(c), getCookie(c, 'world'))
  setCookie(c, 'world', world.id, { httpOnly: true, sameSite: 'Lax', path: '/' })
  c.set('world', world)

  const session = loginByProof(c) ?? currentSession(c)
  // The page still acts for the user who was signed in when it was loaded; "" stands for a visitor.
  const pageUser = c.req.query('user')
  if (session && pageUser !== undefined && pageUser !== session.person.settings.uuid)
    return isClientCall(c) ? c.json({ valid: false, error: 'otherUser' }) : c.redirect('/')
  if (session) {
    c.set('person', session.person)
    c.set('account', session.person)
    if (!callsThatDontRenew.has(c.req.path)) renew(c)
  } else if (isClientCall(c) && !openToVisitors.has(c.req.path)) return c.json({ valid: false, error: 'linkedin-init' })

  const oid = c.req.query('oid')
  if (session && oid && c.req.query('bp') !== 't') {
    const owner = ownerFor(c, session.person, oid)
    if (!owner) return c.json({ valid: false, error: 'accOwnErr' })
    c.set('account', owner)
  }
  await next()
}

/** The phone app starts its session with a proof of login, which is good for one request. */
const loginProofs = perWorld(() => new Map<string, Person>())

export function proveLogin(c: Call, person: Person): string {
  const proof = randomUUID()
  loginProofs(c).set(proof, person)
  dropOldest(loginProofs(c))
  return proof
}

function loginByProof(c: Call) {
  const proof = c.req.header('nounce') ?? ''
  const person = loginProofs(c).get(proof)
  loginProofs(c).delete(proof)
  return person && signIn(c, person)
}

/** The links that the owner has made, and those that an administrator has made. */
export function linksToOwner({ settings }: Person, oid: string | undefined) {
  const { accOwners = {}, adminDelegate = {} } = settings.entTools ?? {}
  return [...Object.values(accOwners), ...Object.values(adminDelegate)].filter(link => link.oid === oid)
}

/** The owner with this id, if the user may act in that account. */
export function ownerFor(c: Call, person: Person, oid: string): Person | undefined {
  const open = linksToOwner(person, oid).some(
    ({ deactivated, permissions }) => !deactivated && permissions?.activated && permissions.content,
  )
  return open ? personWith(c, oid) : undefined
}

function currentSession(c: Call) {
  const { sessions } = c.get('world')
  const token = getCookie(c, 'session') ?? ''
  const session = sessions.get(token)
  if (session && Date.now() - session.renewed > session.life) {
    sessions.delete(token)
    return undefined
  }
  return session
}

export function signIn(c: Call, person: Person, life = SESSION_LIFE) {
  const token = randomUUID()
  const session = { person, life, renewed: Date.now() }
  c.get('world').sessions.set(token, session)
  dropOldest(c.get('world').sessions)
  setCookie(c, 'session', token, { httpOnly: true, sameSite: 'Lax', path: '/' })
  tellSessionTimes(c, life)
  return session
}

export function renew(c: Call) {
  const session = currentSession(c)
  if (!session) return
  session.renewed = Date.now()
  tellSessionTimes(c, session.life)
}

const sessionCookies = ['sessionExpiry', 'sessionLastUpdated']

/**
 * Cookies tell the page how long the session lasts and when it was renewed. The phone app shows no warning, so it gets
 * none, and loses those that the same browser got before it played the phone.
 */
function tellSessionTimes(c: Call, life: number) {
  if (c.req.query('app') === 't' || getCookie(c, 'phone') === 't') {
    for (const name of sessionCookies) if (getCookie(c, name)) deleteCookie(c, name, { path: '/' })
    return
  }
  setCookie(c, 'sessionExpiry', String(life), { path: '/' })
  setCookie(c, 'sessionLastUpdated', String(Date.now()), { path: '/' })
}

export function signOut(c: Call) {
  c.get('world').sessions.delete(getCookie(c, 'session') ?? '')
  for (const name of ['session', ...sessionCookies]) deleteCookie(c, name, { path: '/' })
}
