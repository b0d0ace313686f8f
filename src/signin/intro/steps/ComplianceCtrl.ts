import { ref } from 'vue'
import { showAlert } from '@/session/alerts'
import { getComplianceVendor, validateAllCompliantAccounts } from '@/session/AppSettings'
import { get, post } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { loadExternalWin } from '@/ui/externalLinks'
import type { Arrival } from '../stepOrder'

const isComplianceForced = () => get<{ isforced: boolean; email: string }>('/forceCompliance')
const addToPendingApprovalList = () => post('/addToPendingApprovalList')

/** Connecting the engine by which an organisation checks what its members share. */
export function ComplianceCtrl(goOn: () => Promise<void>) {
  /** Where the engine is connected, and with which address. */
  const installLink = ref('')
  const email = ref('')
  const warning = ref<'notConnected' | 'notVerified'>()

  /** Not every organisation wants its engine connected before somebody's first share. */
  async function arrive(): Promise<Arrival> {
    const [wanted] = await Promise.all([isComplianceForced(), getComplianceVendor()])
    if (!wanted) return 'stay'
    email.value = wanted.email
    return wanted.isforced ? check() : 'pass'
  }

  async function check(saidToBeDone = false): Promise<Arrival> {
    const answer = await validateAllCompliantAccounts()
    if (!answer) return 'stay'
    if (answer.compliantValid || !answer.installLink) {
      await tellAboutApproval()
      return 'pass'
    }
    installLink.value = answer.installLink
    if (saidToBeDone) warning.value = answer.compliantValid === false ? 'notConnected' : 'notVerified'
    return 'show'
  }

  async function tellAboutApproval() {
    if (!user.approvalRequired) return
    const { waitForApproval, waitForApproval2 } = langDoc.intro
    void addToPendingApprovalList()
    await showAlert(waitForApproval + root.appTitle + waitForApproval2)
  }

  async function checkCompliance() {
    if ((await whileLoading(() => check(true))) === 'pass') await goOn()
  }

  function openPatrolLink() {
    if (warning.value === 'notConnected') warning.value = undefined
    void loadExternalWin(installLink.value)
  }

  return { email, warning, arrive, checkCompliance, openPatrolLink }
}
