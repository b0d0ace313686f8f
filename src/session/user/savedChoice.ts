import { computed, shallowRef } from 'vue'
import { lateNews, type LateNews } from '../lateNews'
import type { SaveReason, UserSettings } from '../types/UserSettings'
import { updateSettings } from './save'
import { user } from './state'

interface Steps<T> {
  /** Asks the user before the choice is saved. */
  sure?(value: T): Promise<boolean>
  /** Runs after the choice has been saved, unless there is another one by then. */
  saved?(value: T, news: LateNews): unknown
}

/** The value of a switch or a menu that changes the record. It changes at once, and back if the server refuses. */
export function useSavedChoice<T>(
  reason: SaveReason,
  read: (record: UserSettings) => T,
  change: (record: UserSettings, value: T) => unknown,
  { sure, saved }: Steps<T> = {},
) {
  const asked = shallowRef<{ value: T }>()

  async function choose(value: T) {
    const news = lateNews()
    if (sure) {
      const mine = (asked.value = { value })
      const agreed = await sure(value)
      if (asked.value === mine) asked.value = undefined
      if (!agreed) return
    }
    const isSaved = await updateSettings(reason, record => change(record, value))
    if (isSaved && shown.value === value) saved?.(value, news)
  }

  const shown = computed({ get: () => (asked.value ? asked.value.value : read(user.settings)), set: choose })
  return shown
}
