/*
 * Makes up form answers for an offer: remainders of n pick from the lists and decide which fields
 * stay undefined. So 0 has no email, title, company or job function, while 1 fills in all four.
 */
import type { OfferLead } from '@/prospects/records'
import { companyOf, jobOf, nameOf } from './names'

const functions = ['Finance', 'Operations', 'Medicine', 'Sales', 'Engineering']
const countries = ['Canada', 'United States', 'France', 'United Kingdom']
const wishes = ['An appointment this month', 'The guide by e-mail', 'A call in the evening', 'Only to look around']

/** Not everybody fills in the whole form. */
export function answerOf(n: number): Omit<OfferLead, 'campaignName' | 'date'> {
  const name = nameOf(n)
  // NFD splits é into e and a mark, so the filter drops only the mark and not the whole letter.
  const address = name
    .normalize('NFD')
    .replace(/[^A-Za-z ]/g, '')
    .replace(/ +/g, '.')
    .toLowerCase()
  const wish = { key: 'What would you like?', value: wishes[n % wishes.length]! }
  const children = { key: 'Children', value: String(n % 4) }
  return {
    name,
    email: n % 7 ? `${address}@mail.example` : undefined,
    title: n % 5 ? jobOf(n) : undefined,
    company: n % 3 ? companyOf(n) : undefined,
    jobFunction: n % 4 ? functions[n % functions.length] : undefined,
    country: countries[n % countries.length],
    dynamicFields: n % 2 ? [wish, children] : [wish],
  }
}
