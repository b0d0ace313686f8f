import { getCookie } from '@/platform/address'
import { linkIntentNames, type LaunchIntents } from '@/platform/launch/intents'
import { local, session } from '@/platform/storage'
import { root, type RootState } from '@/session/root'

const intentNames = [...linkIntentNames, 'bookmarksIntent'] as const

type Links = Pick<LaunchIntents, 'articleIntent' | 'urlIntent'>

/** The deep address that was asked for, and the share that it names. */
type Place = Pick<RootState, 'urlPath' | 'artReShareId'>
const placeKey = 'askedFor'

let followed: Partial<Links> = {}

/** A link leads to its screen once, though it stays until that has taken it. */
export const markFollowed = ({ articleIntent, urlIntent }: Partial<Links>) =>
  void (followed = { articleIntent, urlIntent })

/** What was asked for and has led nowhere yet. */
export function waitingIntents(): LaunchIntents {
  const { articleIntent, urlIntent } = root
  return {
    ...root,
    articleIntent: articleIntent === followed.articleIntent ? null : articleIntent,
    urlIntent: urlIntent === followed.urlIntent ? null : urlIntent,
  }
}

/** Keeps what was asked for until somebody has signed in, which loads the page anew. */
export function keepIntents() {
  const waiting = waitingIntents()
  for (const name of intentNames) if (waiting[name]) local.set(name, String(waiting[name]))
  // Whoever signed out by themselves starts anew; a session that ended by itself is taken up where it was.
  const wantsBack = !root.logout || getCookie('inactivityLogout')
  const { urlPath, artReShareId } = root
  if (urlPath && wantsBack) session.write(placeKey, { urlPath, artReShareId } satisfies Place)
}

/** Takes up again what was asked for before the sign-in. */
export function restoreIntents() {
  const place = session.read<Place>(placeKey)
  session.remove(placeKey)
  if (!root.urlPath) Object.assign(root, place)
  for (const name of intentNames) {
    const kept = local.take(name)
    if (!kept) continue
    if (name !== 'bookmarksIntent') root[name] = kept
    else if (kept === 'true') root.bookmarksIntent = true
    else {
      root.bookmarksIntent = false
      local.remove('Bookmarks')
    }
  }
}
