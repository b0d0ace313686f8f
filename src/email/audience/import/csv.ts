import { emailValidation } from '@/ui/format/emailValidation'

/** What a column can tell of a contact, and the word by which its header is known. */
const columnWords = {
  firstName: 'first',
  lastName: 'last',
  salutation: 'salutation',
  email: 'mail',
  lists: 'lists',
  removeList: 'remove',
}

export type ContactColumn = keyof typeof columnWords
/** Where each of them stands in a row; -1: nowhere. */
export type Mapping = Record<ContactColumn, number>

export const columns = Object.keys(columnWords) as ContactColumn[]
export const isRequired = (column: ContactColumn) => ['firstName', 'lastName', 'email'].includes(column)

/** The words of a file; what isn't in UTF-8 comes from an older spreadsheet. */
function textOf(bytes: ArrayBuffer): string {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes)
  } catch {
    return new TextDecoder('windows-1252').decode(bytes)
  }
}

/** What a spreadsheet has saved, as the service reads it: where commas stand in numbers, semicolons part the cells. */
export async function toUsualForm(file: File): Promise<string> {
  const text = textOf(await file.arrayBuffer())
  const [header] = text.split('\n', 1)
  const many = (sign: string) => header!.split(sign).length
  return many(';') > many(',') ? text.replace(/, ?/g, ' ').replaceAll(';', ',') : text
}

/** The first one names the columns. */
export const linesOf = (text: string) => text.replaceAll('\r\n', '\n').split('\n')
export const cellsOf = (line: string) => line.replaceAll('"', '').split(',')

export const hasAddresses = (headers: string[]) => headers.some(header => header.toLowerCase() === 'email address')

/** Gives each header to the first column that it names and that has none yet. */
export function mapHeaders(headers: string[]): Mapping {
  const mapping: Mapping = { firstName: -1, lastName: -1, salutation: -1, email: -1, lists: -1, removeList: -1 }
  headers.forEach((header, place) => {
    const named = columns.find(column => mapping[column] < 0 && header.toLowerCase().includes(columnWords[column]))
    if (named) mapping[named] = place
  })
  return mapping
}

export function readRow(line: string, mapping: Mapping) {
  const cells = cellsOf(line)
  const cell = (column: ContactColumn) => cells[mapping[column]]?.trim() ?? ''
  return {
    title: cell('salutation'),
    firstname: cell('firstName'),
    lastname: cell('lastName'),
    email: cell('email'),
    lists: cell('lists'),
    removeList: cell('removeList'),
  }
}

type Row = ReturnType<typeof readRow>

export const isBlank = ({ firstname, lastname, email }: Row) => !firstname && !lastname && !email

/** What is wrong with a row, by the names of the texts that say so. */
export function faultsOf({ firstname, lastname, email }: Row) {
  const faults: ('emptyFirstName' | 'emptyLastName' | 'emptyEmail' | 'invalidEmail')[] = []
  if (!firstname) faults.push('emptyFirstName')
  if (!lastname) faults.push('emptyLastName')
  if (!email) faults.push('emptyEmail')
  else if (!emailValidation(email)) faults.push('invalidEmail')
  return faults
}
