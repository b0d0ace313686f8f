import { get } from '../http'
import type { NetworkKey, SocialNetworks } from '../types/NetworkAccount'
import { logUser } from '../usageLog'
import { setSettings, updateSettings } from './record'
import { user } from './state'

const network = (type: NetworkKey, networks = user.settings.socialNetworks) => networks?.[type]

/** The organisation and the person use the network at all. */
export function socialNetworkTurnedOn(type: NetworkKey): boolean {
  const entry = network(type)
  if (!entry || (type === 'Facebook' && user.settings.disableFB)) return false
  return !!(entry.login || entry.companyShare || (type !== 'Facebook' && type !== 'IG' && entry.share))
}

/** Connected at least once. */
export const socialNetworkAdded = (type: NetworkKey) =>
  (network(type)?.valid ?? null) !== null && socialNetworkTurnedOn(type)

/** Connected and usable; with a key, that page or further account. */
export const validSocialNetwork = (type: NetworkKey, key?: string) =>
  key ? !!network(type)?.accounts?.[key]?.valid : !!network(type)?.valid && socialNetworkTurnedOn(type)

export const expiredSocialNetwork = (type: NetworkKey) => network(type)?.valid === false && socialNetworkTurnedOn(type)

/** The compliance engine has nothing against the profile, or with an id the page. */
export function compliantValid(type: NetworkKey, accountId?: string | null, networks?: SocialNetworks): boolean {
  const entry = network(type, networks)
  const checked = accountId ? entry?.accounts?.[accountId] : entry
  return !!checked && checked.compliantValid !== false
}

/** The pages below a profile may be shared to. */
export function companiesValid(type: NetworkKey, networks?: SocialNetworks): boolean {
  const entry = network(type, networks)
  if (!entry?.accounts) return false
  if (type === 'IG') return !!network('Facebook', networks)?.valid && !!entry.valid
  const mayShare = !!entry.companyShare || !user.settings.entTools
  if (type === 'Twitter') return mayShare
  return (type === 'LinkedIn' || type === 'Facebook') && !!entry.valid && mayShare
}

/** Somebody whose only network is X may have to connect another; a failed check counts as passing. */
export async function checkTwitterOnly(): Promise<boolean> {
  if (!validSocialNetwork('Twitter') || validSocialNetwork('Facebook') || validSocialNetwork('LinkedIn')) return true
  return (await get<boolean>('/validateNetworkLogins')) ?? true
}

/** The network entries without the web-share pages, in the record's order. */
function networkEntries() {
  const { extraNetworks: _, ...networks } = user.settings.socialNetworks ?? {}
  return Object.entries(networks).filter(([, entry]) => !!entry)
}

const webShares = () => Object.values(user.settings.socialNetworks?.extraNetworks ?? {})

export function moreThanOneNetwork(): boolean {
  const targets = networkEntries().reduce(
    (count, [, entry]) => count + (entry.share ? 1 : 0) + (entry.companyShare ? 1 : 0),
    0,
  )
  return targets + (webShares().length ? 1 : 0) > 1
}

/** An Instagram account is a default for streams of this type. */
export function isIGSelected(streamType: string): boolean {
  const entry = network('IG')
  if (!entry?.companyShare) return false
  const wanted = streamType === 'PERS' ? 'persDefault' : 'profDefault'
  return Object.values(entry.accounts ?? {}).some(account => account[wanted])
}

export type SharingTarget = { type: string; title: string } | { accountType: string; accountTitle: string }

/** Everything a share can go to, as a list to choose from. */
export function getUserNetworks(): SharingTarget[] {
  const profiles = networkEntries().flatMap(([key, entry]) => [
    ...(entry.share || entry.companyShare ? [{ type: key, title: key }] : []),
    ...Object.values(entry.accounts ?? {}).map(account => ({
      accountType: account.id,
      accountTitle: `${key} - ${account.handle}`,
    })),
  ])
  return [...profiles, ...webShares().map(entry => ({ type: entry.network, title: entry.label }))]
}

export async function setIGValid() {
  const entry = network('IG')
  if (!entry) return
  entry.valid = true
  await updateSettings(user.settings, 'setIGValid')
}

/** Puts in order what relied on a network that is no longer connected. */
export async function invalidateNetworkClearDefaults(type: NetworkKey, disconnectType: string) {
  const record = user.settings
  if (disconnectType === 'default') {
    const entry = network(type)
    if (!entry) return
    Object.assign(entry, { persDefault: false, profDefault: false, valid: false })
    for (const account of Object.values(entry.accounts ?? {}))
      Object.assign(account, { persDefault: false, profDefault: false })
  } else removeFromAutoPosts(type)

  setSettings(record)
  await updateSettings(record, disconnectType === 'default' ? 'clearNetworkDefaults' : 'clearAPNetworks')
}

function removeFromAutoPosts(type: NetworkKey) {
  for (const stream of Object.values(user.settings.artStreams ?? {})) {
    if (!stream.enrollAP) continue
    const networks = stream.networks ?? {}
    const keys = Object.keys(networks)
    const lost = keys.filter(key => key.toLowerCase().startsWith(type.toLowerCase()))
    for (const key of lost) networks[key] = false

    const stillOn = keys.filter(key => networks[key]).length
    if (stillOn < keys.length) logUser('APTokenExpireRemoval', { artStream: stream, network: type })
    if (stillOn > 0) continue
    stream.unrollAP = true
    stream.unrollAPDate = new Date().toISOString()
    delete stream.enrollAP
    delete stream.enrollAPDate
    delete stream.networks
  }
}
