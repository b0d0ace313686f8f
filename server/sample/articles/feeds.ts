/*
 * Provides the sample RSS feeds: the user's own in two languages, and those that can be found at a
 * site's address. All are built by one helper, so that link and icon follow from the site.
 */
import type { RSSFeed } from '@/session/types/UserSettings'

/**
 * The icon depends on the site alone, so several feeds of one site share it; `path` only changes
 * the link.
 */
const feed = (site: string, title: string, path = 'feed'): RSSFeed => ({
  title,
  link: `https://${site}/${path}.xml`,
  icon: `/pictures/page/${site}.svg`,
})

/** The last feed never has articles. */
export const ownFeeds = (): RSSFeed[] => [
  feed('harborpost.example', 'Harbor Post'),
  feed('citynotes.example', 'City Notes'),
  feed('stillwaters.example', 'Still Waters'),
]

/**
 * A new list on each call, so a caller can change its own.
 */
export const frenchFeeds = (): RSSFeed[] => [
  feed('portdattache.example', 'Port d’attache'),
  feed('lecarnet.example', 'Le carnet'),
]

/**
 * The keys are bare hosts, the form to which `siteFeeds` cuts an address.
 */
const sites: Record<string, RSSFeed[]> = {
  'harborpost.example': [
    feed('harborpost.example', 'Harbor Post'),
    feed('harborpost.example', 'Harbor Post: Money', 'money'),
    feed('harborpost.example', 'Harbor Post: Weekend', 'weekend'),
  ],
  'fieldnotes.example': [feed('fieldnotes.example', 'Field Notes')],
}

export const siteFeeds = (address: string): RSSFeed[] =>
  sites[address.replace(/^https?:\/\/(www\.)?/, '').split('/')[0]!] ?? []
