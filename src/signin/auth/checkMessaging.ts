import { decode } from '@/platform/address'
import { local } from '@/platform/storage'
import type { Details } from '@/session/auth/outcomes'
import { root } from '@/session/root'
import { convertWebPath } from '@/ui/format/links'

const taken = (key: string) => decode(local.take(key) ?? '')

/**
 * Takes up, once, what a login window left for this start: where to go on, and what came of it. The start waits for this,
 * since an account that needs no choice is settled before anybody counts as a visitor.
 */
export async function checkMessaging() {
  const path = taken('path')
  if (path && path !== '/') root.urlPath = convertWebPath(path)

  const authType = taken('authType')
  if (!authType) return
  root.isCallback = true
  const details: Details = {
    errorTxt: taken('errorTxt'),
    contactEmail: taken('contactEmail'),
    type: taken('type'),
    st: taken('st'),
    code: taken('code'),
    code2: taken('code2'),
    msg: taken('msg'),
  }
  const { settleOutcome } = await import('./handleOutcome')
  await settleOutcome(authType, details)
}
