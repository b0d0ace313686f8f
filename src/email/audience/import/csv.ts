import { emailValidation } from '@/ui/format/emailValidation'
import { detailsOf, isRequired, missingFields, type ContactDetails, type RequiredField } from '../../contactFields'

/** A contact in a file. `lists` and `removeList` name the mailing lists that it joins and leaves, separated by "|". */
type Row = ContactDetails & Record<'lists' | 'removeList', string>

/** The columns by the server's names: the field that each fills, and a word by which its header is recognised. */
const fileColumns = {
  firstName: { field: 'firstname', word: 'first' },
  lastName: { field: 'lastname', word: 'last' },
  salutation: { field: 'title', word: 'salutation' },
  email: { field: 'email', word: 'mail' },
  lists: { field: 'lists', word: 'lists' },
  removeList: { field: 'removeList', word: 'remove' },
} as const satisfies Record<string, { field: keyof Row; word: string }>

export type ContactColumn = keyof typeof fileColumns
export const columns = Object.keys(fileColumns) as ContactColumn[]
export const isRequiredColumn = (column: ContactColumn) => isRequired(fileColumns[column].field)

/** The index of each column in the file, from 0; -1 when the file doesn't have it. */
export type Mapping = Record<ContactColumn, number>

/** Spreadsheets write "Unicode" texts as UTF-16, and old ones don't write UTF-8 at all. */
function decode(bytes: ArrayBuffer): string {
  const [first, second] = new Uint8Array(bytes)
  if (first === 0xff && second === 0xfe) return new TextDecoder('utf-16le').decode(bytes)
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
  } catch {
    return new TextDecoder('windows-1252').decode(bytes)
  }
}

const separators = [',', ';', '\t']

/**
 * Reads a file as the server wants it: every comma separates two cells, and every line is a row. Spreadsheets may use
 * another separator, and put cells with separators or line breaks in quotes. Answers nothing if the file isn't a text.
 */
export async function readWithCommas(file: File): Promise<string | undefined> {
  const text = decode(await file.arrayBuffer()).replace(/\r\n?/g, '\n')
  if (text.includes('\0')) return undefined
  const [header] = text.split('\n', 1)
  const count = (sign: string) => header!.split(sign).length
  const separator = separators.reduce((best, sign) => (count(sign) > count(best) ? sign : best))
  const quoted = new RegExp(`(^|[${separator}\n])"((?:[^"]|"")*)"(?=[${separator}\n]|$)`, 'g')
  const separating = new RegExp(`[${separator},\n] *`, 'g')
  const plain = text.replace(quoted, (_, before: string, cell: string) => before + cell.replace(separating, ' '))
  return separator === ',' ? plain : plain.replace(/, ?/g, ' ').replaceAll(separator, ',')
}

/** The first line holds the headers. */
export const linesOf = (text: string) => text.replaceAll('\r\n', '\n').split('\n')
export const cellsOf = (line: string) => line.replaceAll('"', '').split(',')

export const hasEmailColumn = (headers: string[]) => headers.some(header => header.toLowerCase() === 'email address')

/** A header that fits several columns goes to the first that has none yet. */
export function mapHeaders(headers: string[]): Mapping {
  const mapping = Object.fromEntries(columns.map(column => [column, -1])) as Mapping
  headers.forEach((header, index) => {
    const match = columns.find(column => mapping[column] < 0 && header.toLowerCase().includes(fileColumns[column].word))
    if (match) mapping[match] = index
  })
  return mapping
}

export function readRow(line: string, mapping: Mapping): Row {
  const cells = cellsOf(line)
  const row: Row = { ...detailsOf({}), lists: '', removeList: '' }
  for (const column of columns) row[fileColumns[column].field] = cells[mapping[column]]?.trim() ?? ''
  return row
}

export const isBlank = ({ firstname, lastname, email }: Row) => !firstname && !lastname && !email

const missing = {
  firstname: 'emptyFirstName',
  lastname: 'emptyLastName',
  email: 'emptyEmail',
} as const satisfies Record<RequiredField, string>

/** The errors in a row, as keys of the texts that explain them. */
export function faultsOf(row: Row): ((typeof missing)[RequiredField] | 'invalidEmail')[] {
  const faults = missingFields(row).map(field => missing[field])
  return row.email && !emailValidation(row.email) ? [...faults, 'invalidEmail'] : faults
}
