import { queryValue } from '@/platform/address'
import { fetchWithProgress } from '@/platform/connection/fetchWithProgress'
import { deployment } from '@/platform/deployment'
import { takeEarlyAnswer } from '@/platform/launch/earlyRequests'
import { webMarkers, withQuery, type Query } from '@/platform/request'
import { local } from '@/platform/storage'
import { asAct } from './acts'
import { startAnalytics } from './analytics'
import { asChange } from './changes'
import { root } from './root'
import type { ErrorAnswer } from './types/ErrorRecord'
import { leaveIfUserChanged, pageUser, startAgain } from './user/signedIn'
import { user } from './user/state'

export interface RequestOptions {
  params?: Query
  /** A failure shows nothing. */
  quiet?: boolean
  /** A lost connection is only mentioned briefly, as the page itself shows that the request failed. So it is for `GET`. */
  inPassing?: boolean
  /** An answer without a record or a list counts as lost. */
  wantsRecord?: boolean
  /**
   * For a change. Runs when the answer got lost, since the server may have done its work all the same. What this finds
   * there takes the place of the answer; if it finds nothing, the user is told of the failure.
   */
  findLost?: () => Promise<unknown>
  /** A change that shows in no list: `upToDate` doesn't wait for it. */
  changesNoList?: boolean
  /** Milliseconds after which the answer counts as lost. Without `findLost`, the caller itself tells the user. */
  timeout?: number
  /** For a long upload: `progress` gets the part that has been sent, `signal` stops it. */
  watched?: { progress: (part: number) => void; signal: AbortSignal }
}

/** What became of a request. Failures have been shown to the user already, except a time-out. */
export type Outcome<T> =
  | { kind: 'answer'; body: T; status: number }
  | { kind: 'refused'; body: ErrorAnswer }
  | { kind: 'lost' }
  | { kind: 'timeout' }
  /** The user has stopped the upload. */
  | { kind: 'stopped' }
  /** The page starts again for another user, or the answer belongs to the former account. */
  | { kind: 'stale' }

let leaving = false
window.addEventListener('pagehide', () => (leaving = true))
window.addEventListener('pageshow', () => (leaving = false))

type Method = 'GET' | 'POST' | 'DELETE'

/** How many changes are on their way to the server. */
let changes = 0
export const isSending = () => changes > 0

/** Most callers use `get`, `post` or `upload`. */
export function send<T>(
  method: Method,
  path: string,
  body?: unknown,
  options: RequestOptions = {},
): Promise<Outcome<T>> {
  const outcome = askOrFind<T>(method, path, body, options)
  if (method === 'GET' || options.quiet) return outcome
  changes++
  return asAct(outcome.finally(() => changes--))
}

async function askOrFind<T>(method: Method, path: string, body: unknown, options: RequestOptions): Promise<Outcome<T>> {
  const request = () => ask<T>(method, path, body, options)
  const outcome = await (options.findLost && !options.changesNoList ? asChange(request) : request())
  if (outcome.kind !== 'lost') return outcome
  const found = (await options.findLost?.()) as T | undefined
  if (found !== undefined) return { kind: 'answer', body: found, status: 200 }
  // The browser cancels the requests of a page that is being left.
  const { inPassing = method === 'GET' } = options
  if (!options.quiet && !leaving) root.errorObj = { message: 'noConnection', inPassing }
  return outcome
}

async function ask<T>(method: Method, path: string, body: unknown, options: RequestOptions): Promise<Outcome<T>> {
  if (leaveIfUserChanged()) return { kind: 'stale' }
  const askedFor = user.oid
  const ownAccount = queryValue('bp', path) === 't'
  const headers: Record<string, string> = { Accept: 'application/json' }
  const loadsSettings = path.startsWith('/getSettings')
  const address = withQuery(path, {
    ...options.params,
    ...(ownAccount ? {} : { oid: askedFor }),
    // The server refuses what another user's session asks for. A visitor's page may ask who has signed in since.
    user: loadsSettings ? pageUser() || null : pageUser(),
    ...buildMarkers(headers),
  })

  const form = body instanceof FormData
  if (body !== undefined && !form) headers['Content-Type'] = 'application/json'

  let answer: unknown
  let status: number
  try {
    const { timeout, watched } = options
    const target = deployment.app ? deployment.serverURL + address.pathname + address.search : address
    const request = {
      method,
      headers,
      body: form ? body : JSON.stringify(body),
      credentials: deployment.app ? ('include' as const) : ('same-origin' as const),
      signal: watched?.signal ?? (timeout ? AbortSignal.timeout(timeout) : undefined),
    }
    const early = method === 'GET' ? takeEarlyAnswer(address) : undefined
    const response =
      (early && (await early)) ??
      (await (watched ? fetchWithProgress(target, request, watched.progress) : fetch(target, request)))
    const text = await response.text()
    status = response.status
    // The web server has a limit of its own.
    if (status === 413) answer = { valid: false, error: 'tooLarge' }
    else if (!response.ok || foreignPage.test(text)) return { kind: 'lost' }
    else answer = parse(text)
  } catch (error) {
    if (options.watched?.signal.aborted) return { kind: 'stopped' }
    const isLate = options.timeout && error instanceof DOMException && error.name === 'TimeoutError'
    return { kind: isLate && !options.findLost ? 'timeout' : 'lost' }
  }

  const record = answer as (ErrorAnswer & { validSession?: boolean }) | null
  if (record?.error === 'otherUser') {
    startAgain()
    return { kind: 'stale' }
  }
  if (!ownAccount && askedFor !== user.oid) return { kind: 'stale' }
  startAnalytics()

  if (record?.valid === false && !loadsSettings) {
    if (!options.quiet) root.errorObj = record
    return { kind: 'refused', body: record }
  }
  if (record?.validSession === false && !options.quiet) root.errorObj = { error: 'oldVersion' }
  if (options.wantsRecord && !isRecord(answer)) return { kind: 'lost' }
  return { kind: 'answer', body: answer as T, status }
}

/** What the client sends with every request. */
function buildMarkers(headers: Record<string, string>): Query {
  if (!deployment.app) return webMarkers()
  const nounce = local.take('appLoginNounce')
  if (nounce) headers.nounce = nounce
  return {
    ts: Date.now(),
    app: 't',
    aASI: deployment.aASI || null,
    ver: local.get('installedAppVer'),
    sver: local.get('installedStoreVer'),
  }
}

/** A hotel's network or a proxy may answer with a page of its own. */
const foreignPage = /^\s*<(!doctype|html)/i

/** null for an empty body, and the text itself when it isn't JSON. */
function parse(text: string): unknown {
  if (text === '') return null
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}

/** False for an empty answer, a plain text, or one that only says whether the request was valid. */
export const isRecord = <T>(answer: T | null | undefined): answer is T & object =>
  typeof answer === 'object' && answer !== null && Object.keys(answer).join() !== 'valid'

const bodyOf = <T>(outcome: Outcome<T>): T | undefined => (outcome.kind === 'answer' ? outcome.body : undefined)

/** Answers the body. `undefined`: the request failed, and the user has been told. */
export const get = async <T>(path: string, params?: RequestOptions['params'], options?: RequestOptions) =>
  bodyOf(await send<T>('GET', path, undefined, { ...options, params }))

/** Sends JSON; answers like `get`. */
export const post = async <T>(path: string, body?: unknown, options?: RequestOptions) =>
  bodyOf(await send<T>('POST', path, body, options))

/** Sends a form with files; answers like `get`. */
export const upload = async <T>(path: string, form: FormData, options?: RequestOptions) =>
  bodyOf(await send<T>('POST', path, form, options))
