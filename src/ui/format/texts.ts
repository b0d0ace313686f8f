import { currentLang } from '@/session/LangService'
import { localeFor } from './dates'

/** Cuts a text, but never in the middle of an emoji. */
export const cut = (text: string, length: number) => text.slice(0, Math.max(0, length)).replace(/[\uD800-\uDBFF]$/, '')

export const truncateText = (maxlength = 150, text = '') =>
  text.length > maxlength ? `${cut(text, maxlength)}...` : text

const word = /[A-Za-zÀ-ÖØ-öø-ÿ][^\s-]*/g

/** "New York" for "NEW YORK". */
export const capitalize = (text?: string | null) =>
  text?.replace(word, letters => letters[0]!.toUpperCase() + letters.slice(1).toLowerCase()) ?? ''

/** "Montreal, Qc" for "montreal,qc". */
export const cleanAndCapitalize = (text: string) => text.split(',').map(capitalize).join(', ')

/** Matches terms that the search can't handle. */
export const termCharBlocklist = /[(){}[\]^\\"~*?!$:/]|<[^>]+>/

export { emailValidation } from './emailValidation'

/** `decimals`: exactly so many digits after the point. */
export function formatNumber(value: number | string, decimals?: number) {
  const number = Number(value)
  // `toLocaleString` is slow the first time, and most cards have only small numbers.
  if (decimals === undefined && Number.isInteger(number) && number >= 0 && number < 1000) return String(number)
  return number.toLocaleString(localeFor(currentLang()), {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
  })
}

/** French has a space before "%" and ":". */
const spaceBeforeSign = () => (currentLang() === 'fr' ? '\u00a0' : '')

/** "181%" */
export const formatPercent = (value: number) => `${formatNumber(value)}${spaceBeforeSign()}%`

/** "Clicks: 12" */
export const labelled = (name: string, value: string | number) => `${name}${spaceBeforeSign()}: ${value}`

/** `hex`: "#57308A". */
export function hexToRGB(hex: string, alpha = 1) {
  const [red, green, blue] = [1, 3, 5].map(index => parseInt(hex.slice(index, index + 2), 16))
  return `rgba(${red}, ${green}, ${blue}, ${alpha})`
}
