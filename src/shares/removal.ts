import type { Share, Targets } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { get, post } from '@/session/http'
import { root } from '@/session/root'
import { user } from '@/session/UserData'
import { beingDeleted, getShares, noteChange } from './lists'
import { cardsOf, entriesOf, copyShareState, removeFromLists } from './cards'

/** Loads the lists, after a loss once the connection is back. Returns whether they came. */
async function readLists(): Promise<boolean> {
  noteChange()
  if (await getShares(true)) return true
  root.errorObj = { message: 'noConnection', inPassing: true }
  const load = async () => (await getShares(true)) || Promise.reject(new Error('The lists can’t be read yet.'))
  return fetchPatiently(load).catch(() => false)
}

/**
 * Deletes a share that hasn't gone out. It leaves every screen at once, and comes back when the server fails. Returns
 * whether it is deleted, which after a lost answer is known once the connection is back.
 */
export async function delShare(share: Share): Promise<boolean> {
  const { oid } = user
  const deleted = { ...share }
  const cards = cardsOf(share).map(card => ({ card, before: { ...card } }))
  beingDeleted.add(deleted.sURL)
  for (const { card } of cards) copyShareState(card)

  const findLost = async () => ((await readLists()) && user.oid === oid && !entriesOf(deleted).length ? {} : undefined)
  const done = (await post('/delShare', deleted, { inPassing: true, findLost })) !== undefined
  if (done) removeFromLists(deleted)
  else for (const { card, before } of cards) copyShareState(card, before)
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
  for (const record of [...entriesOf(share), ...cardsOf(share)]) record.socialNetworksShared = targets
  return true
}
