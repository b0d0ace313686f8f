/*
 * Holds the state and actions of two forms: one invites a delegate, the other changes the rights
 * of an existing one. Both take their checkboxes from `RightsCtrl`, which decides what is offered
 * and builds the `permissions` that go out with `requestDelegate`. The service reloads the
 * settings around the call, so afterwards `hasDelegate` can tell from the list what has become of
 * the delegation.
 */
import { useDebounceFn } from '@vueuse/core'
import { computed, reactive, ref, watch } from 'vue'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import { whileLoading } from '@/session/loader'
import type { DelegationGrant, DelegationRight } from '@/session/types/DelegationLink'
import { useUnsaved } from '@/session/unsaved'
import { getDelegates, showDelegateAddPermission, user } from '@/session/UserData'
import { emailValidation } from '@/ui/format/texts'
import * as DelegationService from '../DelegationService'
import type { Delegate } from '../DelegationService'
import { showDelegationError } from './refusals'

/** The rights of a delegate. E-mail campaigns need the right to the content. */
export function RightsCtrl(given: DelegationGrant = {}) {
  const rights = reactive<Record<DelegationRight, boolean>>({
    content: !!given.content,
    eCommunication: !!given.eCommunication,
    profile: !!given.profile,
  })
  // Runs at once, not in the next flush. If "content" went off and on again within one tick, a
  // later watcher would see no change and leave the campaigns ticked.
  watch(
    () => rights.content,
    content => (rights.eCommunication &&= content),
    { flush: 'sync' },
  )

  const offered = computed(() => {
    const may: Record<DelegationRight, boolean> = {
      content: showDelegateAddPermission('allowContent'),
      eCommunication: rights.content && user.eCommunicationAllowed,
      profile: showDelegateAddPermission('allowProfile'),
    }
    // E-mail campaigns appear with "content": last, so that no other checkbox moves under the pointer.
    return (['content', 'profile', 'eCommunication'] as const).filter(right => may[right])
  })

  /** A hidden checkbox grants nothing. */
  const grants = (right: DelegationRight) => rights[right] && offered.value.includes(right)
  // E-mail campaigns don't count here, since they can't be granted without the content.
  const canSubmit = computed(() => grants('content') || grants('profile'))
  const permissions = () => ({
    activated: given.activated === 1,
    content: grants('content'),
    profile: grants('profile'),
    eCommunication: grants('eCommunication'),
  })

  return { rights, offered, canSubmit, permissions }
}

const LOOKUP_DELAY = 900
const MIN_LOOKUP_LENGTH = 3

const hasDelegate = (address: string) => Object.values(getDelegates()).some(({ email }) => email === address)

type Candidate = Awaited<ReturnType<typeof DelegationService.getValidDelegates>>[number]

export function AddDelegateCtrl(closeModal: () => void) {
  const delegateEmail = ref('')
  const delegateFName = ref('')
  const delegateLName = ref('')
  // `permissions` is kept back for the request; the rest is handed on to the view.
  const { permissions, ...rights } = RightsCtrl()
  const person = () => ({
    // The server stores addresses in small letters.
    email: delegateEmail.value.toLowerCase(),
    firstName: delegateFName.value,
    lastName: delegateLName.value,
  })
  // Ticked rights alone are not worth keeping: with all three text fields empty, there is nothing
  // unsaved.
  const unsaved = useUnsaved('delegate', () => {
    const isEmpty = !Object.values(person()).some(Boolean)
    return isEmpty ? undefined : { person: person(), rights: { ...rights.rights } }
  })
  if (unsaved.left) {
    onItemSelected(unsaved.left.person)
    Object.assign(rights.rights, unsaved.left.rights)
  }

  const lookUp = useDebounceFn(DelegationService.getValidDelegates, LOOKUP_DELAY)

  // Two letters give an empty list at once. From three letters on, the search goes out after 900
  // ms without a further call.
  const onKeyDown = (typed: string) => (typed.length < MIN_LOOKUP_LENGTH ? [] : lookUp(typed))

  function onItemSelected({ email, firstName, lastName }: Candidate) {
    delegateEmail.value = email
    delegateFName.value = firstName
    delegateLName.value = lastName
  }

  // Returns the first problem in the order of the fields, or `undefined` when the request may be
  // sent.
  function findProblem(): string | undefined {
    const { invalidEmail, fillOutFirstName, fillOutLastName, alreadyRequested } = langDoc.delegationCtrl
    if (!emailValidation(delegateEmail.value)) return invalidEmail
    if (!delegateFName.value) return fillOutFirstName
    if (!delegateLName.value) return fillOutLastName
    // Compares the address in small letters, so `Ada@…` is recognised as the listed `ada@…`.
    if (hasDelegate(person().email)) return alreadyRequested
    return undefined
  }

  async function addDelegate() {
    const problem = findProblem()
    if (problem) return showAlert(problem)
    const asked = { ...person(), permissions: permissions(), updateBool: false, resend: false }
    const answer = await whileLoading(() => DelegationService.requestDelegate(asked))
    // There is no usable answer, so the form stays open with its input.
    if (answer === undefined) return
    if (answer?.error) return showDelegationError(answer, asked)

    const { delegateMustApprove, adminMustApprove, sendingReq } = langDoc.delegationCtrl
    // `String` lets the number 1 and the text "1" find the same entry; a missing message finds
    // none.
    const next = { 1: delegateMustApprove, 2: adminMustApprove }[String(answer?.message)]
    if (next) await showAlert(next, undefined, sendingReq)
    // Without a known message, the list shows whether the request arrived.
    else if (!hasDelegate(asked.email)) return showAlert(langDoc.service.technicalIssue)
    // Reached only when the request has arrived. The earlier returns leave the modal open and the
    // input unsettled.
    unsaved.settle()
    closeModal()
  }

  return { delegateEmail, delegateFName, delegateLName, ...rights, onKeyDown, onItemSelected, addDelegate }
}

export function UpdatePermissionsCtrl(delegate: Delegate, closeModal: () => void) {
  const { permissions, ...rights } = RightsCtrl(delegate.permissions)

  async function updateDelegate() {
    const { email = '', firstName, lastName } = delegate
    const asked = { email, firstName, lastName, permissions: permissions(), updateBool: true, resend: false }
    const answer = await whileLoading(() => DelegationService.requestDelegate(asked))
    if (answer?.error) return showDelegationError(answer, asked)
    // The delegation may have ended meanwhile.
    if (answer !== undefined || !hasDelegate(email)) closeModal()
  }

  return { ...rights, updateDelegate }
}
