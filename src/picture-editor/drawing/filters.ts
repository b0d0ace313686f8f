import type { Filter } from '../model/picture'
import { makeCanvas, resize } from './canvas'

const grey = [0.299, 0.587, 0.114, 0]

/** For the new red, green and blue: how much of the old red, green and blue they have, and a number to add. */
const colourMixes: Partial<Record<Filter, number[][]>> = {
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
  // Turns the colour wheel back by 90 degrees.
  hue: [
    [0.426, 1.43, -0.856, 0],
    [0.07, 0.575, 0.355, 0],
    [1, 0, 0, 0],
  ],
}

type Pixels = Uint8ClampedArray

function recolour(pixels: Pixels, mixes: number[][]) {
  const [red, green, blue] = mixes as [number[], number[], number[]]
  const mix = ([ofRed, ofGreen, ofBlue, more]: number[], r: number, g: number, b: number) =>
    ofRed! * r + ofGreen! * g + ofBlue! * b + more!
  for (let i = 0; i < pixels.length; i += 4) {
    const [r, g, b] = [pixels[i]!, pixels[i + 1]!, pixels[i + 2]!]
    pixels[i] = mix(red, r, g, b)
    pixels[i + 1] = mix(green, r, g, b)
    pixels[i + 2] = mix(blue, r, g, b)
  }
}

/** Makes each pixel lighter where the first picture is lighter than the second. */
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

/** Moves a picture down and to the right. The edge that becomes free keeps its pixels. */
function shift(drawn: HTMLCanvasElement, by: number) {
  const [canvas, pen] = makeCanvas(drawn, true)
  pen.drawImage(drawn, 0, 0)
  pen.drawImage(drawn, by, by)
  return canvas
}

/** `unit` is a thousandth of the photo's longer side, so that the view and the saved file look the same. */
export function applyFilter(drawn: HTMLCanvasElement, filter: Filter, unit: number): HTMLCanvasElement {
  if (filter === 'blur') return soften(drawn, 8 * unit)

  const image = read(drawn)
  const mixes = colourMixes[filter]
  if (mixes) recolour(image.data, mixes)
  else if (filter === 'sharpen') addDifference(image.data, read(drawn).data, read(soften(drawn, 3 * unit)).data)
  else {
    const by = Math.ceil(unit)
    addDifference(image.data, read(shift(drawn, by)).data, read(shift(drawn, -by)).data)
  }
  drawn.getContext('2d')!.putImageData(image, 0, 0)
  return drawn
}
