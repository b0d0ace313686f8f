import type { Picture } from '../model/picture'
import { drawGround } from './ground'
import { drawThings } from './things'

/** Draws a picture at its own size, with all that was put on it. */
export function drawWhole(source: HTMLImageElement, picture: Picture): HTMLCanvasElement {
  const { width, height, things } = picture
  const drawn = drawGround(source, picture, 1)
  if (things.length)
    drawn.getContext('2d')!.drawImage(drawThings(things).toCanvas({ x: 0, y: 0, width, height, pixelRatio: 1 }), 0, 0)
  return drawn
}
