import { loginNetworks, type NetworkAccount, type SocialNetworks } from '@/session/types/NetworkAccount'
import type { Stream } from '@/session/types/Stream'
import type { BlocklistEntry, DismissedLead, FoundLocation, RSSFeed, UserSettings } from '@/session/types/UserSettings'
import type { Check } from '../../is'
import * as is from '../../is'

type Part = 'disObj' | 'entTools' | 'profile' | 'socialNetworks'
type Inside<P extends Part> = `${P}.${string & keyof NonNullable<UserSettings[P]>}`

/** A field of the record or of a part of it. "accounts." stands for all networks with their pages and further accounts. */
type Field = keyof UserSettings | { [P in Part]: Inside<P> }[Part] | `accounts.${'visible' | keyof NetworkAccount}`

/** What the user may change in their record. The rest is the organisation's, or changes with other calls. */
const savedFields: Field[] = [
  'accounts.persDefault',
  'accounts.profDefault',
  'accounts.pubWarn',
  'accounts.valid',
  'accounts.visible',
  'aiCommentPref',
  'allowOnBoardingTooltips',
  'allowTimezone',
  'artStreams',
  'blocklist',
  'canCollectSocialInteractionData',
  'defaultECommTabOption',
  'dismissedLeads',
  'disObj.lang',
  'disObj.origCard',
  'entTools.emailMsg',
  'GDRP',
  'hideInternalLeads',
  'intro',
  'isLeaderOptIn',
  'locations',
  'msg',
  'notifications',
  'profile.company',
  'profile.companyArr',
  'profile.email',
  'profile.industries',
  'profile.searchCats',
  'profile.timezone',
  'profile.timezoneDSTOffset',
  'profile.timezoneOffset',
  'RSS',
  'serverMsg',
  'socialNetworks.extraNetworks',
]

type Fields = Record<string, unknown>

export const networkKeys = [...loginNetworks, 'IG', 'Brevano'] as const

/** The accounts of both records, in pairs. The page may still have some that have been disconnected since. */
function accountPairs(stored: SocialNetworks = {}, sent: SocialNetworks = {}): [Fields, Fields][] {
  const pairs = networkKeys.flatMap(key => {
    const [own, other] = [stored[key], sent[key]]
    const pages = Object.keys(own?.accounts ?? {}).map(id => [own!.accounts![id], other?.accounts?.[id]])
    return [[own, other], ...pages]
  })
  return pairs.filter((pair): pair is [Fields, Fields] => pair.every(Boolean))
}

/** Where the field is: in the records themselves, or in a part of them. */
function recordsWith(part: string | undefined, stored: UserSettings, sent: UserSettings): [Fields, Fields][] {
  if (!part) return [[stored as Fields, sent as Fields]]
  if (part === 'accounts') return accountPairs(stored.socialNetworks, sent.socialNetworks)
  if (part === 'socialNetworks') stored.socialNetworks ??= {}
  const own = stored[part as Part]
  return own ? [[own as Fields, (sent[part as Part] ?? {}) as Fields]] : []
}

const texts = is.listOf(is.text)

/** The forms of lists and records. All other fields are single values. */
const forms: { [F in Field]?: Check<unknown> } = {
  aiCommentPref: is.table,
  artStreams: is.tableOf(is.record<Stream>({ sid: is.text, title: is.text, type: is.text })),
  blocklist: is.listOf(is.record<BlocklistEntry>({ domain: is.text, limit: is.number })),
  dismissedLeads: is.listOf(is.record<DismissedLead>({ engagerId: is.text })),
  'disObj.lang': is.text,
  'entTools.emailMsg': is.anything,
  GDRP: is.table,
  locations: is.listOf(
    is.record<FoundLocation>({
      _id: is.record<FoundLocation['_id']>({ city: is.text, state: is.text, country: is.text }),
    }),
  ),
  msg: is.table,
  notifications: is.table,
  'profile.companyArr': texts,
  'profile.email': is.text,
  'profile.industries': texts,
  'profile.searchCats': is.tableOf(texts),
  RSS: is.listOf(is.record<RSSFeed>({ title: is.text, link: is.text })),
  serverMsg: is.table,
  'socialNetworks.extraNetworks': is.tableOf(is.table),
}

const isSingle = (value: unknown): value is unknown => typeof value !== 'object' || value === null

/** Takes all that the user may change from the record that a page has sent. False, and no change, if it can't be read. */
export function takeChanges(stored: UserSettings, sent: UserSettings): boolean {
  const changes = savedFields.flatMap(field => {
    const [key, part] = field.split('.').reverse()
    return recordsWith(part, stored, sent).map(([to, from]) => ({ field, to, key: key!, value: from[key!] }))
  })
  if (!changes.every(({ field, value }) => is.optional(forms[field] ?? isSingle)(value))) return false
  for (const { key, to, value } of changes) {
    if (value === undefined) delete to[key]
    else to[key] = value
  }
  return true
}
