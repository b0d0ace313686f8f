import { reloadTheApp } from '@/platform/windows'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { askForEmail } from '@/signin/joining/askForEmail'
import { confirmValidExistingUser, validateEnterpriseUser, waitForActivation } from '@/signin/joining/membership'

const convertUserToEnterprise = () => get<{ redirect?: boolean } | null>('/convertUserToEnterprise')

/** Joins the organisation that already knows the user, or else one whose code or activation link the user has. */
export async function checkEnterpriseEmail() {
  const known = await whileLoading(convertUserToEnterprise)
  if (known === undefined || !(known?.redirect || (await join()))) return
  await showAlert(langDoc.controller.upgradeAppAlert)
  reloadTheApp()
}

/** Asks for an e-mail address or a code until the server accepts it. Returns false when the user cancels. */
async function join(): Promise<boolean> {
  const email = await askForEmail(langDoc.controller.enterEmail, langDoc.shareTools.submit)
  if (!email) return false
  const answer = await whileLoading(() => validateEnterpriseUser({ email }))
  if (answer?.redirect) return true
  const token = answer?.token
  if (token) return !!(await waitForActivation(() => confirmValidExistingUser(token, { email })))
  if (answer !== undefined) await showAlert(answer?.message || langDoc.service.technicalIssue)
  return join()
}
