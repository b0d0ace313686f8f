export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

/** How the pixels of the opened file come to lie in the picture: the six numbers that a canvas takes. */
export type Layout = [a: number, b: number, c: number, d: number, e: number, f: number]

/** What has become of a picture; everything is measured in its pixels. */
export interface Picture extends Size {
  layout: Layout
}

export type Axis = 'x' | 'y'

/** One step of somebody's work on a picture. Steps are all that is kept: whatever is seen is made of them. */
export type Operation = { kind: 'turn'; by: 90 | -90 } | { kind: 'mirror'; axis: Axis }

export const untouched = ({ width, height }: Size): Picture => ({ width, height, layout: [1, 0, 0, 1, 0, 0] })

export function apply(picture: Picture, operation: Operation): Picture {
  const { width, height } = picture
  switch (operation.kind) {
    case 'turn': {
      const step: Layout = operation.by === 90 ? [0, 1, -1, 0, height, 0] : [0, -1, 1, 0, 0, width]
      return { ...lay(picture, step), width: height, height: width }
    }
    case 'mirror':
      return lay(picture, operation.axis === 'x' ? [-1, 0, 0, 1, width, 0] : [1, 0, 0, -1, 0, height])
  }
}

/** Moves everything in a picture. */
const lay = (picture: Picture, step: Layout): Picture => ({ ...picture, layout: combine(step, picture.layout) })

export const place = ([a, b, c, d, e, f]: Layout, { x, y }: Point): Point => ({
  x: a * x + c * y + e,
  y: b * x + d * y + f,
})

/** The layout that does the second and then the first. */
function combine(first: Layout, [a, b, c, d, e, f]: Layout): Layout {
  const origin = place(first, { x: e, y: f })
  const [fa, fb, fc, fd] = first
  return [fa * a + fc * b, fb * a + fd * b, fa * c + fc * d, fb * c + fd * d, origin.x, origin.y]
}
