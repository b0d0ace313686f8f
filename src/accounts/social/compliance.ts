/*
 * Decides what a user may do with a network's profiles under compliance rules, and checks whether
 * a profile or page may take posts. The permission functions read the user's settings and, during
 * delegation, the owner's permissions as well. A check ends in one of three ways: an alert that
 * the account is verified or awaits approval, a dialog about the compliance engine, or silence.
 * After a dialog that had an install link, the check runs once more.
 */
import { sanitise } from '@/platform/markup'
import { confirmAlert, showAlert } from '@/session/alerts'
import * as AppSettings from '@/session/AppSettings'
import { authTypes } from '@/session/auth/address'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { LoginNetwork, NetworkKey } from '@/session/types/NetworkAccount'
import {
  currentlyDelegating,
  getApprovedNetworks,
  getCurrAccOwnerDelegatingFor,
  isDelegate,
  reloadSettings,
  user,
} from '@/session/UserData'
import { markupText } from '@/texts/markupText'
import { loadExternalWin } from '@/ui/externalLinks'
import { openProfileReview } from '../openProfileReview'

/** To the profile, or at least to its pages. */
export function hasSharePermission(network: NetworkKey): boolean {
  // For Facebook and IG `share` alone doesn't count. With `share` true and `companyShare` false,
  // LinkedIn gives true and Facebook gives false.
  const { companyShare, share } = user.settings.socialNetworks?.[network] ?? {}
  return !!companyShare || (!!share && network !== 'Facebook' && network !== 'IG')
}

/** Whether the user may open the compliance vendor's page for the network's profiles. */
export function showManageBtn(network: NetworkKey): boolean {
  const { hideManageProfile, clientDelPerm } = user.settings.entTools ?? {}
  if (hideManageProfile || user.complianceVendor !== 'ng') return false
  if (!isDelegate()) return true
  // A delegate in their own account needs the right to share. While acting for an owner, both the
  // organisation's setting and that owner's permission must allow it.
  if (!currentlyDelegating()) return hasSharePermission(network)
  return !!clientDelPerm?.allowProfile && !!getCurrAccOwnerDelegatingFor().permissions?.profile
}

export function getProfileReviewLink(network: LoginNetwork, id?: string) {
  const owner = getCurrAccOwnerDelegatingFor()
  return openProfileReview(owner.oid ?? '', owner, authTypes[network], id)
}

/** Asks the compliance engine about a profile, or with an `id` a page. `quiet`: without an alert if it isn't compliant. */
export async function validateCompliantAccount(type: NetworkKey, id?: string, quiet = false): Promise<void> {
  const answer = await whileLoading(() => AppSettings.validateCompliantAccount(type, id))
  if (answer?.compliantValid) return tellVerified(id ?? type)
  // Only an explicit `false` leads to the dialog. A missing answer or an undecided one ends here
  // without a message.
  if (answer?.compliantValid !== false || quiet) return
  // Waits until the dialog is closed, so that the second check comes after the user's visit to the
  // engine. `quiet` stops that check from opening the dialog again, which limits the recursion to
  // one step.
  await askToInstallEngine(answer)
  // The user may have connected the engine by now.
  if (answer.installLink) await validateCompliantAccount(type, id, true)
}

async function tellVerified(key: string) {
  // The settings must be fresh before `approvalRequired` is read. A compliant account can still
  // wait for approval, and then gets the other text.
  await reloadSettings()
  const approved = !user.approvalRequired || (await getApprovedNetworks())[key]
  const { verifyPostAccount, connectAccountProfileError, verifyPostAccountTitle, btnOk } = langDoc.controller
  await showAlert(approved ? verifyPostAccount : connectAccountProfileError, btnOk, verifyPostAccountTitle)
}

function askToInstallEngine({ email = '', installLink }: AppSettings.CompliantAnswer) {
  const { connectSingleAccountToCompliance, connectAccountToComplianceLink, connectAccountToComplianceTitle, btnOk } =
    langDoc.controller
  // Someone acting for an owner sees the install link only if the organisation lets delegates
  // change social accounts.
  const mayInstall = !currentlyDelegating() || !!user.settings.entTools?.allowDelegateSocialUpdate
  const { html } = markupText(connectSingleAccountToCompliance, { '[email]': email })
  // The `install` in this attribute must match the key in `actions` below, or a click on the link
  // does nothing.
  const link = connectAccountToComplianceLink.replace('[EntityConfigLink]', 'data-action="install"')
  return confirmAlert(
    connectAccountToComplianceTitle,
    sanitise(installLink && mayInstall ? `${html}<br/><br/>${link}` : html),
    [{ text: btnOk, type: 'button-primary' }],
    { actions: { install: () => void loadExternalWin(installLink, true) }, outlivesRoute: true },
  )
}
