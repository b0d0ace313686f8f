import { computed, shallowRef } from 'vue'
import type { SaveReason, UserSettings } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'

let lastSave: Promise<unknown> = Promise.resolve()

/**
 * Changes the record and saves it. Says whether that worked; else the record is as it was. A save takes the whole
 * record along, so a change waits until the server has decided on the one before.
 */
export function saveChange(reason: SaveReason, change: (record: UserSettings) => Partial<UserSettings>) {
  const { uuid } = user.settings
  const save = lastSave.then(async () => {
    const record = user.settings
    if (record.uuid !== uuid) return false
    const changes = change(record)
    const before = Object.fromEntries(Object.keys(changes).map(key => [key, record[key as keyof UserSettings]]))
    Object.assign(record, changes)
    const saved = !!(await updateSettings(record, reason))
    if (!saved) Object.assign(record, before)
    return saved
  })
  lastSave = save
  return save
}

interface Steps<T> {
  /** Asks the person before anything is saved. */
  sure?(value: T): Promise<boolean>
  /** What follows when it is saved. */
  saved?(value: T): unknown
}

/** What a control chooses in the record. It shows the choice at once, and goes back when that isn't saved. */
export function savedChoice<T>(
  reason: SaveReason,
  read: () => T,
  change: (value: T, record: UserSettings) => Partial<UserSettings>,
  { sure, saved }: Steps<T> = {},
) {
  const wanted = shallowRef<{ value: T }>()

  async function choose(value: T) {
    const choice = (wanted.value = { value })
    const done = (!sure || (await sure(value))) && (await saveChange(reason, record => change(value, record)))
    if (wanted.value === choice) wanted.value = undefined
    if (done) saved?.(value)
  }

  return computed({ get: () => (wanted.value ? wanted.value.value : read()), set: choose })
}
