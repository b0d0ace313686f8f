/*
 * Provides an owner's delegates, split into active and pending ones, and the actions on them. The
 * lists are computed from `getDelegates`, so they follow when a service call has reloaded the
 * settings; no action edits them itself. Resending, withdrawing and removing each ask for
 * confirmation first, and the last two then meet in `endDelegation`.
 */
import { computed } from 'vue'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import { getDelegates, showDelegateAddPermission, sortFullNames } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { openModal } from '@/ui/dialogs/modals'
import * as DelegationService from '../DelegationService'
import type { Delegate } from '../DelegationService'
import { confirmRemoval, personWithAddress } from '../people/confirmRemoval'
import AddDelegateModal from './AddDelegateModal.vue'
import { showDelegationError } from './refusals'
import UpdatePermissionsModal from './UpdatePermissionsModal.vue'

/** The delegates of an account owner. */
export function DelegatesCtrl() {
  const delegates = computed<Delegate[]>(() => {
    // Deactivated links are left out of both lists. The key of each remaining link becomes its
    // `duid`, which the service needs to end the delegation.
    const links = Object.entries(getDelegates()).filter(([, { deactivated }]) => !deactivated)
    return sortFullNames(links.map(([duid, link]) => ({ ...link, duid })))
  })
  // Compares with exactly 1, and the pending list with exactly 0, so a link without `permissions`
  // appears in neither.
  const activatedDelegates = computed(() => delegates.value.filter(({ permissions }) => permissions?.activated === 1))
  const pendingDelegates = computed(() => delegates.value.filter(({ permissions }) => permissions?.activated === 0))

  /** The organisation lets owners give some right. */
  const mayGrant = computed(
    () => showDelegateAddPermission('allowContent') || showDelegateAddPermission('allowProfile'),
  )
  const addDelegateModal = () => openModal(AddDelegateModal)
  const updatePermissionsModal = (delegate: Delegate) => openModal(UpdatePermissionsModal, { delegate })

  async function resendDelegateEmail(delegate: Delegate) {
    const { emailConfirmation, resendDelegate, cancel } = langDoc.controller
    const send = await confirmAlert(
      emailConfirmation,
      fillText(resendDelegate, { '[delegateEmail]': delegate.email ?? '' }),
      noOrYes(cancel, langDoc.intro.btnConfirm),
    )
    if (!send) return
    // The delegate is already listed, so the list can't prove that a repeated invitation went out.
    // With `resend`, the service therefore doesn't take a lost answer for a success.
    const answer = await whileLoading(() => DelegationService.requestDelegate({ ...delegate, resend: true }))
    if (answer?.error) await showDelegationError(answer, delegate)
  }

  async function removePendingDelegate(delegate: Delegate) {
    const { cancelDelegateReq, cancelDelegateReqBody1, cancelDelegateReqBody2 } = langDoc.delegationCtrl
    const body = `${cancelDelegateReqBody1} ${personWithAddress(delegate)} ${cancelDelegateReqBody2}`
    if (await confirmAlert(cancelDelegateReq, body)) await endDelegation(delegate, true)
  }

  async function removeDelegate(delegate: Delegate) {
    if (await confirmRemoval(delegate, langDoc.delegationCtrl.removingDelegate)) await endDelegation(delegate, false)
  }

  // Only a pending request is identified with its address as well; for an active delegation, the
  // `email` parameter is sent empty.
  const endDelegation = ({ duid, email = '' }: Delegate, pending: boolean) =>
    whileLoading(() => DelegationService.removeDelegate(duid, pending ? email : '', pending))

  return {
    activatedDelegates,
    pendingDelegates,
    mayGrant,
    addDelegateModal,
    updatePermissionsModal,
    resendDelegateEmail,
    removePendingDelegate,
    removeDelegate,
  }
}
