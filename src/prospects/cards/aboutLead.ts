import { langDoc } from '@/session/LangService'
import type { Lead } from '../records'
import { firstOf, getLocation } from '../wording'

interface About {
  place?: string
  /** How many people or companies it is about, and who they are. */
  count?: string
  names?: string
  /** What makes them interesting. */
  reason?: string
  amount?: string
}

const counted = (noun: string, names: string[]) => (names.length > 1 ? `${noun}s (${names.length})` : noun)

/** What the card of a new lead says under its title; leads of other kinds have none. */
export function aboutLead(lead: Lead): About | undefined {
  const { city, companies = [], disType, name, people = [], places = [], transAmt } = lead
  const texts = langDoc.leads
  const place = city ? getLocation(lead) : firstOf(places, [texts.otherPlace, `${texts.otherPlace}s`])

  if (disType === 'EF') return { place, count: texts.pros, names: name ?? '', reason: texts.msg4 }
  if (disType === 'EJC') {
    const names = firstOf(people, [texts.otherExecutive, texts.otherExecutives])
    return { place: city, count: counted(texts.pros, people), names, reason: texts.msg3 }
  }
  if (disType !== 'HNW') return undefined
  const found = people.length
    ? { count: counted(texts.pros, people), names: firstOf(people, [texts.otherPerson, texts.otherPeople]) }
    : {
        count: `${langDoc.detail.companies} (${companies.length})`,
        names: firstOf(companies, [texts.otherCompany, texts.otherCompanies]),
      }
  return { place, ...found, reason: texts.msg2, amount: transAmt }
}
