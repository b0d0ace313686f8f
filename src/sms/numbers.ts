import { langDoc } from '@/session/LangService'

const digitsOf = (number: string) => number.replace(/\D/g, '')

/** A number as the server takes it: without what the CRM or a person writes between the digits. */
export const plainNumber = (number: string) => number.replace(/[\s()[\]{}-]/g, '')

const WITHOUT_COUNTRY = 10

/** What a number has in common with itself, however it is written. */
export const localDigits = (number: string) => digitsOf(number).slice(-WITHOUT_COUNTRY)

/** Whether two numbers are the same, though one may lack the country or be written otherwise. */
export function sameNumber(one: string, other: string): boolean {
  const [short, long] = [digitsOf(one), digitsOf(other)].sort((a, b) => a.length - b.length) as [string, string]
  return short === long || (short.length >= WITHOUT_COUNTRY && long.endsWith(short))
}

/** A number as one reads it. */
export const readableNumber = (number: string) => number.replace(/^(\+1)(\d{3})(\d{3})(\d{4})$/, '$1 $2 $3 $4')

const MOST_DIGITS = 15

/** Why nobody can be texted at what was typed; nothing when it is a number. */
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
