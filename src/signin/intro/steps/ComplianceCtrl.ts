import { ref } from 'vue'
import { addToPendingApprovalList, validateAllCompliantAccounts } from '@/session/AppSettings'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { loadExternalWin } from '@/ui/externalLinks'
import { showAlert, whileLoading } from '@/ui/Utils'
import type { Arrival } from '../road'

/** Connecting the engine by which an organisation checks what its members share. */
export function ComplianceCtrl(goOn: () => Promise<void>) {
  /** Where the engine is connected. */
  const installLink = ref('')
  const warning = ref<'notConnected' | 'notVerified'>()

  async function arrive(): Promise<Arrival> {
    const answer = await validateAllCompliantAccounts()
    if (!answer) return 'stay'
    if (answer.compliantValid || !answer.installLink) {
      await tellAboutApproval()
      return 'pass'
    }
    // Somebody who is here already has said that it is done.
    if (installLink.value) warning.value = answer.compliantValid === false ? 'notConnected' : 'notVerified'
    installLink.value = answer.installLink
    return 'show'
  }

  async function tellAboutApproval() {
    if (!user.approvalRequired) return
    const { waitForApproval, waitForApproval2 } = langDoc.intro
    void addToPendingApprovalList()
    await showAlert(waitForApproval + root.appTitle + waitForApproval2)
  }

  async function checkCompliance() {
    if ((await whileLoading(arrive)) === 'pass') await goOn()
  }

  function openPatrolLink() {
    if (warning.value === 'notConnected') warning.value = undefined
    void loadExternalWin(installLink.value)
  }

  return { warning, arrive, checkCompliance, openPatrolLink }
}
