/*
 * Fills `root.chartColors` with one set of colours per chart entry, from the brand's own colours
 * or the default palette.
 */
import { root } from '@/session/root'
import type { ChartColorSet } from '@/session/types/BrandConfig'
import { hexToRGB } from '@/ui/format/texts'
import { hexOf } from './colours'

const defaultChartColors =
  '57308A FAA61A 595959 268AA9 69AE3C AD1457 283593 876BBB FFD753 868686 62BADB 9BE06B E35183 5F5FC4'.split(' ')

function colourSet(hex: string): ChartColorSet {
  const colour = hexToRGB(`#${hex}`)
  return {
    borderColor: colour,
    backgroundColor: colour,
    pointBackgroundColor: colour,
    pointBorderColor: '#fff',
    pointHoverBackgroundColor: '#fff',
    pointHoverBorderColor: hexToRGB(`#${hex}`, 0.8),
  }
}

/** Charts may have more entries than there are colours. */
const REPEATED = 8

/** Without `colours`, charts get the default ones. */
export function loadChartColours(colours: string[] | string = []) {
  // Takes one colour, a list or null; whatever isn't a colour drops out, and if nothing is left,
  // the defaults step in.
  const own = [colours]
    .flat()
    .map(hexOf)
    .filter(hex => hex !== undefined)
  const palette = (own.length ? own : defaultChartColors).map(colourSet)
  // The rounds share their sets: changing one entry changes its repeats as well.
  root.chartColors = Array<ChartColorSet[]>(REPEATED).fill(palette).flat()
}
