import { deployment } from './deployment'
import { escapeRegExp } from './escapeRegExp'

/** Percent-decodes a text. A text with a broken escape stays as it is. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Percent-encodes a text for an address. Half an emoji, which no address can hold, is left out. */
export const encode = (text: string) => encodeURIComponent(text.replace(/\p{Surrogate}/gu, ''))

/** Every raw value of a key in an address, in order; the key's case doesn't matter. */
export function querystringFromStr(key: string, address: string): string[] {
  return [...address.matchAll(new RegExp(`[?&]${escapeRegExp(key)}=([^&]*)`, 'gi'))].map(match => match[1]!)
}

/** The first value of a key, decoded; nothing when the key is absent or empty. */
export function queryValue(key: string, address = window.location.search): string | undefined {
  const values = querystringFromStr(key, address)
  return values.join(',') ? decode(values[0]!) : undefined
}

/** Decoded; "" when there is no such cookie. */
export function getCookie(name: string): string {
  const piece = document.cookie.split(/;\s*/).find(cookie => cookie.startsWith(`${name}=`))
  return piece ? decode(piece.slice(name.length + 1)) : ''
}

/** Whether two e-mail addresses are the same: capitals don't count. */
export const isSameEmail = (a = '', b = '') => a.trim().toLowerCase() === b.trim().toLowerCase()

/** The domain under which long-lived cookies are kept. */
export function getCurrentDomain(host = window.location.hostname): string {
  const labels = host.split('.')
  if (labels.length > 2) return labels.slice(-2).join('.')
  return host.includes('localhost') ? 'localhost' : host
}

/** The address, if it is http or https: nothing else that comes from outside may be opened. */
export function outsideAddress(address: string | undefined): string | undefined {
  const url = readAddress(address)
  return url && /^https?:$/.test(url.protocol) ? url.href : undefined
}

const mediaPath = /^\/resize_image\/|\.(avif|gif|jpe?g|mp4|png|svg|webm|webp)$/i

/**
 * The address of a picture or video that comes from outside, if it may be loaded. On our own server only files may: an
 * article must not trigger an action there in the user's name.
 */
export function mediaAddress(address: string | undefined): string | undefined {
  const url = readAddress(address)
  if (!url || !/^(https?|blob|data):$/.test(url.protocol)) return undefined
  const ours = [window.location.origin, readAddress(deployment.serverURL)?.origin].includes(url.origin)
  return ours && url.protocol.startsWith('http') && !mediaPath.test(url.pathname) ? undefined : address
}

/** The parts of an address; nothing when it is none. */
export function readAddress(address: string | undefined): URL | undefined {
  try {
    return address ? new URL(address, window.location.href) : undefined
  } catch {
    return undefined
  }
}
