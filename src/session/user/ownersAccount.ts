import { isConnected } from '@/platform/connection/connection'
import { reloadTheApp } from '@/platform/windows'
import { showAlert } from '../alerts'
import { allTexts, langDoc } from '../LangService'
import { leaveAccount } from '../leaving'
import { goInstead } from '../navigation'
import { root } from '../root'
import { rememberOwner } from './acting'
import { user } from './state'

/** Starts the client again with an account owner's account, or with null with the user's own. */
export function loadOwnersAccount(oid: string | null, admin = false) {
  if (oid === user.oid) return void tellOpen()
  leaveAccount(
    // The account changes there, once the present page is gone.
    () => goInstead('signin', { account: { oid, admin } }, true),
    async () => {
      if (!(await isConnected())) return void (root.errorObj = { message: 'noConnection' })
      rememberOwner(oid, admin)
      reloadTheApp()
    },
  )
}

async function tellOpen() {
  await allTexts()
  await showAlert(langDoc.delegationCtrl.alreadyLoaded, langDoc.controller.btnOk)
}
