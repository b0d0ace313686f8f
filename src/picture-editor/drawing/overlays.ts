/*
 * Turns the overlays of a picture into Konva shapes and reads a shape back into its overlay once
 * the user has changed it. `drawOverlays` groups them in list order, so later ones lie on top.
 * Drawing and `readOverlay` must agree on how size becomes scale, or an overlay would jump in size
 * after each change.
 */
import { Group } from 'konva/lib/Group'
import type { Node } from 'konva/lib/Node'
import type { Shape } from 'konva/lib/Shape'
import { Line } from 'konva/lib/shapes/Line'
import { Path } from 'konva/lib/shapes/Path'
import { Text } from 'konva/lib/shapes/Text'
import type { Icon, Movable, Overlay, Stroke, TextOverlay } from '../model/picture'

/** The width and height of these shapes. */
const SHAPE_SIZE = 24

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

/**
 * The offset makes `at` the middle of the icon, around which it also turns. A size of 48 gives a
 * scale of 2.
 */
const drawIcon = ({ kind, at, angle, size, colour }: Icon) =>
  new Path({
    ...at,
    data: shapes[kind],
    offset: { x: SHAPE_SIZE / 2, y: SHAPE_SIZE / 2 },
    scale: { x: size / SHAPE_SIZE, y: size / SHAPE_SIZE },
    rotation: angle,
    fill: colour,
  })

function drawText({ at, angle, size, colour, text, bold, italic, underline, maxWidth, corner }: TextOverlay) {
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
    width: maxWidth,
  })
  // Only as wide as the longest line, because a frame is drawn around it.
  node.width(Math.ceil(node.getTextWidth()) + 1)
  // Needs the final width, so it comes after the text is narrowed. `corner` is a share of the
  // text's box: 0.5 for both puts its middle at `at`.
  node.offset({ x: corner.x * node.width(), y: corner.y * node.height() })
  return node
}

function draw(overlay: Overlay): Shape {
  if (overlay.kind === 'stroke') return drawStroke(overlay)
  return overlay.kind === 'text' ? drawText(overlay) : drawIcon(overlay)
}

export function drawOverlays(overlays: Overlay[]): Group {
  const group = new Group()
  // Konva's ids are strings, so the number is converted.
  for (const overlay of overlays) group.add(draw(overlay).id(String(overlay.id)))
  return group
}

/** Reads where and how large an overlay is after the user has moved, turned or resized its drawing. */
export function readOverlay(overlay: Movable, drawn: Node): Movable {
  // Text is drawn at scale 1, so its scale is the growth. An icon starts at size / 24: one of size
  // 48 that is pulled from scale 2 to 3 has grown by 3 × 24 / 48 = 1.5, and its new size is 72.
  // Only the horizontal scale is read, so both sides must grow alike.
  const growth = overlay.kind === 'text' ? drawn.scaleX() : (drawn.scaleX() * SHAPE_SIZE) / overlay.size
  const placed = { at: drawn.position(), angle: drawn.rotation(), size: Math.round(overlay.size * growth) }
  // The greatest width of a text grows with its letters, so that its lines keep their breaks.
  return overlay.kind === 'text'
    ? { ...overlay, ...placed, maxWidth: overlay.maxWidth * growth }
    : { ...overlay, ...placed }
}
