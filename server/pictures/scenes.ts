/*
 * Draws the article pictures that show things and places, under the same contract as the patterns:
 * random function and palette in, a string of SVG shapes out, with the ground left to the caller.
 * Pieces are often computed in one order and joined in another. The first order decides which
 * random numbers they get, the second what covers what, so moving a line can change a picture in
 * either way. Drawings that are turned or scaled are built around the point 0, 0 and placed with
 * `at`.
 */
import { between, oneOf, type Random } from './random'
import { at, circle, HEIGHT, line, path, rect, WIDTH, type Palette } from './shapes'

/**
 * `satisfies` checks every drawing but keeps the keys as exact names, from which the type of all
 * drawings is derived.
 */
export const scenes = {
  coins(random, [, , middle, strong, accent]) {
    const stacks = [96, 208, 320, 432, 544].map((x, stack) => {
      // Stacks grow to the right: the first has 1 to 3 coins, because a draw of 0 is raised to 1,
      // and the last has 8 to 11.
      const coins = Math.max(1, stack * 2 + between(random, 0, 3))
      // Coins are 15 thick and 18 apart, which leaves a gap of 3. The topmost, in another colour,
      // is added below and comes on top of this number.
      const pile = Array.from({ length: coins }, (_, coin) => rect(x - 42, 286 - coin * 18, 84, 15, accent, 7))
      return pile.join('') + rect(x - 42, 286 - coins * 18, 84, 15, middle, 7)
    })
    return stacks.join('') + rect(0, 304, WIDTH, 60, strong)
  },

  houses(random, [, light, middle, strong, accent]) {
    const homes = [120, 320, 520].map(x => {
      // Pairs of wall and roof that differ from each other. Windows and doors are always in the
      // strong colour, so no wall has it.
      const [wall, roof] = oneOf(random, [
        [light, accent],
        [middle, strong],
        [light, middle],
      ])
      const top = between(random, 150, 190)
      return (
        rect(x - 70, top, 140, 300 - top, wall!) +
        path(`M${x - 88} ${top}L${x} ${top - 72}L${x + 88} ${top}Z`, roof!) +
        rect(x - 48, top + 24, 34, 34, strong, 3) +
        rect(x + 10, top + 40, 36, 300 - top - 40, strong, 3)
      )
    })
    // Computed after the homes but painted before them, so a home covers the edge of a tree beside
    // it.
    const trees = [22, 220, 420, 618].map(x => {
      const radius = between(random, 22, 34)
      // The trunk ends inside the crown: with a radius of 30 it reaches up to 220, and the crown
      // goes from 180 to 240.
      return line(`M${x} 300V${250 - radius}`, strong, 5) + circle(x, 240 - radius, radius, middle)
    })
    return trees.join('') + homes.join('') + rect(0, 298, WIDTH, 70, strong)
  },

  cup(random, [, light, middle, strong, accent]) {
    const x = between(random, 230, 410)
    // An offset of 0 counts as false, which gives the middle wisp its own colour.
    const steam = [-30, 0, 30].map(aside =>
      line(`M${x + aside} 128c-14-18 14-30 0-50c-10-16 8-24 2-38`, aside ? light : middle, 7),
    )
    // The handle is a whole ring around the cup's right edge; the cup, painted later, hides its
    // inner half.
    return (
      rect(0, 284, WIDTH, 80, strong) +
      steam.join('') +
      `<circle cx="${x + 84}" cy="196" r="30" fill="none" stroke="${accent}" stroke-width="15"/>` +
      path(`M${x - 84} 150h168v46a78 78 0 0 1-78 78h-12a78 78 0 0 1-78-78Z`, accent) +
      rect(x - 84, 150, 168, 22, light) +
      rect(x - 112, 272, 224, 14, middle, 7)
    )
  },

  boat(random, [, light, middle, strong, accent]) {
    const x = between(random, 210, 430)
    // `t` mirrors the curve before it, so a crest is followed by a trough. Nine repeats of 80
    // units run from -40 to 680, past both edges.
    const wave = (y: number, fill: string) => path(`M-40 ${y}${'q20-16 40 0t40 0'.repeat(9)}V${HEIGHT}H-40Z`, fill)
    // The boat stands between the waves: the first lies behind it, and the second, at 266, covers
    // the bottom of the hull, which ends at 270.
    return (
      circle(between(random, 90, 550), 84, 38, accent) +
      wave(238, light) +
      path(`M${x} 76v132h-84Z`, accent) +
      path(`M${x + 10} 98v110h64Z`, light) +
      line(`M${x + 4} 70V226`, strong, 7) +
      path(`M${x - 100} 222h200l-34 48h-134Z`, strong) +
      wave(266, middle) +
      wave(312, strong)
    )
  },

  books(random, [, light, middle, strong, accent]) {
    let shelves = ''
    for (const floor of [168, 336]) {
      // The last book starts at 599 at most and is at most 40 wide, so it stays within the 640 of
      // the canvas. The tallest on the lower shelf ends at 208, below the upper board.
      for (let x = between(random, 14, 40); x < WIDTH - 40;) {
        const [width, height] = [between(random, 18, 40), between(random, 84, 128)]
        const fill = oneOf(random, [light, middle, accent, strong])
        // A book that is left out still takes up its width, which leaves a hole in the row.
        if (random() > 0.12)
          shelves += rect(x, floor - height, width, height, fill, 3) + rect(x, floor - height + 16, width, 6, middle)
        x += width + (random() > 0.85 ? 34 : 3)
      }
      shelves += rect(0, floor, WIDTH, 12, strong)
    }
    return shelves
  },

  papers(random, [, light, middle, strong, accent]) {
    // Paper and ink trade colours between the two sheets, so the writing contrasts with both.
    // Lines are at most 124 wide and end at 62, within the sheet's edge at 86.
    const sheet = (paper: string, ink: string) =>
      rect(-86, -112, 172, 224, paper, 6) +
      rect(-62, -84, 74, 12, accent, 3) +
      [-50, -26, -2, 22, 46].map(y => rect(-62, y, between(random, 76, 124), 7, ink, 3)).join('')
    const pen = rect(-8, -70, 16, 118, accent, 3) + path('M-8 48h16L0 74Z', strong) + rect(-8, -82, 16, 16, strong, 3)
    return (
      at(210, 190, sheet(middle, light), between(random, -18, -9)) +
      at(330, 184, sheet(light, middle), between(random, 2, 8)) +
      at(480, 196, pen, between(random, 20, 50), 1.3)
    )
  },

  bridge(random, [, light, middle, strong, accent]) {
    // Three to five arches share the width. With four, each has 160 units and the first goes from
    // 14 to 146, so pillars between arches are 28 wide.
    const span = between(random, 3, 5)
    const width = WIDTH / span
    const arches = Array.from({ length: span }, (_, arch) => {
      const [from, to] = [arch * width + 14, (arch + 1) * width - 14]
      return `M${from} 300V236a${(to - from) / 2} ${between(random, 74, 84)} 0 0 1 ${to - from} 0V300Z`
    })
    // With `evenodd` the arches inside the rectangle become holes that show the ground. They have
    // to stay inside it, as a part outside would be filled.
    return (
      circle(between(random, 100, 540), 78, 40, accent) +
      `<path fill-rule="evenodd" fill="${strong}" d="M0 128H${WIDTH}V300H0Z${arches.join('')}"/>` +
      rect(0, 118, WIDTH, 14, middle) +
      rect(0, 296, WIDTH, 70, middle) +
      [312, 332].map(y => rect(between(random, 30, 380), y, between(random, 120, 240), 6, light, 3)).join('')
    )
  },

  clock(random, [, light, middle, strong, accent]) {
    const x = between(random, 220, 420)
    // Marks are drawn at the top and turned by 30 degrees per hour. The remainder is 0 for every
    // third one, which makes it longer.
    const ticks = Array.from({ length: 12 }, (_, hour) =>
      at(x, 180, rect(-4, -122, 8, hour % 3 ? 14 : 24, strong, 4), hour * 30),
    )
    // A hand reaches 14 past the centre on its other side. The two angles are drawn independently,
    // so they needn't form a real time.
    const hand = (length: number, width: number, colour: string) =>
      at(x, 180, rect(-width / 2, -length, width, length + 14, colour, width / 2), between(random, 0, 359))
    return (
      circle(x - 190, 320, 120, middle, 0.5) +
      circle(x + 210, 40, 100, middle, 0.5) +
      circle(x, 180, 146, strong) +
      circle(x, 180, 132, light) +
      ticks.join('') +
      hand(66, 13, strong) +
      hand(100, 9, accent) +
      circle(x, 180, 11, strong)
    )
  },

  balloons(random, [, light, middle, strong, accent]) {
    // Goes from -70 to 112 around its origin, and `at` scales both: at size 1.4 and a y of 158,
    // the balloon reaches from 60 to about 315.
    const balloon = (outer: string, inner: string) =>
      path('M0-70a62 62 0 0 1 62 62c0 36-34 56-44 78h-36c-10-22-44-42-44-78a62 62 0 0 1 62-62Z', outer) +
      path('M0-70c20 0 27 34 27 62c0 36-10 56-14 78h-26c-4-22-14-42-14-78c0-28 7-62 27-62Z', inner) +
      line('M-14 72l4 22M14 72l-4 22', strong, 3) +
      rect(-13, 92, 26, 20, strong, 4)
    // None of the circles goes below y + 24, where the bar ends, so the cloud has a flat
    // underside.
    const cloud = (x: number, y: number) =>
      circle(x, y, 24, light) +
      circle(x + 30, y - 10, 30, light) +
      rect(x - 24, y, 108, 24, light, 12) +
      circle(x + 62, y + 2, 22, light)
    return (
      cloud(between(random, 30, 120), between(random, 60, 110)) +
      cloud(between(random, 420, 500), between(random, 220, 290)) +
      at(between(random, 130, 190), 236, balloon(middle, light), 0, 0.8) +
      at(between(random, 310, 350), 158, balloon(accent, light), 0, 1.4) +
      at(between(random, 480, 550), 116, balloon(strong, middle), 0, 0.7)
    )
  },

  umbrella(random, [, light, middle, strong, accent]) {
    // Drops are spread evenly from -10 to 640, and only their heights are random. The umbrella
    // itself is the same in every picture, apart from its colours.
    const rain = Array.from({ length: 26 }, (_, drop) => {
      const [x, y] = [drop * 26 - 10, between(random, -20, 330)]
      return line(`M${x} ${y}l-8 30`, light, 5)
    })
    return (
      rain.join('') +
      line('M320 60V292a26 26 0 0 0 52 0', strong, 10) +
      path('M190 206C190 10 450 10 450 206q-32-34-65 0q-32-34-65 0q-32-34-65 0q-32-34-65 0Z', accent) +
      path('M255 206C255 130 290 90 320 60C350 90 385 130 385 206q-32-34-65 0q-32-34-65 0Z', middle)
    )
  },

  signpost(random, [, light, middle, strong, accent]) {
    // A sign that mirrors the boards about the post at 320. With 1 a board goes from 296 to a tip
    // at 474, with -1 from 344 to a tip at 166.
    const side = oneOf(random, [1, -1])
    const board = (y: number, fill: string, to: number) =>
      path(`M${320 - 24 * to} ${y - 22}h${152 * to}l${26 * to} 22l${-26 * to} 22h${-152 * to}Z`, fill)
    // The hill in front is painted last and hides the foot of the post: it is at about 307 there,
    // and the post ends at 320.
    return (
      path(`M0 318C160 ${between(random, 210, 250)} 300 300 420 270S600 220 ${WIDTH} 250V${HEIGHT}H0Z`, middle) +
      rect(311, 50, 18, 270, strong, 6) +
      board(92, accent, side) +
      board(146, light, -side) +
      board(200, strong, side) +
      path(`M0 ${HEIGHT}V330C200 280 440 330 ${WIDTH} 300V${HEIGHT}Z`, strong)
    )
  },
} satisfies Record<string, (random: Random, palette: Palette) => string>
