import type { Picture } from '../model/picture'
import { makeCanvas } from './canvas'
import { applyFilter } from './filters'

/** Opens a photo upright, however the camera was held. Its pixels are there only after `decode`. */
export async function openPhoto(file: File): Promise<HTMLImageElement> {
  const photo = new Image()
  photo.src = URL.createObjectURL(file)
  try {
    await new Promise((resolve, reject) => {
      photo.onload = resolve
      photo.onerror = reject
    })
  } finally {
    URL.revokeObjectURL(photo.src)
  }
  return photo
}

/** Draws the photo as it is in the picture, with filters but without overlays. */
export function drawPhoto(photo: HTMLImageElement, { width, height, transform, filters }: Picture, scale: number) {
  const [canvas, pen] = makeCanvas({ width: width * scale, height: height * scale }, filters.length > 0)
  pen.scale(canvas.width / width, canvas.height / height)
  pen.transform(...transform)
  pen.drawImage(photo, 0, 0)
  pen.resetTransform()
  const unit = (Math.max(photo.width, photo.height) * scale) / 1000
  return filters.reduce((drawn, filter) => applyFilter(drawn, filter, unit), canvas)
}
