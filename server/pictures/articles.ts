import { patterns } from './patterns'
import { oneOf, randomOf } from './random'
import { scenes } from './scenes'
import { HEIGHT, rect, svg, WIDTH, type Palette } from './shapes'

const palettes: Record<string, Palette> = {
  dusk: ['#fbe8c4', '#fef6e4', '#838edb', '#1f2a5a', '#f4b65f'],
  sage: ['#fef2d3', '#dcebdc', '#b5d6be', '#0f3b3c', '#e58a5c'],
  plum: ['#3d1d6b', '#efd3dc', '#a772b6', '#1f0b3d', '#f0a69e'],
  sky: ['#c0dcef', '#eaf4fb', '#3f86c9', '#14365f', '#f7c873'],
  peach: ['#fee9dd', '#fff6f0', '#f3a683', '#8c3b3b', '#e2725b'],
  moss: ['#204a38', '#cfe8d5', '#6fae90', '#16382a', '#f2d38b'],
  ink: ['#e4e6f5', '#ffffff', '#8d96d6', '#282f66', '#ef8f7a'],
  sand: ['#efe4d2', '#fbf6ec', '#c9a77c', '#4d3b2a', '#4f8a8b'],
}

const drawings = { ...patterns, ...scenes }

export type Drawing = keyof typeof drawings

/**
 * The picture of an article. A seed such as "chart-sage-3" names the drawing and its colours; any other seed picks them
 * at random.
 */
export function articlePicture(seed: string): string {
  const random = randomOf(seed)
  const [drawing = '', colours = ''] = seed.split('-')
  const palette = palettes[colours] ?? oneOf(random, Object.values(palettes))
  const draw = Object.hasOwn(drawings, drawing) ? drawings[drawing as Drawing] : oneOf(random, Object.values(drawings))
  return svg(WIDTH, HEIGHT, rect(0, 0, WIDTH, HEIGHT, palette[0]) + draw(random, palette))
}

/** The nth picture of a series. Its drawing and its colours differ from those next to it. */
export function nextPicture(choice: readonly Drawing[], n: number): string {
  const round = Math.floor(n / choice.length)
  const index = n % choice.length
  const colours = Object.keys(palettes)
  return `${choice[index]}-${colours[(index * 3 + round) % colours.length]}-${n}`
}
