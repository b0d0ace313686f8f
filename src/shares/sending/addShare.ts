import { getArticlePermissions } from '@/articles/content/permissions'
import { openers } from '@/articles/openers'
import type { CardItem } from '@/articles/types/CardItem'
import type { SendError, Share, ShareAnswer } from '@/articles/types/Share'
import { confirmAlert, noOrYes } from '@/session/alerts'
import { get, send, upload, type RequestOptions } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { followReview } from '../ComplianceService'
import { showSaved } from '../records'
import { findLostSave, hasChanged, isLost, noteAnswer, noteLostSave, savedIds, saveIdOf } from './lostSaves'
import { tellChanges, tellDuplicate, tellErrors, tellRefusal } from './notices'
import { filesToSend, prepare, toForm, type Place } from './request'

export interface Sending extends Place {
  /** The record that the share is an edited copy of. It changes once the server has saved the share. */
  card?: Share
  /** The comment that came with the article, if it isn't the one of the `card`. */
  given?: string
  /** One document, or pictures or a video in their order. */
  files?: File[]
  /** The id of the account owner for whom a delegate makes the share. */
  owner?: string
  /** Follows and stops the upload. */
  watched?: RequestOptions['watched']
}

/** What became of a share. The user has been told about all problems. */
export type SaveOutcome =
  /** `errors`: the networks that didn't take it. */
  | { kind: 'saved'; share: Share; errors: SendError[] }
  | { kind: 'refused'; answer: ShareAnswer }
  /** The answer got lost. Once the connection is back, the user hears whether the share has arrived. */
  | { kind: 'lost' }

interface Save {
  content: string
  outcome: Promise<SaveOutcome>
}

/** The latest running save of each share. */
const running = new Map<string, Save>()

/**
 * Saves a share, new or changed. While it is being saved, a second call with the same content gets the same outcome; a
 * call with other content waits, and then changes the share that the first call has made.
 */
export function addShare(share: CardItem, sending: Sending = {}): Promise<SaveOutcome> {
  const key = `${sending.owner ?? ''}/${share.auid}`
  const content = JSON.stringify([share, sending.files?.map(({ name, size }) => [name, size])])
  const before = running.get(key)
  if (before?.content === content) return before.outcome

  const [copy] = JSON.parse(content) as [CardItem]
  const latest = { content, outcome: Promise.resolve(before?.outcome).then(() => save(key, copy, sending)) }
  running.set(key, latest)
  function settle() {
    if (running.get(key) !== latest) return
    running.delete(key)
    // The owner may accept it at any moment, so other words are a new recommendation.
    if (sending.owner) savedIds.delete(key)
  }
  latest.outcome.then(settle, settle)
  return latest.outcome
}

async function save(key: string, share: CardItem, sending: Sending): Promise<SaveOutcome> {
  if (isLost(key)) {
    let kept = await findLostSave(key)
    // The first look may have joined a load that began without a connection.
    if (kept === undefined && isLost(key)) kept = await findLostSave(key)
    if (kept === undefined && isLost(key)) return tellLoss()
    // A published share can't be changed any more.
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

/** The id of the saved share that this one changes; nothing for a new share. */
function idToChange(key: string, share: CardItem, owner?: string): string | undefined {
  // A share that is made again, or for an owner, still has the id of its original.
  const isSaved = !owner && (share.fts === false || share.shared)
  return savedIds.get(key) ?? (isSaved ? share.sURL : undefined)
}

/** Looks for a share with the same content in the same account. What is wrong with an owner's account, the save itself tells. */
function findSimilar(share: Share, owner?: string) {
  const account = owner ? `?oid=${encodeURIComponent(owner)}` : ''
  const address = `/getDuplicatesWithSingleMatchingSocialNetwork${account}`
  // Without the files: a video can take minutes.
  return upload<{ share?: Share } | null>(address, toForm(share, []), { quiet: !!owner })
}

/** The user decides whether their version replaces one that was saved on another page. */
function mayReplace(): Promise<boolean | undefined> {
  const { changedElsewhere, changedElsewhereTitle, replace } = langDoc.shareTools
  return confirmAlert(changedElsewhereTitle, changedElsewhere, noOrYes(langDoc.controller.btnCancel, replace))
}

async function dispatch(key: string, share: CardItem, sending: Sending): Promise<SaveOutcome> {
  const { owner, watched } = sending
  let sURL = idToChange(key, share, owner)
  const kept = sURL && !owner ? await get<ShareAnswer>('/getShare', { sURL }, { quiet: true }) : undefined
  if (kept?.sURL && share.delegateRec && !kept.delegateRec && !kept.draft) {
    // What an owner has accepted stays as it is: other words are a new recommendation.
    sURL = undefined
    showSaved(kept)
  } else if (kept?.sURL && hasChanged(kept, share, key) && !(await mayReplace())) {
    showSaved(kept, sending.card)
    return { kind: 'refused', answer: kept }
  }
  // The card of another share stays as it is.
  const card = !sURL && sending.card?.shared ? undefined : sending.card
  const files = filesToSend(sending.files)
  const given = sending.given ?? card?.comment
  const sent = prepare({ ...share, sURL, fts: sURL ? false : undefined, saveId: saveIdOf(key) }, given, files, sending)

  const similar = await findSimilar(sent, owner)
  if (similar === undefined && !owner) return { kind: 'lost' }
  if (similar?.share) tellDuplicate(similar.share)

  const outcome = await send<ShareAnswer>('POST', addressFor(sent, owner), toForm(sent, files), {
    quiet: true,
    wantsRecord: true,
    watched,
  })
  // What was refused for owners is told together, once all their shares are sent.
  if (outcome.kind === 'refused' && !(owner && outcome.body.allowClose)) root.errorObj = outcome.body
  if (outcome.kind === 'answer' || outcome.kind === 'refused')
    return takeAnswer(key, sent, outcome.body as ShareAnswer, { card, owner })
  if (outcome.kind === 'stopped' || outcome.kind === 'stale') return { kind: 'lost' }

  const arrived = await noteLostSave(key, { sent, card, owner })
  return arrived ? found(arrived) : tellLoss()
}

function takeAnswer(key: string, sent: CardItem, answer: ShareAnswer, { card, owner }: Sending): SaveOutcome {
  const { errorArr, sURL, user: _, valid, ...kept } = answer
  noteAnswer(key)
  if (errorArr && !owner) tellErrors(errorArr, answer)
  if (answer.error && !owner) void tellRefusal(answer)
  const isRefusedByAll = kept.postNow && !kept.posted
  if (!sURL || answer.error || valid === false || isRefusedByAll) return { kind: 'refused', answer }

  const saved = getArticlePermissions({ ...kept, sURL, fts: false, errorArr })
  savedIds.set(key, sURL)
  if (!owner) {
    showSaved(saved, card)
    tellChanges(answer)
    if (saved.checkCompliance) void followReview(card ?? saved)
    const { bannerNotification, campaignNotification, nid, notification } = sent
    if ((campaignNotification || notification) && !bannerNotification) void openers.clickNotification({ nid })
  }
  return { kind: 'saved', share: saved, errors: errorArr ?? [] }
}
