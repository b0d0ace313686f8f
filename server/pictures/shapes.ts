/**
 * Turns numbers and colours into SVG elements, as plain strings that the drawings join and `svg`
 * finally wraps. Nothing is kept between calls, so the order in which the strings are joined is
 * the only thing that decides what lies on top. The size here is that of article pictures; other
 * pictures give `svg` their own.
 */
export const WIDTH = 640
export const HEIGHT = 360

/**
 * Drawings take these apart by position, so swapping two entries recolours every picture without a
 * type error.
 */
export type Palette = readonly [ground: string, light: string, middle: string, strong: string, accent: string]

export const svg = (width: number, height: number, content: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${content}</svg>`

export const rect = (x: number, y: number, width: number, height: number, fill: string, radius = 0) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`
/**
 * Full opacity is the default in SVG and is left out.
 */
export const circle = (x: number, y: number, radius: number, fill: string, opacity = 1) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"${opacity < 1 ? ` opacity="${opacity}"` : ''}/>`
export const path = (d: string, fill: string) => `<path d="${d}" fill="${fill}"/>`
/**
 * An open path would be filled with black if `fill` weren't "none".
 */
export const line = (d: string, colour: string, width: number) =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
/** Places a drawing that is drawn around the point 0, 0. */
export const at = (x: number, y: number, content: string, turn = 0, size = 1) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${size})">${content}</g>`
