import type { Share } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { asAct } from '@/session/acts'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { useUnanswered } from '@/session/unanswered'
import { user } from '@/session/UserData'
import { showToast } from '@/ui/messages/toasts'
import { held, loadAfterLoss, type ShareLists } from '../lists'
import { isMadeFrom, isUnchanged, type Sent } from '../sameShare'

/** The lists in which the share would be. Those of an owner can only be read while the user acts for themselves. */
async function readLists(owner?: string): Promise<ShareLists | undefined> {
  if (!owner)
    return loadAfterLoss().then(
      () => held,
      () => undefined,
    )
  if (user.oid) return undefined
  return get<ShareLists>(`/getShares?oid=${encodeURIComponent(owner)}`, { hBool: 't' }, { quiet: true })
}

/** The server's share that was made from what was sent. Null: there is none; nothing: the lists can't be read. */
export async function findSent(sent: Sent): Promise<Share | null | undefined> {
  const lists = await readLists(sent.owner)
  if (!lists) return undefined
  const { shares, history = [], recommended = [], draft = [] } = lists
  return [...shares, ...history, ...recommended, ...draft].find(isMadeFrom(sent)) ?? null
}

export const unansweredShare = (key: string) => useUnanswered<Sent, Share>(`share ${key}`, findSent)

/** Whether an earlier try was to save the same. */
export const isRepeated = (earlier: Sent, { files = [], share }: Pick<Sent, 'files' | 'share'>) =>
  isUnchanged(earlier.share)(share) && String(earlier.files) === String(files)

/**
 * Once the lists can be read again, the user hears whether the share has arrived. `settle` gets it, or nothing, and answers
 * true when it tells the user itself. The next try of a change, and with `stays` also that of a new share, must know what
 * is there. About a change that may not have arrived, there is nothing to say: the user has been asked to try again.
 */
export function tellOnceKnown(key: string, sent: Sent, stays: boolean, settle?: (share?: Share) => unknown) {
  const { findEarlier, forget, tries } = unansweredShare(key)
  const title = sent.share.origTitle || sent.share.Title
  const telling = fetchPatiently(async () => {
    // Another save has found out.
    if (!tries().some(({ at }) => at === sent.at)) return
    const earlier = await findEarlier()
    if (earlier === undefined) throw new Error('The lists can’t be read yet.')
    if (!stays && !sent.share.sURL) forget()
    if ((await settle?.(earlier?.found)) === true) return
    if (earlier) showToast(langDoc.shareTools.arrivedAfterAll, { title })
    else if (!sent.share.sURL) void showAlert(langDoc.shareTools.neverArrived, undefined, title)
  })
  asAct(telling, 'post').catch(() => {}) // The next save finds out.
}
