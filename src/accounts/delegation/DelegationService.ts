import { get, post, send } from '@/session/http'
import type { DelegationLink, DelegationRight } from '@/session/types/DelegationLink'

/**
 * Changes who acts for whom. Calls with `bp=t` are the signed-in person's own, whoever they act for at the moment; the
 * others are for the account in force.
 */

/** A delegate of the owner, with the id by which the server knows the relation. */
export type Delegate = DelegationLink & { duid: string }

/** An owner whom the person may act for, with the id by which the server knows the relation. */
export type AccountOwner = DelegationLink & { auid: string }

export interface DelegateRequest {
  email: string
  firstName: string
  lastName: string
  permissions: Record<'activated' | DelegationRight, boolean>
  /** Changes what a delegate may do, in place of asking a new one. */
  updateBool: boolean
  resend: boolean
}

export interface DelegateAnswer {
  /** Why somebody can't become a delegate, by a number; 3 names the `domains` that are allowed. */
  error?: string | number
  domains?: string[]
  /** 1: the delegate is asked now; 2: the client's administrator is asked first. */
  message?: string | number
}

/** Says whether the server did as it was told; if not, the person knows. */
const done = async (answer: Promise<unknown>) => (await answer) !== undefined
const remove = async (path: string, params?: Record<string, string | boolean>) =>
  (await send('DELETE', path, undefined, { params })).kind === 'answer'

/** Asks for a delegate or changes their rights; a delegate with `resend` gets the invitation once more. */
export const requestDelegate = (request: DelegateRequest | (Delegate & { resend: true })) =>
  post<DelegateAnswer | null>('/requestDelegate', request)

/** Ends a delegation, or withdraws a request that is still pending; only that one needs the address. */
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

/** The compliance vendor's page for one profile; `id` names a page or further account. */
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
