import { html, raw } from 'hono/html'
import { randomUUID } from 'node:crypto'
import { deployment } from '@/platform/deployment'
import { readCallback, type OutcomeCode } from '@/session/auth/outcomes'
import { proveLogin, signIn } from '../../guard'
import * as is from '../../is'
import { answerPage } from '../../page'
import { bodyOf } from '../../request'
import { type LoginFailure } from '../../sample/loginFailures'
import { connectNetwork, findPages, hidePages } from '../../sample/networks'
import { joinNorthlight } from '../../sample/people'
import { type Person, type SampleName } from '../../sample/person'
import { accountOf, area, personWith, perWorld, type Call } from '../../world'
import {
  connectPage,
  failureChoices,
  isConnecting,
  isRenewal,
  loginTypeOf,
  networkAnswers,
  signInPage,
  type LoginType,
  type NetworkAnswer,
} from './loginPages'
import { invitation } from './membership'
import { changeAccounts, facebookGrant, mayChangeNetworks } from './networks'

/** Signing in and connecting networks. The pages are in `loginPages.ts`. */
export const auth = area()

const onPhone = (c: Call) => c.req.query('app') === 't'

interface PendingLogin extends LoginType {
  /** The code of the question that the user has to answer. */
  error: string
  /** The accounts to choose from. */
  accounts: string[]
}

/** Logins that wait for an answer of the user, by the token that comes with it. */
const pendingLogins = perWorld(() => new Map<string, PendingLogin>())

for (const path of ['/auth/linkedin', '/auth/twitter', '/auth/facebook', '/SSO'])
  auth.get(path, c => (isConnecting(c) ? connectPage(c) : signInPage(c)))

auth.post('/auth/done', async c => {
  const chosen = await c.req.parseBody<Record<string, string>>()
  if (chosen.failure) {
    const failure = failureChoices[Number(chosen.failure)]
    return failure ? failLogin(c, failure) : c.notFound()
  }
  // Another tab may have signed a user in while this one showed the people to choose from.
  if (isConnecting(c) && !chosen.as) return finishConnecting(c, networkAnswers[Number(chosen.answer ?? NaN)])

  const person = c.get('world').people.get(chosen.as as SampleName)
  if (!person) return c.notFound()
  const { network } = loginTypeOf(c)
  if (network) connectNetwork(person, network, true)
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
  changeAccounts(c, () => connectNetwork(account, network!, renews))
  if (type === 'FB') facebookGrant(c).complete = !incomplete
  if (incomplete) hidePages(account)
  const hasNews = renews && !renewal && !incomplete && findPages(account, type === 'FB' ? 'Facebook' : network!)
  return finishLogin(c, person, { type, ...(renews && { refeshSocial: hasNews ? 't' : 'f' }) })
}

function failLogin(c: Call, { error, details }: LoginFailure & { error: string }) {
  const { type } = loginTypeOf(c)
  const st = randomUUID()
  pendingLogins(c).set(st, { ...loginTypeOf(c), error, accounts: details?.accounts?.split(',') ?? [] })
  if (error === 'uie') {
    const person = c.get('world').people.get('consumer')!
    joinNorthlight(person)
    signIn(c, person)
  }
  return returnToClient(c, { error, type, st, ...details })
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
  const { email, st } = await bodyOf(c, { email: is.text, st: is.text })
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
