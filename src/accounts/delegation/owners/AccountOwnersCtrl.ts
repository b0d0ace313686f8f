/*
 * Gives a view the account owners a user may act for, along with the actions on them: answering a
 * request, ending a delegation, reviewing profiles. The list is computed from the session's user
 * data, and the actions here send requests rather than edit it. Those requests run inside
 * `whileLoading`, and rejecting or removing asks for confirmation first. Both ways of ending an
 * active delegation pass through `endDelegation`, which also leaves the owner's account if it is
 * the one in use.
 */
import { computed } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { loadOwnersAccount } from '@/session/user/ownersAccount'
import {
  getAccountOwners,
  getAdminDelegate,
  getOID,
  isDelegate,
  mainAcc,
  showDelegateAddPermission,
  sortFullNames,
  user,
} from '@/session/UserData'
import { openModal } from '@/ui/dialogs/modals'
import * as DelegationService from '../DelegationService'
import type { AccountOwner } from '../DelegationService'
import { confirmRemoval } from '../people/confirmRemoval'
import ProfileDelegationModal from './ProfileDelegationModal.vue'
import { reviewSections } from './profileReview'

/** The account owners for whom the user may act. Delegation administrators have a page of their own for them. */
export function AccountOwnersCtrl(admin: boolean) {
  const isAdminPage = admin && user.isAdminDelegate
  /** Administrators open owners' accounts from their own page only. */
  const onAdminDelegationPage = admin || !user.isAdminDelegate
  const accountOwners = computed<AccountOwner[]>(() => {
    const links = isAdminPage ? getAdminDelegate() : getAccountOwners()
    const active = Object.entries(links ?? {}).filter(([, { deactivated }]) => !deactivated)
    // The entry's key is the owner's auid. It comes after the spread so that it wins over an
    // `auid` in the link itself.
    return sortFullNames(active.map(([auid, link]) => ({ ...link, auid })))
  })
  /** Hidden while an administrator acts for an owner: the list would be that owner's. */
  const showsOwners = computed(() => isAdminPage || (isDelegate() && (mainAcc() || !user.admin)))
  const actsForOwner = computed(() => !mainAcc())

  // Accepting goes straight to the request. Only a rejection is confirmed, and cancelling that
  // sends nothing.
  async function acceptOwnersAccount({ auid }: AccountOwner, acceptBool: boolean) {
    if (!acceptBool) {
      const { confirmRejection, pleaseConfirm } = langDoc.delegationCtrl
      const buttons = noOrYes(langDoc.controller.cancel, langDoc.intro.btnConfirm)
      if (!(await confirmAlert(confirmRejection, pleaseConfirm, buttons))) return
    }
    await whileLoading(() => DelegationService.acceptOwnersAccount(auid, acceptBool))
  }

  /** Rejects an owner's open request, or ends the delegation. */
  function removeOwner(owner: AccountOwner) {
    // An owner without any permissions counts as not activated too. The rejection asks its own
    // question, so none is needed here.
    if (!owner.permissions?.activated) return acceptOwnersAccount(owner, false)
    return owner.admin ? removeTempAdvisor(owner) : removeAdvisor(owner)
  }

  async function removeAdvisor(owner: AccountOwner) {
    if (await confirmRemoval(owner, langDoc.delegationCtrl.removingOwner))
      await endDelegation(owner, () => DelegationService.removeAdvisor(owner.auid))
  }

  async function removeTempAdvisor(owner: AccountOwner) {
    const { title, msg } = langDoc.delegationPopup
    if (await confirmAlert(title, msg)) await endDelegation(owner, DelegationService.removeTempAdvisor)
  }

  async function endDelegation({ oid }: AccountOwner, request: () => Promise<unknown>) {
    // An `undefined` result counts as a failed request and leaves the loaded account alone. So
    // does ending a delegation for an owner other than the one in use.
    if ((await whileLoading(request)) !== undefined && oid === getOID()) loadOwnersAccount(null)
  }

  // The owner's permission isn't enough: the user's own delegate permission must allow it as well.
  const mayReview = ({ permissions }: AccountOwner) =>
    !!permissions?.profile && showDelegateAddPermission('allowProfile') && user.complianceVendor === 'ng'
  const mayOpen = ({ permissions }: AccountOwner) => !!permissions?.content && showDelegateAddPermission('allowContent')

  async function profileDelegationModal(owner: AccountOwner) {
    // Without a single connected profile the dialog would have nothing to list, so an alert says
    // so instead.
    if (reviewSections(owner.socialNetworks).length) return openModal(ProfileDelegationModal, { owner })
    await showAlert(langDoc.NGComplianceMessage.cannotReviewProfileNoNetwork)
  }

  return {
    onAdminDelegationPage,
    accountOwners,
    showsOwners,
    actsForOwner,
    mayReview,
    mayOpen,
    acceptOwnersAccount,
    removeOwner,
    profileDelegationModal,
    loadOwnersAccount,
  }
}
