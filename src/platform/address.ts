import { deployment } from './deployment'
import { escapeRegExp } from './escapeRegExp'

/** Percent-decodes a text; one with a broken escape stays as it is. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** Every raw value of a key in an address, in order; the key's case doesn't matter. */
export function querystringFromStr(key: string, address: string): string[] {
  return [...address.matchAll(new RegExp(`[?&]${escapeRegExp(key)}=([^&]*)`, 'gi'))].map(match => match[1]!)
}

/** The first value of a key, decoded; nothing when the key is absent or empty. */
export function queryValue(key: string, address = window.location.search): string | undefined {
  const values = querystringFromStr(key, address)
  return values.join(',') ? decode(values[0]!) : undefined
}

/** A cookie's decoded value, "" when there is none. */
export function getCookie(name: string): string {
  const piece = document.cookie.split(/;\s*/).find(cookie => cookie.startsWith(`${name}=`))
  return piece ? decode(piece.slice(name.length + 1)) : ''
}

/** The domain under which long-lived cookies are kept. */
export function getCurrentDomain(host = window.location.hostname): string {
  const labels = host.split('.')
  if (labels.length > 2) return labels.slice(-2).join('.')
  return host.includes('localhost') ? 'localhost' : host
}

/** An address from outside, when it is one of the web: a link leads there, and a page may be opened from it. */
export function outsideAddress(address: string | undefined): string | undefined {
  const url = read(address)
  return url && /^https?:$/.test(url.protocol) ? url.href : undefined
}

const mediaPath = /^\/resize_image\/|\.(avif|gif|jpe?g|mp4|png|svg|webm|webp)$/i

/**
 * The address of a picture or film from outside. Our own server is asked for files only: to show an article mustn't do
 * anything there in the person's name.
 */
export function mediaAddress(address: string | undefined): string | undefined {
  const url = read(address)
  if (!url || !/^(https?|blob|data):$/.test(url.protocol)) return undefined
  const ours = [window.location.origin, read(deployment.serverURL)?.origin].includes(url.origin)
  return ours && url.protocol.startsWith('http') && !mediaPath.test(url.pathname) ? undefined : address
}

function read(address: string | undefined): URL | undefined {
  try {
    return address ? new URL(address, window.location.href) : undefined
  } catch {
    return undefined
  }
}
