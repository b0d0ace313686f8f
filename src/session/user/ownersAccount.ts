import { showAlert } from '../alerts'
import { allTexts, langDoc } from '../LangService'
import { goInstead } from '../navigation'
import { loadAccountOwnersSettings } from './acting'

/** Starts the client again with an account owner's account, or with null with the user's own. */
export async function loadOwnersAccount(oid: string | null, admin = false) {
  if (loadAccountOwnersSettings(oid, admin)) return goInstead('signin', {}, true)
  await allTexts()
  await showAlert(langDoc.delegationCtrl.alreadyLoaded, langDoc.controller.btnOk)
}
