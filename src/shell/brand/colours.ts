/** A colour as its six hex digits, whatever of the accepted forms it came in; nothing when it isn't one. */
export function hexOf(colour: unknown): string | undefined {
  const digits = typeof colour === 'string' ? colour.match(/^#?([\da-f]{3}|[\da-f]{6})$/i)?.[1] : undefined
  return digits?.length === 3 ? digits.replace(/./g, '$&$&') : digits
}

const channels = (hex: string) => [0, 2, 4].map(at => parseInt(hex.slice(at, at + 2), 16))

/** `share` of the one colour on the other. */
export function mix(colour: string, ground: string, share: number): string {
  const below = channels(ground)
  const mixed = channels(colour).map((value, i) => Math.round(value * share + below[i]! * (1 - share)))
  return mixed.map(value => value.toString(16).padStart(2, '0')).join('')
}

function luminance(hex: string): number {
  const [red, green, blue] = channels(hex).map(value => {
    const part = value / 255
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!
}

export function contrast(one: string, other: string): number {
  const [dark, light] = [luminance(one), luminance(other)].sort((a, b) => a - b)
  return (light! + 0.05) / (dark! + 0.05)
}

const READABLE = 4.5

/** The colour itself where its text can be read on this ground, else the nearest shade that can. */
export function readable(colour: string, ground: string): string {
  const end = contrast('000000', ground) > contrast('ffffff', ground) ? '000000' : 'ffffff'
  for (let share = 0; share < 1; share += 0.05) {
    const shade = mix(end, colour, share)
    if (contrast(shade, ground) >= READABLE) return shade
  }
  return end
}
