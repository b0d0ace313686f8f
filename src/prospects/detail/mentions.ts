import { escapeHtml, sanitise } from '@/platform/markup'
import type { Lead } from '../records'

/** Names may have a blank before a comma; the news has none. */
const asInNews = (name: string) => name.replaceAll(' ,', ',')

/** The lines of the news that mention a person or company. */
export function linesAbout({ detail = '' }: Lead, name: string): string[] {
  const wanted = asInNews(name).toLowerCase()
  return detail.split(/[\r\n]+/).filter(line => line.toLowerCase().includes(wanted))
}

/** `linesAbout` as markup, in which each mention of the name is a link to engage them. */
export function passagesAbout(lead: Lead, name: string) {
  const mention = escapeHtml(asInNews(name))
  const link = `<b><a data-action="engage">${mention}</a></b>`
  const passages = linesAbout(lead, name).map(line => escapeHtml(line).replaceAll(mention, () => link))
  return sanitise(`<hr>${passages.join('<hr>')}<hr>`)
}
