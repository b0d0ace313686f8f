import { decode, querystringFromStr } from '@/platform/address'
import type { LanguageTable } from '@/texts'
import { fillText } from '@/texts/fillText'

/** What local storage keeps of an outcome until the next start. */
export interface Details {
  /** Names of organisations, applications or accounts. */
  errorTxt: string
  contactEmail: string
  type: string
  /** The server's key of a login about which the user still has to decide. */
  st: string
  code: string
  code2: string
  msg: string
}

/** What the explanation of an outcome depends on. */
interface Circumstances extends Details {
  /** The web app's own address. */
  site: string
  framed: boolean
  /** The user belongs to an organisation. */
  member: boolean
  /** The e-mail address that was entered for single sign-on. */
  ssoEmail: string
}

interface Outcome {
  /** The details to store, each with its key in the login page's answer. */
  keeps?: Partial<Record<keyof Details, string>>
  /** Empty details aren't stored. */
  onlyGiven?: true
  /** Replaces the application's name above the explanation. */
  title?: (texts: LanguageTable) => string
  /** The explanation, when there is nothing to decide. */
  says?: (texts: LanguageTable, about: Circumstances) => string
}

function accountNotFound({ controller }: LanguageTable, { type, ssoEmail, framed, member }: Circumstances): string {
  if (member) return controller.accountNotFoundTryAnother
  if (type === 'SSO')
    return ssoEmail
      ? fillText(controller.accountNotFoundSSO, { '[ssoId]': ssoEmail })
      : controller.accountNotFoundSSO.replace(' ([ssoId])', '')
  return framed ? controller.accountNotFoundFramed : controller.accountNotFound
}

/** Every way in which a login can fail, by the server's code. The first code that an answer contains counts. */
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

/** The codes that the next start gets when a network's own login failed. */
const networkErrors = { LI: 'Linkedin_error', TW: 'Twitter_error', SSO: 'SSO_error', FB: 'Facebook_error' }

/**
 * Reads a login page's answer. Gives what local storage has to keep of it, still percent-encoded: the proof of a login
 * that succeeded, or the code of a failure with its details. Nothing for any other text.
 */
export function readCallback(callback: string): Record<string, string> | undefined {
  const value = (key: string) => querystringFromStr(key, callback).join(',')
  const path = value('path')
  /** The accounts screen shows the result beside the network. */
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
