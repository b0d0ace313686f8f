import type { Filter } from '../model/picture'
import { resize } from './canvas'

const grey = [0.299, 0.587, 0.114, 0]

/** The shares that red, green and blue have in each of them, and what is added. */
const recolourings: Partial<Record<Filter, number[][]>> = {
  grayscale: [grey, grey, grey],
  sepia: [
    [0.393, 0.769, 0.189, 0],
    [0.349, 0.686, 0.168, 0],
    [0.272, 0.534, 0.131, 0],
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

/** `unit` is a thousandth of the opened picture's longer side, so that a small view and a large file look alike. */
export function applyFilter(drawn: HTMLCanvasElement, filter: Filter, unit: number): HTMLCanvasElement {
  const pen = drawn.getContext('2d')!
  const { width, height } = drawn
  const read = (canvas: HTMLCanvasElement, by = 0) => canvas.getContext('2d')!.getImageData(by, by, width, height)
  const soften = (by: number) =>
    resize(resize(drawn, { width: width / Math.max(1, by), height: height / Math.max(1, by) }), drawn)
  if (filter === 'blur') return soften(8 * unit)

  const image = read(drawn)
  const shares = recolourings[filter]
  if (shares) recolour(image.data, shares)
  else if (filter === 'sharpen') addDifference(image.data, read(drawn).data, read(soften(3 * unit)).data)
  else {
    const by = Math.ceil(unit)
    addDifference(image.data, read(drawn, -by).data, read(drawn, by).data)
  }
  pen.putImageData(image, 0, 0)
  return drawn
}
