/*
 * Shows the edited picture on a Konva stage and reports what the user does to it. The caller
 * passes each new state to `show`, which redraws only what differs from the state shown last.
 * Gestures go the other way: they change the Konva nodes first, and `finish` reads the result back
 * into an overlay for `changeOverlay`. The stage never edits the picture itself.
 */
import { Layer } from 'konva/lib/Layer'
import type { Node } from 'konva/lib/Node'
import { Image } from 'konva/lib/shapes/Image'
import { Transformer } from 'konva/lib/shapes/Transformer'
import { Stage } from 'konva/lib/Stage'
import type { Movable, Picture, Point, Size } from '../model/picture'
import { drawOverlays, readOverlay } from './overlays'
import { drawPhoto } from './photo'

export interface StageEvents {
  pickOverlay(id: number): void
  /** The user has pressed where there is no overlay. */
  pressPicture(at: Point): void
  /** The user has moved, turned or resized the picked overlay. */
  changeOverlay(overlay: Movable): void
}

/** Draws the picture while it is edited. The user can move the overlays. */
export function openStage(container: HTMLDivElement, photo: HTMLImageElement, events: StageEvents) {
  const stage = new Stage({ container })
  const layer = new Layer()
  // Because the photo doesn't listen, a press on it reaches the stage, and the `click tap` handler
  // relies on that.
  const photoLayer = new Image({ image: undefined, listening: false })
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
  let overlays = drawOverlays([])
  layer.add(photoLayer, overlays, frame)
  stage.add(layer)

  let shownPhoto: string | undefined
  let shownOverlays: Picture['overlays'] | undefined

  /** Draws the picture in the middle of the space, with a frame around the picked overlay. */
  function show(picture: Picture, scale: number, space: Size, picked?: number) {
    const { width, height, transform, filters } = picture
    const size = { width: width * scale, height: height * scale }
    const position = { x: (space.width - size.width) / 2, y: (space.height - size.height) / 2 }
    stage.size(space)
    // Compared by value, so a step that only changes overlays doesn't run the filters again.
    const wanted = JSON.stringify([size, transform, filters])
    if (wanted !== shownPhoto) {
      // The canvas has device pixels but is shown at `size`: at scale 0.5 on a screen with ratio 2
      // the photo is drawn at scale 1.
      photoLayer.setAttrs({ ...size, image: drawPhoto(photo, picture, scale * window.devicePixelRatio) })
      shownPhoto = wanted
    }
    photoLayer.position(position)
    // Don't replace an overlay while the user drags it.
    if (picture.overlays !== shownOverlays) {
      overlays.destroy()
      overlays = drawOverlays(picture.overlays)
      overlays.children.forEach(overlay => overlay.draggable(overlay.listening()))
      layer.add(overlays)
      // The new group was added above the frame and would cover its anchors.
      frame.moveToTop()
      shownOverlays = picture.overlays
    }
    // The clip is in picture pixels, since the group's own scale applies to it too.
    overlays.setAttrs({ ...position, scale: { x: scale, y: scale }, clip: { x: 0, y: 0, width, height } })
    const pickedNode = overlays.findOne(`#${picked}`)
    // Needed on each call: after a rebuild the frame would still hold a destroyed node.
    frame.nodes(pickedNode ? [pickedNode] : [])
  }

  function finish(drawn: Node) {
    const overlay = shownOverlays?.find(({ id }) => String(id) === drawn.id())
    if (overlay && overlay.kind !== 'stroke') events.changeOverlay(readOverlay(overlay, drawn))
  }

  stage.on(
    'mousedown touchstart',
    ({ target }) => target.parent === overlays && events.pickOverlay(Number(target.id())),
  )
  // The group's position and scale are taken out of the point. With the group at x 20 and scale
  // 0.5, a press at 120 gives (120 − 20) / 0.5 = 200. In the space beside the picture the result
  // can be negative.
  stage.on('click tap', ({ target }) => target === stage && events.pressPicture(overlays.getRelativePointerPosition()!))
  stage.on('dragend', ({ target }) => finish(target))
  frame.on('transformend', () => finish(frame.nodes()[0]!))

  return { show, close: () => stage.destroy() }
}
