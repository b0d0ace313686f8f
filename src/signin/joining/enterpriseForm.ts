import { reactive } from 'vue'
import { local, session } from '@/platform/storage'

/** The access-code form, which the sign-in screen shows in place of the network buttons. */
export const enterpriseForm = reactive({ shown: false, signUpLinkClicked: false })

/** `signUpLinkClicked`: the user came to sign up, so the screen doesn't offer that again. */
export function loadEnterpriseLogin(shown: boolean, signUpLinkClicked = false) {
  Object.assign(enterpriseForm, { shown, signUpLinkClicked })
}

// What a visitor has entered survives a reload in this tab; only the access code isn't kept.

const emailKey = 'joinEmail'

export const keptEmail = () => session.get(emailKey) ?? ''
export const keepEmail = (email: string) => session.set(emailKey, email)

const loginsKey = 'joinLogins'

/** The networks that the organisation allows for signing in, once it has accepted the visitor. */
export const keptLogins = () => session.read<string[]>(loginsKey)
export const keepLogins = (networks: string[]) => session.write(loginsKey, networks)
export const forgetLogins = () => session.remove(loginsKey)

/** After a sign-in: the next visitor must not find what this one entered, or what an organisation's link filled in. */
export function forgetVisitor() {
  session.remove(emailKey)
  forgetLogins()
  for (const prefill of ['accessCode', 'email', 'sso']) local.remove(prefill)
}
