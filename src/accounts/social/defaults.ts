import { langDoc } from '@/session/LangService'
import type { NetworkAccount, NetworkKey, SocialNetworks } from '@/session/types/NetworkAccount'
import { checkForWebshare, updateSettings, user } from '@/session/UserData'

/** `extraNetworks`: the organisation's own sites. */
export type AccountPlace = NetworkKey | 'extraNetworks'

/** Professional or personal articles go to the account by default. */
export type DefaultFlag = 'profDefault' | 'persDefault'

export interface SharingDefault {
  flag: DefaultFlag
  label: string
  on: boolean
  change(on: boolean): unknown
}

/** The record of a profile, or with an `id` of a page or further account below it. */
export const entryOf = (key: AccountPlace, id?: string, known: SocialNetworks = user.settings.socialNetworks ?? {}) =>
  key === 'extraNetworks' ? known.extraNetworks?.[id!] : id ? known[key]?.accounts?.[id] : known[key]

type Entry = ReturnType<typeof entryOf>
const isSame = (one: Entry, other: Entry) => (one as NetworkAccount)?.id === (other as NetworkAccount)?.id

function choices(network: AccountPlace, id: string, labels: [string, string]): SharingDefault[] {
  const flags: DefaultFlag[] = ['profDefault', 'persDefault']
  const shown = entryOf(network, id)
  return flags.map((flag, index) => ({
    flag,
    label: labels[index]!,
    on: !!shown?.[flag],
    change: (on: boolean) =>
      updateSettings('socialUpdates', ({ socialNetworks }) => {
        const entry = entryOf(network, id, socialNetworks)
        // Another page may have removed the first X account. Then the next one is in its place.
        if (entry && isSame(entry, shown)) entry[flag] = on
      }),
  }))
}

function labelsOf(network: NetworkKey, id: string): [string, string] {
  const { social, intro } = langDoc
  if (network === 'Twitter') return [intro.twitterProDefault, social.twitterPersonalDefault]
  if (network !== 'LinkedIn') return [social.FBPageProDefault, social.FBPagePersonalDefault]
  if (id) return [social.LICompanyProDefault, social.LICompanyPersonalDefault]
  return [social.linkedinProDefault, social.linkedinPersonalDefault]
}

export const defaultsOf = (network: NetworkKey, id: string) => choices(network, id, labelsOf(network, id))

/** A website takes only articles of the streams that are set up for it. */
export function websiteDefaults(id: string) {
  const { webshareProDefault, websharePersonalDefault } = langDoc.social
  const types = { profDefault: 'PROF', persDefault: 'PERS' }
  const all = choices('extraNetworks', id, [webshareProDefault, websharePersonalDefault])
  return all.filter(({ flag }) => checkForWebshare(types[flag]))
}
