/*
 * Chooses the text of a new lead's card by `disType`: "EF", "EJC" and "HNW" each have their own
 * reason, and other kinds give undefined. Names are shortened to the first and a word for the
 * others.
 */
import { langDoc } from '@/session/LangService'
import type { Lead } from '../records'
import { firstAndOthers, getLocation } from '../wording'

interface About {
  place?: string
  /** "Companies (3)" */
  count?: string
  names?: string
  /** Why they are interesting. */
  reason?: string
  amount?: string
}

/**
 * Three names make "Noun" into "Nouns (3)"; one or none leaves it bare. It only suits nouns with a
 * plural in "s".
 */
const counted = (noun: string, names: string[]) => (names.length > 1 ? `${noun}s (${names.length})` : noun)

/** The text under the title of a new lead's card. Some kinds of leads have none. */
export function aboutLead(lead: Lead): About | undefined {
  const { city, companies = [], disType, name, people = [], places = [], transAmt } = lead
  const texts = langDoc.leads
  const place = city ? getLocation(lead) : firstAndOthers(places, [texts.otherPlace, `${texts.otherPlace}s`])

  if (disType === 'EF') return { place, count: texts.pros, names: name ?? '', reason: texts.msg4 }
  if (disType === 'EJC') {
    const names = firstAndOthers(people, [texts.otherExecutive, texts.otherExecutives])
    return { place: city, count: counted(texts.pros, people), names, reason: texts.msg3 }
  }
  if (disType !== 'HNW') return undefined
  // Companies are named only when there are no people. Their number is shown even when it is 0 or
  // 1.
  const found = people.length
    ? { count: counted(texts.pros, people), names: firstAndOthers(people, [texts.otherPerson, texts.otherPeople]) }
    : {
        count: `${langDoc.detail.companies} (${companies.length})`,
        names: firstAndOthers(companies, [texts.otherCompany, texts.otherCompanies]),
      }
  return { place, ...found, reason: texts.msg2, amount: transAmt }
}
