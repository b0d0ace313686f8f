/*
 * Draws the abstract and simple article pictures as strings of SVG shapes, on a canvas of 640 by
 * 360 whose ground the caller has already painted. A drawing takes its colours from the palette by
 * position and its variations from the random function, so the same seed gives the same picture
 * only while the number and order of the draws stay as they are. Shapes that reach past the canvas
 * are cut off by the view box.
 */
import { between, oneOf, type Random } from './random'
import { circle, HEIGHT, path, rect, WIDTH, type Palette } from './shapes'

/**
 * Builds a filled hill line from eight curves of 80 units. Smaller y is higher up, and a curve
 * rises only half way to its control point: with ends at 222 and a control point at 162, its crest
 * is at 192.
 */
function ridge(random: Random, top: number, height: number, fill: string) {
  const step = WIDTH / 8
  let d = `M0 ${HEIGHT}V${top}`
  // The control point is drawn before the end point, and lies in the middle of the step.
  for (let x = step; x <= WIDTH; x += step)
    d += `Q${x - step / 2} ${top - between(random, -6, height)} ${x} ${top + between(random, -8, 8)}`
  return path(`${d}V${HEIGHT}Z`, fill)
}

/**
 * The keys are the names that a seed can start with, so they can't contain "-", where the seed is
 * split. They must also differ from the keys of `scenes`, which would replace them when the two
 * are merged.
 */
export const patterns = {
  landscape(random, [, , middle, strong, accent]) {
    // The sun is painted first, so that the ridges can cover it, and the nearer ridge lies over
    // the foot of the farther one.
    const sun = circle(between(random, 110, 530), between(random, 80, 130), between(random, 42, 58), accent)
    return sun + ridge(random, 222, 60, middle) + ridge(random, 276, 44, strong)
  },

  chart(random, [, , middle, strong]) {
    const bars = 11
    // A smaller top is a taller bar, so the bars tend to rise to the right: the first top is from
    // 220 to 252, the last from 80 to 112.
    const tops = Array.from({ length: bars }, (_, bar) => 236 - bar * 14 + between(random, -16, 16))
    // 39 is the middle of the first bar, 23 plus half of its width of 32. The line stays 12 to 24
    // above the bars.
    const points = tops.map((top, bar) => `${39 + bar * 56} ${top - 18 + between(random, -6, 6)}`).join(' ')
    return (
      tops.map((top, bar) => rect(23 + bar * 56, top, 32, 320 - top, middle, 4)).join('') +
      `<polyline points="${points}" fill="none" stroke="${strong}" stroke-width="7" stroke-linejoin="round" stroke-linecap="round"/>`
    )
  },

  circles(random, [, light, middle, , accent]) {
    const x = between(random, 200, 440)
    const y = between(random, 160, 220)
    // From large to small, since a larger circle painted later would cover the smaller ones. The
    // opacity grows inwards, from 0.3 to 0.79.
    const rings = [340, 302, 264, 226, 188, 150, 112, 74]
    const colours = [middle, accent, middle, light]
    return (
      rings.map((radius, ring) => circle(x, y, radius, colours[ring % 4]!, 0.3 + ring * 0.07)).join('') +
      circle(x, y, 38, accent)
    )
  },

  skyline(random, [, light, middle, strong]) {
    let houses = ''
    // Houses are 40 wide and start at least 44 apart, so they never overlap.
    for (let x = between(random, -10, 10); x < WIDTH; x += between(random, 44, 92)) {
      const top = between(random, 80, 230)
      const wall = oneOf(random, [strong, middle])
      houses += rect(x, top, 40, HEIGHT - top, wall)
      // Each window takes a draw whether or not it is lit; about two in three are.
      for (let y = top + 14; y < HEIGHT - 20; y += 24)
        for (const column of [8, 24]) if (random() > 0.35) houses += rect(x + column, y, 8, 10, light)
    }
    return houses
  },

  paths(random, [, light, middle, strong, accent]) {
    // Starts and ends outside the canvas, so that the ends of the stroke don't show. The lines get
    // thinner from call to call, which leaves the earlier ones visible on both sides.
    const line = (y: number, colour: string, width: number) =>
      `<path d="M-20 ${y}C160 ${y - between(random, 60, 150)} 300 ${y + between(random, 60, 150)} 660 ${y - between(random, 20, 160)}" fill="none" stroke="${colour}" stroke-width="${width}"/>`
    return line(250, light, 84) + line(210, middle, 54) + line(240, strong, 30) + line(200, accent, 12)
  },

  tiles(random, [, light, middle, strong, accent]) {
    // Four rows fill the height exactly. The 45 in the shapes below is half of this size, so the
    // two have to change together.
    const size = 90
    let tiles = ''
    for (let x = 5; x < WIDTH; x += size)
      for (let y = 0; y < HEIGHT; y += size) {
        const fill = oneOf(random, [light, middle, strong, accent])
        // A quarter turn about the middle of the tile: 0, 90, 180 or 270 degrees.
        const turn = between(random, 0, 3) * 90
        tiles +=
          random() > 0.3
            ? `<path d="M0 0H${size}A${size} ${size} 0 0 1 0 ${size}Z" fill="${fill}" transform="translate(${x} ${y}) rotate(${turn} 45 45)"/>`
            : circle(x + 45, y + 45, 30, fill)
      }
    return tiles
  },

  table(random, [, light, middle, strong, accent]) {
    // The middles of the three people. The table top is painted after them and hides the lower
    // edge of their shirts.
    const seats = [130, 320, 510]
    const people = seats.map(x => {
      const shirt = oneOf(random, [middle, accent, light])
      const skin = oneOf(random, ['#f0c7a4', '#c68d68', '#8a5a3c', '#e4ad88'])
      const top = between(random, 112, 132)
      return (
        path(`M${x - 62} 272c0-62 28-84 62-84s62 22 62 84Z`, shirt) +
        circle(x, top + 24, 33, skin) +
        path(`M${x - 35} ${top + 22}c-4-44 74-44 70 0c-14-16-52-20-70 0Z`, strong)
      )
    })
    return (
      people.join('') +
      rect(50, 262, 540, 24, strong, 12) +
      rect(110, 286, 16, 80, strong) +
      rect(514, 286, 16, 80, strong)
    )
  },

  leaves(random, [, light, middle, strong, accent]) {
    let plants = ''
    for (let x = 40; x < WIDTH; x += 80) {
      const top = between(random, 70, 190)
      const fill = oneOf(random, [middle, accent, light])
      plants += `<path d="M${x} ${HEIGHT}V${top}" stroke="${strong}" stroke-width="5"/>`
      // Each round adds a leaf on the left and, 14 lower, one on the right. Both are painted over
      // the stem.
      for (let y = top; y < HEIGHT - 20; y += 44) {
        plants +=
          path(`M${x} ${y + 30}q-44-4-38-44q38 4 38 44Z`, fill) + path(`M${x} ${y + 44}q44-4 38-44q-38 4-38 44Z`, fill)
      }
    }
    return plants
  },
} satisfies Record<string, (random: Random, palette: Palette) => string>
