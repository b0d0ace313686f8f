import { deployment } from '../deployment'
import { settingsQuery, webMarkers, withQuery, type Query } from '../request'
import { sinceFromDays } from '../since'
import { lastStart, seemsSignedIn } from './lastStart'

/** How many days the home feed goes back by default. */
export const USUAL_DAYS = 30

/** How long an early answer may be used, in ms. */
const MAX_AGE = 30_000

type Answer = Pick<Response, 'ok' | 'status' | 'text'>

const requests: { address: URL; answer: Promise<Answer | undefined> }[] = []

export const forgetEarlyAnswers = () => void (requests.length = 0)

/** Reads the body ahead as well, so that the page isn't drawn before it is there. */
async function readWhole(coming: Promise<Response>): Promise<Answer> {
  const response = await coming
  const text = await response.text()
  return { ok: response.ok, status: response.status, text: async () => text }
}

function ask(path: string, query: Query = {}) {
  const address = withQuery(path, { ...query, ...webMarkers() })
  const answer = readWhole(
    fetch(address, { headers: { Accept: 'application/json' }, signal: AbortSignal.timeout(MAX_AGE) }),
  )
  // If one fails, all are sent again: the answers of a start belong together.
  requests.push({ address, answer: answer.catch(forgetEarlyAnswers) })
}

const leadsToFeed = ({ hash, search }: Location) => !search && /^(#!)?\/?(sign-in|main\/articles\/?)?$/.test(hash)

/**
 * Asks for what the first page shows while its code is still loading. Not in the phone app, which has to prove its login
 * first.
 */
export function sendEarlyRequests() {
  if (deployment.app || !seemsSignedIn()) return
  ask('/getSettings', settingsQuery())
  // After a reload, the feed shows the period that the user has chosen there.
  const { daysAgo = USUAL_DAYS } = { ...lastStart(), ...window.history.state?.visit?.params }
  if (daysAgo === false || !leadsToFeed(window.location)) return
  ask('/getArticles', { sDate: daysAgo === null ? null : sinceFromDays(daysAgo) })
  ask('/notification/getActive')
}

/** Whether the first page is probably the feed. */
export const expectsFeed = () => requests.some(({ address }) => address.pathname === '/getArticles')

/** These may differ by the time between two requests. */
const times = ['ts', 'sDate']

function isSame(a: URLSearchParams, b: URLSearchParams) {
  const keys = new Set([...a.keys(), ...b.keys()])
  // An early request can't name the user yet.
  keys.delete('user')
  return [...keys].every(
    key =>
      a.get(key) === b.get(key) || (times.includes(key) && Math.abs(Number(a.get(key)) - Number(b.get(key))) < MAX_AGE),
  )
}

/** The early answer to the same request, once. Nothing when there is none, or when it got lost. */
export function takeEarlyAnswer(address: URL): Promise<Answer | undefined> | undefined {
  const index = requests.findIndex(request => request.address.pathname === address.pathname)
  const [found] = index < 0 ? [] : requests.splice(index, 1)
  return found && isSame(found.address.searchParams, address.searchParams) ? found.answer : undefined
}
