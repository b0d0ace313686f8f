import { getCookie } from '@/platform/address'
import { renewalKey, type Renewal } from '@/platform/launch/lastStart'
import { local } from '@/platform/storage'
import { logoutUser } from '../AppSettings'
import { get, post } from '../http'
import { langDoc } from '../LangService'
import { showPopup } from '../popups'
import { root } from '../root'

const CHECK_EVERY = 1000
const MINUTE = 60_000
const WARNING = 5 * MINUTE
const ANSWER_WITHIN = 15_000

const session: Renewal = { at: performance.timeOrigin }

let timer: ReturnType<typeof setInterval> | undefined

/** Warns the user before the session ends for lack of requests, and signs them out when it has ended. */
export const watchSession = () => (timer ??= setInterval(check, CHECK_EVERY))

function check() {
  if (!root.userSignedIn) return
  readCookies()
  const shared = local.read<Renewal>(renewalKey)
  if (shared && shared.at > session.at) renewed(shared)

  const { at, life } = session
  if (!life) return
  const idle = Date.now() - at
  if (idle >= life) void endSession()
  else if (idle >= Math.max(life - WARNING, Math.min(MINUTE, life / 2))) void warn()
}

let lastUpdate = ''

function readCookies() {
  const life = take('sessionExpiry')
  const update = take('sessionLastUpdated')
  if (life) session.life = Number(life)
  if (!update || update === lastUpdate) return
  lastUpdate = update
  share()
}

/** When the server is asked again to clear a cookie: once a minute after a failure. */
const clearableAt: Record<string, number> = {}

function take(cookie: string): string {
  const value = getCookie(cookie)
  if (value && Date.now() >= (clearableAt[cookie] ?? 0)) void clear(cookie)
  return value
}

async function clear(cookie: string) {
  clearableAt[cookie] = Date.now() + MINUTE
  const answer = await post('/clearCookie', { cname: cookie }, { quiet: true })
  if (answer !== undefined) clearableAt[cookie] = 0
}

/** Only one tab reads a renewal from the cookies, so it tells the others. */
function share() {
  renewed({ ...session, at: Date.now() })
  local.write(renewalKey, session)
}

let closeWarning: (() => void) | undefined

function renewed(renewal: Renewal) {
  Object.assign(session, renewal)
  closeWarning?.()
}

/** Any way to close the warning renews the session. If that fails, the user is warned again. */
async function warn() {
  if (closeWarning) return
  const { sessionExpiryModalHeading, sessionExpiryModalText, btnHere } = langDoc.sessionExpiryWarning
  const { at } = session
  const warning = showPopup({
    title: sessionExpiryModalHeading,
    body: sessionExpiryModalText,
    buttons: [{ text: btnHere, type: 'button-primary' }],
    outlivesRoute: true,
    urgent: true,
  })
  closeWarning = warning.close
  await warning.answer
  if (session.at === at) {
    const answer = await get('/refreshSession', {}, { quiet: true, timeout: ANSWER_WITHIN })
    if (answer !== undefined) share()
  }
  closeWarning = undefined
}

let triedToEnd = 0

async function endSession() {
  if (Date.now() - triedToEnd < MINUTE) return
  triedToEnd = Date.now()
  // The first page then explains why the user is signed out.
  document.cookie = 'inactivityLogout=true; path=/'
  if (!(await logoutUser())) document.cookie = 'inactivityLogout=; path=/; Max-Age=0'
}
