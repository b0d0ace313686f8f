/*
 * Joins the photo and its overlays on one canvas, which is the photo's own when there are no
 * overlays.
 */
import type { Picture } from '../model/picture'
import { drawOverlays } from './overlays'
import { drawPhoto } from './photo'

/** Draws the photo and its overlays in full size. */
export function drawPicture(photo: HTMLImageElement, picture: Picture): HTMLCanvasElement {
  const { width, height, overlays } = picture
  const canvas = drawPhoto(photo, picture, 1)
  if (!overlays.length) return canvas
  // At a ratio of 1, both layers have the same scale.
  const above = drawOverlays(overlays).toCanvas({ x: 0, y: 0, width, height, pixelRatio: 1 })
  canvas.getContext('2d')!.drawImage(above, 0, 0)
  return canvas
}
