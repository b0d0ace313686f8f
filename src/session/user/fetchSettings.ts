import { settingsQuery } from '@/platform/request'
import { send } from '../http'
import { root } from '../root'
import type { UserSettings } from '../types/UserSettings'

/** After this time a request counts as lost, since others wait for their turn. */
export const SAVE_TIMEOUT = 30_000

/** Fetches the record of the current account, or with `own` that of the signed-in user. Nothing when that fails. */
export async function fetchSettings(own = false): Promise<UserSettings | undefined> {
  const outcome = await send<UserSettings | null>('GET', own ? '/getSettings?bp=t' : '/getSettings', undefined, {
    params: settingsQuery(),
    timeout: SAVE_TIMEOUT,
  })
  if (outcome.kind === 'timeout') root.errorObj = { message: 'noConnection' }
  return (outcome.kind === 'answer' && outcome.body) || undefined
}
