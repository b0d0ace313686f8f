import { computed, shallowRef } from 'vue'
import type { SaveReason, UserSettings } from '../types/UserSettings'
import { updateSettings } from './save'
import { user } from './state'

interface Steps<T> {
  /** Asks the person before anything is saved. */
  sure?(value: T): Promise<boolean>
  /** What follows when it is saved. */
  saved?(value: T): unknown
}

/** What a control chooses in the record. It shows the choice at once, and goes back when that isn't saved. */
export function useSavedChoice<T>(
  reason: SaveReason,
  read: (record: UserSettings) => T,
  change: (record: UserSettings, value: T) => unknown,
  { sure, saved }: Steps<T> = {},
) {
  const asked = shallowRef<{ value: T }>()

  async function choose(value: T) {
    if (sure) {
      asked.value = { value }
      const agreed = await sure(value)
      asked.value = undefined
      if (!agreed) return
    }
    if (await updateSettings(reason, record => change(record, value))) saved?.(value)
  }

  return computed({ get: () => (asked.value ? asked.value.value : read(user.settings)), set: choose })
}
