import { local } from '@/platform/storage'
import { dismissSafari, reloadTheApp } from '@/platform/windows'
import { fillText } from '@/texts/fillText'
import { confirmAlert, noOrYes } from '../alerts'
import { langDoc } from '../LangService'
import { root } from '../root'
import { wasLoginStarted } from './loginStarted'
import { readCallback } from './outcomes'

/**
 * Takes the link by which a login page returns to the phone app: stores the outcome for the next start, and starts
 * again. Any page can open such a link. If the user hasn't started a login on this phone, they are asked first, and a
 * link that wants a decision about an account (`st`) is ignored.
 */
export async function loadOAuth(callback: string) {
  dismissSafari()
  const outcome = readCallback(callback)
  if (!outcome || (!wasLoginStarted() && (outcome.st || !(await confirmLogin())))) return
  for (const [key, value] of Object.entries(outcome)) local.set(key, value)
  reloadTheApp()
}

function confirmLogin() {
  const { foreignLoginTitle, foreignLoginMsg, btnContinue } = langDoc.intro
  const body = fillText(foreignLoginMsg, { '[AppTitle]': root.appTitle })
  const buttons = noOrYes(langDoc.controller.btnCancel, btnContinue)
  return confirmAlert(foreignLoginTitle, body, buttons, { outlivesRoute: true })
}
