import type { SaveReason } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'
import type { CardItem } from '../types/CardItem'

export const MAX_BLOCKLIST_ITEMS = 25

export const blocklist = () => user.settings.blocklist ?? []

/** The user's own feeds and notices have no site that can be limited. */
export const hasSource = ({ Domain, Link, notification, rss }: CardItem) => !!Link && !!Domain && !rss && !notification

/** Fewer articles of its site are shown. A limit of 0 blocks the site. */
export const isLimited = (article: CardItem) =>
  hasSource(article) && blocklist().some(({ domain, limit }) => domain === article.Domain && limit > 0)

export const limitOf = (site: string) => blocklist().find(({ domain }) => domain === site)?.limit

/** Shows at most `limit` articles of a site in each stream; 0 blocks it. Answers whether that was saved. */
export const limitSite = (domain: string, limit: number) => saveLimit(domain, limit, () => limit)

/** Like `limitSite`, but leaves a lower limit, which another page may have set. */
export const lowerLimit = (domain: string, limit: number) =>
  saveLimit(domain, limit, present => Math.min(present, limit))

const saveLimit = (domain: string, limit: number, change: (present: number) => number) =>
  updateSettings(limit ? 'blocklist__applylimit' : 'blocklist__removeDomain', record => {
    const list = (record.blocklist ??= [])
    const entry = list.find(entry => entry.domain === domain)
    if (entry) entry.limit = change(entry.limit)
    else list.push({ domain, limit })
  })

/** Answers whether that was saved. */
export const removeLimit = (domain: string | undefined, reason: SaveReason) =>
  updateSettings(reason, record => (record.blocklist = record.blocklist?.filter(entry => entry.domain !== domain)))
