import { escapeHtml, sanitise } from '@/platform/markup'
import { fillText } from './fillText'

/** A text that holds markup, ready to be drawn; the values in it are plain text. */
export function markupText(text: string, values: Record<string, string | number> = {}) {
  const escaped = Object.entries(values).map(([token, value]) => [token, escapeHtml(String(value))])
  return sanitise(fillText(text, Object.fromEntries(escaped)))
}
