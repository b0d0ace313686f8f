import { getArticlePermissions } from '@/articles/content/permissions'
import { openers } from '@/articles/openers'
import type { CardItem } from '@/articles/types/CardItem'
import type { SendError, Share, ShareAnswer } from '@/articles/types/Share'
import { send, upload, type RequestOptions } from '@/session/http'
import { root } from '@/session/root'
import { followReview } from '../ComplianceService'
import { showSaved } from '../records'
import { findOut, isInDoubt, made, settleLoss } from './lostSaves'
import { tellChanges, tellDuplicate, tellErrors, tellRefusal } from './notices'
import { filesToSend, prepare, toForm, type Place } from './request'

/** What goes with a share. */
export interface Sending extends Place {
  /** The record on the page that the share is an edited copy of. It changes once the server has agreed. */
  card?: Share
  /** One document, or pictures or a video in their order. */
  files?: File[]
  /** The id of the account owner for whom a delegate makes the share. */
  owner?: string
  /** Watches the files on their way. */
  watched?: RequestOptions['watched']
}

/** What became of a share. Whatever there is to say about it, the person has been told. */
export type SaveOutcome =
  /** The server keeps it; `errors` names the networks that it couldn't go to. */
  | { kind: 'saved'; share: Share; errors: SendError[] }
  | { kind: 'refused'; answer: ShareAnswer }
  /** It isn't saved as far as anybody knows. If it arrived all the same, that shows once the connection is back. */
  | { kind: 'lost' }

interface Press {
  what: string
  outcome: Promise<SaveOutcome>
}

/** The latest press of each card's share that is still at work. */
const underWay = new Map<string, Press>()

/**
 * Saves a share, new or changed. A second press of the same gets the first one's answer; one with other content follows
 * when that is there, and changes the share that the first has made.
 */
export function addShare(share: CardItem, sending: Sending = {}): Promise<SaveOutcome> {
  const key = `${sending.owner ?? ''}/${share.auid}`
  const what = JSON.stringify([share, sending.files?.map(({ name, size }) => [name, size])])
  const before = underWay.get(key)
  if (before?.what === what) return before.outcome

  const [asPressed] = JSON.parse(what) as [CardItem]
  const press = { what, outcome: Promise.resolve(before?.outcome).then(() => save(key, asPressed, sending)) }
  underWay.set(key, press)
  const settle = () => void (underWay.get(key) === press && underWay.delete(key))
  press.outcome.then(settle, settle)
  return press.outcome
}

async function save(key: string, share: CardItem, sending: Sending): Promise<SaveOutcome> {
  if (isInDoubt(key)) {
    const kept = await findOut(key)
    if (kept === undefined && isInDoubt(key)) return tellLoss()
    // What has been published can't be changed any more.
    if (kept?.posted) return found(kept)
  }
  return dispatch(key, share, sending)
}

const found = (share: Share): SaveOutcome => ({ kind: 'saved', share, errors: share.errorArr ?? [] })

function tellLoss(): SaveOutcome {
  root.errorObj = { message: 'noConnection' }
  return { kind: 'lost' }
}

function addressFor({ networkSuggestedComments = {} }: Share, owner?: string): string {
  if (owner) return `/addShareMulti?oid=${encodeURIComponent(owner)}&bp=t`
  return Object.values(networkSuggestedComments).some(Boolean) ? '/addShareNetworks?bp=t' : '/addShare'
}

async function dispatch(key: string, share: CardItem, sending: Sending): Promise<SaveOutcome> {
  const { card, owner, watched } = sending
  const files = filesToSend(sending.files)
  // A share made again, or for an owner, still has the id of the one that it was copied from.
  const isSaved = !owner && (share.fts === false || share.shared)
  const sURL = made.get(key) ?? (isSaved ? share.sURL : undefined)
  const sent = prepare({ ...share, sURL, fts: sURL ? false : undefined }, card, files, sending)

  // The files leave once only: a video can take minutes.
  const similar = await upload<{ share?: Share } | null>(
    '/getDuplicatesWithSingleMatchingSocialNetwork',
    toForm(sent, []),
  )
  if (similar === undefined) return { kind: 'lost' }
  if (similar?.share) tellDuplicate(similar.share)

  const outcome = await send<ShareAnswer>('POST', addressFor(sent, owner), toForm(sent, files), {
    quiet: true,
    watched,
  })
  if (outcome.kind === 'refused') root.errorObj = outcome.body
  if (outcome.kind === 'answer' || outcome.kind === 'refused')
    return takeAnswer(key, sent, outcome.body as ShareAnswer, sending)
  if (outcome.kind === 'stopped' || outcome.kind === 'stale') return { kind: 'lost' }

  const kept = await settleLoss(key, { sent, card, owner })
  return kept ? found(kept) : tellLoss()
}

function takeAnswer(key: string, sent: CardItem, answer: ShareAnswer, { card, owner }: Sending): SaveOutcome {
  const { errorArr, sURL, user: _, valid, ...kept } = answer
  // What an owner's share met is told together with those of the others.
  if (errorArr && !owner) tellErrors(errorArr, answer.socialNetworks)
  if (answer.error && !owner) void tellRefusal(answer)
  const nobodyTookIt = kept.postNow && !kept.posted
  if (!sURL || answer.error || valid === false || nobodyTookIt) return { kind: 'refused', answer }

  const saved = getArticlePermissions({ ...kept, sURL, fts: false, errorArr })
  made.set(key, sURL)
  if (!owner) {
    showSaved(saved, card)
    tellChanges(answer)
    if (saved.checkCompliance) void followReview(card ?? saved)
    const { bannerNotification, campaignNotification, nid, notification } = sent
    if ((campaignNotification || notification) && !bannerNotification) void openers.clickNotification({ nid })
  }
  return { kind: 'saved', share: saved, errors: errorArr ?? [] }
}
