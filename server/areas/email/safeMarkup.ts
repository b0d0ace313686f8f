/*
 * Turns editor markup into a string that hono inserts without escaping. A tag survives if it
 * matches a pattern, links and pictures are rebuilt from their address alone, and other tags lose
 * their opening bracket to `&lt;`.
 */
import { raw } from 'hono/html'

const plainTag = /^<\/?(p|br|b|strong|i|em|u|s|sup|ul|ol|li|h[1-4]|blockquote|a)\s*\/?>$/i
const linkTag = /^<a\s[^>]*?href="(https?:\/\/[^"<>]*)"[^>]*>$/i
const pictureTag = /^<img\s[^>]*?src="(data:image\/(?:png|jpeg|gif|webp);base64,[\w+/=]+)"[^>]*>$/i

/** Keeps the formatting of the client's editor, and escapes everything else. */
export function safeMarkup(markup: string) {
  // The closing bracket is optional, so an unfinished tag at the end is matched and escaped too.
  const safe = markup.replace(/<[^>]*>?/g, tag => {
    if (plainTag.test(tag)) return tag
    const [, address] = tag.match(linkTag) ?? []
    if (address) return `<a href="${address}" target="_blank" rel="noopener">`
    const [, picture] = tag.match(pictureTag) ?? []
    return picture ? `<img src="${picture}" alt="">` : tag.replace('<', '&lt;')
  })
  return raw(safe)
}
