import { root } from '@/session/root'
import type { NetworkKey, SubAccount } from '@/session/types/NetworkAccount'
import { updateSettings, user } from '@/session/UserData'

/** The pages and further accounts below a profile are for the person. */
export const canShowCompanies = (network: NetworkKey) =>
  !root.enterprise || !!user.settings.socialNetworks?.[network]?.companyShare

export const socialNetworkAccounts = (network: NetworkKey): SubAccount[] =>
  Object.values(user.settings.socialNetworks?.[network]?.accounts ?? {})

/** Takes over which of the offered pages are used. One that is new there is a usual target of shares from now on. */
export const updateCompanyPages = (offered: string[], chosen: string[]) =>
  updateSettings('socialUpdates', ({ socialNetworks }) => {
    for (const page of Object.values(socialNetworks?.LinkedIn?.accounts ?? {})) {
      const visible = chosen.includes(page.id)
      if (!offered.includes(page.id) || (visible && page.visible)) continue
      Object.assign(page, { visible, profDefault: visible, persDefault: visible })
    }
  })
