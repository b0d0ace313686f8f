import { computed, ref, shallowRef, watch, type UnwrapNestedRefs } from 'vue'
import { largestZone } from '../model/cropZone'
import type { Zone } from '../model/picture'
import type { Steps } from '../model/steps'

export type CropPart = UnwrapNestedRefs<ReturnType<typeof useCrop>>

/** Chooses the part of a picture that is to stay. */
export function useCrop({ picture, act }: Steps) {
  const zone = shallowRef<Zone>()
  const ratio = ref<number>()
  /** A zone that nobody has touched yet was nobody's choice. */
  const isChosen = ref(false)

  /** Begins with the whole picture, or the largest part of a certain shape. */
  function start(shape?: number) {
    const { width, height } = picture.value
    ratio.value = shape
    isChosen.value = !!shape
    zone.value = shape ? largestZone(picture.value, shape) : { x: 0, y: 0, width, height }
  }

  const stop = () => void (zone.value = undefined)

  function change(changed: Zone) {
    zone.value = changed
    isChosen.value = true
  }

  function apply() {
    if (zone.value && isChosen.value) act({ kind: 'crop', zone: zone.value })
  }

  // Whatever else the picture becomes, the zone was meant for what it had been.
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
