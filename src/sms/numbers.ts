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

export const readableNumber = (number: string) => number.replace(/^(\+1)(\d{3})(\d{3})(\d{4})$/, '$1 $2 $3 $4')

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
