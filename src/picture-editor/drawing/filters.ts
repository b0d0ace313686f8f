import type { Filter } from '../model/picture'
import { makeCanvas, resize } from './canvas'

const grey = [0.299, 0.587, 0.114, 0]

/** The shares that red, green and blue have in each of them, and what is added. */
const recolourings: Partial<Record<Filter, number[][]>> = {
  grayscale: [grey, grey, grey],
  sepia: [
    [0.335, 0.654, 0.161, 0],
    [0.297, 0.583, 0.143, 0],
    [0.231, 0.454, 0.111, 0],
  ],
  invert: [
    [-1, 0, 0, 255],
    [0, -1, 0, 255],
    [0, 0, -1, 255],
  ],
  // A quarter of the circle of colours back.
  hue: [
    [0.426, 1.43, -0.856, 0],
    [0.07, 0.575, 0.355, 0],
    [1, 0, 0, 0],
  ],
}

type Pixels = Uint8ClampedArray

function recolour(pixels: Pixels, shares: number[][]) {
  const [red, green, blue] = shares as [number[], number[], number[]]
  const mix = ([ofRed, ofGreen, ofBlue, more]: number[], r: number, g: number, b: number) =>
    ofRed! * r + ofGreen! * g + ofBlue! * b + more!
  for (let i = 0; i < pixels.length; i += 4) {
    const [r, g, b] = [pixels[i]!, pixels[i + 1]!, pixels[i + 2]!]
    pixels[i] = mix(red, r, g, b)
    pixels[i + 1] = mix(green, r, g, b)
    pixels[i + 2] = mix(blue, r, g, b)
  }
}

/** Adds to each pixel by how much one picture is lighter there than another. */
function addDifference(pixels: Pixels, lighter: Pixels, darker: Pixels) {
  for (let i = 0; i < pixels.length; i++) if (i % 4 < 3) pixels[i]! += lighter[i]! - darker[i]!
}

function read(drawn: HTMLCanvasElement) {
  return drawn.getContext('2d')!.getImageData(0, 0, drawn.width, drawn.height)
}

function soften(drawn: HTMLCanvasElement, by: number) {
  const scale = 1 / Math.max(1, by)
  return resize(resize(drawn, { width: drawn.width * scale, height: drawn.height * scale }), drawn)
}

/** Moves a picture down and to the right; its edges stay. */
function shift(drawn: HTMLCanvasElement, by: number) {
  const [canvas, pen] = makeCanvas(drawn, true)
  pen.drawImage(drawn, 0, 0)
  pen.drawImage(drawn, by, by)
  return canvas
}

/** `unit` is a thousandth of the opened picture's longer side, so that a small view and a large file look alike. */
export function applyFilter(drawn: HTMLCanvasElement, filter: Filter, unit: number): HTMLCanvasElement {
  if (filter === 'blur') return soften(drawn, 8 * unit)

  const image = read(drawn)
  const shares = recolourings[filter]
  if (shares) recolour(image.data, shares)
  else if (filter === 'sharpen') addDifference(image.data, read(drawn).data, read(soften(drawn, 3 * unit)).data)
  else {
    const by = Math.ceil(unit)
    addDifference(image.data, read(shift(drawn, by)).data, read(shift(drawn, -by)).data)
  }
  drawn.getContext('2d')!.putImageData(image, 0, 0)
  return drawn
}
