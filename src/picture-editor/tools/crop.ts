import { computed, ref, shallowRef, watch, type UnwrapNestedRefs } from 'vue'
import { largestZone } from '../model/cropZone'
import type { Zone } from '../model/picture'
import type { Steps } from '../model/steps'

export type CropPart = UnwrapNestedRefs<ReturnType<typeof useCrop>>

export function useCrop({ picture, act }: Steps) {
  const zone = shallowRef<Zone>()
  const ratio = ref<number>()
  /** The whole picture, as at the start, is no choice: there is nothing to apply. */
  const isChosen = ref(false)

  /** Starts with the whole picture, or with the largest zone of a ratio. */
  function start(newRatio?: number) {
    const { width, height } = picture.value
    ratio.value = newRatio
    isChosen.value = !!newRatio
    zone.value = newRatio ? largestZone(picture.value, newRatio) : { x: 0, y: 0, width, height }
  }

  const stop = () => void (zone.value = undefined)

  function change(changed: Zone) {
    zone.value = changed
    isChosen.value = true
  }

  function apply() {
    if (zone.value && isChosen.value) act({ kind: 'crop', zone: zone.value })
  }

  // A zone fits only the size for which it was chosen.
  watch(() => [picture.value.width, picture.value.height].join(), stop)

  return {
    zone,
    ratio,
    canApply: computed(() => !!zone.value && isChosen.value),
    size: computed(() => zone.value ?? picture.value),
    start,
    stop,
    change,
    apply,
  }
}
