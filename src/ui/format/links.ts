import { decode } from '@/platform/address'
import { deployment } from '@/platform/deployment'
import { user } from '@/session/UserData'

/** The host of an article's address. The modern card shows it without "www.", and only if a path follows. */
export function getDomain(url?: string): string {
  const host = user.settings.disObj?.origCard
    ? /^https?:\/\/([^/?#]+)/i
    : /^https?:\/\/(?:www\.)?([\p{L}\d-]+(?:\.[\p{L}\d-]+)+)\//iu
  return url?.match(host)?.[1] ?? ''
}

const letter = 'a-z\\u00a1-\\uffff'
const hostName = new RegExp(`^([${letter}\\d]([${letter}\\d-]*[${letter}\\d])?\\.)+[${letter}]{2,}$`, 'i')

const privateRange = /^(10|127|169\.254|192\.168|172\.(1[6-9]|2\d|3[01]))\./

function isPublicAddress(host: string) {
  if (!/^\d{1,3}(\.\d{1,3}){3}$/.test(host) || privateRange.test(host)) return false
  const [first, second, third, last] = host.split('.').map(Number) as [number, number, number, number]
  return first >= 1 && first <= 223 && second <= 255 && third <= 255 && last >= 1 && last <= 254
}

/** Whether a text is a public web address, with or without "https://". */
export function validateURL(url: string): boolean {
  if (/<script/i.test(url)) return false
  const host = url.replaceAll(' ', '%20').match(/^(?:https?:\/\/)?([^/:\s]+)(?::\d{2,5})?(?:\/\S*)?$/i)?.[1]
  return !!host && (hostName.test(host) || isPublicAddress(host))
}

export const fileName = (url = '') => decode(url.split('/').pop()!)

/** The address of a picture scaled to a width. GIFs aren't scaled: they may move. */
export function getMinImagePath(img: string | undefined, size: number): string {
  if (!img) return ''
  return img.endsWith('gif') ? img : `${deployment.imageServiceURL}/resize_image/${size}/${img}`
}

/** The route of a path: "main.articles" for "/main/articles/". */
export const convertWebPath = (webPath: string) => webPath.replaceAll('/', '.').slice(1).replace(/\.$/, '')
