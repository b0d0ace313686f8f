import { html } from 'hono/html'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import { answerPage } from '../../page'
import { loginFailures, type LoginFailure } from '../../sample/loginFailures'
import { sampleNames, type SampleName } from '../../sample/person'
import { accountOf, type Call } from '../../world'
import { invitation } from './membership'

// Pages that stand in for the networks and for single sign-on. You pick a person, or a login that fails.

export interface LoginType {
  /** The client's name for this way to sign in. */
  type: string
  title: string
  network?: NetworkKey
}

/** By the `t` of the address. */
const loginTypes = {
  li: { type: 'LI', title: 'LinkedIn', network: 'LinkedIn' },
  tw: { type: 'TW', title: 'X', network: 'Twitter' },
  fb: { type: 'FB', title: 'Facebook', network: 'Facebook' },
  ig: { type: 'FB', title: 'Instagram', network: 'IG' },
  saml: { type: 'SSO', title: 'single sign-on' },
} satisfies Record<string, LoginType>

export function loginTypeOf(c: Call): LoginType {
  const asked = c.req.query('t') ?? ''
  return Object.hasOwn(loginTypes, asked) ? loginTypes[asked as keyof typeof loginTypes] : loginTypes.li
}
export const isRenewal = (c: Call) => c.req.query('refreshSocial') === 'true'

/** A signed-in user connects a network. Single sign-on always signs in. */
export const isConnecting = (c: Call) => !!c.get('person') && !!loginTypeOf(c).network

export const failureChoices = Object.entries(loginFailures).flatMap(([error, ways]) =>
  ways.map(way => ({ error, ...way })),
)

/** A rare answer of a network to a user who connects it or renews the connection. */
export interface NetworkAnswer {
  label: string
  /** "f": there are no new pages. "wa": the user is signed in to another account there. */
  renewal?: 'f' | 'wa'
  /** Facebook doesn't get all permissions. */
  incomplete?: true
  on?: string[]
}

export const networkAnswers: NetworkAnswer[] = [
  { label: 'There are no new pages', renewal: 'f', on: ['LI', 'FB'] },
  { label: 'Signed in to another account there', renewal: 'wa' },
  { label: 'Without the permission for the pages', incomplete: true, on: ['FB'] },
]

export function signInPage(c: Call) {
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

export function connectPage(c: Call) {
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
