import type { Share, Targets } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { get, post } from '@/session/http'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { entriesOf, recordsOf, removeFromLists, showUnshared } from './cards'
import { beingDeleted, loadAfterLoss } from './lists'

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
  const { oid } = user
  const deleted = { ...share }
  beingDeleted.add(deleted.sURL)

  const isGone = () => user.oid === oid && !entriesOf(deleted).length
  const findLost = () =>
    readLists().then(
      () => (isGone() ? {} : undefined),
      () => undefined,
    )
  const done = (await post('/delShare', deleted, { inPassing: true, findLost })) !== undefined
  if (done) {
    removeFromLists(deleted)
    showUnshared(share)
  }
  beingDeleted.delete(deleted.sURL)
  return done
}

/** Deletes the share behind a link that was neither copied nor sent. */
export const removeContactShare = (sURL: string) => get('/removeContactShare', { sURL }, { quiet: true })

/** Takes a share off the web-share pages that are `false` in `targets`. Returns whether the server did it. */
export async function updateWebShareForPost(share: Share, targets: Targets): Promise<boolean> {
  const { sURL } = share
  const answer = await post('/updateWebShareForPost', { sURL, socialNetworksShared: targets }, { inPassing: true })
  if (answer === undefined) return false
  for (const record of recordsOf(share)) record.socialNetworksShared = targets
  return true
}
