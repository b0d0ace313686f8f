import { hasLostSome, openAccounts } from '@/articles/accounts'
import { getArticlePermissions } from '@/articles/content/permissions'
import { openers } from '@/articles/openers'
import type { CardItem } from '@/articles/types/CardItem'
import type { SendError, Share, ShareAnswer } from '@/articles/types/Share'
import { send, upload, type RequestOptions } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { reloadSettings } from '@/session/UserData'
import { showToast } from '@/ui/messages/toasts'
import { followReview } from '../ComplianceService'
import { showSaved } from '../cards'
import { isMadeFrom, type Sent } from '../sameShare'
import { fromServer } from '../fromServer'
import { findSent, tellOnceKnown, unansweredShare } from './lostShares'
import { isProfilePending, tellChanges, tellDuplicate, tellErrors, tellRefusal } from './notices'
import { filesToSend, prepare, toForm, without, type Place } from './request'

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
  /** Runs when it turns out what became of a share whose answer got lost; see `tellOnceKnown`. */
  settle?: (share?: Share) => unknown
}

/** What became of a share. The user has been told about all problems. */
export type SaveOutcome =
  /** `errors`: the networks that didn't take it. */
  | { kind: 'saved'; share: Share; errors: SendError[] }
  | { kind: 'refused'; answer: ShareAnswer }
  /** The answer got lost. Once the connection is back, the user hears whether the share has arrived. */
  | { kind: 'lost' }
  /** It isn't any more what the user saw. If it has gone out or was deleted (null), other words are a new share. */
  | { kind: 'over'; share: Share | null }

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
  const outcome = Promise.resolve(before?.outcome).then(former => save(key, copy, sending, former))
  const latest = { content, outcome }
  running.set(key, latest)
  const settle = () => void (running.get(key) === latest && running.delete(key))
  outcome.then(settle, settle)
  return outcome
}

async function save(key: string, share: CardItem, sending: Sending, former?: SaveOutcome): Promise<SaveOutcome> {
  const { card, owner } = sending
  const sent = prepareShare(share, sending)
  const { findEarlier, forget } = unansweredShare(key)
  const earlier = former?.kind === 'saved' ? { found: former.share } : await findEarlier()
  if (earlier === undefined) return tellLoss()
  if (!earlier || sent.fts === false) return dispatch(key, sent, sending)

  const { found } = earlier
  if (!owner) showSaved({ ...found }, card)
  const isDone = isMadeFrom({ share: sent, at: 0 })(found)
  if (isDone || found.posted) forget()
  if (isDone) return { kind: 'saved', share: found, errors: found.errorArr ?? [] }
  if (found.posted) return { kind: 'over', share: found }
  return dispatch(key, { ...sent, sURL: found.sURL, fts: false }, sending)
}

/** The share as it is sent. With its id, it changes a saved one. */
function prepareShare(share: CardItem, { card, files, owner, ...sending }: Sending): Share {
  // A share that is made again, or for an owner, still has the id of its original.
  const isSaved = !owner && (share.fts === false || share.shared)
  const identity = isSaved ? { fts: false } : { fts: undefined, sURL: undefined }
  const given = sending.given ?? (isSaved || !card?.shared ? card?.comment : undefined)
  return prepare({ ...share, ...identity }, given, filesToSend(files), sending)
}

function tellLoss(): SaveOutcome {
  root.errorObj = { message: 'noConnection' }
  return { kind: 'lost' }
}

function addressFor({ networkSuggestedComments = {} }: Share, owner?: string): string {
  if (owner) return `/addShareMulti?oid=${encodeURIComponent(owner)}&bp=t`
  return Object.values(networkSuggestedComments).some(Boolean) ? '/addShareNetworks?bp=t' : '/addShare'
}

