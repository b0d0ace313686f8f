import { outsideAddress } from '@/platform/address'
import { local } from '@/platform/storage'
import { mayChangeNetworks } from '@/session/auth/window'
import { post } from '@/session/http'
import { user } from '@/session/UserData'

/** Replaces this page with Brevano's sign-in page, which leads back here. */
export async function authorizeBrevano() {
  if (!mayChangeNetworks()) return
  const address = outsideAddress((await post<string>('/brevano/code/request')) || undefined)
  if (!address) return
  if (user.oid) local.set('oid', user.oid)
  window.location.assign(address)
}
