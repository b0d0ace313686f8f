export interface Point {
  x: number
  y: number
}

export interface Size {
  width: number
  height: number
}

export type Zone = Point & Size

/** How the pixels of the opened file come to lie in the picture: the six numbers that a canvas takes. */
export type Layout = [a: number, b: number, c: number, d: number, e: number, f: number]

/** What somebody drew by hand: a line through these points. */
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

/** Lies with its middle at `at`. */
export interface Icon extends Placed {
  kind: 'arrow' | 'cancel'
}

export interface Words extends Placed {
  kind: 'words'
  text: string
  bold: boolean
  italic: boolean
  underline: boolean
  /** The longest that a line gets. */
  room: number
  /** Which corner of the words lies at `at`: 0 is left or top, 1 is right or bottom. */
  corner: Point
}

/** What stays movable once it is on the picture. */
export type Movable = Icon | Words
export type Thing = Stroke | Movable

let lastId = 0
export const newId = () => ++lastId

export const filters = ['grayscale', 'sepia', 'blur', 'emboss', 'invert', 'sharpen', 'hue'] as const
export type Filter = (typeof filters)[number]

/** What has become of a picture; everything is measured in its pixels. */
export interface Picture extends Size {
  layout: Layout
  filters: Filter[]
  /** What was put on it, the uppermost last. */
  things: Thing[]
}

export type Axis = 'x' | 'y'

/** One step of somebody's work on a picture. Steps are all that is kept: whatever is seen is made of them. */
export type Operation =
  | { kind: 'crop'; zone: Zone }
  | { kind: 'turn'; by: 90 | -90 }
  | { kind: 'mirror'; axis: Axis }
  /** Switches a filter on or off. */
  | { kind: 'filter'; filter: Filter }
  /** Adds a thing, or makes the one with its id what it has become. */
  | { kind: 'put'; thing: Thing }
  | { kind: 'remove'; id: number }

export const untouched = ({ width, height }: Size): Picture => ({
  width,
  height,
  layout: [1, 0, 0, 1, 0, 0],
  filters: [],
  things: [],
})

export function apply(picture: Picture, operation: Operation): Picture {
  const { width, height, things } = picture
  switch (operation.kind) {
    case 'crop': {
      const { x, y, ...size } = operation.zone
      return { ...lay(picture, [1, 0, 0, 1, -x, -y]), ...size }
    }
    case 'turn': {
      const { by } = operation
      const step: Layout = by === 90 ? [0, 1, -1, 0, height, 0] : [0, -1, 1, 0, 0, width]
      return { ...lay(picture, step, angle => angle + by), width: height, height: width }
    }
    case 'mirror':
      return mirror(picture, operation.axis)
    case 'filter': {
      const others = picture.filters.filter(filter => filter !== operation.filter)
      const isOn = others.length < picture.filters.length
      return { ...picture, filters: isOn ? others : [...others, operation.filter] }
    }
    case 'put': {
      const { thing } = operation
      const isNew = things.every(({ id }) => id !== thing.id)
      return { ...picture, things: isNew ? [...things, thing] : things.map(old => (old.id === thing.id ? thing : old)) }
    }
    case 'remove':
      return { ...picture, things: things.filter(({ id }) => id !== operation.id) }
  }
}

/** Moves everything in a picture, and turns what was put on it. */
function lay(picture: Picture, step: Layout, turn = (angle: number) => angle): Picture {
  const things = picture.things.map(thing =>
    thing.kind === 'stroke'
      ? { ...thing, points: thing.points.map(point => place(step, point)) }
      : { ...thing, at: place(step, thing.at), angle: turn(thing.angle) },
  )
  return { ...picture, layout: combine(step, picture.layout), things }
}

/** Words stay readable: they take the mirrored place only. */
function mirror(picture: Picture, axis: Axis): Picture {
  const { width, height } = picture
  const laid = lay(picture, axis === 'x' ? [-1, 0, 0, 1, width, 0] : [1, 0, 0, -1, 0, height], angle => 0 - angle)
  const things = laid.things.map(thing => {
    if (thing.kind === 'words') return { ...thing, corner: { ...thing.corner, [axis]: 1 - thing.corner[axis] } }
    // The arrow's lower half is like its upper one, but its tip has to point the other way.
    return thing.kind === 'arrow' && axis === 'x' ? { ...thing, angle: thing.angle + 180 } : thing
  })
  return { ...laid, things }
}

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
