import { showAlert } from '../alerts'
import { allTexts, langDoc } from '../LangService'
import { goInstead } from '../navigation'
import { loadAccountOwnersSettings } from './acting'

/** Acts for an account owner, or with null as oneself again: the client starts anew with that account. */
export async function loadOwnersAccount(oid: string | null, admin = false) {
  if (loadAccountOwnersSettings(oid, admin)) return goInstead('signin', {}, true)
  await allTexts()
  await showAlert(langDoc.delegationCtrl.alreadyLoaded, langDoc.controller.btnOk)
}
