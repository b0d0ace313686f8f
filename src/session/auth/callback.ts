import { local } from '@/platform/storage'
import { dismissSafari, reloadTheApp } from '@/platform/windows'
import { fillText } from '@/texts/fillText'
import { confirmAlert, noOrYes } from '../alerts'
import { langDoc } from '../LangService'
import { root } from '../root'
import { loginWasBegun } from './begun'
import { readCallback } from './outcomes'

/**
 * Takes the link with which an authorisation page returns to the phone app: keeps its outcome for the next start and
 * starts anew. Any page can open such a link, so one that answers no login of this phone needs the person's word, and
 * can't ask them to decide about an account.
 */
export async function loadOAuth(callback: string) {
  dismissSafari()
  const outcome = readCallback(callback)
  if (!outcome || (!loginWasBegun() && (outcome.st || !(await wantsLogin())))) return
  for (const [key, value] of Object.entries(outcome)) local.set(key, value)
  reloadTheApp()
}

function wantsLogin() {
  const { foreignLoginTitle, foreignLoginMsg, btnContinue } = langDoc.intro
  const body = fillText(foreignLoginMsg, { '[AppTitle]': root.appTitle })
  const buttons = noOrYes(langDoc.controller.btnCancel, btnContinue)
  return confirmAlert(foreignLoginTitle, body, buttons, { outlivesRoute: true })
}
