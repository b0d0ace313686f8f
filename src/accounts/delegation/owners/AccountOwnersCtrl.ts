import { computed } from 'vue'
import { confirmAlert, noOrYes, showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { loadOwnersAccount } from '@/session/user/ownersAccount'
import {
  delegationTools,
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

/** The delegate's side: for whom they may act. The delegation administrator's owners stand on a page of their own. */
export function AccountOwnersCtrl(admin: boolean) {
  const onConsole = admin && user.isAdminDelegate
  /** Administrators act from their own page only. */
  const onAdminDelegationPage = admin || !user.isAdminDelegate
  const accountOwners = computed<AccountOwner[]>(() => {
    const links = onConsole ? getAdminDelegate() : getAccountOwners()
    const active = Object.entries(links ?? {}).filter(([, { deactivated }]) => !deactivated)
    return sortFullNames(active.map(([auid, link]) => ({ ...link, auid })))
  })
  /** In an account that an administrator has opened, this list would be its owner's. */
  const showsOwners = computed(() => onConsole || (isDelegate() && (mainAcc() || !user.admin)))
  const showsWayBack = computed(() => !mainAcc())

  /** The entry in the record itself, which the menus read as well. */
  const held = () => (onConsole ? getAdminDelegate() : delegationTools()?.accOwners) ?? {}

  async function acceptOwnersAccount({ auid }: AccountOwner, acceptBool: boolean) {
    if (!acceptBool) {
      const { confirmRejection, pleaseConfirm } = langDoc.delegationCtrl
      const buttons = noOrYes(langDoc.controller.cancel, langDoc.intro.btnConfirm)
      if (!(await confirmAlert(confirmRejection, pleaseConfirm, buttons))) return
    }
    if (!(await whileLoading(() => DelegationService.acceptOwnersAccount(auid, acceptBool)))) return
    const owner = held()[auid]
    if (!acceptBool) delete held()[auid]
    else if (owner) owner.permissions = { ...owner.permissions, activated: 1 }
  }

  /** One refuses who still waits for an answer, and ends what was agreed with the others. */
  function partFrom(owner: AccountOwner) {
    if (!owner.permissions?.activated) return acceptOwnersAccount(owner, false)
    return owner.admin ? removeTempAdvisor(owner) : removeAdvisor(owner)
  }

  async function removeAdvisor(owner: AccountOwner) {
    if (await confirmRemoval(owner, langDoc.delegationCtrl.removingOwner))
      await leave(owner, () => DelegationService.removeAdvisor(owner.auid))
  }

  async function removeTempAdvisor(owner: AccountOwner) {
    const { title, msg } = langDoc.delegationPopup
    if (await confirmAlert(title, msg)) await leave(owner, DelegationService.removeTempAdvisor)
  }

  async function leave({ auid, oid }: AccountOwner, end: () => Promise<boolean>) {
    if (!(await whileLoading(end))) return
    delete held()[auid]
    if (oid === getOID()) await loadOwnersAccount(null)
  }

  const mayReview = ({ permissions }: AccountOwner) =>
    !!permissions?.profile && showDelegateAddPermission('allowProfile') && user.complianceVendor === 'ng'
  const mayOpen = ({ permissions }: AccountOwner) => !!permissions?.content && showDelegateAddPermission('allowContent')

  async function profileDelegationModal(owner: AccountOwner) {
    if (reviewSections(owner.socialNetworks).length) return openModal(ProfileDelegationModal, { owner })
    await showAlert(langDoc.NGComplianceMessage.cannotReviewProfileNoNetwork)
  }

  return {
    onAdminDelegationPage,
    accountOwners,
    showsOwners,
    showsWayBack,
    mayReview,
    mayOpen,
    acceptOwnersAccount,
    partFrom,
    profileDelegationModal,
    loadOwnersAccount,
  }
}
