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

/** What a visitor typed, or an organisation's link brought along, isn't for whoever comes after somebody has signed in. */
export function forgetVisitor() {
  session.remove(typed)
  for (const prefill of ['accessCode', 'email', 'sso']) local.remove(prefill)
}
