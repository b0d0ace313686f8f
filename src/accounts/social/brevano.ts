import { outsideAddress } from '@/platform/address'
import { mayChangeNetworks } from '@/session/auth/window'
import { post } from '@/session/http'
import { leaveFor } from '@/session/leaving'
import { whileLoading } from '@/session/loader'

/** Replaces this page with Brevano's sign-in page, which leads back here. */
export async function authorizeBrevano() {
  if (!mayChangeNetworks()) return
  const address = outsideAddress((await whileLoading(() => post<string>('/brevano/code/request'))) || undefined)
  if (address) leaveFor(address)
}
