import { allTexts, langDoc } from '../LangService'
import { goInstead } from '../navigation'
import { showPopup } from '../popups'
import { root } from '../root'
import { loadAccountOwnersSettings } from './acting'

/** Acts for an account owner, or with null as oneself again: the client starts anew with that account. */
export async function loadOwnersAccount(oid: string | null, admin = false) {
  if (loadAccountOwnersSettings(oid, admin)) return goInstead('signin', {}, true)
  await allTexts()
  const buttons = [{ text: langDoc.controller.btnOk, type: 'button-primary' as const }]
  await showPopup({ title: root.appTitle, body: langDoc.delegationCtrl.alreadyLoaded, buttons }).answer
}
