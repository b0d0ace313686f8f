import { decode, queryValue, querystringFromStr } from '../address'
import { local } from '../storage'

/** What the person asked for by the way the client was opened. Texts are empty while nobody asked. */
export interface StartIntents {
  urlToShare: string
  composeStream: string
  composeComment: string
  articleToShare: string
  sidToShare: string
  bookmarks: boolean
  sSubModal: string
  sURLToShare: string
  artidToShare: string
  emailToShare: string
  ecommSubscribe: string
  ecommSchedule: string
  launchEdit: string
  newAccount: boolean
}

export const intents: StartIntents = {
  urlToShare: '',
  composeStream: '',
  composeComment: '',
  articleToShare: '',
  sidToShare: '',
  bookmarks: false,
  sSubModal: '',
  sURLToShare: '',
  artidToShare: '',
  emailToShare: '',
  ecommSubscribe: '',
  ecommSchedule: '',
  launchEdit: '',
  newAccount: false,
}

/** The query key of a link for each intent; the same names keep them in local storage. */
const linkKeys = {
  urlToShare: 'uts',
  articleToShare: 'ats',
  sidToShare: 'sid',
  sSubModal: 'sSubModal',
  sURLToShare: 'sURL',
  artidToShare: 'artid',
  emailToShare: 'email',
  ecommSubscribe: 'ecommSub',
  ecommSchedule: 'ecommSch',
} as const

type LinkIntent = keyof typeof linkKeys
const linkIntents = Object.keys(linkKeys) as LinkIntent[]

const bookmarksPath = '/main/articles/Bookmarks'

/** Takes over a link to compose from, with its stream and comment; says whether the text holds one. */
export function checkandSetUTS(text: string): boolean {
  const address = queryValue('uts', text)
  if (!address) return false
  intents.urlToShare = address
  intents.composeStream = queryValue('stream', text) ?? ''
  intents.composeComment = queryValue('comment', text) ?? ''
  return true
}

/** Collects what a cold start left in storage, then what the page's own address asks for. */
export function readStartIntents(page: Pick<Location, 'search' | 'href'> = window.location) {
  for (const name of linkIntents) {
    const stored = local.take(name)
    if (stored) intents[name] = decode(stored)
  }
  if (local.take('Bookmarks')) intents.bookmarks = true

  checkandSetUTS(page.search)
  for (const name of linkIntents) {
    if (name !== 'urlToShare') intents[name] = queryValue(linkKeys[name], page.search) ?? intents[name]
  }

  if (page.href.includes(bookmarksPath)) {
    const shown = local.get('bookmarksIntent')
    if (shown === null) intents.bookmarks = true
    else if (shown === 'false') local.remove('bookmarksIntent')
  }

  const newcomer = queryValue('n', page.search)
  if (newcomer === 't' || newcomer === 'f') intents.newAccount = newcomer === 't'
  intents.launchEdit = querystringFromStr('edit', page.search).join(',')
}

const once = [...Object.values(linkKeys), 'stream', 'comment', 'edit'].map(key => key.toLowerCase())

/** Takes out of the page's address what has been followed: a page that is loaded anew doesn't follow it again. */
export function clearAddress() {
  const { hash, pathname, search } = window.location
  if (!search) return
  // An invitation is good until it is accepted.
  const invited = queryValue('accessCode') || queryValue('sso')
  const isFollowed = (key: string) => once.includes(key) && !(invited && key === 'email')
  const left = search.split(/[?&]/).filter(pair => pair && !isFollowed(pair.split('=')[0]!.toLowerCase()))
  window.history.replaceState(window.history.state, '', pathname + (left.length ? `?${left.join('&')}` : '') + hash)
}

/** The running application, as deep links reach it. */
export interface IntentReceiver {
  customURLoaded(address: string, stream: string, comment: string, email?: string): void
  customArticleLoaded(link?: string, sid?: string, sURL?: string, artid?: string, email?: string): void
  customEcommLoaded(subscribe?: string, schedule?: string): void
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
 * Takes a deep link of the phone app. It is stored at once, since a page that is still loading may load again,
 * and handed to the application shortly after.
 */
export function handleOpenURL(link: string) {
  for (const name of linkIntents) local.set(name, querystringFromStr(linkKeys[name], link).join(','))
  if (window.location.href.includes(bookmarksPath)) {
    intents.bookmarks = true
    local.set('Bookmarks', 'true')
  }
  setTimeout(() => dispatch(link), DISPATCH_DELAY)
}

function dispatch(link: string) {
  /** Hands one intent over; false when the application isn't there yet and the link comes again. */
  const deliver = (send: (application: IntentReceiver) => void) => {
    if (receiver) send(receiver)
    else if (retries < MOST_RETRIES) {
      retries++
      handleOpenURL(link)
      return false
    }
    return true
  }
  const take = (...names: LinkIntent[]) =>
    names.map(name => {
      local.remove(name)
      const value = queryValue(linkKeys[name], link)
      intents[name] = value ?? ''
      return value
    })

  if (checkandSetUTS(link)) {
    local.remove('urlToShare')
    const [email] = take('emailToShare')
    if (!deliver(to => to.customURLoaded(intents.urlToShare, intents.composeStream, intents.composeComment, email)))
      return
  }
  if (queryValue('ats', link)) {
    const [ats, sid, sURL, artid, email] = take(
      'articleToShare',
      'sidToShare',
      'sURLToShare',
      'artidToShare',
      'emailToShare',
    )
    if (!deliver(to => to.customArticleLoaded(ats, sid, sURL, artid, email))) return
  }
  if (queryValue('ecommSub', link) || queryValue('ecommSch', link)) {
    const [subscribe, schedule] = take('ecommSubscribe', 'ecommSchedule')
    if (!deliver(to => to.customEcommLoaded(subscribe, schedule))) return
  }

  const invitation = ['accessCode', 'sso'].filter(key => querystringFromStr(key, link)[0])
  for (const key of invitation) local.set(key, querystringFromStr(key, link)[0]!)
  if (invitation.length) {
    const email = queryValue('email', link)
    if (email) local.set('email', email)
    receiver?.invited()
  }
  if (querystringFromStr('oauth', link).join(',') === 'true') receiver?.loadOAuth(link)
}
