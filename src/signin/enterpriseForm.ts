import { reactive } from 'vue'

/** The sign-in form for members of an organisation, which the intro screen shows in place of the network buttons. */
export const enterpriseForm = reactive({ shown: false, signUpLinkClicked: false })

/** Shows or hides the form; somebody who came to sign up isn't offered that again. */
export function loadEnterpriseLogin(shown: boolean, signUpLinkClicked = false) {
  Object.assign(enterpriseForm, { shown, signUpLinkClicked })
}
