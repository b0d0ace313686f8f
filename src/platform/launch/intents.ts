import { decode, queryValue } from '../address'
import { local } from '../storage'

/**
 * What a link can ask for, by its name in `root`. `query` is its key in the link. `stored` is its key in local storage,
 * where a link to the phone app waits while the app loads.
 */
export const linkIntents = {
  /** A page to compose a post from. */
  urlIntent: { query: 'uts', stored: 'urlToShare' },
  /** The address of an article to share. */
  articleIntent: { query: 'ats', stored: 'articleToShare' },
  /** The stream of that article, or a stream to show. */
  streamIntent: { query: 'sid', stored: 'sidToShare' },
  /** "open": the subscription settings of that stream. */
  streamSubModalIntent: { query: 'sSubModal', stored: 'sSubModal' },
  /** The short id of a share. */
  sURLIntent: { query: 'sURL', stored: 'sURLToShare' },
  /** The id of an article to share. */
  artidIntent: { query: 'artid', stored: 'artidToShare' },
  /** The e-mail address that the link was sent to. */
  emailIntent: { query: 'email', stored: 'emailToShare' },
  /** An e-mail to subscribe contacts to. */
  ecommSubscribeIntent: { query: 'ecommSub', stored: 'ecommSubscribe' },
  /** An e-mail to schedule. */
  ecommScheduleIntent: { query: 'ecommSch', stored: 'ecommSchedule' },
}

export type LinkIntent = keyof typeof linkIntents
export const linkIntentNames = Object.keys(linkIntents) as LinkIntent[]

/** What the user asked for by the way the app was opened. `root` holds it until a screen takes it. */
export interface LaunchIntents extends Record<LinkIntent, string | null> {
  /** The stream and the comment that come with `urlIntent`. */
  composeStream: string
  composeComment: string
  bookmarksIntent: boolean
  /** The stream settings open over the feed. */
  loadStreamCon: boolean
  /** The user has just signed up. */
  newAccount: boolean
}

export const noComposeLink = { urlIntent: null, composeStream: '', composeComment: '' }

export const intents: LaunchIntents = {
  ...(Object.fromEntries(linkIntentNames.map(name => [name, null])) as Record<LinkIntent, null>),
  ...noComposeLink,
  bookmarksIntent: false,
  loadStreamCon: false,
  newAccount: false,
}

export function composeLink() {
  const { urlIntent, composeStream, composeComment } = intents
  return { urlIntent, composeStream, composeComment }
}

/** Takes over a link to compose from, with its stream and comment. Answers whether the text holds one. */
export function checkandSetUTS(text: string): boolean {
  const urlIntent = queryValue('uts', text)
  if (!urlIntent) return false
  const composeStream = queryValue('stream', text) ?? ''
  const composeComment = queryValue('comment', text) ?? ''
  Object.assign(intents, { urlIntent, composeStream, composeComment })
  return true
}

export const bookmarksPath = '/main/articles/Bookmarks'

/** Collects what an earlier page left in storage, then what the page's own address asks for. */
export function readStartIntents(page: Pick<Location, 'search' | 'href'> = window.location) {
  for (const name of linkIntentNames) {
    const stored = local.take(linkIntents[name].stored)
    if (stored) intents[name] = decode(stored)
  }
  if (local.take('Bookmarks')) intents.bookmarksIntent = true

  checkandSetUTS(page.search)
  for (const name of linkIntentNames) intents[name] = queryValue(linkIntents[name].query, page.search) ?? intents[name]

  if (page.href.includes(bookmarksPath)) {
    const shown = local.get('bookmarksIntent')
    if (shown === null) intents.bookmarksIntent = true
    else if (shown === 'false') local.remove('bookmarksIntent')
  }

  intents.newAccount = queryValue('n', page.search) === 't'
  intents.loadStreamCon = !!queryValue('edit', page.search)
}

const linkKeys = linkIntentNames.map(name => linkIntents[name].query)
const intentKeys = [...linkKeys, 'stream', 'comment', 'edit'].map(key => key.toLowerCase())

/** Removes the intents from the page's address, so that a reload doesn't follow them again. */
export function clearAddress() {
  const { hash, pathname, search } = window.location
  if (!search) return
  // The e-mail address of an invitation is needed until the user accepts it.
  const isInvitation = queryValue('accessCode') || queryValue('sso')
  const stays = (key: string) => !intentKeys.includes(key) || (isInvitation && key === 'email')
  const left = search.split(/[?&]/).filter(pair => pair && stays(pair.split('=')[0]!.toLowerCase()))
  window.history.replaceState(window.history.state, '', pathname + (left.length ? `?${left.join('&')}` : '') + hash)
}
