import { reactive } from 'vue'
import { local } from '@/platform/storage'
import { unsavedPlace } from '@/session/unsaved'

/** The access-code form, which the sign-in screen shows in place of the network buttons. */
export const enterpriseForm = reactive({ shown: false, signUpLinkClicked: false })

/** `signUpLinkClicked`: the user came to sign up, so the screen doesn't offer that again. */
export function loadEnterpriseLogin(shown: boolean, signUpLinkClicked = false) {
  Object.assign(enterpriseForm, { shown, signUpLinkClicked })
}

// What a visitor has entered survives a reload in this tab. No user is known yet.

export const joinEmail = unsavedPlace<string>('e-mail to join')

/** The access code or the activated token for which the organisation has accepted the visitor. */
export const joinProof = unsavedPlace<{ code: string } | { token: string }>('proof to join')

/** After a sign-in: the next visitor must not find what this one entered, or what an organisation's link filled in. */
export function forgetVisitor() {
  joinEmail.write(undefined)
  joinProof.write(undefined)
  for (const prefill of ['accessCode', 'email', 'sso']) local.remove(prefill)
}
