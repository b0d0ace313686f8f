import { watch } from 'vue'
import type { Share } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { toDate } from '@/ui/format/dates'
import { showToast } from '@/ui/messages/toasts'
import { LINK_TOKEN } from '../commentLength'
import { getShares, held, noteChange, type ShareLists } from '../lists'
import { showSaved } from '../records'

/** The ids of the shares that this run has made, by what was pressed: saving it once more changes them. */
export const made = new Map<string, string>()

/** A share has been deleted: the next press makes another. */
export function forget(sURL: string | undefined) {
  for (const [key, id] of made) if (id === sURL) made.delete(key)
}

interface Lost {
  sent: Share
  card?: Share
  owner?: string
}

/** Saves that have left and whose answer got lost: nobody knows whether they arrived. */
const lost = new Map<string, Lost>()

watch(
  () => user.oid,
  () => [made, lost].forEach(known => known.clear()),
  { flush: 'sync' },
)

export const isInDoubt = (key: string) => lost.has(key)

/** The lists in which a share would be. Those of an owner can be read while acting as oneself. */
async function readLists(owner?: string): Promise<ShareLists | undefined> {
  if (!owner) return (await getShares(true)) ? held : undefined
  if (user.oid) return undefined
  return get<ShareLists>(`/getShares?oid=${encodeURIComponent(owner)}`, { hBool: 't' }, { quiet: true })
}

const chosen = ({ socialNetworks = {} }: Share) => Object.keys(socialNetworks).filter(key => socialNetworks[key])

/** What a save may change, as a text to compare. */
function edits(share: Share) {
  const { comment = '', delegateRec, draft, postNow, postTime, sURL = '' } = share
  const words = comment.replaceAll(LINK_TOKEN, (user.settings.sURLDomain ?? '') + sURL)
  return JSON.stringify([words, !!delegateRec, !!draft, !!postNow, toDate(postTime)?.getTime(), chosen(share).sort()])
}

/** Says whether the server keeps a share as it was sent. What no network took, or went to a contact, is another. */
const isKept = (sent: Share) => (kept: Share) => {
  // Without a moment of its own, the server has chosen one.
  const comparable = sent.postTime ? kept : { ...kept, postTime: undefined }
  if (sent.fts === false) return kept.sURL === sent.sURL && edits(comparable) === edits(sent)
  return kept.auid === sent.auid && !kept.deviceShare && !kept.contactShare && (!kept.postNow || !!kept.posted)
}

/**
 * Looks whether a save arrived whose answer got lost. Answers the share as the server keeps it, null when it has none,
 * and nothing while that can't be known.
 */
export async function findOut(key: string): Promise<Share | null | undefined> {
  const { sent, card, owner } = lost.get(key)!
  const lists = await readLists(owner)
  if (!lists || !lost.delete(key)) return undefined
  const { shares, history = [], recommended = [], draft = [] } = lists
  const kept = [...shares, ...history, ...recommended, ...draft].find(isKept(sent))
  if (!kept) return null
  made.set(key, kept.sURL!)
  if (!owner) showSaved({ ...kept }, card)
  return kept
}

/** A save has left and its answer got lost. Answers like `findOut`; what isn't known yet is told as soon as it is. */
export async function settleLoss(key: string, loss: Lost): Promise<Share | null | undefined> {
  noteChange()
  lost.set(key, loss)
  const kept = await findOut(key)
  if (kept === undefined) void tellOnceKnown(key, loss.sent)
  return kept
}

function tellOnceKnown(key: string, { origTitle, Title }: Share) {
  const title = origTitle || Title
  return fetchPatiently(async () => {
    if (!lost.has(key)) return // The next press has settled it.
    const kept = await findOut(key)
    if (kept === undefined) throw new Error('Nobody knows yet.')
    if (kept) showToast(langDoc.shareTools.arrivedAfterAll, { title })
    else void showAlert(langDoc.shareTools.neverArrived, undefined, title)
  }).catch(() => {}) // The next press finds out.
}
