import { escapeHtml, sanitise } from '@/platform/markup'
import type { Lead } from '../records'

/** The news has no blank before a comma, where lists of names may have one. */
const written = (name: string) => name.replaceAll(' ,', ',')

/** The lines of a lead's news that mention somebody. */
export function linesAbout({ detail = '' }: Lead, name: string): string[] {
  const wanted = written(name).toLowerCase()
  return detail.split(/[\r\n]+/).filter(line => line.toLowerCase().includes(wanted))
}

/** These lines between rules; each name in them is a link that acts. */
export function passagesAbout(lead: Lead, name: string) {
  const mention = escapeHtml(written(name))
  const link = `<b><a data-action="engage">${mention}</a></b>`
  const passages = linesAbout(lead, name).map(line => escapeHtml(line).replaceAll(mention, () => link))
  return sanitise(`<hr>${passages.join('<hr>')}<hr>`)
}
