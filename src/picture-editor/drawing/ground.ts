import type { Picture } from '../model/picture'
import { makeCanvas } from './canvas'
import { applyFilter } from './filters'

/** Opens a picture upright, whichever way the camera was held. Its pixels come with `decode`. */
export async function openSource(file: File): Promise<HTMLImageElement> {
  const source = new Image()
  source.src = URL.createObjectURL(file)
  try {
    await new Promise((resolve, reject) => {
      source.onload = resolve
      source.onerror = reject
    })
  } finally {
    URL.revokeObjectURL(source.src)
  }
  return source
}

/** Draws the opened file as it lies in the picture by now, with its filters, so many times as large. */
export function drawGround(source: HTMLImageElement, { width, height, layout, filters }: Picture, scale: number) {
  const [canvas, pen] = makeCanvas({ width: width * scale, height: height * scale }, filters.length > 0)
  pen.scale(canvas.width / width, canvas.height / height)
  pen.transform(...layout)
  pen.drawImage(source, 0, 0)
  pen.resetTransform()
  const unit = (Math.max(source.width, source.height) * scale) / 1000
  return filters.reduce((drawn, filter) => applyFilter(drawn, filter, unit), canvas)
}
