import { computed } from 'vue'
import { openers } from '@/articles/openers'
import { logUser } from '@/session/usageLog'
import { user } from '@/session/UserData'
import { useLoaded } from '@/ui/lists/useLoaded'
import { brandShares, getTerms } from '../Terms'

export type Brand = 'PROF' | 'PERS'

/** The English stream with these interests, else the last French one. */
function streamOf(type: Brand) {
  const streams = Object.values(user.settings.artStreams ?? {}).filter(stream => stream.type === type)
  return streams.find(({ lang }) => lang === 'en') ?? streams.filter(({ lang }) => lang === 'fr').at(-1)
}

export function TermsCtrl() {
  const {
    answer: graph,
    load,
    phase,
  } = useLoaded(async () => {
    const terms = await getTerms()
    if (terms) logUser('professionalBrand', 'termsPage')
    return terms || undefined
  })

  const adjust = (type: Brand) => openers.streamConfig({ title: streamOf(type)?.title })

  return {
    phase,
    load,
    professional: computed(() => brandShares(graph.value?.profTermsWShares)),
    personal: computed(() => brandShares(graph.value?.persTermsWShares)),
    adjust,
  }
}
