import { toRaw, watch } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { post } from '../http'
import type { SaveReason, UserSettings } from '../types/UserSettings'
import { workingCopy } from '../workingCopy'
import { fetchSettings, SAVE_TIMEOUT } from './fetchSettings'
import { user } from './state'

/**
 * Requests that load or change the record run one after the other, since each save sends the whole record. `request` also
 * applies its answer to the record here.
 */
export const afterOtherSaves = inTurn(<T>(request: () => Promise<T>) => request())

/** Settles when the server has answered all changes so far. */
export const allSaved = () => afterOtherSaves(() => Promise.resolve())

/** Like `afterOtherSaves`, for a change: nothing is sent when the user has switched accounts before its turn. */
export function changeInTurn<T>(request: () => Promise<T>): Promise<T | undefined> {
  const { oid } = user
  return afterOtherSaves(async () => (user.oid === oid ? request() : undefined))
}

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
    return (record && record.uuid === user.settings.uuid && find(record)) || undefined
  }
  return post<T>(path, body, { timeout: SAVE_TIMEOUT, findLost })
}

/** Changes the copy of the record that it gets. It runs again when an earlier change has been refused. */
export type Change = (record: UserSettings) => unknown

interface PendingChange {
  uuid?: string
  change: Change
  /** The members of the record that it changes, with their new values. */
  members: Partial<UserSettings>
}

/** Changes that the page shows already, but the server hasn't answered yet. */
let pending: PendingChange[] = []
/** The members that they change, with the server's values. */
let saved: Partial<UserSettings> = {}

function changedMembers(record: UserSettings, change: Change): Partial<UserSettings> {
  const copy = workingCopy(record)
  change(copy)
  const keys = Object.keys({ ...record, ...copy }) as (keyof UserSettings)[]
  const others = keys.filter(key => JSON.stringify(copy[key]) !== JSON.stringify(record[key]))
  return Object.fromEntries(others.map(key => [key, copy[key]]))
}

function apply(entry: PendingChange) {
  const record = toRaw(user.settings)
  entry.members = changedMembers(record, entry.change)
  const former = Object.keys(entry.members).map(key => [key, record[key as keyof UserSettings]])
  saved = { ...Object.fromEntries(former), ...saved }
  Object.assign(user.settings, entry.members)
}

/** Applies the pending changes to a new record. A change that fails without an earlier, refused one is dropped. */
function applyPending() {
  saved = {}
  pending = pending.filter(entry => {
    if (entry.uuid !== user.settings.uuid) return false
    try {
      apply(entry)
      return true
    } catch {
      return false
    }
  })
}
// A record that has just been loaded doesn't have the pending changes.
watch(() => user.settings, applyPending, { flush: 'sync' })

/** Applies the server's decision, and then the pending changes again. */
function settle(members: Partial<UserSettings> = {}) {
  Object.assign(user.settings, { ...saved, ...members })
  applyPending()
}

/** Takes what the server has now, with the pending changes. */
async function loadAgain(): Promise<UserSettings | undefined> {
  const record = await fetchSettings()
  if (record?.uuid === user.settings.uuid) settle(record)
  return record
}

/** For a change that the server has made already. Call it within the request's `afterOtherSaves`. */
export const applyServerChange = (change: Change) =>
  settle(changedMembers({ ...toRaw(user.settings), ...saved }, change))

async function save(change: Change, path: string, bodyOf: (record: UserSettings) => unknown): Promise<boolean> {
  const entry: PendingChange = { uuid: user.settings.uuid, change, members: {} }
  apply(entry)
  pending.push(entry)
  /** After a switch of accounts, the record is the former account's until the next one is loaded. */
  const isCurrent = () => pending.includes(entry) && user.settingsOid === user.oid

  /** Another tab or device may have changed the record since it was loaded: an owner, or a delegate. */
  async function send(mayBeOutdated: boolean): Promise<UserSettings | null | undefined> {
    const isReady = isCurrent() && (!mayBeOutdated || !!(await loadAgain())) && isCurrent()
    if (!isReady) return undefined
    const { members } = entry
    const record = { ...toRaw(user.settings), ...saved, ...members }
    const answer = await postChange<UserSettings | null>(path, bodyOf(record), kept => holds(kept, members) && kept)
    return answer?.error === 'outdated' ? send(true) : answer
  }

  return afterOtherSaves(async () => {
    const answer = await send(!user.settings.revision)
    const { members } = entry
    const accepted = answer !== undefined
    // The server sorts the list of sites.
    if (members.blocklist && answer?.blocklist) members.blocklist = answer.blocklist
    pending = pending.filter(other => other !== entry)
    settle(accepted ? { ...members, revision: answer?.revision } : {})
    return accepted
  })
}

const holds = (record: UserSettings, members: Partial<UserSettings>) =>
  Object.entries(members).every(
    ([key, value]) => JSON.stringify(record[key as keyof UserSettings]) === JSON.stringify(value),
  )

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
