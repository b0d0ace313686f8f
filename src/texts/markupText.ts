import { escapeHtml, sanitise } from '@/platform/markup'
import { fillText } from './fillText'

/** For texts with markup. The values are escaped. */
export function markupText(text: string, values: Record<string, string | number> = {}) {
  const escaped = Object.entries(values).map(([token, value]) => [token, escapeHtml(String(value))])
  return sanitise(fillText(text, Object.fromEntries(escaped)))
}
