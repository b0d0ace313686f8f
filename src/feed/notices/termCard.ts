/*
 * Offers a card of suggested interest terms among the feed's cards. loadTermCard must have stored
 * a suggestion before offerTerms can show it, and it also notes the number of scheduled shares
 * that offerTerms compares against. addTerms and customize both withdraw the card first, and
 * addTerms brings it back if saving fails.
 */
import { ref, shallowRef } from 'vue'
import { openers } from '@/articles/openers'
import type { CardItem } from '@/articles/types/CardItem'
import type { TermImprovementCard } from '@/articles/types/TermImprovementCard'
import type { InterestTerm } from '@/interests/Terms'
import { fetchPatiently } from '@/platform/connection/connection'
import { showAlert } from '@/session/alerts'
import { get } from '@/session/http'
import { langDoc } from '@/session/LangService'
import { root } from '@/session/root'
import { logUser } from '@/session/usageLog'
import { user, isDelegate } from '@/session/UserData'
import { scheduled } from '@/shares/lists'

const getTermImprovementCard = () => get<TermImprovementCard | null>('/getTermImprovementCard', { isDel: isDelegate() })

/**
 * A zero-based index for splice: 30 cards stand before the term card, and in a shorter list it
 * goes to the end.
 */
export const TERM_CARD_POSITION = root.isMobile ? 24 : 30
const MOST_TERMS = 21
const [RANK, WEIGHT] = [2, 0.75]

/** Suggests interest terms to users who have scrolled far without sharing anything. */
export function useTermImprovement(refresh: () => unknown) {
  const termImprovementCard = shallowRef<TermImprovementCard>()
  const termCard: CardItem = { auid: 'term-improvement', termImprovement: true }
  const showsTermCard = ref(false)
  let sharesBefore = 0

  /** Loads the suggestion for later, or shows one again that the user has seen before. */
  async function loadTermCard(shown?: TermImprovementCard) {
    // Set before the request, so a card from an earlier load is hidden while the new suggestion is
    // fetched.
    showsTermCard.value = !!shown
    termImprovementCard.value = shown
    if (shown) return
    termImprovementCard.value = (await getTermImprovementCard()) ?? undefined
    sharesBefore = scheduled.value.length
  }

  function offerTerms() {
    const { entTools } = user.settings
    const mayHaveTerms = !entTools || !!entTools.allowProfSearches
    // With 4 shares at loading, a fifth stops the offer.
    if (!termImprovementCard.value || !mayHaveTerms || scheduled.value.length > sharesBefore) return
    showsTermCard.value = true
    logUser('showTermsImprovement')
  }

  function withdraw() {
    showsTermCard.value = false
    termImprovementCard.value = undefined
  }

  /** Adds the suggested terms; if there are too many, the least important ones go. */
  async function addTerms() {
    const card = termImprovementCard.value
    if (!card?.terms.length) return
    logUser('acceptTermsImprovement', { terms: card.terms })
    // Clears the stored suggestion, so a second call returns early; the local card keeps the terms
    // for saving or restoring.
    withdraw()
    const { changeTerms, professionalKey } = await fetchPatiently(() => import('@/interests/Terms'))
    const saved = await changeTerms(professionalKey(), list => {
      while (list.length > MOST_TERMS) {
        const weights = list.map(([, , weight]) => weight)
        // Among equal weights the last goes: 1, 0.75, 0.75 loses its third term.
        list.splice(weights.lastIndexOf(Math.min(...weights)), 1)
      }
      // Built after the trimming, so a suggested term that was just dropped can return with the
      // new weight.
      const known = new Set(list.map(([text]) => text))
      const added = card.terms.filter(term => !known.has(term))
      return [...list, ...added.map((term): InterestTerm => [term, RANK, WEIGHT])]
    })
    // Shows the same suggestion again without another request.
    if (!saved) return loadTermCard(card)

    await showAlert(langDoc.controller.weUpdatedYourTerms, langDoc.controller.refreshArticles)
    await refresh()
  }

  function customize() {
    withdraw()
    logUser('customizeTermsImprovement', '')
    return openers.streamConfig({ professional: true })
  }

  return {
    termImprovementCard,
    termCard,
    showsTermCard,
    loadTermCard,
    offerTerms,
    addTerms,
    customize,
  }
}

export type TermImprovement = ReturnType<typeof useTermImprovement>
