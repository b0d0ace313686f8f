import { decode, querystringFromStr } from '@/platform/address'
import type { LanguageTable } from '@/texts'
import { fillText } from '@/texts/fillText'

/** What an outcome leaves in local storage for the next start of the client. */
export interface Details {
  /** Names of organisations, applications or accounts. */
  errorTxt: string
  contactEmail: string
  /** The network that was signed in with. */
  type: string
  /** By this the server knows the login about which the person still has to decide. */
  st: string
  code: string
  code2: string
  msg: string
}

/** The details, and what else a message depends on. */
interface Told extends Details {
  /** The web app's own address. */
  site: string
  framed: boolean
  /** The person belongs to an organisation. */
  member: boolean
  /** The address that was entered for single sign-on. */
  ssoEmail: string
}

interface Outcome {
  /** Each detail and the parameter of the callback that gives it. */
  keeps?: Partial<Record<keyof Details, string>>
  /** Parameters without a value leave nothing behind. */
  onlyGiven?: true
  /** Replaces the name of the application above the explanation. */
  title?: (texts: LanguageTable) => string
  /** Explains it, when there is nothing to decide. */
  says?: (texts: LanguageTable, about: Told) => string
}

function accountNotFound({ controller }: LanguageTable, { type, ssoEmail, framed, member }: Told): string {
  if (member) return controller.accountNotFoundTryAnother
  if (type === 'SSO')
    return ssoEmail
      ? fillText(controller.accountNotFoundSSO, { '[ssoId]': ssoEmail })
      : controller.accountNotFoundSSO.replace(' ([ssoId])', '')
  return framed ? controller.accountNotFoundFramed : controller.accountNotFound
}

/**
 * Every way in which a login or the connection of a network can end other than well, by the server's code for it. The
 * first whose code a callback holds is meant.
 */
const outcomes = {
  tExp: { says: ({ controller }) => controller.tokenExpired },
  iau: { title: texts => texts.inactiveUserModal.title, says: texts => texts.inactiveUserModal.msg },
  ne: {},
  sunf: { says: accountNotFound },
  sre: {
    keeps: { code: 'code', msg: 'msg', code2: 'code2' },
    title: texts => texts.samlResponseErrorModal.title,
    says({ samlResponseErrorModal: { msg, errorCode } }, about) {
      const codes = [about.code, about.code2].filter(Boolean).join(', ')
      return [msg, `${errorCode}: ${codes}`, about.msg].filter(Boolean).join('\n')
    },
  },
  dna: {
    keeps: { errorTxt: 'entNames', contactEmail: 'email' },
    says: ({ controller }, { errorTxt, contactEmail }) =>
      fillText(controller.emailDomainBlocked, { '[client]': errorTxt, '[email]': contactEmail }),
  },
  unf: { keeps: { type: 'type' }, says: accountNotFound },
  uie: {
    keeps: { errorTxt: 'entNames', st: 'st' },
    says: ({ controller }, { errorTxt }) => controller.enterpriseAccount + errorTxt + controller.enterpriseUpgrade,
  },
  uiop: { keeps: { errorTxt: 'entNames', st: 'st' }, onlyGiven: true },
  mc: { keeps: { errorTxt: 'accounts', st: 'st' } },
  cc: { keeps: { type: 'type', st: 'st' } },
  wwl: {
    keeps: { errorTxt: 'wl' },
    says: ({ controller }, { errorTxt }) => controller.accountRegisteredWithApp + errorTxt + controller.gotoThatApp,
  },
  twma: {
    keeps: { errorTxt: 'lb' },
    says: ({ controller }, { errorTxt }) =>
      errorTxt === 'true' ? controller.useOtherTWaccount : controller.multipleTolvaroTWaccount,
  },
  nnt: { says: ({ controller }) => controller.existingTWAccount },
  nafp: { says: ({ controller }, { site }) => controller.createAcctPlugin + site },
  uaa: { title: texts => texts.activatedUserModal.title, says: texts => texts.activatedUserModal.msg },
  fsso: {
    keeps: { errorTxt: 'entNames' },
    onlyGiven: true,
    says: ({ controller }, { errorTxt }) => fillText(controller.forceSSO, { '[ClientName]': errorTxt }),
  },
  t: {},
} satisfies Record<string, Outcome>

export type OutcomeCode = keyof typeof outcomes

export const outcomeOf = (code: string): Outcome | undefined =>
  Object.hasOwn(outcomes, code) ? outcomes[code as OutcomeCode] : undefined

/** The outcome codes under which the next start finds a network whose own login failed. */
const networkErrors = { LI: 'Linkedin_error', TW: 'Twitter_error', SSO: 'SSO_error', FB: 'Facebook_error' }

/**
 * What the text with which an authorisation page returns leaves in local storage: the proof of a login that succeeded,
 * or the code of another outcome with its details, all still percent-encoded. Nothing when it is no such text.
 */
export function readCallback(callback: string): Record<string, string> | undefined {
  const value = (key: string) => querystringFromStr(key, callback).join(',')
  const path = value('path')
  /** The accounts screen tells beside the network what came of connecting it. */
  const forAccounts = decode(path).includes('main/settings/account')
  if (callback.includes('nounce')) {
    const kept: Record<string, string> = { appLoginNounce: value('nounce'), path }
    if (forAccounts) kept.authType = value('type')
    if (callback.includes('refeshSocial')) kept.refeshSocial = value('refeshSocial')
    return kept
  }
  const code = Object.keys(outcomes).find(known => callback.includes(`error=${known}`))
  if (!code) return undefined
  if (code === 't')
    return { authType: networkErrors[value('type') as keyof typeof networkErrors] ?? networkErrors.FB, path }

  const { keeps = {}, onlyGiven } = outcomeOf(code)!
  const details = Object.entries(keeps).map(([detail, parameter]) => [detail, value(parameter)] as const)
  return {
    authType: code,
    ...Object.fromEntries(details.filter(([, given]) => given || !onlyGiven)),
    ...(forAccounts && { type: value('type') }),
    path,
  }
}
