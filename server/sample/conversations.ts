/*
 * Supplies text-message threads, CRM people and CRM reports as constant data that is built once,
 * when the module loads. Ages stay in minutes before now and are not turned into timestamps here,
 * so the code that uses a thread has to subtract them from a clock. The short threads are written
 * out by hand, while the long one is generated from a repeating cycle of phrases.
 */
import type { SmsContactSuggestion } from '@/sms/records'

/** `minutes` is the age of the message. */
type Line = [minutes: number, way: 'in' | 'out', words: string]

interface SampleConversation {
  name: string
  /**
   * Written with a plus sign and country code. One of these numbers is also in `crmPeople`, there
   * with brackets and without the country code, so the two strings are not equal although they
   * mean the same line.
   */
  number: string
  lines: Line[]
  unread?: number
  source?: string
  /**
   * Set on the thread whose last message is STOP; the flag is stored separately and isn't derived
   * from that word.
   */
  optedOut?: boolean
}

/**
 * In minutes, to match `Line`. The constants of the same name in dates.ts are in milliseconds, so
 * the two must not be mixed.
 */
const HOUR = 60
const DAY = 24 * HOUR

const small = `Good morning! | Is Thursday still fine? | Yes, ten o’clock. | The form has arrived. | Perfect, thank you.
  | Could we speak for five minutes? | I’ll call you after lunch. | Did the transfer go through? | It did, yesterday.
  | Have a good weekend!`
/**
 * Ten phrases. Because the count is even, a phrase keeps its direction in each round of
 * `longTalk`: phrase 1 is sent at index 1, 11 and 21. An odd count would swap questions and
 * answers every other round.
 */
const smallTalk = small.split('|').map(words => words.trim())

/** A long conversation, to test scrolling. */
const longTalk = (many: number): Line[] =>
  Array.from({ length: many }, (_, index) => [
    (many - index) * 5 * HOUR,
    index % 2 ? 'out' : 'in',
    smallTalk[index % smallTalk.length]!,
  ])

export const sampleConversations: SampleConversation[] = [
  {
    name: 'Helen Brandt',
    number: '+15550104410',
    lines: [
      [DAY + 6 * HOUR, 'in', 'Hello! Is there anything that I should bring to our meeting?'],
      [DAY + 6 * HOUR - 2, 'out', 'Only last year’s statement. I have the rest here.'],
      [48, 'out', 'It takes three minutes to read.'],
      [35, 'in', 'See you on Thursday, then.'],
    ],
  },
  {
    name: '',
    number: '+15550102277',
    unread: 2,
    lines: [
      [70, 'in', 'Hello, this is Tomas from the tennis club.'],
      [64, 'in', 'Could you send me the form again, please?'],
    ],
  },
  {
    name: 'Marcus Vale',
    number: '+15550106083',
    source: 'SALESFORCE',
    lines: [
      [DAY + 3 * HOUR, 'out', 'The summary of our call is in your mailbox.'],
      [DAY + 2 * HOUR, 'in', 'Thank you, that helps a lot!'],
    ],
  },
  {
    name: 'Omar Haddad',
    number: '+15550103320',
    lines: [
      [2 * DAY + HOUR, 'out', 'Does Tuesday at nine suit you?'],
      [2 * DAY, 'in', 'See you on Tuesday!'],
    ],
  },
  {
    name: 'Ines Moreau',
    number: '+15550105519',
    optedOut: true,
    lines: [
      [4 * DAY, 'out', 'The review is ready whenever you are.'],
      [4 * DAY - HOUR, 'in', 'STOP'],
    ],
  },
  {
    name: 'Ruth Adeyemi',
    number: '+15550101946',
    lines: [...longTalk(5000), [6 * DAY, 'in', 'Happy new year to you too']],
  },
]

/** The numbers are written as the CRM has them. */
export const crmPeople: SmsContactSuggestion[] = (
  [
    ['Joanna Silva', '(555) 010-7781', false],
    ['Peter Nowak', '555 010 7702', false],
    ['Amara Osei', '(555) 010-7719', true],
    ['Lucas Meyer', '+1 555-010-7724', false],
    ['Chloé Gagnon', '(555) 010-7733', false],
    ['Daniela Costa', '555-010-7746', true],
    ['Hannah Berg', '(555) 010-7758', false],
    ['Marcus Vale', '(555) 010-6083', false],
  ] as const
).map(([name, number, optedOut]) => ({ name, number, optedOut, source: 'SALESFORCE' }))

/**
 * The ids follow the position, from `report-1` to `report-8`, so a name inserted in the middle
 * shifts the ids of those after it.
 */
export const crmReports = `Clients to call this month | Birthdays in January | Reviews due | New clients
  | Without a retirement plan | Moved house lately | Guests of the spring seminar | Nobody yet`
  .split('|')
  .map((name, index) => ({ id: `report-${index + 1}`, name: name.trim() }))
