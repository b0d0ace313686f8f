import { queryValue, querystringFromStr } from '../address'
import { local } from '../storage'
import {
  bookmarksPath,
  checkandSetUTS,
  composeLink,
  intents,
  linkIntentNames,
  linkIntents,
  type LaunchIntents,
  type LinkIntent,
} from './intents'

/** What the running phone app does with the links that reach it. */
export interface IntentReceiver {
  customURLoaded(asked: Partial<LaunchIntents>): void
  /** An article, or a stream alone. */
  customArticleLoaded(asked: Partial<LaunchIntents>): void
  customEcommLoaded(asked: Partial<LaunchIntents>): void
  /** An organisation's invitation has been stored for the sign-in screen. */
  invited(): void
  loadOAuth(callback: string): void
}

let receiver: IntentReceiver | undefined
export const receiveIntents = (application: IntentReceiver) => (receiver = application)

const DISPATCH_DELAY = 100
const MOST_RETRIES = 4
let retries = 0

/**
 * Takes a link to the phone app. It is stored at once, since a page that is still loading may load again, and handed to
 * the application shortly after.
 */
export function handleOpenURL(link: string) {
  for (const name of linkIntentNames) {
    const { query, stored } = linkIntents[name]
    local.set(stored, querystringFromStr(query, link).join(','))
  }
  if (window.location.href.includes(bookmarksPath)) {
    intents.bookmarksIntent = true
    local.set('Bookmarks', 'true')
  }
  setTimeout(() => dispatch(link), DISPATCH_DELAY)
}

function dispatch(link: string) {
  /** Answers false when the application isn't there yet, and this link comes again. */
  const deliver = (send: (application: IntentReceiver) => void) => {
    if (receiver) send(receiver)
    else if (retries < MOST_RETRIES) {
      retries++
      handleOpenURL(link)
      return false
    }
    return true
  }

  /** Moves intents from storage into `intents`. */
  const take = (...names: LinkIntent[]): Partial<LaunchIntents> => {
    for (const name of names) {
      local.remove(linkIntents[name].stored)
      intents[name] = queryValue(linkIntents[name].query, link) ?? null
    }
    return Object.fromEntries(names.map(name => [name, intents[name]]))
  }

  const composes = checkandSetUTS(link)
  if (composes) {
    const asked = { ...take('urlIntent', 'emailIntent'), ...composeLink() }
    if (!deliver(to => to.customURLoaded(asked))) return
  }
  if (queryValue('ats', link)) {
    const asked = take('articleIntent', 'streamIntent', 'sURLIntent', 'artidIntent', 'emailIntent')
    if (!deliver(to => to.customArticleLoaded(asked))) return
  } else if (queryValue('sid', link) && !composes) {
    const asked = take('streamIntent', 'streamSubModalIntent')
    if (!deliver(to => to.customArticleLoaded(asked))) return
  }
  if (queryValue('ecommSub', link) || queryValue('ecommSch', link)) {
    const asked = take('ecommSubscribeIntent', 'ecommScheduleIntent')
    if (!deliver(to => to.customEcommLoaded(asked))) return
  }

  // The application has the link, so nothing of it waits for the next start.
  if (receiver) for (const name of linkIntentNames) local.remove(linkIntents[name].stored)

  const invitation = ['accessCode', 'sso'].filter(key => querystringFromStr(key, link)[0])
  for (const key of invitation) local.set(key, querystringFromStr(key, link)[0]!)
  if (invitation.length) {
    const email = queryValue('email', link)
    if (email) local.set('email', email)
    receiver?.invited()
  }
  if (querystringFromStr('oauth', link).join(',') === 'true') receiver?.loadOAuth(link)
}
