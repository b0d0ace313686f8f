import { getCookie } from '@/platform/address'
import { intents } from '@/platform/launch/intents'
import { local, session } from '@/platform/storage'
import { root } from '@/session/root'
import { intentNames } from './firstScreen'

/** Keeps what was asked for until somebody has signed in, which loads the page anew. */
export function keepIntents() {
  for (const name of intentNames) if (root[name]) local.set(name, String(root[name]))
  // Whoever signed out by themselves starts anew; a session that ended by itself is taken up where it was.
  const wantsBack = !root.logout || getCookie('inactivityLogout')
  if (root.urlPath && wantsBack) session.set('urlPath', root.urlPath)
}

/** Takes up again what was asked for before the sign-in. */
export function restoreIntents() {
  const path = session.take('urlPath')
  root.urlPath ||= path ?? ''
  for (const name of intentNames) {
    const kept = local.take(name)
    if (!kept) continue
    if (name !== 'bookmarksIntent') Object.assign(root, { [name]: kept })
    else {
      root.bookmarksIntent = kept === 'true'
      if (root.bookmarksIntent) continue
      local.remove('Bookmarks')
      intents.bookmarks = false
    }
  }
}
