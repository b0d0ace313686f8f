import { computed } from 'vue'
import { user } from '@/session/user/state'

export const digitsOf = (number: string) => number.replace(/\D/g, '')
const withoutZeros = (number: string) => digitsOf(number).replace(/^0+/, '')

/** The form that the server takes: without blanks, brackets and hyphens. In "+33 (0)6", the 0 is only for use at home. */
export const plainNumber = (number: string) =>
  number.replace(/^(\s*(?:\+|00).*?)\(0\)/, '$1').replace(/[\s()[\]{}-]/g, '')

/** For a search: kept numbers have no 0 before them. */
export const searchedDigits = (typed: string) => plainNumber(typed).replace(/^0+/, '')

/** Where users live: the country codes, what a number has in place of them at home, and the rest of it. */
const homes: [codes: Record<string, number>, atHome: string, rest: string][] = [
  [{ CA: 1, US: 1 }, '', '[2-9]\\d{9}'],
  [{ DK: 45, NO: 47 }, '', '\\d{8}'],
  [{ ES: 34, IT: 39, LU: 352, PT: 351 }, '', '\\d{9,10}'],
  [{ AT: 43, BE: 32, CH: 41, DE: 49, FI: 358, FR: 33, GB: 44, IE: 353, NL: 31, SE: 46 }, '0', '[1-9]\\d{7,10}'],
]
/** The group in `local` finds what follows the country code. */
type Home = { code: number; local: RegExp } | null

type Region = Intl.Locale & { getTimeZones?: () => string[]; timeZones?: string[] }

/** The country of a time zone, if it is known. UTC is no place: then the language tells. */
export function homeOf(zone: string, language: string): Home {
  const isPlace = !/^(Etc|UTC|GMT)/.test(zone)
  const isHome = (country: string) => {
    const region: Region = new Intl.Locale('und', { region: country })
    if (isPlace) return (region.getTimeZones?.() ?? region.timeZones)?.includes(zone)
    return country === new Intl.Locale(language).maximize().region
  }
  for (const [codes, atHome, rest] of homes) {
    const code = codes[Object.keys(codes).find(isHome) ?? '']
    if (code) return { code, local: RegExp(`^(?:${code}|${atHome})(${rest})$`) }
  }
  return null
}

const usersHome = computed(() =>
  homeOf(user.settings.profile?.timezone ?? new Intl.DateTimeFormat().resolvedOptions().timeZone, navigator.language),
)

/** "+33612345678", however it was written. Nothing if its country isn't known. */
export function fullNumber(written: string, home = usersHome.value): string | undefined {
  const plain = plainNumber(written)
  const abroad = /^(?:\+|00)([1-9]\d*)$/.exec(plain)?.[1]
  if (abroad) return `+${abroad}`
  const local = home?.local.exec(plain)?.[1]
  return local && `+${home!.code}${local}`
}

export function sameNumber(a: string, b: string, home?: Home): boolean {
  const [one, other] = [a, b].map(number => fullNumber(number, home) ?? (digitsOf(number) || number))
  return one === other
}

const FEWEST_DIGITS = 7

/** Also true when a country is missing, and the rest is the same. */
export function mayBeSame(a: string, b: string, home?: Home): boolean {
  if (fullNumber(a, home) && fullNumber(b, home)) return sameNumber(a, b, home)
  const [short, long] = [a, b].map(withoutZeros).sort((a, b) => a.length - b.length)
  return short === long || (short!.length >= FEWEST_DIGITS && long!.endsWith(short!))
}

/** Short numbers belong to services, which write them in one piece. */
const ofPerson = /^\+?\d{7,}$/
/** A country code has three digits, except these. */
const international = /^\+(1|7|2[07]|3[0-469]|4[013-9]|5[1-8]|6[0-6]|8[1246]|9[0-58]|\d{3})(\d+)$/

/** The one with this number. When its country is missing, that is the only one whose number is the same but for that. */
export function findNumber<T>(all: T[], number: string, numberOf: (one: T) => string): T | undefined {
  const same = all.find(one => sameNumber(numberOf(one), number))
  if (same || fullNumber(number)) return same
  const typed = withoutZeros(number)
  const others = all.filter(one => typed && withoutZeros(international.exec(numberOf(one))?.[2] ?? '') === typed)
  return others.length === 1 ? others[0] : undefined
}

/** How mobile numbers are grouped in countries that don't do it in threes. Without a country, only French ones begin so. */
const groups: Record<string, RegExp> = {
  '': /^(0\d)(\d\d)(\d\d)(\d\d)(\d\d)$/,
  32: /^(\d{3})(\d\d)(\d\d)(\d\d)$/,
  33: /^(\d)(\d\d)(\d\d)(\d\d)(\d\d)$/,
  41: /^(\d\d)(\d{3})(\d\d)(\d\d)$/,
  44: /^(\d{4})(\d{6})$/,
}
const inThrees = (digits: string) => digits.replace(/\d{3}(?=\d{2})/g, '$& ')

/** "+1 555 010 4410", however it was written. */
export function readableNumber(number: string): string {
  const plain = plainNumber(number)
  if (!ofPerson.test(plain)) return number
  const [, country = '', local = plain] = international.exec(plain) ?? []
  const grouped = groups[country]?.exec(local)?.slice(1).join(' ') ?? inThrees(local)
  return country ? `+${country} ${grouped}` : grouped
}

/** How the user sees a contact. */
export const titleOf = ({ name, number }: { name?: string; number: string }) => name || readableNumber(number)
