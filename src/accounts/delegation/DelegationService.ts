import { get, post, send } from '@/session/http'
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

/** When an answer got lost: loads the delegations that the server has by now, and looks whether the call is done. */
const lookIn = (load: () => Promise<UserSettings | undefined>) => (isDone: (links: Links) => boolean) => ({
  async findLost() {
    const record = await load()
    return record && isDone(record.entTools ?? {}) ? {} : undefined
  },
})
const lookInAccount = lookIn(reloadSettings)
const lookInOwnAccount = lookIn(reloadOwnSettings)

const remove = async (path: string, params: Record<string, string | boolean>, lost: ReturnType<typeof lookInAccount>) =>
  (await send('DELETE', path, undefined, { params, ...lost })).kind === 'answer'

const rights = ['content', 'profile', 'eCommunication'] as const

/** Invites a delegate or changes their rights; with `resend`, repeats the invitation. */
export function requestDelegate(request: DelegateRequest | (Delegate & { resend: true })) {
  const { email, permissions: asked } = request
  const isNew = 'updateBool' in request && !request.updateBool
  const hasAsked = ({ delegates = {} }: Links) =>
    Object.values(delegates).some(
      link =>
        link.email === email && (isNew || rights.every(right => !!link.permissions?.[right] === !!asked?.[right])),
    )
  const lost = request.resend ? {} : lookInAccount(hasAsked)
  return post<DelegateAnswer | null>('/requestDelegate', request, lost)
}

/** Ends a delegation, or withdraws a pending request; only that needs the `email`. */
export const removeDelegate = (duid: string, email: string, pending: boolean) =>
  remove(
    '/removeDelegate',
    { duid, email, pending },
    lookInAccount(({ delegates }) => !delegates?.[duid]),
  )

export async function getValidDelegates(email: string) {
  const found = await get<{ email: string; firstName: string; lastName: string }[]>('/getValidDelegates?bp=t', {
    email,
  })
  return Array.isArray(found) ? found : []
}

export async function acceptOwnersAccount(auid: string, acceptBool: boolean): Promise<boolean> {
  const lost = lookInOwnAccount(({ accOwners }) =>
    acceptBool ? !!accOwners?.[auid]?.permissions?.activated : !accOwners?.[auid],
  )
  return (await post('/acceptOwnersAccount?bp=t', { oid: auid, acceptBool }, lost)) !== undefined
}

export const removeAdvisor = (auid: string) =>
  remove(
    '/removeAdvisor?bp=t',
    { auid },
    lookInOwnAccount(({ accOwners }) => !accOwners?.[auid]),
  )
export const removeTempAdvisor = () =>
  remove(
    '/removeTempAdvisor?bp=t',
    {},
    lookInOwnAccount(({ accOwners, adminDelegate }) => !accOwners?._ && !adminDelegate?._),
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
