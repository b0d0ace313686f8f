import type { SaveReason } from '@/session/types/UserSettings'
import { updateSettings, user } from '@/session/UserData'
import type { CardItem } from '../types/CardItem'

/** The most sites that a person can block or limit. */
export const MAX_BLOCKLIST_ITEMS = 25

export const blocklist = () => user.settings.blocklist ?? []

/** It came from a site that can be limited: what somebody follows by themselves, or is told, can't. */
export const hasSource = ({ Domain, Link, notification, rss }: CardItem) => !!Link && !!Domain && !rss && !notification

/** The person sees fewer articles from the site of this one. */
export const isLimited = (article: CardItem) =>
  hasSource(article) && blocklist().some(({ domain, limit }) => domain === article.Domain && limit > 0)

/** Shows at most so many articles of a site in each stream; 0 blocks it. Says whether that was saved. */
export const limitSite = (domain: string, limit: number) =>
  updateSettings(limit ? 'blocklist__applylimit' : 'blocklist__removeDomain', record => {
    const list = (record.blocklist ??= [])
    const entry = list.find(entry => entry.domain === domain)
    if (entry) entry.limit = limit
    else list.push({ domain, limit })
  })

/** Lets all articles of a site in again. Says whether that was saved. */
export const freeSite = (domain: string | undefined, reason: SaveReason) =>
  updateSettings(reason, record => (record.blocklist = record.blocklist?.filter(entry => entry.domain !== domain)))
