export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

export type Zone = Point & Size

/** How a point of the opened photo moves into the picture: the six numbers of `canvas.transform`. */
type Transform = [a: number, b: number, c: number, d: number, e: number, f: number]

/** A line that was drawn by hand. */
export interface Stroke {
  kind: 'stroke'
  id: number
  points: Point[]
  width: number
  colour: string
}

interface Placed {
  id: number
  at: Point
  /** In degrees, clockwise. */
  angle: number
  size: number
  colour: string
}

/** `at` is its middle. */
export interface Icon extends Placed {
  kind: 'arrow' | 'cancel'
}

export interface TextOverlay extends Placed {
  kind: 'text'
  text: string
  bold: boolean
  italic: boolean
  underline: boolean
  /** Longer lines wrap. */
  maxWidth: number
  /** Which corner `at` is: 0 is left or top, 1 is right or bottom. */
  corner: Point
}

export type Movable = Icon | TextOverlay
/** Something that was put on the picture. */
export type Overlay = Stroke | Movable

let lastId = 0
export const newId = () => ++lastId

export const filters = ['grayscale', 'sepia', 'blur', 'emboss', 'invert', 'sharpen', 'hue'] as const
export type Filter = (typeof filters)[number]

/** The edited photo. All lengths are in its pixels. */
export interface Picture extends Size {
  transform: Transform
  filters: Filter[]
  /** The top one last. */
  overlays: Overlay[]
}

type Axis = 'x' | 'y'

/** A step that the user can undo. The picture is the result of all steps. */
export type Operation =
  | { kind: 'crop'; zone: Zone }
  | { kind: 'turn'; by: 90 | -90 }
  | { kind: 'mirror'; axis: Axis }
  /** Switches a filter on or off. */
  | { kind: 'filter'; filter: Filter }
  /** Adds an overlay, or replaces the one with the same id. */
  | { kind: 'put'; overlay: Overlay }
  | { kind: 'remove'; id: number }

export const newPicture = ({ width, height }: Size): Picture => ({
  width,
  height,
  transform: [1, 0, 0, 1, 0, 0],
  filters: [],
  overlays: [],
})

export function apply(picture: Picture, operation: Operation): Picture {
  const { width, height, overlays } = picture
  switch (operation.kind) {
    case 'crop': {
      const { x, y, ...size } = operation.zone
      return { ...transformAll(picture, [1, 0, 0, 1, -x, -y]), ...size }
    }
    case 'turn': {
      const { by } = operation
      const step: Transform = by === 90 ? [0, 1, -1, 0, height, 0] : [0, -1, 1, 0, 0, width]
      return { ...transformAll(picture, step, angle => angle + by), width: height, height: width }
    }
    case 'mirror':
      return mirror(picture, operation.axis)
    case 'filter': {
      const others = picture.filters.filter(filter => filter !== operation.filter)
      const isOn = others.length < picture.filters.length
      return { ...picture, filters: isOn ? others : [...others, operation.filter] }
    }
    case 'put': {
      const { overlay } = operation
      const isNew = overlays.every(({ id }) => id !== overlay.id)
      return {
        ...picture,
        overlays: isNew ? [...overlays, overlay] : overlays.map(old => (old.id === overlay.id ? overlay : old)),
      }
    }
    case 'remove':
      return { ...picture, overlays: overlays.filter(({ id }) => id !== operation.id) }
  }
}

/** Moves the photo and all overlays. `turn` gives the overlays' new angle. */
function transformAll(picture: Picture, step: Transform, turn = (angle: number) => angle): Picture {
  const overlays = picture.overlays.map(overlay =>
    overlay.kind === 'stroke'
      ? { ...overlay, points: overlay.points.map(point => transformPoint(step, point)) }
      : { ...overlay, at: transformPoint(step, overlay.at), angle: turn(overlay.angle) },
  )
  return { ...picture, transform: combine(step, picture.transform), overlays }
}

/** Texts only change their place, so that they stay readable. */
function mirror(picture: Picture, axis: Axis): Picture {
  const { width, height } = picture
  const mirrored = transformAll(
    picture,
    axis === 'x' ? [-1, 0, 0, 1, width, 0] : [1, 0, 0, -1, 0, height],
    angle => 0 - angle,
  )
  const overlays = mirrored.overlays.map(overlay => {
    if (overlay.kind === 'text') return { ...overlay, corner: { ...overlay.corner, [axis]: 1 - overlay.corner[axis] } }
    // An arrow is the same upside down, but has to point the other way.
    return overlay.kind === 'arrow' && axis === 'x' ? { ...overlay, angle: overlay.angle + 180 } : overlay
  })
  return { ...mirrored, overlays }
}

export const transformPoint = ([a, b, c, d, e, f]: Transform, { x, y }: Point): Point => ({
  x: a * x + c * y + e,
  y: b * x + d * y + f,
})

function combine(later: Transform, [a, b, c, d, e, f]: Transform): Transform {
  const origin = transformPoint(later, { x: e, y: f })
  const [fa, fb, fc, fd] = later
  return [fa * a + fc * b, fb * a + fd * b, fa * c + fc * d, fb * c + fd * d, origin.x, origin.y]
}
