import { computed, reactive, ref, shallowRef, watch, type Ref, type ShallowUnwrapRef } from 'vue'
import { articleQuotesFeedback, getArticleQuotes } from '@/articles/content/lookups'
import type { CardItem } from '@/articles/types/CardItem'
import { showAlert } from '@/session/alerts'
import { langDoc } from '@/session/LangService'
import type { AICommentPreference } from '@/session/types/AICommentPreference'
import { updateAICommentPref, user } from '@/session/UserData'
import { ownOffers, writtenOffers, type Offer } from '../suggested/wording'

const defaults: AICommentPreference = { personality: 'prof', hashtag: 'none', length: 'short' }
const isSet = (preference?: object) => !!preference && Object.keys(preference).length > 0

/** Links for which the service couldn't write any comments. */
const linksWithoutComments = reactive(new Set<string>())

export type Generator = ShallowUnwrapRef<ReturnType<typeof GeneratorCtrl>>

/** Has the service write comments, as the user prefers them or as the organisation wants them. */
export function GeneratorCtrl(share: Ref<CardItem>) {
  const ownPreference = computed(() => user.settings.aiCommentPref)
  const rule = computed(() => user.settings.entTools?.aiCommentPref)

  const state = ref<'choosing' | 'writing' | 'written'>('choosing')
  const preference = ref({ ...defaults })
  const keepsPreference = ref(false)
  const offers = shallowRef<Offer[]>([])

  let asked: Partial<AICommentPreference> = defaults
  let requests = 0

  /** `atOnce`: with the saved preference. Comments that are being written already are kept then. */
  function start(atOnce: boolean) {
    if (atOnce && state.value === 'writing') return
    choose()
    if (atOnce) void write()
  }

  function choose() {
    requests++
    state.value = 'choosing'
    offers.value = []
    if (isSet(ownPreference.value)) preference.value = { ...defaults, ...ownPreference.value }
  }

  function write() {
    if (keepsPreference.value) void updateAICommentPref({ ...preference.value })
    asked = isSet(rule.value) ? rule.value! : { ...preference.value }
    return request()
  }

  function writeOthers() {
    score(offers.value[0], 0)
    return request()
  }

  async function request() {
    const former = state.value
    const number = ++requests
    state.value = 'writing'
    const answer = await getArticleQuotes(share.value, true, asked)
    if (number !== requests) return
    state.value = answer ? 'written' : former
    if (answer?.items?.length) offers.value = writtenOffers(answer.items, share.value, asked.hashtag === 'little')
    else if (answer?.key === 'No choices in response') {
      linksWithoutComments.add(share.value.Link!)
      await showAlert(langDoc.shareTools.noChoices)
    } else if (answer) offers.value = ownOffers(share.value)
  }

  // Comments on the former link of a new post aren't waited for.
  watch(() => share.value.Link, choose)

  /** Tells the service whether the user has used a comment (1) or wanted others (0). */
  function score(offer: Offer | undefined, points: 0 | 1) {
    if (offer?.responseId) void articleQuotesFeedback(offer.responseId, points)
  }

  return {
    state,
    preference,
    keepsPreference,
    offers,
    start,
    choose,
    write,
    writeOthers,
    take: (offer: Offer) => score(offer, 1),
    hasNoComments: computed(() => linksWithoutComments.has(share.value.Link!)),
    /** The organisation decides how comments sound. */
    isRuled: computed(() => isSet(rule.value)),
    hasPreference: computed(() => isSet(ownPreference.value)),
  }
}
