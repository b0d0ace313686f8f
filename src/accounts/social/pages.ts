import { root } from '@/session/root'
import type { NetworkKey, SubAccount } from '@/session/types/NetworkAccount'
import { updateSettings, user } from '@/session/UserData'

/** Whether the user may see the pages and further accounts below a profile. */
export const canShowCompanies = (network: NetworkKey) =>
  !root.enterprise || !!user.settings.socialNetworks?.[network]?.companyShare

export const socialNetworkAccounts = (network: NetworkKey): SubAccount[] =>
  Object.values(user.settings.socialNetworks?.[network]?.accounts ?? {})

/** Saves which of the offered pages are used. Newly chosen pages become default targets of shares. */
export const updateCompanyPages = (offered: string[], chosen: string[]) =>
  updateSettings('socialUpdates', ({ socialNetworks }) => {
    for (const page of Object.values(socialNetworks?.LinkedIn?.accounts ?? {})) {
      const visible = chosen.includes(page.id)
      if (!offered.includes(page.id) || (visible && page.visible)) continue
      Object.assign(page, { visible, profDefault: visible, persDefault: visible })
    }
  })
