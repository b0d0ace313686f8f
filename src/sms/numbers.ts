import { langDoc } from '@/session/LangService'

const digitsOf = (number: string) => number.replace(/\D/g, '')

/** The form that the server takes: without blanks, brackets and hyphens. */
export const plainNumber = (number: string) => number.replace(/[\s()[\]{}-]/g, '')

const WITHOUT_COUNTRY = 10

/** The same for "+1 (555) 123-4567" and "5551234567". */
export const localDigits = (number: string) => digitsOf(number).slice(-WITHOUT_COUNTRY)

/** One of the two may lack the country. */
export function sameNumber(a: string, b: string): boolean {
  const [short, long] = [digitsOf(a), digitsOf(b)].sort((a, b) => a.length - b.length) as [string, string]
  return short === long || (short.length >= WITHOUT_COUNTRY && long.endsWith(short))
}

/** Short numbers belong to services, which write them in one piece. */
const ofPerson = /^\+?\d{7,}$/
/** A country code has three digits, except these. */
const international = /^\+(1|7|2[07]|3[0-469]|4[013-9]|5[1-8]|6[0-6]|8[1246]|9[0-58]|\d{3})(\d+)$/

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

const MOST_DIGITS = 15

/** What is wrong with a typed number, if anything. */
export function numberProblem(typed: string): { title: string; body: string } | undefined {
  const { infoFormatErrBody, infoFormatErrTitle, infoMissingErrBody, infoMissingErrTitle } = langDoc.sms
  const { numMissingErrBody, numMissingErrTitle } = langDoc.sms
  if (!typed.trim()) return { title: infoMissingErrTitle, body: infoMissingErrBody }
  if (/[a-z]/i.test(typed)) return { title: numMissingErrTitle, body: numMissingErrBody }
  const many = digitsOf(typed).length
  if (/[^\d()+ -]/.test(typed) || many === 0 || many > MOST_DIGITS)
    return { title: infoFormatErrTitle, body: infoFormatErrBody }
  return undefined
}
