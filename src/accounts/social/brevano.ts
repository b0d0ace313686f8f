import { outsideAddress } from '@/platform/address'
import { willReturn } from '@/platform/windows'
import { mayChangeNetworks } from '@/session/auth/window'
import { post } from '@/session/http'

/** Replaces this page with Brevano's sign-in page, which leads back here. */
export async function authorizeBrevano() {
  if (!mayChangeNetworks()) return
  const address = outsideAddress((await post<string>('/brevano/code/request')) || undefined)
  if (!address) return
  willReturn()
  window.location.assign(address)
}
