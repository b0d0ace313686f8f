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
