import { ref, type UnwrapNestedRefs } from 'vue'
import { newId, type Point } from '../model/picture'
import type { Steps } from '../model/steps'

export type BrushPart = UnwrapNestedRefs<ReturnType<typeof useBrush>>

/** Draws by hand, so that the picture still shows through. */
export function useBrush({ adjust, settle }: Steps) {
  const isStraight = ref(false)
  const width = ref(50)
  const colour = ref('#000000')
  let id = newId()

  /** The line under way, from its first point on. */
  const draw = (points: Point[]) =>
    adjust({ kind: 'put', thing: { kind: 'stroke', id, points, width: width.value, colour: `${colour.value}80` } })

  function finish() {
    settle()
    id = newId()
  }

  return { isStraight, width, colour, draw, finish }
}
