import { decode } from '@/platform/address'
import { local } from '@/platform/storage'
import type { Details } from '@/session/auth/outcomes'
import { root } from '@/session/root'
import { convertWebPath } from '@/ui/format/links'

const take = (key: string) => decode(local.take(key) ?? '')

/**
 * Reads what a login window left in storage: the page to open and the outcome. The start waits for this, since the
 * outcome may sign the user in.
 */
export async function checkMessaging() {
  const path = take('path')
  if (path && path !== '/') root.urlPath = convertWebPath(path)

  const authType = take('authType')
  if (!authType) return
  root.isCallback = true
  const details: Details = {
    errorTxt: take('errorTxt'),
    contactEmail: take('contactEmail'),
    type: take('type'),
    st: take('st'),
    code: take('code'),
    code2: take('code2'),
    msg: take('msg'),
  }
  const { handleOutcome } = await import('./handleOutcome')
  await handleOutcome(authType, details)
}
