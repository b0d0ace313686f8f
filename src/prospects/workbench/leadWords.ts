/*
 * Puts leads and dismissals into words of the current language. `leadWords` chooses who a lead is
 * about and what happened by its `disType`, while `dismissalWords` sums up the entries for one
 * person in the user's settings.
 */
import { langDoc } from '@/session/LangService'
import { user } from '@/session/UserData'
import { fillText } from '@/texts/fillText'
import { writtenDay } from '@/ui/format/dates'
import type { Lead } from '../records'
import { firstAndOthers, getLocation } from '../wording'

/**
 * Empty and missing parts drop out, so callers can pass them unchecked; if none is left, the label
 * stands without parentheses.
 */
const inParentheses = (label: string, ...parts: (string | undefined)[]) => {
  const known = parts.filter(Boolean).join(', ')
  return known ? `${label} (${known})` : label
}

export function leadWords(lead: Lead): { who: string; what: string } {
  const { city, companies = [], disType, people = [], places = [] } = lead
  const texts = langDoc.workBench
  const name = lead.name ?? ''
  const firstPerson = firstAndOthers(people, [texts.other, texts.others])
  // Without a city, just the first place is named, and further places aren't counted.
  const place = city ? getLocation(lead) : places[0]
  // One person is already named in `who`, so a number appears from two people on.
  const count = people.length > 1 ? `${people.length} ${texts.people}` : ''

  switch (disType) {
    case 'LIFE':
      return { who: name, what: `${texts.activeConversation} ${texts.lifeEvent}` }
    case 'EI':
      return { who: name, what: inParentheses(texts.executiveIntro, city, texts.oneProspect) }
    case 'EF':
      return { who: name, what: inParentheses(texts.HNWActivity, place, texts.oneProspect) }
    case 'EJC':
      return { who: firstPerson, what: inParentheses(texts.executiveJobChange, city, count) }
    case 'HNW': {
      // People take precedence; companies are named and counted only for a transaction without
      // any.
      if (people.length) return { who: firstPerson, what: inParentheses(texts.HNWTransaction, place, count) }
      const noun = companies.length === 1 ? texts.company : texts.companies
      return { who: companies[0] ?? '', what: inParentheses(texts.HNWTransaction, `${companies.length} ${noun}`) }
    }
    default:
      // `LeadKind` is covered by the cases above, so this serves values outside that type.
      return { who: name || firstPerson || companies[0] || '', what: lead.title ?? lead.typeTitle }
  }
}

/** How long a person is dismissed. Of several dismissals, the longest counts. */
export function dismissalWords(id: string): string | undefined {
  const { dismissedForever, dismissedForNow, dismissedUntil } = langDoc.workBench
  const entries = user.settings.dismissedLeads?.filter(({ engagerId }) => engagerId === id)
  if (!entries?.length) return undefined
  // Both fields null means forever, which outweighs any date.
  if (entries.some(({ expiry, lastInteraction }) => expiry === null && lastInteraction === null))
    return dismissedForever
  // Entries without a date count as 0, so the latest date wins. If that has passed, as with
  // January 4 seen on January 5, the words for "until the next reaction" are used.
  const expiry = Math.max(...entries.map(({ expiry }) => expiry ?? 0))
  return expiry > Date.now() ? fillText(dismissedUntil, { '[date]': writtenDay(expiry) }) : dismissedForNow
}
