import { computed } from 'vue'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import type { Stream } from '@/session/types/Stream'
import { user } from '@/session/UserData'
import { choicesOf, type MenuItem } from '@/ui/menus/MenuItem'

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

  /** Set when all streams of a group are chosen. */
  const kind = computed(() => order.find(({ all }) => all === key.value))

  const shares = computed(() => {
    if (key.value === EVERYTHING) return all()
    const ids = kind.value ? streamsOf(kind.value.group).map(({ sid }) => sid) : [key.value]
    return all().filter(({ rss, searchType, sid = '' }) => {
      const isCuratedWithoutStream = key.value === 'AllCurated' && (rss || searchType === 'RECO')
      return ids.includes(sid) || isCuratedWithoutStream
    })
  })

  /** Nothing while all streams are shown. */
  const filteredBy = computed(() => {
    if (key.value === EVERYTHING) return undefined
    const stream = user.settings.artStreams?.[key.value]
    return kind.value?.name?.() ?? stream?.title ?? given.streamName ?? langDoc.sharedTerms.allStreams
  })

  function choose(choice: string) {
    key.value = choice
    changed()
  }

  function choices(): MenuItem[] {
    const groups = order.flatMap(({ all, group, name }) => {
      const own = streamsOf(group).map(({ sid, title }) => ({ value: sid, text: title }))
      return own.length && all && name ? [{ value: all, text: name() }, ...own] : own
    })
    return choicesOf([{ value: EVERYTHING, text: langDoc.sharedTerms.allStreams }, ...groups], key.value, choose)
  }

  const reset = () => (key.value = EVERYTHING)

  return { shares, filteredBy, choices, reset }
}
