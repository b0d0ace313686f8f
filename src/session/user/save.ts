import { toRaw, watch } from 'vue'
import { inTurn } from '@/platform/inTurn'
import { send } from '../http'
import { root } from '../root'
import type { SaveReason, UserSettings } from '../types/UserSettings'
import { workingCopy } from '../workingCopy'
import { user } from './state'

/** Without an answer by then a request about the record counts as lost: others wait for their turn. */
export const MOST_PATIENCE = 30_000

/**
 * Requests that load the record or change it on the server go one after the other, since a save takes the whole record
 * along. What their answers mean for the record here is done within the turn as well.
 */
export const afterOtherSaves = inTurn(<T>(request: () => Promise<T>) => request())

/** Waits until the server has heard of every change so far. */
export const allSaved = () => afterOtherSaves(() => Promise.resolve())

/** Sends what changes the record on the server; answers like `post`. */
export async function postChange<T>(path: string, body?: unknown): Promise<T | undefined> {
  const outcome = await send<T>('POST', path, body, { timeout: MOST_PATIENCE })
  if (outcome.kind === 'timeout') root.errorObj = { message: 'noConnection' }
  return outcome.kind === 'answer' ? outcome.body : undefined
}

/** Changes the record that it is given, a copy. It runs again when a change before it has been refused. */
export type Change = (record: UserSettings) => unknown

interface Choice {
  uuid?: string
  change: Change
  /** The members of the record to which it gives another value. */
  members: Partial<UserSettings>
}

/** What the page shows already and the server has still to decide on. */
let waiting: Choice[] = []
/** The members that this changes, as the server has them. */
let agreed: Partial<UserSettings> = {}

function changed(record: UserSettings, change: Change): Partial<UserSettings> {
  const copy = workingCopy(record)
  change(copy)
  const keys = Object.keys({ ...record, ...copy }) as (keyof UserSettings)[]
  const others = keys.filter(key => JSON.stringify(copy[key]) !== JSON.stringify(record[key]))
  return Object.fromEntries(others.map(key => [key, copy[key]]))
}

function show(choice: Choice) {
  const record = toRaw(user.settings)
  choice.members = changed(record, choice.change)
  const former = Object.keys(choice.members).map(key => [key, record[key as keyof UserSettings]])
  agreed = { ...Object.fromEntries(former), ...agreed }
  Object.assign(user.settings, choice.members)
}

/** Shows again what still waits. What can't be done without a change that was refused isn't done either. */
function showWaiting() {
  agreed = {}
  waiting = waiting.filter(choice => {
    if (choice.uuid !== user.settings.uuid) return false
    try {
      show(choice)
      return true
    } catch {
      return false
    }
  })
}
// A record that has just been loaded doesn't know of it.
watch(() => user.settings, showWaiting, { flush: 'sync' })

/** Gives the record what the server has decided, beneath all that still waits. */
function settle(members: Partial<UserSettings> = {}) {
  Object.assign(user.settings, { ...agreed, ...members })
  showWaiting()
}

/** Takes over what the server has already changed in its record, within the turn of the request that did it. */
export const applyServerChange = (change: Change) => settle(changed({ ...toRaw(user.settings), ...agreed }, change))

async function save(
  change: Change,
  request: (record: UserSettings) => Promise<UserSettings | null | undefined>,
): Promise<boolean> {
  const choice: Choice = { uuid: user.settings.uuid, change, members: {} }
  show(choice)
  waiting.push(choice)
  return afterOtherSaves(async () => {
    // Between a switch of accounts and the next load, the record isn't that of the account in force.
    const isOurs = waiting.includes(choice) && user.settingsOid === user.oid
    const { members } = choice
    const answer = isOurs ? await request({ ...toRaw(user.settings), ...agreed, ...members }) : undefined
    const kept = answer !== undefined
    // The server puts the list of sites in order.
    if (members.blocklist && answer?.blocklist) members.blocklist = answer.blocklist
    waiting = waiting.filter(other => other !== choice)
    settle(kept ? members : {})
    return kept
  })
}

/**
 * Changes the record and saves it: the one way to do so.
 *
 *     const kept = await updateSettings('cardToggle', record => (record.disObj!.origCard = true))
 *
 * The page shows the change at once. The server gets it after all changes before; when it refuses, or the answer is
 * lost, the person is told, and this change alone is taken back. Answers whether it was kept.
 */
export const updateSettings = (reason: SaveReason, change: Change) =>
  save(change, settings => postChange('/updateSettings', { settings, t: reason }))

/** As `updateSettings`, for a change of which the server wants nothing but the part itself. */
export const updateSettingsPartial = ({ disObj }: Pick<UserSettings, 'disObj'>, reason: 'ConfirmExtWin') =>
  save(
    record => (record.disObj = { ...record.disObj, ...disObj }),
    () => postChange('/updateSettingsPartial', { settings: { disObj }, t: reason }),
  )
