import type { Picture } from '../model/picture'

/** Opens a picture upright, whichever way the camera was held. */
export async function openSource(file: File): Promise<HTMLImageElement> {
  const source = new Image()
  source.src = URL.createObjectURL(file)
  try {
    await source.decode()
  } finally {
    URL.revokeObjectURL(source.src)
  }
  return source
}

/** Draws the opened file as it lies in the picture by now, so many times as large. */
export function drawGround(source: HTMLImageElement, { width, height, layout }: Picture, scale: number) {
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const pen = canvas.getContext('2d')!
  pen.imageSmoothingQuality = 'high'
  pen.scale(canvas.width / width, canvas.height / height)
  pen.transform(...layout)
  pen.drawImage(source, 0, 0)
  return canvas
}
