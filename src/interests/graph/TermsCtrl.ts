/*
 * Loads the user's terms once and derives both brand charts from that one answer, so the
 * professional and personal shares come from the same load. While there is no answer, brandShares
 * is given undefined. The adjust action leads from a chart to the settings of a matching stream.
 */
import { computed } from 'vue'
import { openers } from '@/articles/openers'
import { logUser } from '@/session/usageLog'
import { user } from '@/session/UserData'
import { useLoaded } from '@/ui/lists/useLoaded'
import { brandShares, contentLanguage, getTerms } from '../Terms'

export type Brand = 'PROF' | 'PERS'

/** The stream with these interests, in the user's own language if there is one. */
function streamOf(type: Brand) {
  const streams = Object.values(user.settings.artStreams ?? {}).filter(stream => stream.type === type)
  // The matches are lined up by preference and the first is taken: content language, then English,
  // then French. With streams in other languages only, the result is undefined.
  return [contentLanguage(), 'en', 'fr'].flatMap(wanted => streams.filter(({ lang }) => lang === wanted))[0]
}

export function TermsCtrl() {
  const graph = useLoaded(async () => {
    const terms = await getTerms()
    // The visit is logged only if terms have come.
    if (terms) logUser('professionalBrand', 'termsPage')
    return terms || undefined
  })

  const adjust = (type: Brand) => openers.streamConfig({ title: streamOf(type)?.title })

  return {
    graph,
    professional: computed(() => brandShares(graph.answer.value?.profTermsWShares)),
    personal: computed(() => brandShares(graph.answer.value?.persTermsWShares)),
    adjust,
  }
}
