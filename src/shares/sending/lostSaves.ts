import { watch } from 'vue'
import type { Share } from '@/articles/types/Share'
import { fetchPatiently } from '@/platform/connection/connection'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { unsavedPlace } from '@/session/unsaved'
import { user } from '@/session/UserData'
import { showToast } from '@/ui/messages/toasts'
import { getShares, held, noteChange, type ShareLists } from '../lists'
import { showSaved } from '../records'

// `addShare` gives each share a key: the account that it is for, and its article.

/** The ids of the shares that were saved on this page: another save of the same key changes them. */
export const savedIds = new Map<string, string>()

/** To be called when a share is deleted: another save makes a new one. */
export function forgetSavedId(sURL: string | undefined) {
  for (const [key, id] of savedIds) if (id === sURL) savedIds.delete(key)
}

const placeOfSaveId = (key: string) => unsavedPlace<string>(`share without an answer ${key}`)
const answeredSaves = new Set<string | undefined>()

/** Stays the same until the server has answered, also after a reload. */
export function saveIdOf(key: string): string {
  const place = placeOfSaveId(key)
  const id = place.read() ?? crypto.randomUUID()
  place.write(id)
  return id
}

export function noteAnswer(key: string) {
  const place = placeOfSaveId(key)
  answeredSaves.add(place.read())
  place.write(undefined)
}

/** Whether another page has saved a share since this one has loaded or saved it. */
export const hasChanged = (kept: Share, { saveId }: Share, key: string) =>
  ![saveId, saveIdOf(key)].includes(kept.saveId) && !answeredSaves.has(kept.saveId)

interface LostSave {
  sent: Share
  card?: Share
  owner?: string
  /** Set while the server is asked for it. */
  search?: Promise<Share | null | undefined>
}

/** Saves whose answer got lost: the share may have arrived or not. */
const lostSaves = new Map<string, LostSave>()

watch(
  () => user.oid,
  () => [savedIds, lostSaves].forEach(known => known.clear()),
  { flush: 'sync' },
)

export const isLost = (key: string) => lostSaves.has(key)

/** The lists in which the share would be. Those of an owner can only be read while the user acts for themselves. */
async function readLists(owner?: string): Promise<ShareLists | undefined> {
  if (!owner) return (await getShares(true)) ? held : undefined
  if (user.oid) return undefined
  return get<ShareLists>(`/getShares?oid=${encodeURIComponent(owner)}`, { hBool: 't' }, { quiet: true })
}

/** Whether a share of the server's lists is the one that was sent. */
const isSavedAs = (sent: Share) => (kept: Share) => {
  const isRefusedByAll = kept.postNow && !kept.posted
  return kept.saveId === sent.saveId && (sent.fts === false || !isRefusedByAll)
}

/**
 * Looks whether a lost save has arrived. Returns the share as the server keeps it, `null` when it has none, and
 * `undefined` when the lists can't be read.
 */
export function findLostSave(key: string): Promise<Share | null | undefined> {
  const save = lostSaves.get(key)!
  return (save.search ??= search(key, save).finally(() => delete save.search))
}

async function search(key: string, { sent, card, owner }: LostSave): Promise<Share | null | undefined> {
  const lists = await readLists(owner)
  if (!lists || !lostSaves.delete(key)) return undefined
  const { shares, history = [], recommended = [], draft = [] } = lists
  const kept = [...shares, ...history, ...recommended, ...draft].find(isSavedAs(sent))
  if (!kept) return null
  savedIds.set(key, kept.sURL!)
  noteAnswer(key)
  if (!owner) showSaved({ ...kept }, card)
  return kept
}

/** Returns the same as `findLostSave`. When the lists can't be read yet, the user hears later what became of the share. */
export async function noteLostSave(key: string, save: LostSave): Promise<Share | null | undefined> {
  noteChange()
  lostSaves.set(key, save)
  const kept = await findLostSave(key)
  if (kept === undefined) void tellOnceKnown(key, save.sent)
  return kept
}

function tellOnceKnown(key: string, { origTitle, Title }: Share) {
  const title = origTitle || Title
  return fetchPatiently(async () => {
    if (!isLost(key)) return // Another save has found out.
    const kept = await findLostSave(key)
    if (kept === undefined) throw new Error('The lists can’t be read yet.')
    if (kept) showToast(langDoc.shareTools.arrivedAfterAll, { title })
    else void showAlert(langDoc.shareTools.neverArrived, undefined, title)
  }).catch(() => {}) // The next save finds out.
}
