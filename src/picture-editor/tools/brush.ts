import { ref, type UnwrapNestedRefs } from 'vue'
import { newId, type Point } from '../model/picture'
import type { Steps } from '../model/steps'

export type BrushPart = UnwrapNestedRefs<ReturnType<typeof useBrush>>

export function useBrush({ adjust, settle }: Steps) {
  const isStraight = ref(false)
  const width = ref(50)
  const colour = ref('#000000')
  let id = newId()

  /** `points` are all points of the line so far. The line is half transparent. */
  const draw = (points: Point[]) =>
    adjust({ kind: 'put', overlay: { kind: 'stroke', id, points, width: width.value, colour: `${colour.value}80` } })

  function finish() {
    settle()
    id = newId()
  }

  return { isStraight, width, colour, draw, finish }
}
