import { html, raw } from 'hono/html'
import { randomUUID } from 'node:crypto'
import { deployment } from '@/platform/deployment'
import { readCallback, type OutcomeCode } from '@/session/auth/outcomes'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import { proveLogin, signIn } from '../../guard'
import { answerPage } from '../../page'
import { loginFailures, type LoginFailure } from '../../sample/loginFailures'
import { connectNetwork, findPages, hidePages } from '../../sample/networks'
import { joinNorthlight } from '../../sample/people'
import { sampleNames, type Person, type SampleName } from '../../sample/person'
import { accountOf, area, personWith, perWorld, type Call } from '../../world'
import { invitation } from './membership'
import { facebookGrant, mayChangeNetworks } from './networks'

/** Pages that stand in for the networks and for single sign-on. You pick a person, or a login that fails. */
export const auth = area()

interface LoginType {
  /** The client's name for this way to sign in. */
  type: string
  title: string
  network?: NetworkKey
}

/** By the `t` of the address. */
const loginTypes: Record<string, LoginType> = {
  li: { type: 'LI', title: 'LinkedIn', network: 'LinkedIn' },
  tw: { type: 'TW', title: 'X', network: 'Twitter' },
  fb: { type: 'FB', title: 'Facebook', network: 'Facebook' },
  ig: { type: 'FB', title: 'Instagram', network: 'IG' },
  saml: { type: 'SSO', title: 'single sign-on' },
}

const loginTypeOf = (c: Call) => loginTypes[c.req.query('t') ?? ''] ?? loginTypes.li!
const onPhone = (c: Call) => c.req.query('app') === 't'

const isRenewal = (c: Call) => c.req.query('refreshSocial') === 'true'

/** A signed-in user connects a network. Single sign-on always signs in. */
const isConnecting = (c: Call) => !!c.get('person') && !!loginTypeOf(c).network

interface PendingLogin extends LoginType {
  /** The code of the question that the user has to answer. */
  error: string
  /** The accounts to choose from. */
  accounts: string[]
}

/** Logins that wait for an answer of the user, by the token that comes with it. */
const pendingLogins = perWorld(() => new Map<string, PendingLogin>())

const failureChoices = Object.entries(loginFailures).flatMap(([error, ways]) => ways.map(way => ({ error, ...way })))

/** A rare answer of a network to a user who connects it or renews the connection. */
interface NetworkAnswer {
  label: string
  /** "f": there are no new pages. "wa": the user is signed in to another account there. */
  renewal?: 'f' | 'wa'
  /** Facebook doesn't get all permissions. */
  incomplete?: true
  on?: string[]
}

const networkAnswers: NetworkAnswer[] = [
  { label: 'There are no new pages', renewal: 'f', on: ['LI', 'FB'] },
  { label: 'Signed in to another account there', renewal: 'wa' },
  { label: 'Without the permission for the pages', incomplete: true, on: ['FB'] },
]

for (const path of ['/auth/linkedin', '/auth/twitter', '/auth/facebook', '/SSO'])
  auth.get(path, c => (isConnecting(c) ? connectPage(c) : signInPage(c)))

function signInPage(c: Call) {
  const { title } = loginTypeOf(c)
  const invited = invitation(c).email
  const people = [...c.get('world').people.values()].filter(({ name }) => !invited || name === 'newcomer')
  const aboutOf = (name: SampleName) => (invited ? 'a new member' : sampleNames[name])
  return answerPage(
    c,
    `Sign in with ${title}`,
    html`<p>This page stands in for ${title}. Who would you like to be?</p>
      ${form(
        c,
        html`<ul>
          ${people.map(
            ({ name, settings: { profile } }) =>
              html`<li>
                <button name="as" value="${name}">
                  <img src="${profile!.pic}" alt="" width="40" height="40" />
                  <span>${profile!.firstName} ${profile!.lastName}<small>${aboutOf(name)}</small></span>
                </button>
              </li>`,
          )}
        </ul>`,
        'visitor',
      )}`,
  )
}

/** Only the network needs this answer; the client never gets it. */
const audienceField = html`<label>
  Who may see what is posted?
  <select name="audience">
    <option>Everybody</option>
    <option>Friends</option>
    <option>Only me</option>
  </select>
</label>`

function connectPage(c: Call) {
  const { title, type, network } = loginTypeOf(c)
  const { profile, socialNetworks } = accountOf(c).settings
  const { firstName, lastName } = profile!
  const renews = isRenewal(c)
  // Renewing Facebook also renews Instagram, so one without accounts is new.
  const isNew = !renews || (network === 'IG' && !Object.keys(socialNetworks?.IG?.accounts ?? {}).length)
  const verb = isNew ? 'Connect' : 'Renew'
  return answerPage(
    c,
    `${verb} ${title}`,
    html`<p>This page stands in for ${title}. May Amplisto share there for ${firstName} ${lastName}?</p>
      ${form(
        c,
        html`${network === 'Facebook' ? audienceField : ''}
          <button class="main" name="connect" value="t">${verb} ${title}</button>`,
        'member',
        choices('answer', networkAnswers, ({ renewal, on = [type] }) => on.includes(type) && (renews || !renewal)),
      )}`,
  )
}

type Markup = ReturnType<typeof html> | ''

