/*
 * Decides whether a member must connect the compliance engine before going on, and holds what the
 * slide shows. `prepare` asks whether this is forced and, if so, lets `check` choose between
 * showing and skipping. From the open slide, `checkCompliance` runs the same check with warnings
 * turned on and moves on itself once the result is 'skip'.
 */
import { ref } from 'vue'
import { showAlert } from '@/session/alerts'
import { getComplianceVendor, validateAllCompliantAccounts } from '@/session/AppSettings'
import { get, post } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { loadExternalWin } from '@/ui/externalLinks'
import type { StepAction } from '../stepOrder'

const isComplianceForced = () => get<{ isforced: boolean; email: string } | null>('/forceCompliance')
const addToPendingApprovalList = () => post('/addToPendingApprovalList')

/** The user connects the engine that checks the organisation's shares. */
export function ComplianceCtrl(goOn: () => Promise<void>) {
  const installLink = ref('')
  /** The address to install the engine with. */
  const email = ref('')
  const warning = ref<'notConnected' | 'notVerified'>()

  /** Only some organisations want the engine connected before the first share. */
  async function prepare(): Promise<StepAction> {
    const [forced] = await Promise.all([isComplianceForced(), getComplianceVendor()])
    // Only `undefined` counts as a failed request; `null` is an answer, and skips the step.
    if (forced === undefined) return 'stay'
    email.value = forced?.email ?? ''
    return forced?.isforced ? check() : 'skip'
  }

  /** `isInstalled`: the user says so, and gets a warning if the server doesn't agree. */
  async function check(isInstalled = false): Promise<StepAction> {
    const answer = await validateAllCompliantAccounts()
    if (answer === undefined) return 'stay'
    // Without an install link there is nothing for the user to do, so the step is passed even if
    // the accounts aren't valid.
    if (answer?.compliantValid || !answer?.installLink) {
      await tellAboutApproval()
      return 'skip'
    }
    installLink.value = answer.installLink
    // An explicit `false` means not connected; an answer that leaves `compliantValid` out means
    // not verified.
    if (isInstalled) warning.value = answer.compliantValid === false ? 'notConnected' : 'notVerified'
    return 'show'
  }

  async function tellAboutApproval() {
    if (!user.approvalRequired) return
    const { waitForApproval, waitForApproval2 } = langDoc.intro
    void addToPendingApprovalList()
    await showAlert(waitForApproval + root.appTitle + waitForApproval2)
  }

  async function checkCompliance() {
    // On 'show' the slide stays open with its warning, and on 'stay' nothing changes.
    if ((await whileLoading(() => check(true))) === 'skip') await goOn()
  }

  function openPatrolLink() {
    // A 'notVerified' warning remains while the link is opened.
    if (warning.value === 'notConnected') warning.value = undefined
    void loadExternalWin(installLink.value)
  }

  return { email, warning, prepare, checkCompliance, openPatrolLink }
}
