import type { Share } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { useUnanswered } from '@/session/unanswered'
import { user } from '@/session/UserData'
import { showToast } from '@/ui/messages/toasts'
import { getShares, held, noteChange, type ShareLists } from '../lists'
import { isMadeFrom, type Sent } from '../sameShare'

/** The lists in which the share would be. Those of an owner can only be read while the user acts for themselves. */
async function readLists(owner?: string): Promise<ShareLists | undefined> {
  if (owner) {
    if (user.oid) return undefined
    return get<ShareLists>(`/getShares?oid=${encodeURIComponent(owner)}`, { hBool: 't' }, { quiet: true })
  }
  noteChange()
  // The first load may have begun without a connection.
  return (await getShares(true)) || (await getShares(true)) ? held : undefined
}

/** The server's share that was made from what was sent. Null: there is none; nothing: the lists can't be read. */
export async function findSent(sent: Sent): Promise<Share | null | undefined> {
  const lists = await readLists(sent.owner)
  if (!lists) return undefined
  const { shares, history = [], recommended = [], draft = [] } = lists
  return [...shares, ...history, ...recommended, ...draft].find(isMadeFrom(sent)) ?? null
}

/** `key` stands for an article and the account that it is shared for. */
export const unansweredShare = (key: string) => useUnanswered<Sent, Share>(`share ${key}`, findSent)

/**
 * Once the lists can be read again, the user hears whether the share has arrived. `settle` gets it, or nothing, and answers
 * true when it tells the user itself.
 */
export function tellOnceKnown(key: string, sent: Sent, settle: (share?: Share) => unknown) {
  const { findEarlier, forget, tries } = unansweredShare(key)
  const title = sent.share.origTitle || sent.share.Title
  const { oid } = user
  void fetchPatiently(async () => {
    // Another save has found out, or the user has switched accounts.
    if (!tries().some(({ at }) => at === sent.at) || user.oid !== oid) return
    const earlier = await findEarlier()
    if (earlier === undefined) throw new Error('The lists can’t be read yet.')
    forget()
    if ((await settle(earlier?.found)) === true) return
    if (earlier) showToast(langDoc.shareTools.arrivedAfterAll, { title })
    else void showAlert(langDoc.shareTools.neverArrived, undefined, title)
  }).catch(() => {}) // The next save finds out.
}
