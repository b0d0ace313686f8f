/*
 * Finds people to text and lists the CRM's reports page by page. The search joins contacts from
 * conversations with CRM people, and both paged calls share `pageOf`.
 */
import { digitsOf } from '@/sms/numbers'
import type { SmsContactSuggestion } from '@/sms/records'
import { forSearch } from '@/ui/format/forSearch'
import { crmPeople, crmReports } from '../../sample/conversations'
import { area, type Call } from '../../world'
import { contactsOf, conversationWith, keptNumber } from './conversations'

/** People to text: those from conversations, and those from the organisation's CRM. */
export const recipients = area()

/**
 * False for an empty text, so an empty search goes by name and finds everyone.
 */
const isNumber = (text: string) => /^[\d\s()+-]+$/.test(text)

recipients.get('/searchSMSContacts', c => {
  const { q = '', type } = c.req.query()
  const known = contactsOf(c).map(({ name, number, optedOut = false, source }) => ({ name, number, optedOut, source }))
  // CRM people with a conversation, even a deleted one, are dropped, so they don't appear twice
  // and the conversation's opt-out state counts.
  const others = crmPeople.filter(({ number }) => !conversationWith(c, number))
  const fits = ({ name, number }: SmsContactSuggestion) =>
    type === 'number' || isNumber(q)
      ? digitsOf(keptNumber(number)).includes(digitsOf(q))
      : forSearch(name).includes(forSearch(q))
  return c.json([...known, ...others].filter(fits))
})

/**
 * The returned offset is where the next page starts: offset 20 and limit 10 on 25 entries give 5
 * entries and offset 25.
 */
function pageOf<T>(c: Call, all: T[]) {
  const [offset, limit] = [Number(c.req.query('offset')), Number(c.req.query('limit'))]
  const page = all.slice(offset, offset + limit)
  return { offset: offset + page.length, page }
}

recipients.get('/reports', c => {
  const { offset, page } = pageOf(c, crmReports)
  return c.json({ offset, reports: page })
})

/** Each report has fewer people than the one before. The last one is empty. */
recipients.get('/report/contacts', c => {
  const index = crmReports.findIndex(({ id }) => id === c.req.query('reportId'))
  // Numbered before the cut, so a person keeps the same id in each report.
  const people = crmPeople.map(({ name, number }, person) => ({ id: `person-${person}`, name, number }))
  const { offset, page } = pageOf(c, people.slice(index + 1))
  return c.json({ offset, contacts: page })
})
