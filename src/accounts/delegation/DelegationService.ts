import type { Query } from '@/platform/request'
import { get, send } from '@/session/http'
import type { DelegationLink, DelegationRight } from '@/session/types/DelegationLink'
import type { EntTools } from '@/session/types/EntTools'
import type { UserSettings } from '@/session/types/UserSettings'
import { reloadOwnSettings, reloadSettings } from '@/session/UserData'

/** Calls with `bp=t` concern the signed-in user's own account, the others the account in use. */

/** `duid`: the id of the delegation. */
export type Delegate = DelegationLink & { duid: string }

/** An owner for whom the user may act. `auid`: the id of the delegation. */
export type AccountOwner = DelegationLink & { auid: string }

export interface DelegateRequest {
  email: string
  firstName: string
  lastName: string
  permissions: Record<'activated' | DelegationRight, boolean>
  /** Changes the rights of an existing delegate. */
  updateBool: boolean
  resend: boolean
}

export interface DelegateAnswer {
  /** The number of a reason (`refusals.ts`); 3 comes with the allowed `domains`. */
  error?: string | number
  domains?: string[]
  /** Who must approve next. 1: the delegate; 2: the organisation's administrator. */
  message?: string | number
}

type Links = Pick<EntTools, 'accOwners' | 'adminDelegate' | 'delegates'>

/**
 * For calls that change delegations. Then the lists show what the server has, also when it has refused the call: the other
 * side may have ended the delegation. `isDone` tells whether a call has worked whose answer got lost.
 */
const changeIn =
  (load: () => Promise<UserSettings | undefined>) =>
  async <T extends object>(
    method: 'POST' | 'DELETE',
    path: string,
    { body, params }: { body?: unknown; params?: Query },
    isDone: (links: Links) => boolean,
  ): Promise<T | null | undefined> => {
    const findLost = async () => {
      const record = await load()
      return record && isDone(record.entTools ?? {}) ? {} : undefined
    }
    const outcome = await send<T | null>(method, path, body, { params, findLost })
    if (outcome.kind !== 'lost') await load()
    return outcome.kind === 'answer' ? outcome.body : undefined
  }
const changeInAccount = changeIn(reloadSettings)
const changeInOwnAccount = changeIn(reloadOwnSettings)

const rights = ['content', 'profile', 'eCommunication'] as const

/** Invites a delegate or changes their rights; with `resend`, repeats the invitation. */
export function requestDelegate(request: DelegateRequest | (Delegate & { resend: true })) {
  const { email, permissions: asked } = request
  const isNew = 'updateBool' in request && !request.updateBool
  const hasAsked = ({ delegates = {} }: Links) =>
    !request.resend &&
    Object.values(delegates).some(
      link =>
        link.email === email && (isNew || rights.every(right => !!link.permissions?.[right] === !!asked?.[right])),
    )
  return changeInAccount<DelegateAnswer>('POST', '/requestDelegate', { body: request }, hasAsked)
}

/** Ends a delegation, or withdraws a pending request; only that needs the `email`. */
export const removeDelegate = (duid: string, email: string, pending: boolean) =>
  changeInAccount(
    'DELETE',
    '/removeDelegate',
    { params: { duid, email, pending } },
    ({ delegates }) => !delegates?.[duid],
  )

export async function getValidDelegates(email: string) {
  const found = await get<{ email: string; firstName: string; lastName: string }[]>('/getValidDelegates?bp=t', {
    email,
  })
  return Array.isArray(found) ? found : []
}

export const acceptOwnersAccount = (auid: string, acceptBool: boolean) =>
  changeInOwnAccount('POST', '/acceptOwnersAccount?bp=t', { body: { oid: auid, acceptBool } }, ({ accOwners }) =>
    acceptBool ? !!accOwners?.[auid]?.permissions?.activated : !accOwners?.[auid],
  )

/** Answers nothing when the delegation goes on. */
export const removeAdvisor = (auid: string) =>
  changeInOwnAccount('DELETE', '/removeAdvisor?bp=t', { params: { auid } }, ({ accOwners }) => !accOwners?.[auid])

/** Answers like `removeAdvisor`. */
export const removeTempAdvisor = () =>
  changeInOwnAccount(
    'DELETE',
    '/removeTempAdvisor?bp=t',
    {},
    ({ accOwners, adminDelegate }) => !accOwners?._ && !adminDelegate?._,
  )

/** The compliance vendor's page for a profile, or with an `id` for a page or further account. */
export const getProfileReviewLink = (
  ownerUUID: string,
  delEmail: string,
  delName: string,
  network: 'LI' | 'TW' | 'FB',
  id?: string,
) =>
  get<{ url?: string; error?: string }>('/getProfileReviewLink?bp=t', {
    delEmail,
    delName: delName.trim(),
    ownerUUID,
    network,
    id: id || null,
  })
