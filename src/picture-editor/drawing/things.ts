/*
 * Turns the things on a picture into Konva shapes and reads a changed shape back into its thing.
 * `drawThings` gives each shape the id of its thing, so that a caller can match the two again.
 * `readBack` has to reverse the scale and offset chosen when drawing, so both directions must
 * change together.
 */
import { Group } from 'konva/lib/Group'
import type { Node } from 'konva/lib/Node'
import type { Shape } from 'konva/lib/Shape'
import { Line } from 'konva/lib/shapes/Line'
import { Path } from 'konva/lib/shapes/Path'
import { Text } from 'konva/lib/shapes/Text'
import type { Icon, Movable, Stroke, Thing, Words } from '../model/picture'

const SQUARE = 24

/** In a square of that size. */
const shapes = {
  arrow: 'M0 9h13V3l11 9-11 9v-6H0z',
  cancel: 'M4 0l8 8 8-8 4 4-8 8 8 8-4 4-8-8-8 8-4-4 8-8-8-8z',
}

/**
 * A stroke doesn't listen, so presses go through it to what lies below.
 */
const drawStroke = ({ points, width, colour }: Stroke) =>
  new Line({
    points: points.flatMap(({ x, y }) => [x, y]),
    stroke: colour,
    strokeWidth: width,
    lineCap: 'round',
    lineJoin: 'round',
    listening: false,
  })

const drawIcon = ({ kind, at, angle, size, colour }: Icon) =>
  new Path({
    ...at,
    data: shapes[kind],
    offset: { x: SQUARE / 2, y: SQUARE / 2 },
    scale: { x: size / SQUARE, y: size / SQUARE },
    rotation: angle,
    fill: colour,
  })

function drawWords({ at, angle, size, colour, text, bold, italic, underline, room, corner }: Words) {
  const node = new Text({
    ...at,
    rotation: angle,
    fill: colour,
    text,
    fontFamily: 'Lato, system-ui, sans-serif',
    fontSize: size,
    fontStyle: `${italic ? 'italic' : ''} ${bold ? 'bold' : ''}`.trim() || 'normal',
    textDecoration: underline ? 'underline' : '',
    lineHeight: 1.2,
    width: room,
  })
  // The frame around them ends where their longest line does.
  node.width(Math.ceil(node.getTextWidth()) + 1)
  // Must follow the new width. With a longest line of 200 the node is 201 wide; `corner.x` 1 then
  // shifts it by 201, so that the words end at `at` and also turn around it.
  node.offset({ x: corner.x * node.width(), y: corner.y * node.height() })
  return node
}

function draw(thing: Thing): Shape {
  if (thing.kind === 'stroke') return drawStroke(thing)
  return thing.kind === 'words' ? drawWords(thing) : drawIcon(thing)
}

/** Draws what was put on a picture. */
export function drawThings(things: Thing[]): Group {
  const group = new Group()
  // Later things are added later and so lie on top.
  for (const thing of things) group.add(draw(thing).id(String(thing.id)))
  return group
}

/** What a thing has become whose drawing was moved, turned or made larger. */
export function readBack(thing: Movable, drawn: Node): Movable {
  // Words are drawn at scale 1, so their scale is the growth. An icon already starts at `size /
  // SQUARE`: with size 48 that is 2, and pulled to 3 it has grown by 3 × 24 / 48 = 1.5, to size
  // 72.
  const growth = thing.kind === 'words' ? drawn.scaleX() : (drawn.scaleX() * SQUARE) / thing.size
  const placed = { at: drawn.position(), angle: drawn.rotation(), size: Math.round(thing.size * growth) }
  // The room grows with the letters, so that lines still wrap at about the same words.
  return thing.kind === 'words' ? { ...thing, ...placed, room: thing.room * growth } : { ...thing, ...placed }
}
