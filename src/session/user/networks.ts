import { get } from '../http'
import { langDoc } from '../LangService'
import type { NetworkAccount, NetworkKey, SocialNetworks, WebShareEntry } from '../types/NetworkAccount'
import type { Stream } from '../types/Stream'
import type { UserSettings } from '../types/UserSettings'
import { logUser } from '../usageLog'
import { updateSettings } from './save'
import { user } from './state'

const network = (type: NetworkKey, networks = user.settings.socialNetworks) => networks?.[type]

/** The organisation allows the network, and the user uses it. */
export function socialNetworkTurnedOn(type: NetworkKey): boolean {
  const entry = network(type)
  if (!entry || (type === 'Facebook' && user.settings.disableFB)) return false
  return !!(entry.login || entry.companyShare || (type !== 'Facebook' && type !== 'IG' && entry.share))
}

/** Connected at least once. */
export const socialNetworkAdded = (type: NetworkKey) =>
  (network(type)?.valid ?? null) !== null && socialNetworkTurnedOn(type)

/** Connected and usable. With `key`, that page or further account. */
export const validSocialNetwork = (type: NetworkKey, key?: string) =>
  key ? !!network(type)?.accounts?.[key]?.valid : !!network(type)?.valid && socialNetworkTurnedOn(type)

export const expiredSocialNetwork = (type: NetworkKey) => network(type)?.valid === false && socialNetworkTurnedOn(type)

/** The compliance service allows the profile, or with `accountId` that page. */
export function compliantValid(type: NetworkKey, accountId?: string | null, networks?: SocialNetworks): boolean {
  const entry = network(type, networks)
  const checked = accountId ? entry?.accounts?.[accountId] : entry
  return !!checked && checked.compliantValid !== false
}

/** The pages of a network may be shared to. */
export function companiesValid(type: NetworkKey, networks?: SocialNetworks): boolean {
  const entry = network(type, networks)
  if (!entry?.accounts) return false
  if (type === 'IG') return !!network('Facebook', networks)?.valid && !!entry.valid
  const mayShare = !!entry.companyShare || !user.settings.entTools
  if (type === 'Twitter') return mayShare
  return (type === 'LinkedIn' || type === 'Facebook') && !!entry.valid && mayShare
}

/** False when the user has only X and has to connect another network. A failed request counts as true. */
export async function checkTwitterOnly(): Promise<boolean> {
  if (!validSocialNetwork('Twitter') || validSocialNetwork('Facebook') || validSocialNetwork('LinkedIn')) return true
  return (await get<boolean>('/validateNetworkLogins')) ?? true
}

/** The network entries without the web-share pages, in the record's order. */
function networkEntries() {
  const { extraNetworks: _, ...networks } = user.settings.socialNetworks ?? {}
  return Object.entries(networks).filter(([, entry]) => !!entry)
}

/** The server labels a page without a name by its id, which says nothing to the user. */
export const webShareName = ({ label, network }: WebShareEntry) =>
  label === network ? langDoc.sharedTerms.webSharePage : label

const webShares = () => Object.values(user.settings.socialNetworks?.extraNetworks ?? {})

export function moreThanOneNetwork(): boolean {
  const targets = networkEntries().reduce(
    (count, [, entry]) => count + (entry.share ? 1 : 0) + (entry.companyShare ? 1 : 0),
    0,
  )
  return targets + (webShares().length ? 1 : 0) > 1
}

/** An Instagram account is chosen by default for streams of this type. */
export function isIGSelected(streamType: string): boolean {
  const entry = network('IG')
  if (!entry?.companyShare) return false
  const wanted = streamType === 'PERS' ? 'persDefault' : 'profDefault'
  return Object.values(entry.accounts ?? {}).some(account => account[wanted])
}

export type SharingTarget = { type: string; title: string } | { accountType: string; accountTitle: string }

/** Everything that a share can go to. */
export function getUserNetworks(): SharingTarget[] {
  const profiles = networkEntries().flatMap(([key, entry]) => [
    ...(entry.share || entry.companyShare ? [{ type: key, title: key }] : []),
    ...Object.values(entry.accounts ?? {}).map(account => ({
      accountType: account.id,
      accountTitle: `${key} - ${account.handle}`,
    })),
  ])
  return [...profiles, ...webShares().map(entry => ({ type: entry.network, title: webShareName(entry) }))]
}

export const setIGValid = () =>
  updateSettings('setIGValid', ({ socialNetworks }) => {
    if (socialNetworks?.IG) socialNetworks.IG.valid = true
  })

/** Removes a network that is no longer connected from the defaults, or from automatic posts. */
export async function invalidateNetworkClearDefaults(type: NetworkKey, disconnectType: string) {
  if (disconnectType === 'default') {
    await updateSettings('clearNetworkDefaults', ({ socialNetworks }) => clearDefaults(socialNetworks?.[type]))
    return
  }
  let concerned: Stream[] = []
  if (await updateSettings('clearAPNetworks', record => (concerned = removeFromAutoPosts(record, type))))
    for (const artStream of concerned) logUser('APTokenExpireRemoval', { artStream, network: type })
}

function clearDefaults(entry: NetworkAccount | undefined) {
  if (!entry) return
  Object.assign(entry, { persDefault: false, profDefault: false, valid: false })
  for (const account of Object.values(entry.accounts ?? {}))
    Object.assign(account, { persDefault: false, profDefault: false })
}

/** Answers the streams that have lost a network. Without any network left, a stream isn't posted automatically. */
function removeFromAutoPosts({ artStreams = {} }: UserSettings, type: NetworkKey): Stream[] {
  return Object.values(artStreams).filter(stream => {
    if (!stream.enrollAP) return false
    const networks = stream.networks ?? {}
    const keys = Object.keys(networks)
    for (const key of keys) if (key.toLowerCase().startsWith(type.toLowerCase())) networks[key] = false

    const stillOn = keys.filter(key => networks[key]).length
    if (!stillOn) {
      stream.unrollAP = true
      stream.unrollAPDate = new Date().toISOString()
      delete stream.enrollAP
      delete stream.enrollAPDate
      delete stream.networks
    }
    return stillOn < keys.length
  })
}
