import { get, post, send } from '@/session/http'
import type { DelegationLink, DelegationRight } from '@/session/types/DelegationLink'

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

const done = async (answer: Promise<unknown>) => (await answer) !== undefined
const remove = async (path: string, params?: Record<string, string | boolean>) =>
  (await send('DELETE', path, undefined, { params })).kind === 'answer'

/** Invites a delegate or changes their rights; with `resend`, repeats the invitation. */
export const requestDelegate = (request: DelegateRequest | (Delegate & { resend: true })) =>
  post<DelegateAnswer | null>('/requestDelegate', request)

/** Ends a delegation, or withdraws a pending request; only that needs the `email`. */
export const removeDelegate = (duid: string, email: string, pending: boolean) =>
  remove('/removeDelegate', { duid, email, pending })

export async function getValidDelegates(email: string) {
  const found = await get<{ email: string; firstName: string; lastName: string }[]>('/getValidDelegates?bp=t', {
    email,
  })
  return Array.isArray(found) ? found : []
}

export const acceptOwnersAccount = (auid: string, acceptBool: boolean) =>
  done(post('/acceptOwnersAccount?bp=t', { oid: auid, acceptBool }))

export const removeAdvisor = (auid: string) => remove('/removeAdvisor?bp=t', { auid })
export const removeTempAdvisor = () => remove('/removeTempAdvisor?bp=t')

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
