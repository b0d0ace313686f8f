import { getCookie } from '@/platform/address'
import { linkIntentNames, type LaunchIntents } from '@/platform/launch/intents'
import { local, session } from '@/platform/storage'
import { interruptedUser } from '@/session/navigation'
import { root, type RootState } from '@/session/root'
import { getMainUserSettings, rememberOwner } from '@/session/UserData'

const intentNames = [...linkIntentNames, 'bookmarksIntent'] as const

type Links = Pick<LaunchIntents, 'articleIntent' | 'urlIntent'>

/** The address that the user opened, and the share that it names. */
type Place = Pick<RootState, 'urlPath' | 'artReShareId'>
const placeKey = 'askedFor'

let followed: Partial<Links> = {}

/** A followed link stays in `root` until its screen has read it, and must not open that screen again. */
export const markFollowed = ({ articleIntent, urlIntent }: Partial<Links>) =>
  void (followed = { articleIntent, urlIntent })

/** The launch links not yet followed. */
export function waitingIntents(): LaunchIntents {
  const { articleIntent, urlIntent } = root
  return {
    ...root,
    articleIntent: articleIntent === followed.articleIntent ? null : articleIntent,
    urlIntent: urlIntent === followed.urlIntent ? null : urlIntent,
  }
}

/** Stores links and address while the user signs in, since that reloads the page. */
export function keepIntents() {
  const waiting = waitingIntents()
  for (const name of intentNames) if (waiting[name]) local.set(name, String(waiting[name]))
  // After signing out, the user starts at the first screen; after an expired session, at the same place.
  const returns = !root.logout || getCookie('inactivityLogout')
  const { urlPath, artReShareId } = root
  if (!returns) rememberOwner(null)
  else if (urlPath) session.write(placeKey, { urlPath, artReShareId } satisfies Place)
}

/** Puts back into `root` what `keepIntents` stored. The page that another user has left doesn't open. */
export function restoreIntents() {
  const place = session.read<Place>(placeKey)
  session.remove(placeKey)
  const formerUser = interruptedUser()
  const isOthers = !!formerUser && formerUser !== getMainUserSettings().uuid
  if (isOthers) Object.assign(root, { urlPath: '', artReShareId: '' } satisfies Place)
  else if (!root.urlPath) Object.assign(root, place)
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