/** The usual choices, and below them the rare ones. */
const form = (c: Call, usual: Markup, who: LoginFailure['only'], more: Markup = '') =>
  html`<form method="post" action="/auth/done${new URL(c.req.url).search}">
    ${usual}
    <details>
      <summary>Or see what else can happen</summary>
      ${more}
      ${choices('failure', failureChoices, ({ only = who, on }) => only === who && (!on || on === loginTypeOf(c).type))}
    </details>
  </form>`

const choices = <T extends { label: string }>(name: string, ways: T[], fits: (way: T) => boolean) =>
  html`<ul>
    ${ways.map((way, index) =>
      fits(way) ? html`<li><button name="${name}" value="${index}">${way.label}</button></li>` : '',
    )}
  </ul>`

auth.post('/auth/done', async c => {
  const chosen = await c.req.parseBody<Record<string, string>>()
  if (chosen.failure) return failLogin(c, failureChoices[Number(chosen.failure)]!)
  if (isConnecting(c)) return finishConnecting(c, networkAnswers[Number(chosen.answer ?? NaN)])

  const person = c.get('world').people.get(chosen.as as SampleName)
  if (!person) return c.notFound()
  const { network } = loginTypeOf(c)
  if (network) connectNetwork(person, network)
  invitation(c).accept(person)
  return finishLogin(c, person)
})

/** A browser gets a session. The phone app gets a proof, with which it starts its own. */
function finishLogin(c: Call, person: Person, given: Record<string, string> = {}) {
  if (onPhone(c)) return returnToClient(c, { nounce: proveLogin(c, person), ...given })
  signIn(c, person)
  return returnToClient(c, { nounce: '', ...given })
}

function finishConnecting(c: Call, { renewal, incomplete }: Partial<NetworkAnswer> = {}) {
  const { type, network } = loginTypeOf(c)
  const person = c.get('person')!
  const account = accountOf(c)
  if (!mayChangeNetworks(c)) return c.text('A delegate may not change these connections.', 403)

  const renews = isRenewal(c)
  if (renewal === 'wa') {
    const email = account.settings.profile!.email
    return finishLogin(c, person, {
      type,
      refeshSocial: `wa|||${email.replace(/@.*/, '@elsewhere.example')}|||${email}`,
    })
  }
  connectNetwork(account, network!, renews)
  if (type === 'FB') facebookGrant(c).complete = !incomplete
  if (incomplete) hidePages(account)
  const hasNews = renews && !renewal && !incomplete && findPages(account, type === 'FB' ? 'Facebook' : network!)
  return finishLogin(c, person, { type, ...(renews && { refeshSocial: hasNews ? 't' : 'f' }) })
}

function failLogin(c: Call, { error, details: gives }: LoginFailure & { error: string }) {
  const { type } = loginTypeOf(c)
  const st = randomUUID()
  pendingLogins(c).set(st, { ...loginTypeOf(c), error, accounts: gives?.accounts?.split(',') ?? [] })
  if (error === 'uie') {
    const person = c.get('world').people.get('consumer')!
    joinNorthlight(person)
    signIn(c, person)
  }
  return returnToClient(c, { error, type, st, ...gives })
}

/**
 * The phone app gets a link with the outcome. A browser finds it in the local storage when the page starts again; if
 * the login ran in its own window, the page behind it starts again.
 */
function returnToClient(c: Call, given: Record<string, string>) {
  const path = isConnecting(c) && !c.get('person')!.settings.intro ? '/main/settings/account' : ''
  const text = Object.entries({ ...given, path }).map(([key, value]) => `${key}=${encodeURIComponent(value)}`)
  const callback = `${deployment.URL_SCHEME}?oauth=true&${text.join('&')}`
  const { appLoginNounce: _, ...kept } = readCallback(callback)!
  const outcome = JSON.stringify(onPhone(c) ? { callback } : { kept }).replaceAll('<', '\\u003c')
  return answerPage(
    c,
    'One moment…',
    html`<p>Taking you back to Amplisto.</p>
      <script>
        const { callback, kept } = ${raw(outcome)}
        if (callback) {
          // The simulated phone shows this page in a frame and can't see a link to the app's own scheme.
          if (parent === window) location.replace(callback)
          else parent.postMessage({ openURL: callback }, location.origin)
        } else {
          for (const [key, value] of Object.entries(kept)) localStorage.setItem(key, value)
          if (opener) {
            opener.location.reload()
            close()
          } else location.replace('/')
        }
      </script>`,
  )
}

// Answers to the questions of a login.

/** Finds the login that waits for this answer. Each token works once. */
function takePendingLogin(c: Call, error: OutcomeCode, st: string | undefined) {
  const login = pendingLogins(c).get(st ?? '')
  pendingLogins(c).delete(st ?? '')
  return login?.error === error ? login : undefined
}

auth.post('/confirmMultiAccount', async c => {
  const { email, st } = await c.req.json<{ email: string; st: string }>()
  const person = personWith(c, email)
  const offered = takePendingLogin(c, 'mc', st)?.accounts
  if (!person || !offered?.includes(email)) return c.json({ redirect: true, error: 'No login waits for this account.' })
  signIn(c, person)
  return c.json({})
})

auth.get('/confirmAttachSocialProfile', c => {
  const login = takePendingLogin(c, 'uiop', c.req.query('st'))
  const attach = !!login?.network && c.req.query('bool') === 'true'
  if (attach) connectNetwork(accountOf(c), login.network!)
  return c.json({ redirect: attach })
})

auth.post('/auth/apple', c => c.json({ nounce: proveLogin(c, c.get('world').people.get('consumer')!) }))
