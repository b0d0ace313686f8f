import { reactive } from 'vue'
import { local, session } from '@/platform/storage'

/** The sign-in form for members of an organisation, which the intro screen shows in place of the network buttons. */
export const enterpriseForm = reactive({ shown: false, signUpLinkClicked: false })

/** Shows or hides the form; somebody who came to sign up isn't offered that again. */
export function loadEnterpriseLogin(shown: boolean, signUpLinkClicked = false) {
  Object.assign(enterpriseForm, { shown, signUpLinkClicked })
}

const typed = 'joinEmail'

/** The address typed there outlives a new start in this tab; the access code is kept nowhere. */
export const keptEmail = () => session.get(typed) ?? ''
export const keepEmail = (email: string) => session.set(typed, email)

const allowed = 'joinLogins'

/** By which networks an organisation that has accepted a visitor lets them sign in: that outlives a new start as well. */
export const keptLogins = () => session.read<string[]>(allowed)
export const keepLogins = (networks: string[]) => session.write(allowed, networks)
export const forgetLogins = () => session.remove(allowed)

/** What a visitor typed, or an organisation's link brought along, isn't for whoever comes after somebody has signed in. */
export function forgetVisitor() {
  session.remove(typed)
  forgetLogins()
  for (const prefill of ['accessCode', 'email', 'sso']) local.remove(prefill)
}
