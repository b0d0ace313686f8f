import { reloadTheApp } from '@/platform/windows'
import { showAlert } from '../alerts'
import { allTexts, langDoc } from '../LangService'
import { leaveAccount } from '../leaving'
import { startAfresh } from '../navigation'
import { loadAccountOwnersSettings, rememberOwner } from './acting'
import { user } from './state'

/** Starts the client again with an account owner's account, or with null with the user's own. */
export function loadOwnersAccount(oid: string | null, admin = false) {
  if (oid === user.oid) return void tellOpen()
  leaveAccount(
    () => startAfresh(() => void loadAccountOwnersSettings(oid, admin)),
    () => {
      rememberOwner(oid, admin)
      reloadTheApp()
    },
  )
}

async function tellOpen() {
  await allTexts()
  await showAlert(langDoc.delegationCtrl.alreadyLoaded, langDoc.controller.btnOk)
}
