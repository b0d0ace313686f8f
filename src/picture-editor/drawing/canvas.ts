/*
 * Makes canvases in whole pixels and redraws a canvas at another size.
 */
import type { Size } from '../model/picture'

export function makeCanvas(
  { width, height }: Size,
  willReadFrequently = false,
): [HTMLCanvasElement, CanvasRenderingContext2D] {
  const canvas = document.createElement('canvas')
  // A side has at least one pixel, because an empty canvas can't be drawn or read: 0.3 becomes 1,
  // and 99.6 becomes 100.
  canvas.width = Math.max(1, Math.round(width))
  canvas.height = Math.max(1, Math.round(height))
  const pen = canvas.getContext('2d', { willReadFrequently })!
  pen.imageSmoothingQuality = 'high'
  return [canvas, pen]
}

export function resize(drawn: HTMLCanvasElement, size: Size): HTMLCanvasElement {
  const [canvas, pen] = makeCanvas(size)
  pen.drawImage(drawn, 0, 0, canvas.width, canvas.height)
  return canvas
}
