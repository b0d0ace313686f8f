import type { Point, Size, Zone } from './picture'

/** Width divided by height. */
export const ratios = {
  square: 1,
  '3:2': 1.5,
  '4:3': 1.33333333333333,
  '5:4': 1.25,
  '7:5': 1.4,
  '16:9': 1.77777778,
}

const LEAST = 10

const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most))

/** The largest zone with this ratio, in the middle of the picture. */
export function largestZone({ width, height }: Size, ratio: number): Zone {
  const isWide = width / height > ratio
  const zone = {
    width: Math.floor(isWide ? height * ratio : width),
    height: Math.floor(isWide ? height : width / ratio),
  }
  return { x: Math.floor((width - zone.width) / 2), y: Math.floor((height - zone.height) / 2), ...zone }
}

export const moveZone = (zone: Zone, by: Point, { width, height }: Size): Zone => ({
  ...zone,
  x: clamp(Math.round(zone.x + by.x), 0, width - zone.width),
  y: clamp(Math.round(zone.y + by.y), 0, height - zone.height),
})

/** The side or corner that the user pulls: −1 is left or top, 1 is right or bottom. */
export interface Grip {
  x: -1 | 0 | 1
  y: -1 | 0 | 1
}

/** Moves a side or corner; the opposite one stays. With a ratio only corners can be pulled. */
export function pullZone(zone: Zone, grip: Grip, by: Point, size: Size, ratio?: number): Zone {
  const maxWidth = grip.x < 0 ? zone.x + zone.width : size.width - zone.x
  const maxHeight = grip.y < 0 ? zone.y + zone.height : size.height - zone.y
  let width = clamp(zone.width + grip.x * by.x, LEAST, maxWidth)
  let height = clamp(zone.height + grip.y * by.y, LEAST, maxHeight)
  if (ratio) {
    // The longer of the two movements counts.
    const [wider, higher] = [grip.x * by.x, grip.y * by.y * ratio]
    const growth = Math.abs(wider) > Math.abs(higher) ? wider : higher
    width = clamp(zone.width + growth, LEAST, Math.min(maxWidth, maxHeight * ratio))
    height = width / ratio
  }
  width = Math.round(width)
  height = Math.round(height)
  return {
    x: grip.x < 0 ? zone.x + zone.width - width : zone.x,
    y: grip.y < 0 ? zone.y + zone.height - height : zone.y,
    width,
    height,
  }
}
