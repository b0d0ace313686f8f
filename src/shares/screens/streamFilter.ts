import { computed } from 'vue'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import type { Stream } from '@/session/types/Stream'
import { user } from '@/session/UserData'
import type { MenuItem } from '@/ui/menus/MenuItem'

/** The part of the address that says which streams a list of shares shows. */
export interface StreamChoice {
  streamName?: string | null
  /** The key of a group below, or a stream's id. */
  streamTypes?: string | null
  streamFilter?: string | null
}

const groups = {
  autoPost: ({ enrollAP, isAP }) => !!isAP && !!enrollAP,
  curated: ({ isCurated, isFeed, searchType }) => !!isCurated || !!isFeed || searchType === 'RECO',
  trending: ({ isTrending }) => !!isTrending,
  corp: ({ type }) => type === 'CORP',
  pers: ({ type }) => type === 'PERS',
  prof: ({ type }) => type === 'PROF',
} satisfies Record<string, (stream: Stream) => boolean>

type Group = keyof typeof groups

/** A stream belongs to the first group that fits. */
const groupOf = (stream: Stream) => (Object.keys(groups) as Group[]).find(group => groups[group](stream))

/** The order of the menu. Most groups have an entry for all their streams, with its key and name. */
const order: { group: Group; all?: string; name?: () => string }[] = [
  { group: 'autoPost', all: 'AllSubscribed', name: () => langDoc.sharedTerms.allSubscribed },
  { group: 'prof' },
  { group: 'pers' },
  { group: 'trending', all: 'AllTrending', name: () => langDoc.sharedTerms.allTrending },
  { group: 'curated', all: 'AllCurated', name: () => langDoc.sharedTerms.allCurated },
  { group: 'corp', all: 'AllCorporate', name: () => langDoc.sharedTerms.allCorporate },
]

const EVERYTHING = 'AllStreams'

/** Filters a list of shares by stream. `changed` is called when the user chooses another filter. */
export function useStreamFilter<T extends Share>(all: () => T[], given: StreamChoice, changed: () => void = () => {}) {
  const key = keptParam('streamTypes', given.streamTypes || EVERYTHING)

  /** The streams that have shares, by title. */
  const streams = computed(() => {
    const ids = new Set(all().map(({ sid }) => sid))
    const shared = Object.values(user.settings.artStreams ?? {}).filter(({ sid }) => ids.has(sid))
    return shared.sort((a, b) => a.title.localeCompare(b.title))
  })

  const streamsOf = (group: Group) => streams.value.filter(stream => groupOf(stream) === group)

  const shares = computed(() => {
    if (key.value === EVERYTHING) return all()
    const kind = order.find(({ all }) => all === key.value)
    const ids = kind ? streamsOf(kind.group).map(({ sid }) => sid) : [key.value]
    return all().filter(({ rss, searchType, sid = '' }) => {
      const isCuratedWithoutStream = key.value === 'AllCurated' && (rss || searchType === 'RECO')
      return ids.includes(sid) || isCuratedWithoutStream
    })
  })

  const name = computed(() => {
    const kind = order.find(({ all }) => all === key.value)
    const stream = user.settings.artStreams?.[key.value]
    return kind?.name?.() ?? stream?.title ?? given.streamName ?? langDoc.sharedTerms.allStreams
  })

  /** Nothing while all streams are shown. */
  const filteredBy = computed(() => (key.value === EVERYTHING ? undefined : name.value))

  function choices(): MenuItem[] {
    const entry = (text: string, choice: string): MenuItem => ({
      text,
      checked: choice === key.value,
      act() {
        key.value = choice
        changed()
      },
    })
    return [
      entry(langDoc.sharedTerms.allStreams, EVERYTHING),
      ...order.flatMap(({ all, group, name }) => {
        const own = streamsOf(group)
        if (!own.length) return []
        const single = own.map(({ sid, title }) => entry(title, sid))
        return all && name ? [entry(name(), all), ...single] : single
      }),
    ]
  }

  const reset = () => (key.value = EVERYTHING)

  return { shares, filteredBy, choices, reset }
}
