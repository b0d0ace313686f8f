import { hasLostSome, openAccounts } from '@/articles/accounts'
import { hasGoneOut } from '@/articles/card/share/shareState'
import { contentKey } from '@/articles/content/lists/identity'
import { getArticlePermissions } from '@/articles/content/permissions'
import { savedId, shareWith } from '@/articles/content/shares'
import { openers } from '@/articles/openers'
import type { CardItem } from '@/articles/types/CardItem'
import type { SendError, Share, ShareAnswer } from '@/articles/types/Share'
import { asAct, takeTurn } from '@/session/acts'
import { send, upload, type RequestOptions } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { reloadSettings } from '@/session/UserData'
import { showToast } from '@/ui/messages/toasts'
import { followReview } from '../compliance'
import { getShares, keepShare } from '../lists'
import { isUnchanged, type Sent } from '../sameShare'
import { fromServer } from '../fromServer'
import { findSent, isRepeated, tellOnceKnown, unansweredShare } from './lostShares'
import { isProfilePending, tellChanges, tellDuplicate, tellErrors, tellRefusal } from './notices'
import { filesToSend, prepare, signsOf, toForm, without, type Place } from './request'

export interface Sending extends Place {
  /** What is made under this key is one share, also after a lost answer. Without it, the card's key counts until then. */
  key?: string
  /** The comment before the user's changes. */
  given?: string
  /** One document, or pictures or a video in their order. */
  files?: File[]
  /** The id of the account owner for whom a delegate makes the share. */
  owner?: string
  /** The caller tells the user what went wrong, for several shares at once. */
  isQuiet?: boolean
  /** Follows and stops the upload. */
  watched?: RequestOptions['watched']
  /** Runs with the latest lists before the share is sent. What it returns takes the place of saving. */
  check?: (sent: Share) => Promise<SaveOutcome | undefined>
  /** Runs when it turns out what became of a share whose answer got lost; see `tellOnceKnown`. */
  settle?: (share?: Share) => unknown
}

/** What became of a share. The user has been told about all problems, unless the save `isQuiet`. */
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
 * Saves a share: a copy of a saved one changes that, any other makes a new one. While it is being saved, a second call
 * with the same content gets the same outcome; a call with other content waits, and then changes the share that the first
 * call has made.
 */
export function addShare(share: CardItem, sending: Sending = {}): Promise<SaveOutcome> {
  const { owner = '' } = sending
  const key = sending.key ?? `${owner}/${(!owner && savedId(share)) || share.auid}`
  const content = JSON.stringify([share, signsOf(sending.files)])
  const before = running.get(key)
  if (before?.content === content) return before.outcome

  const [copy] = JSON.parse(content) as [CardItem]
  const outcome = Promise.resolve(before?.outcome).then(former => save(key, copy, sending, former))
  const latest = { content, outcome }
  running.set(key, latest)
  const settle = () => void (running.get(key) === latest && running.delete(key))
  outcome.then(settle, settle)
  return asAct(outcome, share.draft ? 'draft' : 'post')
}

async function save(key: string, share: CardItem, sending: Sending, former?: SaveOutcome): Promise<SaveOutcome> {
  const { owner } = sending
  const sent: Sent = {
    // An owner gets a share of their own.
    share: prepare(owner ? { ...share, shared: false } : share, sending.given, filesToSend(sending.files), sending),
    at: Date.now(),
    owner,
    files: signsOf(sending.files),
  }
  if (sent.share.sURL) return dispatch(key, sent, sending)

  // The share may be there already, although its answer got lost.
  const { findEarlier, forget } = unansweredShare(key)
  const earlier = former?.kind === 'saved' ? { found: former.share } : await findEarlier()
  if (earlier === undefined) return tellLoss(sending)
  if (!earlier) return dispatch(key, sent, sending)
  const { found } = earlier
  const isDone = 'sent' in earlier && isRepeated(earlier.sent, sent)
  if (isDone || found.posted) forget()
  if (isDone) return { kind: 'saved', share: found, errors: found.errorArr ?? [] }
  if (found.posted) return { kind: 'over', share: found }
  // What an owner has accepted meanwhile stays as it is.
  if (sent.share.delegateRec && !found.delegateRec) return dispatch(key, sent, sending)
  return dispatch(key, { ...sent, share: { ...sent.share, sURL: found.sURL, fts: false } }, sending)
}

function tellLoss({ isQuiet }: Sending): SaveOutcome {
  if (!isQuiet) root.errorObj = { message: 'noConnection' }
  return { kind: 'lost' }
}

function addressFor({ networkSuggestedComments = {} }: Share, owner?: string): string {
  if (owner) return `/addShareMulti?oid=${encodeURIComponent(owner)}&bp=t`
  return Object.values(networkSuggestedComments).some(Boolean) ? '/addShareNetworks?bp=t' : '/addShare'
}

