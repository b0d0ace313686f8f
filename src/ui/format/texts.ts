import { currentLang } from '@/session/LangService'
import { localeFor } from './dates'

/** Cuts a text without tearing a character apart. */
export const cut = (text: string, length: number) => text.slice(0, Math.max(0, length)).replace(/[\uD800-\uDBFF]$/, '')

export const truncateText = (maxlength = 150, text = '') =>
  text.length > maxlength ? `${cut(text, maxlength)}...` : text

/** Without accents and capitals, so that "impot" finds "Impôt". */
export const forSearch = (text = '') => text.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase()

const word = /[A-Za-zÀ-ÖØ-öø-ÿ][^\s-]*/g

/** "NEW YORK" becomes "New York". */
export const capitalize = (text?: string | null) =>
  text?.replace(word, letters => letters[0]!.toUpperCase() + letters.slice(1).toLowerCase()) ?? ''

/** Capitalises each item of a list in a text. */
export const cleanAndCapitalize = (text: string) => text.split(',').map(capitalize).join(', ')

/** Matches a search term that holds characters or a tag with which it can't be searched. */
export const termCharBlocklist = /[(){}[\]^\\"~*?!$:/]|<[^>]+>/

export { emailValidation } from './emailValidation'

/** A number as the person's language writes it; with `decimals`, always with that many. */
export function formatNumber(value: number | string, decimals?: number) {
  const number = Number(value)
  // The first number that a browser writes its own way takes it long, and most cards have only small ones.
  if (decimals === undefined && Number.isInteger(number) && number >= 0 && number < 1000) return String(number)
  return number.toLocaleString(localeFor(currentLang()), {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
  })
}

const beforeMarks = () => (currentLang() === 'fr' ? '\u00a0' : '')

/** "181%" */
export const formatPercent = (value: number) => `${formatNumber(value)}${beforeMarks()}%`

/** "Clicks: 12" */
export const labelled = (name: string, value: string | number) => `${name}${beforeMarks()}: ${value}`

/** A colour such as "#57308A" with an opacity. */
export function hexToRGB(hex: string, alpha = 1) {
  const [red, green, blue] = [1, 3, 5].map(place => parseInt(hex.slice(place, place + 2), 16))
  return `rgba(${red}, ${green}, ${blue}, ${alpha})`
}
