import { getCookie } from '@/platform/address'
import { sanitise } from '@/platform/markup'
import { langDoc } from '@/session/LangService'
import { showPopup } from '@/session/popups'
import { updateSettings, user } from '@/session/UserData'
import HideableNotice from './HideableNotice.vue'

const HALF_A_YEAR = 180 * 86_400

/** Some organisations show a notice before each e-mail, until the user hides it. */
export async function showEmailNotice() {
  const notice = user.settings.entTools?.emailMsg
  if (!notice?.msg || getCookie('ceMsg')) return
  void updateSettings('set client email msg seen', ({ entTools }) => {
    if (entTools?.emailMsg) entTools.emailMsg.chk = new Date().toISOString()
  })
  let hides = false
  await showPopup({
    title: langDoc.controller.emailNotice,
    body: HideableNotice,
    props: {
      words: sanitise(notice.msg),
      label: langDoc.controller.dontShowAgain,
      note: (hide: boolean) => (hides = hide),
    },
    buttons: [{ text: langDoc.sharedTerms.continue, type: 'button-primary' }],
    dismissal: 'never',
  }).answer
  if (hides) document.cookie = `ceMsg=true; path=/; max-age=${HALF_A_YEAR}; samesite=lax`
}