/** Looks for a share with the same content in the same account. */
function findSimilar({ owner, share }: Sent, quiet?: boolean) {
  const account = owner ? `?oid=${encodeURIComponent(owner)}` : ''
  const address = `/getDuplicatesWithSingleMatchingSocialNetwork${account}`
  // Without the files: a video can take minutes.
  return upload<{ share?: Share } | null>(address, toForm(share, []), { quiet })
}

/** Whether the server has what the user has tried to save last, although they didn't hear of it: nobody else has changed it. */
function hasOwnChange(key: string, { sURL }: Share): boolean {
  const now = shareWith(sURL)
  return (
    !!now &&
    !hasGoneOut(now) &&
    unansweredShare(key)
      .tries()
      .some(({ share }) => isUnchanged(share)(now))
  )
}

async function dispatch(key: string, sent: Sent, sending: Sending): Promise<SaveOutcome> {
  const { check, files, isQuiet, settle, watched } = sending
  const { owner, share } = sent
  // A draft goes nowhere yet, and an owner has other accounts.
  const open = share.draft || owner ? [] : openAccounts(share)
  await takeTurn(share.sURL ? `post ${share.sURL}` : `new post of ${contentKey(share)}`)
  const [similar, areLatest] = await Promise.all([
    findSimilar(sent, isQuiet),
    !check || getShares(isQuiet),
    open.length && reloadSettings(),
  ])
  // What is wrong with an owner’s account, the save itself tells.
  if ((similar === undefined && !owner) || !areLatest) return { kind: 'lost' }
  const instead = hasOwnChange(key, share) ? undefined : await check?.(share)
  if (instead) return instead
  if (hasLostSome(open, openAccounts(share))) return { kind: 'refused', answer: share }
  if (similar?.share) tellDuplicate(similar.share)

  let canAsk = true
  async function transmit(isSecondTime = false): Promise<SaveOutcome | undefined> {
    const form = toForm(share, filesToSend(files))
    const reply = await send<ShareAnswer | null>('POST', addressFor(share, owner), form, { quiet: true, watched })
    // Nothing is saved, and the user knows why.
    if (reply.kind === 'stopped' || reply.kind === 'stale') return { kind: 'lost' }
    if (reply.kind === 'refused' && !(isQuiet && reply.body.allowClose)) root.errorObj = reply.body
    const answer = 'body' in reply ? (reply.body as ShareAnswer | null) : null
    const decided = answer && takeAnswer(sent, answer, isQuiet)
    if (decided) return decided

    const found = await findSent(sent)
    canAsk = found !== undefined
    if (found) return { kind: 'saved', share: found, errors: found.errorArr ?? [] }
    // A change does no harm when it comes twice.
    const now = canAsk && !owner && !isSecondTime ? shareWith(share.sURL) : undefined
    return now && !hasGoneOut(now) ? transmit(true) : undefined
  }
  const outcome = await unansweredShare(key).sendOnce(
    sent,
    () => transmit(),
    ({ kind }) => kind === 'saved',
  )
  if (outcome) return outcome
  if (!canAsk) tellOnceKnown(key, sent, !!sending.key, settle)
  return tellLoss(sending)
}

const setByReview: (keyof Share)[] = ['checkCompliance', 'compliance', 'complianceEntId', 'compliant']

/** What the server's answer says; nothing when it says neither yes nor no. */
function takeAnswer({ owner, share }: Sent, answer: ShareAnswer, isQuiet?: boolean): SaveOutcome | undefined {
  const { error, errorArr, sURL, user, valid, ...kept } = answer
  if (errorArr && !isQuiet) tellErrors(errorArr, answer)
  if (error && !isQuiet) void tellRefusal(answer)
  const isLeftOut = !!errorArr && answer.shared === false
  const isRefusedByAll = !!share.postNow && !answer.posted && !!errorArr?.some(refusal => !isProfilePending(refusal))
  if (isLeftOut && !isQuiet)
    showToast(langDoc.controller.pstFailed, { kind: 'info', title: share.origTitle || share.Title })
  if (error || valid === false || isLeftOut || isRefusedByAll) return { kind: 'refused', answer }

  const errors = errorArr ?? []
  // The answer may hold only what the server has settled. For an owner, the owner's name is enough.
  const stored = { ...without(share, setByReview), posted: valid && share.postNow, ...kept }
  if (owner) return user || errorArr ? { kind: 'saved', share: stored, errors } : undefined
  if (!sURL) return undefined
  const saved = getArticlePermissions(fromServer({ ...stored, sURL, errorArr }))
  keepShare(saved)
  tellChanges(answer)
  if (saved.checkCompliance) void followReview(saved)
  const { bannerNotification, campaignNotification, nid, notification } = share as CardItem
  if ((campaignNotification || notification) && !bannerNotification) void openers.clickNotification({ nid })
  return { kind: 'saved', share: saved, errors }
}
