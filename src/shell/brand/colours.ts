/** The six hex digits of a colour; nothing when it isn't one. */
export function hexOf(colour: unknown): string | undefined {
  const digits = typeof colour === 'string' ? colour.match(/^#?([\da-f]{3}|[\da-f]{6})$/i)?.[1] : undefined
  return digits?.length === 3 ? digits.replace(/./g, '$&$&') : digits
}

const channels = (hex: string) => [0, 2, 4].map(at => parseInt(hex.slice(at, at + 2), 16))

/** `part` of the colour over the background, from 0 to 1. */
export function mix(colour: string, background: string, part: number): string {
  const below = channels(background)
  const mixed = channels(colour).map((value, i) => Math.round(value * part + below[i]! * (1 - part)))
  return mixed.map(value => value.toString(16).padStart(2, '0')).join('')
}

function luminance(hex: string): number {
  const [red, green, blue] = channels(hex).map(value => {
    const level = value / 255
    return level <= 0.04045 ? level / 12.92 : ((level + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!
}

export function contrast(a: string, b: string): number {
  const [dark, light] = [luminance(a), luminance(b)].sort((x, y) => x - y)
  return (light! + 0.05) / (dark! + 0.05)
}

/** Whether a text in this colour differs from black and grey ones. */
export const isColourful = (hex: string) => Math.max(...channels(hex)) - Math.min(...channels(hex)) > 60

const READABLE = 4.5

/** The colour if its text is readable on this background, else the nearest shade that is. */
export function readable(colour: string, background: string): string {
  const end = contrast('000000', background) > contrast('ffffff', background) ? '000000' : 'ffffff'
  for (let part = 0; part < 1; part += 0.05) {
    const shade = mix(end, colour, part)
    if (contrast(shade, background) >= READABLE) return shade
  }
  return end
}
