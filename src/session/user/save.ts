import { toRaw, watch } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { asWaiting, takeTurn } from '../acts'
import { post } from '../http'
import { root } from '../root'
import type { ErrorAnswer } from '../types/ErrorRecord'
import type { SaveReason, UserSettings } from '../types/UserSettings'
import { isTable, workingCopy } from '../workingCopy'
import { fetchSettings, SAVE_TIMEOUT } from './fetchSettings'
import { startAgain } from './signedIn'
import { user } from './state'

/**
 * Requests that load or change the record run one after the other, since each save sends the whole record. `request` also
 * applies its answer to the record here.
 */
export const afterOtherSaves = inTurn(<T>(request: () => Promise<T>) => request())

/** Settles when the server has answered all changes so far. */
export const allSaved = () => afterOtherSaves(() => Promise.resolve())

/** Like `afterOtherSaves`, for a change. */
export const saveInTurn = <T>(request: () => Promise<T>) => asWaiting(afterOtherSaves(request))

/**
 * For a call that changes the record on the server. Answers like `post`. If the answer gets lost, `find` looks for the
 * result in the server's record.
 */
export async function postChange<T>(
  path: string,
  body: unknown,
  find: (record: UserSettings) => T | false,
): Promise<T | undefined> {
  async function findLost() {
    const record = await loadAgain()
    return (record && find(record)) || undefined
  }
  return post<T>(path, body, { timeout: SAVE_TIMEOUT, findLost, changesNoList: true })
}

/** Changes the copy of the record that it gets. It runs again on each newer record, so it reads no field of the page. */
export type Change = (record: UserSettings) => unknown

/** What the server had when it last answered. `user.settings` also has the pending changes. */
let onServer: UserSettings = {}

/** Changes that the page shows already, but the server hasn't answered yet. */
let pending: { uuid?: string; change: Change }[] = []

/** The members of the second record that differ from the first. */
function differences(from: UserSettings, to: UserSettings): Partial<UserSettings> {
  const keys = Object.keys({ ...from, ...to }) as (keyof UserSettings)[]
  const others = keys.filter(key => JSON.stringify(from[key]) !== JSON.stringify(to[key]))
  return Object.fromEntries(others.map(key => [key, to[key]]))
}

function changedBy(change: Change, record: UserSettings): UserSettings {
  const copy = workingCopy(record)
  change(copy)
  return { ...record, ...differences(record, copy) }
}

/** Shows this record with the pending changes. One that no longer fits it, or belongs to another account, is dropped. */
function show(record: UserSettings) {
  onServer = record
  let shown = record
  pending = pending.filter(({ uuid, change }) => {
    if (uuid !== record.uuid) return false
    try {
      shown = changedBy(change, shown)
      return true
    } catch {
      return false
    }
  })
  Object.assign(user.settings, differences(toRaw(user.settings), shown))
}
watch(
  () => user.settings,
  record => show({ ...toRaw(record) }),
  { flush: 'sync' },
)

/** The session has ended, or the owner has closed their account to this user. */
function tellClosed(answer: UserSettings) {
  root.errorObj = { error: 'linkedin-init', ...(answer as ErrorAnswer) }
}

/** Takes what the server has now. Nothing when that is no longer this user's record: then the page has to start again. */
export async function loadAgain(onClosed = tellClosed): Promise<UserSettings | undefined> {
  const record = await fetchSettings()
  if (!record) return undefined
  if (record.valid === false) onClosed(record)
  else if (record.uuid !== user.settings.uuid) startAgain()
  else {
    show(record)
    return record
  }
  return undefined
}

/** For a change that the server has made already. Call it within the request's `afterOtherSaves`. */
export const applyServerChange = (change: Change) => show(changedBy(change, onServer))

/** How many changes the server has answered with its record. One that was made before such an answer needs no other. */
let answered = 0

async function untilSaved() {
  while (pending.length) await allSaved()
}

function save(change: Change, path: string, bodyOf: (record: UserSettings) => unknown): Promise<boolean> {
  const entry = { uuid: user.settings.uuid, change }
  Object.assign(user.settings, changedBy(change, toRaw(user.settings)))
  pending.push(entry)
  const answeredBefore = answered

  return saveInTurn(async () => {
    await takeTurn('settings', untilSaved)
    // Other pages may have changed the record, and the server keeps all that it gets.
    const present = answered > answeredBefore ? onServer : await loadAgain()
    const wanted = present && pending.includes(entry) && changedBy(change, present)
    const answer = wanted
      ? await postChange<UserSettings | null>(path, bodyOf(wanted), kept => hasChange(kept, present, wanted) && kept)
      : undefined
    pending = pending.filter(other => other !== entry)
    if (!wanted || answer === undefined) {
      show(onServer)
      return false
    }
    // The answer is the record as the server keeps it: with the sites in order, for example.
    const hasRecord = answer?.uuid === wanted.uuid
    show(hasRecord ? { ...wanted, ...answer } : wanted)
    if (hasRecord) answered++
    return true
  })
}

/** Lists and fields may come back in another order. */
function contentOf(value: unknown): string {
  if (typeof value !== 'object' || value === null) return JSON.stringify(value) ?? ''
  const parts = Object.entries(value).filter(([, part]) => part !== undefined)
  return `{${parts.map(([key, part]) => (Array.isArray(value) ? '' : `${key}:`) + contentOf(part)).sort()}}`
}

/** Whether the kept record has what differs between the other two, whatever else has changed in it. */
function hasChange(kept: unknown, before: unknown, wanted: unknown): boolean {
  const content = contentOf(wanted)
  if (contentOf(before) === content || contentOf(kept) === content) return true
  if (!isTable(kept) || !isTable(before) || !isTable(wanted)) return false
  return Object.keys({ ...before, ...wanted }).every(key => hasChange(kept[key], before[key], wanted[key]))
}

/**
 * Changes the record and saves it: the one way to do so.
 *
 *     const isSaved = await updateSettings('cardToggle', record => (record.disObj!.origCard = true))
 *
 * The page shows the change at once. The server gets it after earlier changes, in a record that has what other pages have
 * saved. If it is refused or gets lost, the user is told and only this change is undone. Answers whether it was saved.
 */
export const updateSettings = (reason: SaveReason, change: Change) =>
  save(change, '/updateSettings', settings => ({ settings, t: reason }))

/** Like `updateSettings`, but sends only the changed part. */
export const updateSettingsPartial = ({ disObj }: Pick<UserSettings, 'disObj'>, reason: 'ConfirmExtWin') =>
  save(
    record => (record.disObj = { ...record.disObj, ...disObj }),
    '/updateSettingsPartial',
    () => ({ settings: { disObj }, t: reason }),
  )
