import { intents } from '@/platform/intents'
import { local } from '@/platform/storage'
import { root } from '@/session/root'
import { intentNames } from './firstScreen'

/** Keeps what a launch link asked for until somebody has signed in, which loads the page anew. */
export function keepIntents() {
  for (const name of intentNames) if (root[name]) local.set(name, String(root[name]))
}

/** Takes up again what was asked for before the sign-in. */
export function restoreIntents() {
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
