/*
 * Checks the crop arithmetic with plain numbers: first the largest centred zone for a ratio, then
 * pulling and moving one fixed zone, with and without a ratio and up to the picture's edges.
 */
import { expect, test } from 'vitest'
import { largestZone, moveZone, pullZone, ratios, type Grip } from './cropZone'

// Sizes are rounded down: 500 × 1.77777778 is 888.9 and gives 888. The third picture is narrower
// than its ratio, so its full width is kept and the height is 600 / 1.333… = 450.
test.each([
  [1000, 500, ratios.square, 500, 500],
  [1000, 500, ratios['16:9'], 888, 500],
  [600, 800, ratios['4:3'], 600, 450],
  [1000, 1000, ratios['7:5'], 1000, 714],
])('a picture of %i × %i with the ratio %d is cropped to %i × %i', (width, height, ratio, zoneWidth, zoneHeight) => {
  const { x, y, ...size } = largestZone({ width, height }, ratio)
  expect(size).toEqual({ width: zoneWidth, height: zoneHeight })
  expect([x, y]).toEqual([Math.floor((width - zoneWidth) / 2), Math.floor((height - zoneHeight) / 2)])
})

const picture = { width: 600, height: 400 }
/**
 * Its right and lower edges are both at 300, which leaves 100 free on the left, above and below,
 * but 300 on the right.
 */
const zone = { x: 100, y: 100, width: 200, height: 200 }
const right: Grip = { x: 1, y: 0 }
const upperLeft: Grip = { x: -1, y: -1 }
const lowerRight: Grip = { x: 1, y: 1 }

// At the edge with ratio 1.5, the width could reach 300 and the height 300, so the width is
// limited to min(300, 300 × 1.5) = 300. The height follows as 200, and y stays at 100 because the
// lower edge may not move.
test.each([
  ['a side moves alone', pullZone(zone, right, { x: 50, y: 50 }, picture), [100, 100, 250, 200]],
  ['a corner moves two sides', pullZone(zone, upperLeft, { x: 20, y: -50 }, picture), [120, 50, 180, 250]],
  ['the ratio stays', pullZone(zone, upperLeft, { x: -20, y: -50 }, picture, 1), [50, 50, 250, 250]],
  [
    'the ratio stays when a corner is pulled straight',
    pullZone(zone, lowerRight, { x: -50, y: 0 }, picture, 1),
    [100, 100, 150, 150],
  ],
  ['the ratio stays at the edge', pullZone(zone, upperLeft, { x: -500, y: -500 }, picture, 1.5), [0, 100, 300, 200]],
  ['a zone has a minimum size', pullZone(zone, right, { x: -500, y: 0 }, picture), [100, 100, 10, 200]],
  ['a zone stays on the picture', moveZone(zone, { x: 900, y: -900 }, picture), [400, 0, 200, 200]],
])('%s', (_, { x, y, width, height }, expected) => {
  expect([x, y, width, height]).toEqual(expected)
})
