import type { Share } from '@/articles/types/Share'
import { HOUR } from '../../sample/dates'
import type { Person } from '../../sample/person'
import { sampleShares } from '../../sample/shares/sampleShares'
import { accountOf, perAccount, type Call } from '../../world'
import { continueReview, isHeldBack } from './compliance'
import { pendingProfiles, publish } from './publishing'

/** The shares of each account, by the id of their short link. */
const storedShares = perAccount(account => {
  const samples = sampleShares(account)
  for (const share of samples) if (isDue(share)) publish(account, share)
  return new Map(samples.map(share => [share.sURL!, share]))
})

type ShareList = 'shares' | 'history' | 'recommended' | 'draft'

/** Sent to single people by e-mail, text or link. */
export const isDirect = ({ deviceShare, contactShare }: Share) => !!(deviceShare || contactShare)

/** The same for everyone who shares this content. */
export const groupIdOf = ({ artid, Link, sURL = '' }: Share) => artid ?? (Link || sURL)

export function listOf(share: Share): ShareList {
  if (isDirect(share) || share.socialNetworksShared) return 'history'
  if (share.draft) return 'draft'
  return share.delegateRec ? 'recommended' : 'shares'
}

const isDue = (share: Share) => listOf(share) === 'shares' && new Date(share.postTime!).getTime() <= Date.now()

/** Continues the review of a share, and sends it if it is due and nothing holds it back. */
function updateShare(account: Person, share: Share) {
  continueReview(share)
  if (isDue(share) && !isHeldBack(share) && !pendingProfiles(account, share).length) publish(account, share)
}

/** The shares of an account, up to date. */
export function sharesOf(c: Call, account = accountOf(c)): Map<string, Share> {
  const shares = storedShares(c, account)
  for (const share of shares.values()) updateShare(account, share)
  return shares
}

/** Made for a text message that isn't sent yet. The lists and the reports don't show them. */
const unsent = new WeakSet<Share>()
export const isUnsent = (share: Share) => unsent.has(share)

export function storeShare(c: Call, share: Share) {
  storedShares(c).set(share.sURL!, share)
  if (share.shareByInAppSMS) unsent.add(share)
  updateShare(accountOf(c), share)
}

export function markTexted(c: Call, message: string) {
  for (const share of sharesOf(c).values()) if (message.includes(share.sURL!)) unsent.delete(share)
}

export function shareLists(c: Call): Record<ShareList, Share[]> {
  const lists: Record<ShareList, Share[]> = { shares: [], history: [], recommended: [], draft: [] }
  for (const share of sharesOf(c).values()) if (!isUnsent(share)) lists[listOf(share)].push(share)
  return lists
}

/** Finds the share of a short link, with or without the letter in front. */
export function shareBehindLink(c: Call, id: string): { share: Share; account: Person } | undefined {
  for (const account of c.get('world').people.values()) {
    const share = storedShares(c, account).get(id) ?? storedShares(c, account).get(bareId(id))
    if (share) return { share, account }
  }
  return undefined
}

const reads = new WeakMap<Share, string[]>()

export function countRead(share: Share) {
  reads.set(share, [...(reads.get(share) ?? []), new Date().toISOString()])
  share.hitCount = (share.hitCount ?? 0) + 1
}

/** When the short link was opened. Samples only have a count; their reads are spread over the hours after posting. */
export function readsOf(share: Share): string[] {
  const noted = reads.get(share) ?? []
  const sent = new Date(share.postTime!).getTime()
  const former = Array.from({ length: (share.hitCount ?? 0) - noted.length }, (_, n) => sent + (n + 1) * 5 * HOUR)
  return [...former.map(time => new Date(time).toISOString()), ...noted]
}

const ID_LENGTH = 6

/** The id without the "c" or "d" that the client puts in front for a contact or a device. */
export const bareId = (id: string) => (id.length > ID_LENGTH ? id.replace(/^[cd]/, '') : id)

export const newId = () => Math.random().toString(36).slice(2).padEnd(ID_LENGTH, '0').slice(0, ID_LENGTH)
