import { deployment } from '../deployment'
import { settingsQuery, webMarkers, withQuery, type Query } from '../request'
import { sinceFromDays } from '../since'
import { habits, seemsSignedIn } from './habits'

/** How far the home feed goes back for most people, in days. */
export const USUAL_WINDOW = 30

/** A later question wants a new answer. */
const FRESH = 30_000

type Answer = Pick<Response, 'ok' | 'status' | 'text'>

/** What was asked before there was anybody to take the answer. */
const asked: { address: URL; answer: Promise<Answer | undefined> }[] = []

export const forgetAnswers = () => void (asked.length = 0)

/** Whoever takes an answer that has come is to have it at once, before the page is drawn without it. */
async function readWhole(coming: Promise<Response>): Promise<Answer> {
  const response = await coming
  const text = await response.text()
  return { ok: response.ok, status: response.status, text: async () => text }
}

function ask(path: string, query: Query = {}) {
  const address = withQuery(path, { ...query, ...webMarkers() })
  const answer = readWhole(
    fetch(address, { headers: { Accept: 'application/json' }, signal: AbortSignal.timeout(FRESH) }),
  )
  // When one is lost, all are asked again: the answers of a start belong together.
  asked.push({ address, answer: answer.catch(forgetAnswers) })
}

const leadsToFeed = ({ hash, search }: Location) => !search && /^(#!)?\/?(sign-in|main\/articles\/?)?$/.test(hash)

/**
 * Asks for what the first page of a signed-in person shows, while its code is still on the way. The phone app has to
 * prove its login first.
 */
export function askAhead() {
  if (deployment.app || !seemsSignedIn()) return
  ask('/getSettings', settingsQuery())
  const { daysAgo = USUAL_WINDOW } = habits()
  if (daysAgo === false || !leadsToFeed(window.location)) return
  ask('/getArticles', { sDate: daysAgo === null ? null : sinceFromDays(daysAgo) })
  ask('/notification/getActive')
}

/** Whether the first page will be the feed, as far as one can tell. */
export const expectsFeed = () => asked.some(({ address }) => address.pathname === '/getArticles')

/** The moments in two questions for the same thing differ by the time between them. */
const moments = ['ts', 'sDate']

function isSame(one: URLSearchParams, other: URLSearchParams) {
  const keys = new Set([...one.keys(), ...other.keys()])
  return [...keys].every(
    key =>
      one.get(key) === other.get(key) ||
      (moments.includes(key) && Math.abs(Number(one.get(key)) - Number(other.get(key))) < FRESH),
  )
}

/** The answer that is under way to the very same question; each is given once. Without one, or when it gets lost, nothing. */
export function takeAnswer(address: URL): Promise<Answer | undefined> | undefined {
  const place = asked.findIndex(question => question.address.pathname === address.pathname)
  const [found] = place < 0 ? [] : asked.splice(place, 1)
  return found && isSame(found.address.searchParams, address.searchParams) ? found.answer : undefined
}
