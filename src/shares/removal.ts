import { beingDeleted, isHeld } from '@/articles/content/shares'
import type { Share, Targets } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { get, post } from '@/session/http'
import { root } from '@/session/root'
import { changeShare, loadAfterLoss, removeShare } from './lists'

/** Loads the lists, if need be once the connection is back. Throws when they still can't be read then. */
const readLists = () =>
  loadAfterLoss().catch(() => {
    root.errorObj = { message: 'noConnection', inPassing: true }
    return fetchPatiently(loadAfterLoss)
  })

/**
 * Deletes a share that hasn't gone out. It leaves every screen at once, and comes back when the server fails. Returns
 * whether it is deleted, which after a lost answer is known once the connection is back.
 */
export async function delShare(share: Share): Promise<boolean> {
  const { sURL } = share
  beingDeleted.add(sURL)
  const findLost = () =>
    readLists().then(
      () => (isHeld(sURL) ? undefined : {}),
      () => undefined,
    )
  const isDone = (await post('/delShare', share, { inPassing: true, findLost })) !== undefined
  if (isDone) removeShare(sURL)
  beingDeleted.delete(sURL)
  return isDone
}

/** Deletes the share behind a link that was neither copied nor sent. */
export const removeContactShare = (sURL: string) => get('/removeContactShare', { sURL }, { quiet: true })

/** Takes a share off the web-share pages that are `false` in `targets`. Returns whether the server did it. */
export async function updateWebShareForPost({ sURL }: Share, targets: Targets): Promise<boolean> {
  const answer = await post('/updateWebShareForPost', { sURL, socialNetworksShared: targets }, { inPassing: true })
  if (answer !== undefined) changeShare(sURL, { socialNetworksShared: targets })
  return answer !== undefined
}
