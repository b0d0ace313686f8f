import { computed, ref } from 'vue'
import { openers } from '@/articles/openers'
import { logUser } from '@/session/usageLog'
import { user } from '@/session/UserData'
import { brandShares, getTerms, type BrandGraph } from '../Terms'

export type Brand = 'PROF' | 'PERS'

/** The stream that follows a kind of interests: the English one, or where there is none, the last French one. */
function streamOf(type: Brand) {
  const streams = Object.values(user.settings.artStreams ?? {}).filter(stream => stream.type === type)
  return streams.find(({ lang }) => lang === 'en') ?? streams.filter(({ lang }) => lang === 'fr').at(-1)
}

/** What a person stands for, professionally and personally. */
export function TermsCtrl() {
  const graph = ref<BrandGraph>()
  const phase = ref<'loading' | 'failed' | 'ready'>('loading')

  async function load() {
    phase.value = 'loading'
    const answer = await getTerms()
    if (answer) {
      graph.value = answer
      logUser('professionalBrand', 'termsPage')
    }
    phase.value = graph.value ? 'ready' : 'failed'
  }

  const adjust = (type: Brand) => openers.streamConfig?.({ title: streamOf(type)?.title })

  return {
    phase,
    load,
    professional: computed(() => brandShares(graph.value?.profTermsWShares)),
    personal: computed(() => brandShares(graph.value?.persTermsWShares)),
    adjust: openers.streamConfig && adjust,
  }
}
