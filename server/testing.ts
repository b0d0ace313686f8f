import { File as NodeFile } from 'node:buffer'
import { afterAll, beforeEach } from 'vitest'
import type { SampleName } from './sample/person'

/**
 * In unit tests, `fetch` calls the local back end in the same process, with cookies like a browser. Each test starts as
 * a visitor in a new world, with empty storage and no open alerts.
 */
Object.assign(globalThis, {
  deployment: {
    app: false,
    mobile: false,
    appName: 'TLV',
    appTitle: 'Tolvaro',
    appIcon: 'img/TLV.svg',
    global: { jsVer: 'test' },
  },
})

const { app } = await import('./app')
const { popups } = await import('@/session/popups')
const { emptyState, user } = await import('@/session/user/state')
Object.assign((await import('@/articles/openers')).openers, (await import('@/shell/openers')).openers)
// Texts with markup are complete at once.
await (await import('@/platform/markup')).fetchSanitiser()
const cookies = new Map<string, string>()

/** All requests of the current test, as "GET /path". */
export const requests: string[] = []

type PathTest = (path: string) => boolean
let losesRequest: PathTest | undefined
let losesAnswer: PathTest | undefined

/** These requests don't reach the server, until the test ends or `reconnect` is called. */
export const disconnect = (fails: PathTest = () => true) => (losesRequest = fails)
/** These requests reach the server, but their answers get lost. */
export const loseAnswers = (fails: PathTest) => (losesAnswer = fails)
export const reconnect = () => (losesRequest = losesAnswer = undefined)

const replacedAnswers = new Map<string, string | ((answer: string) => string)>()

/** The server does what this path asks for, but the client gets this answer instead, until the test ends. */
export const replaceAnswer = (path: string, answer: string | ((answer: string) => string)) =>
  void replacedAnswers.set(path, answer)

globalThis.fetch = async (input, init) => {
  const url = new URL(input instanceof Request ? input.url : input, window.location.href)
  requests.push(`${init?.method ?? 'GET'} ${url.pathname}`)
  if (losesRequest?.(url.pathname)) throw new TypeError('Failed to fetch')

  const headers = new Headers(init?.headers)
  headers.set('cookie', [...cookies].map(([name, value]) => `${name}=${value}`).join('; '))
  const response = await app.request(url.href, { ...init, headers, body: await nodeBody(init?.body), signal: null })
  cookiesFrom(response).forEach(remember)
  if (losesAnswer?.(url.pathname)) throw new TypeError('Failed to fetch')
  const other = replacedAnswers.get(url.pathname)
  if (other === undefined) return response
  return new Response(typeof other === 'string' ? other : other(await response.text()))
}

export const cookiesFrom = ({ headers }: Response) =>
  [...headers].flatMap(([name, value]) => (name === 'set-cookie' ? value : []))

function remember(cookie: string) {
  const [, name, value] = cookie.match(/^([^=]+)=([^;]*)/)!
  if (/Max-Age=0/i.test(cookie)) cookies.delete(name!)
  else cookies.set(name!, value!)
  if (!/HttpOnly/i.test(cookie)) document.cookie = cookie
}

/** Turns the form data of the test page into that of Node.js, which the server can read. */
async function nodeBody(body: BodyInit | null | undefined): Promise<BodyInit | null | undefined> {
  if (!(body instanceof FormData)) return body
  const form = await new Response(new URLSearchParams()).formData()
  for (const [name, value] of body.entries()) {
    if (typeof value === 'string') form.append(name, value)
    else form.append(name, new NodeFile([Buffer.from(await value.arrayBuffer())], value.name) as Blob)
  }
  return form
}

/** jsdom has no `arrayBuffer` of its own. */
Blob.prototype.arrayBuffer ??= function () {
  return new Promise<ArrayBuffer>(resolve => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as ArrayBuffer)
    reader.readAsArrayBuffer(this)
  })
}

/** Signing in loads the page again, so its user is unknown after that. `life` is the session's length in milliseconds. */
export function signInAs(name: SampleName, life?: number) {
  Object.assign(user, emptyState())
  return fetch(`/auth/sample?as=${name}&life=${life ?? ''}`)
}

// Timers that a test leaves behind would fire after its page is gone.
const { setTimeout } = globalThis
const timers: ReturnType<typeof setTimeout>[] = []
globalThis.setTimeout = Object.assign(
  (...[act, ...when]: Parameters<typeof setTimeout>) => timers[timers.push(setTimeout(act, ...when)) - 1]!,
  setTimeout,
)
afterAll(() => timers.forEach(clearTimeout))

beforeEach(() => {
  reconnect()
  replacedAnswers.clear()
  requests.length = 0
  for (const name of cookies.keys()) document.cookie = `${name}=; Max-Age=0; path=/`
  cookies.clear()
  localStorage.clear()
  sessionStorage.clear()
  Object.assign(user, emptyState())
  popups.length = 0
})
