import { Layer } from 'konva/lib/Layer'
import { Image } from 'konva/lib/shapes/Image'
import { Stage } from 'konva/lib/Stage'
import type { Picture } from '../model/picture'
import { drawGround } from './ground'

/** Shows a picture while it is edited, in an element of the page. */
export function openStage(container: HTMLDivElement, source: HTMLImageElement) {
  const stage = new Stage({ container })
  const layer = new Layer({ listening: false })
  const ground = new Image({ image: undefined })
  layer.add(ground)
  stage.add(layer)

  /** Draws the picture so many times its size. */
  function show(picture: Picture, scale: number) {
    const size = { width: picture.width * scale, height: picture.height * scale }
    stage.size(size)
    ground.setAttrs({ ...size, image: drawGround(source, picture, scale * window.devicePixelRatio) })
  }

  return { show, close: () => stage.destroy() }
}
