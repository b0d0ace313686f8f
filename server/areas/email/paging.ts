import type { Call } from '../../world'

/** The requested page of a list. */
export function pageOf<T>(c: Call, list: T[], usualSize: number): T[] {
  const { page = '1', size = String(usualSize) } = c.req.query()
  const start = (Number(page) - 1) * Number(size)
  return list.slice(start, start + Number(size))
}

/** The requested page of a list of e-mails, in the requested order. */
export function emailPage<T extends object>(c: Call, list: T[]): T[] {
  const { sort = '', dir } = c.req.query()
  const valueOf = (email: T) => String((email as Record<string, unknown>)[sort] ?? '')
  const direction = dir === 'asc' ? 1 : -1
  const sorted = [...list].sort((a, b) => direction * valueOf(a).localeCompare(valueOf(b)))
  return pageOf(c, sorted, 300)
}