/** Looks for a share with the same content in the same account. What is wrong with an owner's account, the save itself tells. */
function findSimilar(share: Share, owner?: string) {
  const account = owner ? `?oid=${encodeURIComponent(owner)}` : ''
  const address = `/getDuplicatesWithSingleMatchingSocialNetwork${account}`
  // Without the files: a video can take minutes.
  return upload<{ share?: Share } | null>(address, toForm(share, []), { quiet: !!owner })
}

async function dispatch(key: string, share: Share, sending: Sending): Promise<SaveOutcome> {
  const { owner, settle, watched } = sending
  // A draft goes nowhere yet, and an owner has other accounts.
  const open = share.draft || owner ? [] : openAccounts(share)
  const [similar] = await Promise.all([findSimilar(share, owner), open.length && reloadSettings()])
  if (similar === undefined && !owner) return { kind: 'lost' }
  if (hasLostSome(open, openAccounts(share))) return { kind: 'refused', answer: share }
  if (similar?.share) tellDuplicate(similar.share)

  const sent: Sent = { share, at: Date.now(), owner }
  // The card of another share stays as it is.
  const card = share.fts === undefined && sending.card?.shared ? undefined : sending.card
  const show = (found: Share) => void (owner || showSaved({ ...found }, card))
  let canAsk = true
  const outcome = await unansweredShare(key).sendOnce(sent, async () => {
    const form = toForm(share, filesToSend(sending.files))
    const reply = await send<ShareAnswer | null>('POST', addressFor(share, owner), form, { quiet: true, watched })
    if (reply.kind === 'stopped' || reply.kind === 'stale') return { kind: 'lost' } satisfies SaveOutcome
    // What was refused for owners is told together, once all their shares are sent.
    if (reply.kind === 'refused' && !(owner && reply.body.allowClose)) root.errorObj = reply.body
    const answer = 'body' in reply ? (reply.body as ShareAnswer | null) : null
    const decided = answer && takeAnswer(sent, answer, card)
    if (decided) return decided

    const found = await findSent(sent)
    canAsk = found !== undefined
    if (!found) return undefined
    show(found)
    return { kind: 'saved', share: found, errors: found.errorArr ?? [] } satisfies SaveOutcome
  })
  if (outcome) return outcome
  if (!canAsk)
    tellOnceKnown(key, sent, found => {
      if (found) show(found)
      return settle?.(found)
    })
  return tellLoss()
}

const setByReview: (keyof Share)[] = ['checkCompliance', 'compliance', 'complianceEntId', 'compliant']

/** What the server's answer says; nothing when it says neither yes nor no. */
function takeAnswer({ owner, share }: Sent, answer: ShareAnswer, card?: Share): SaveOutcome | undefined {
  const { error, errorArr, sURL, user, valid, ...kept } = answer
  if (errorArr && !owner) tellErrors(errorArr, answer)
  if (error && !owner) void tellRefusal(answer)
  const isLeftOut = !!errorArr && answer.shared === false
  const isRefusedByAll = !!share.postNow && !answer.posted && !!errorArr?.some(refusal => !isProfilePending(refusal))
  if (isLeftOut && !owner)
    showToast(langDoc.controller.pstFailed, { kind: 'info', title: share.origTitle || share.Title })
  if (error || valid === false || isLeftOut || isRefusedByAll) return { kind: 'refused', answer }

  const errors = errorArr ?? []
  // The answer may hold only what the server has settled. For an owner, the owner's name is enough.
  const stored = { ...without(share, setByReview), posted: valid && share.postNow, ...kept }
  if (owner) return user || errorArr ? { kind: 'saved', share: stored, errors } : undefined
  if (!sURL) return undefined
  const saved = getArticlePermissions(fromServer({ ...stored, sURL, fts: false, errorArr }))
  showSaved(saved, card)
  tellChanges(answer)
  if (saved.checkCompliance) void followReview(card ?? saved)
  const { bannerNotification, campaignNotification, nid, notification } = share as CardItem
  if ((campaignNotification || notification) && !bannerNotification) void openers.clickNotification({ nid })
  return { kind: 'saved', share: saved, errors }
}
