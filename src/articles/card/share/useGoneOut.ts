import { createSharedComposable, useNow } from '@vueuse/core'
import { computed } from 'vue'
import type { CardItem } from '../../types/CardItem'
import { hasGoneOut } from './shareState'

const useClock = createSharedComposable(() => useNow({ interval: 20_000 }))

/** `hasGoneOut` for a card, which changes when the time of its share comes. */
export function useGoneOut(article: () => CardItem) {
  const now = useClock()
  return computed(() => !!now.value && hasGoneOut(article()))
}
