import type { Point, Size } from './picture'

const directions: Record<string, Point> = {
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
}

/** How far an arrow key moves something on the picture. Undefined for other keys. */
export function arrowStep(key: string, { width, height }: Size): Point | undefined {
  const to = directions[key]
  const step = Math.round(Math.max(width, height) / 50)
  return to && { x: to.x * step, y: to.y * step }
}
