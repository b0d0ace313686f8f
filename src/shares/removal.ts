import type { Share, Targets } from '@/articles/types/Share'
import { get, post } from '@/session/http'
import { leaving } from './lists'
import { cardsOf, entriesOf, follow, takeOff } from './records'
import { forget } from './sending/lostSaves'

/**
 * Deletes a share that hasn't gone out. It leaves every screen at once, and is back where it was when that fails. Says
 * whether it is gone.
 */
export async function delShare(share: Share): Promise<boolean> {
  const deleted = { ...share }
  const cards = cardsOf(share).map(card => ({ card, before: { ...card } }))
  leaving.add(deleted.sURL)
  for (const { card } of cards) follow(card)

  const done = (await post('/delShare', deleted, { inPassing: true })) !== undefined
  if (done) {
    takeOff(deleted)
    forget(deleted.sURL)
  } else for (const { card, before } of cards) follow(card, before)
  leaving.delete(deleted.sURL)
  return done
}

/** Deletes a share that was made to be copied or sent by e-mail, and then wasn't used. */
export const removeContactShare = (sURL: string) => get('/removeContactShare', { sURL }, { quiet: true })

/** Takes a share off the web-share pages that `targets` says no to. Says whether the server did. */
export async function updateWebShareForPost(share: Share, targets: Targets): Promise<boolean> {
  const { sURL } = share
  const answer = await post('/updateWebShareForPost', { sURL, socialNetworksShared: targets }, { inPassing: true })
  if (answer === undefined) return false
  for (const record of [...entriesOf(share), ...cardsOf(share)]) record.socialNetworksShared = targets
  return true
}
