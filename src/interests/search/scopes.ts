/*
 * Turns the streams in the user's settings into scopes that a search can be limited to, and builds
 * the menu for choosing one. Single streams go through scopeOf, which fills in missing values;
 * groups are put together from streams that meet a condition. An empty code marks a group, and the
 * search choices rely on that.
 */
import { langDoc } from '@/session/LangService'
import type { Stream } from '@/session/types/Stream'
import { user } from '@/session/UserData'
import type { MenuItem } from '@/ui/menus/MenuItem'
import type { SearchScope } from '../Terms'

/** A stream, a group of streams, or all of them. */
export interface Scope extends SearchScope {
  title: string
  /** The stream's key in the user's settings; groups have none. */
  code: string
}

/**
 * This is a function because the title has to be read from langDoc at the time of use.
 */
export const allStreams = (): Scope => ({
  sid: 'ALL',
  type: 'ALL',
  lang: 'en',
  title: langDoc.sharedTerms.allStreams,
  code: 'ALL',
})

const usualTitles: Record<string, string> = { PERS: 'Personal', COMP: 'Company' }

function scopeOf([code, stream]: [string, Stream]): Scope {
  const { isApprovalRequired, isTrending, lang, sid, title, type } = stream
  // This decides the scope's type and isn't the test of the same name below, which decides who
  // belongs to the curated group.
  const isCurated = isApprovalRequired && !isTrending
  // Missing values are filled in: the settings key serves as sid and "en" as language. An untitled
  // curated stream keeps an empty title, while an untitled PROF stream becomes "Professional".
  return {
    sid: sid || code,
    type: isCurated ? 'CURATED' : type,
    lang: lang || 'en',
    title: title || (isCurated ? '' : (usualTitles[type] ?? 'Professional')),
    code,
  }
}

/**
 * All streams must stay first, as applySavedSearch falls back to the first entry.
 */
export const scopes = (): Scope[] => [allStreams(), ...Object.entries(user.settings.artStreams ?? {}).map(scopeOf)]

const isSubscribed = ({ subscriptionPeriods }: Stream) => !!subscriptionPeriods?.some(period => period.isSubscribed)
/**
 * A subscribed stream is excluded, so it can't appear in both groups.
 */
const isCurated = (stream: Stream) =>
  (!!stream.isCurated || !!stream.isFeed || stream.searchType === 'RECO') && !isSubscribed(stream)

/** Groups of streams that can be searched together. */
const groups = [
  { sid: 'SUBSCRIBE', type: 'SUBSCRIBED', title: () => langDoc.sharedTerms.allSubscribed, includes: isSubscribed },
  { sid: 'ALL CURATED', type: 'CURATED', title: () => langDoc.sharedTerms.allCurated, includes: isCurated },
]

const byTitle = (a: Scope, b: Scope) => a.title.localeCompare(b.title)

export function scopeChoices(chosen: Scope, choose: (scope: Scope) => void): MenuItem[] {
  const entry = (scope: Scope, inset = false): MenuItem => ({
    text: scope.title,
    checked: scope.sid === chosen.sid && scope.type === chosen.type,
    inset,
    act: () => choose(scope),
  })
  // The two results come in the order of groups. A group without titled streams is left out
  // together with its heading.
  const [subscribed, curated] = groups.map(({ includes, sid, title, type }) => {
    const streams = Object.entries(user.settings.artStreams ?? {}).filter(
      ([, stream]) => stream.title && includes(stream),
    )
    if (!user.settings.entTools || !streams.length) return []
    const own = streams.map(scopeOf).sort(byTitle)
    // The heading is a choice of its own and takes the language of the first stream by title; its
    // streams follow, inset.
    return [entry({ sid, type, lang: own[0]!.lang, title: title(), code: '' }), ...own.map(scope => entry(scope, true))]
  })
  // Streams that scopeOf made "CURATED" no longer match their original type here.
  const ofType = (type: string) =>
    scopes()
      .filter(scope => scope.type === type)
      .sort(byTitle)
      .map(scope => entry(scope))
  // Empty parts are dropped before the last entry of each is marked, so that there is always one
  // to mark.
  const parts = [[entry(allStreams())], subscribed!, ofType('PROF'), ofType('PERS'), ofType('CORP'), curated!]
  // A line after each part.
  return parts.filter(part => part.length).flatMap(part => [...part.slice(0, -1), { ...part.at(-1)!, apart: true }])
}
