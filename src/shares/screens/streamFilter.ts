import { computed } from 'vue'
import type { Share } from '@/articles/types/Share'
import { langDoc } from '@/session/LangService'
import { keptParam } from '@/session/navigation'
import type { Stream } from '@/session/types/Stream'
import { user } from '@/session/UserData'
import { choicesOf, type MenuItem } from '@/ui/menus/MenuItem'

/** In the order of the menu. With a text, a group has an entry for all its streams. */
const groups = {
  AllSubscribed: 'allSubscribed',
  PROF: undefined,
  PERS: undefined,
  AllTrending: 'allTrending',
  AllCurated: 'allCurated',
  AllCorporate: 'allCorporate',
} as const

function groupOf({ enrollAP, isAP, isCurated, isFeed, isTrending, searchType, type }: Stream): string {
  if (isAP && enrollAP) return 'AllSubscribed'
  if (isCurated || isFeed || searchType === 'RECO') return 'AllCurated'
  if (isTrending) return 'AllTrending'
  return type === 'CORP' ? 'AllCorporate' : type
}

const EVERYTHING = 'AllStreams'

/** Filters a list of shares by stream. `changed` is called when the user chooses another filter. */
export function useStreamFilter<T extends Share>(all: () => T[], changed: () => void) {
  /** A stream's id, or the name of a group. */
  const key = keptParam('streamTypes', EVERYTHING)

  const shares = computed(() => {
    if (key.value === EVERYTHING) return all()
    return all().filter(({ rss, searchType, sid = '' }) => {
      const stream = user.settings.artStreams?.[sid]
      const isCuratedWithoutStream = key.value === 'AllCurated' && (rss || searchType === 'RECO')
      return sid === key.value || (stream && groupOf(stream) === key.value) || isCuratedWithoutStream
    })
  })

  /** Nothing while all streams are shown. */
  const filteredBy = computed(() => {
    if (key.value === EVERYTHING) return undefined
    const text = groups[key.value as keyof typeof groups] ?? 'allStreams'
    return user.settings.artStreams?.[key.value]?.title ?? langDoc.sharedTerms[text]
  })

  function choose(choice: string) {
    key.value = choice
    changed()
  }

  /** The streams that have shares, by title. */
  function choices(): MenuItem[] {
    const ids = new Set(all().map(({ sid }) => sid))
    const streams = Object.values(user.settings.artStreams ?? {}).filter(({ sid }) => ids.has(sid))
    streams.sort((a, b) => a.title.localeCompare(b.title))
    const options = Object.entries(groups).flatMap(([group, text]) => {
      const own = streams.filter(stream => groupOf(stream) === group)
      const single = own.map(({ sid, title }) => ({ value: sid, text: title }))
      return own.length && text ? [{ value: group, text: langDoc.sharedTerms[text] }, ...single] : single
    })
    return choicesOf([{ value: EVERYTHING, text: langDoc.sharedTerms.allStreams }, ...options], key.value, choose)
  }

  const reset = () => (key.value = EVERYTHING)

  return { shares, filteredBy, choices, reset }
}
