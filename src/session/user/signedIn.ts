import { local, session } from '@/platform/storage'
import { reloadTheApp } from '@/platform/windows'
import { root } from '../root'
import { getMainUserSettings, user } from './state'

/** The id of the user for whom this page acts: "" for a visitor, nothing before the first record is loaded. */
export const pageUser = () => (user.mainAccLoaded ? (getMainUserSettings().uuid ?? '') : undefined)

/** Storage key of the user who is signed in on this browser, by which tabs tell each other; "" after signing out. */
const key = 'signedIn'

/** What this page has read or written there. The browser may refuse to write. */
let known = local.get(key)

/** Call it when this page has loaded the record of the signed-in user, and with "" when it has signed the user out. */
export function noteSignedIn(uuid: string) {
  if (local.get(key) !== uuid) local.set(key, uuid)
  known = local.get(key)
}

/**
 * A page must not act once another tab has signed its user out, or another user in: then it starts again. Returns
 * whether it does.
 */
export function leaveIfUserChanged(): boolean {
  const own = pageUser()
  const now = local.get(key)
  const hasChanged = own !== undefined && now !== null && now !== known && now !== own
  if (hasChanged) startAgain()
  return hasChanged
}

let isLeaving = false
// "Back" can bring the page back as it was left.
window.addEventListener('pageshow', () => (isLeaving = false))

// A tab that was frozen gets no storage events.
for (const moment of ['storage', 'pageshow', 'focus']) window.addEventListener(moment, leaveIfUserChanged)

let leftAt = -Infinity
window.addEventListener('beforeunload', () => (leftAt = performance.now()))
/** How long the next page may take to appear, in ms. */
const NEXT_PAGE = 10_000

const restartKey = 'startedAgain'
const SHORTLY = 60_000

/** Loads the page again for the user who is signed in now. What the former user has typed stays in this tab for them. */
export function startAgain() {
  if (isLeaving) return
  isLeaving = true
  const left = { user: pageUser(), at: Date.now() }
  const before = session.read<typeof left>(restartKey)
  if (before && before.user === left.user && left.at - before.at < SHORTLY) {
    // Starting again hasn't helped, so the user decides when to try.
    root.errorObj = { valid: false, error: 'linkedin-init' }
    return
  }
  session.write(restartKey, left)
  const isSignedOut = local.get(key) === ''
  if (isSignedOut) session.set('logout', 'true')
  // Unsaved changes don't hold the page back: they are kept.
  root.userSignedIn = false
  // If the next page is on its way already, as after signing in, loading this one again would stop it.
  const wait = leftAt + NEXT_PAGE - performance.now()
  if (wait > 0) setTimeout(() => reloadTheApp(isSignedOut), wait)
  else reloadTheApp(isSignedOut)
}
