import { escapeRegExp } from '@/platform/escapeRegExp'

/** Replaces tokens such as `[AppTitle]` in a text. `first`: only the first of each. */
export function fillText(text: string, values: Record<string, string | number>, which: 'every' | 'first' = 'every') {
  const tokens = Object.keys(values).sort((a, b) => b.length - a.length)
  if (tokens.length === 0) return text
  const seen = new Set<string>()
  const pattern = new RegExp(tokens.map(escapeRegExp).join('|'), 'g')
  return text.replace(pattern, token => {
    if (which === 'first' && seen.has(token)) return token
    seen.add(token)
    return String(values[token])
  })
}
