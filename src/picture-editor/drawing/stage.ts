import { Layer } from 'konva/lib/Layer'
import type { Node } from 'konva/lib/Node'
import { Image } from 'konva/lib/shapes/Image'
import { Transformer } from 'konva/lib/shapes/Transformer'
import { Stage } from 'konva/lib/Stage'
import type { Movable, Picture, Point, Size } from '../model/picture'
import { drawGround } from './ground'
import { drawThings, readBack } from './things'

export interface Hands {
  /** A thing was touched. */
  pick(id: number): void
  /** The picture was touched where there is nothing on it. */
  press(at: Point): void
  /** The picked thing was moved, turned or made larger. */
  put(thing: Movable): void
}

/** Shows a picture while it is edited, in an element of the page, and lets one move what was put on it. */
export function openStage(container: HTMLDivElement, source: HTMLImageElement, hands: Hands) {
  const stage = new Stage({ container })
  const layer = new Layer()
  const ground = new Image({ image: undefined, listening: false })
  const colour = getComputedStyle(container).getPropertyValue('--brand')
  const frame = new Transformer({
    borderStroke: colour,
    anchorStroke: colour,
    enabledAnchors: ['top-left', 'top-right', 'bottom-left', 'bottom-right'],
    flipEnabled: false,
    anchorSize: 16,
    anchorCornerRadius: 8,
    rotateAnchorOffset: 32,
    padding: 6,
  })
  let things = drawThings([])
  layer.add(ground, things, frame)
  stage.add(layer)

  let drawnGround: string | undefined
  let drawnThings: Picture['things'] | undefined

  /** Draws the picture so many times its size in the middle of the room, with a frame around the picked thing. */
  function show(picture: Picture, scale: number, room: Size, picked?: number) {
    const { width, height, layout, filters } = picture
    const size = { width: width * scale, height: height * scale }
    const position = { x: (room.width - size.width) / 2, y: (room.height - size.height) / 2 }
    stage.size(room)
    const wanted = JSON.stringify([size, layout, filters])
    if (wanted !== drawnGround) {
      ground.setAttrs({ ...size, image: drawGround(source, picture, scale * window.devicePixelRatio) })
      drawnGround = wanted
    }
    ground.position(position)
    // A thing that is being dragged stays the same.
    if (picture.things !== drawnThings) {
      things.destroy()
      things = drawThings(picture.things)
      things.children.forEach(thing => thing.draggable(thing.listening()))
      layer.add(things)
      frame.moveToTop()
      drawnThings = picture.things
    }
    things.setAttrs({ ...position, scale: { x: scale, y: scale }, clip: { x: 0, y: 0, width, height } })
    const pickedNode = things.findOne(`#${picked}`)
    frame.nodes(pickedNode ? [pickedNode] : [])
  }

  function finish(drawn: Node) {
    const thing = drawnThings?.find(({ id }) => String(id) === drawn.id())
    if (thing && thing.kind !== 'stroke') hands.put(readBack(thing, drawn))
  }

  stage.on('mousedown touchstart', ({ target }) => target.parent === things && hands.pick(Number(target.id())))
  stage.on('click tap', ({ target }) => target === stage && hands.press(things.getRelativePointerPosition()!))
  stage.on('dragend', ({ target }) => finish(target))
  frame.on('transformend', () => finish(frame.nodes()[0]!))

  return { show, close: () => stage.destroy() }
}
