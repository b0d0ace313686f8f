/*
 * Pins how message times and days read in English and French, against a fixed clock of 14:30 on 5
 * March 2024, with the language reset before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { setInitLang, setLang } from '@/session/LangService'
import { message_date, message_time } from './labels'

const now = new Date(2024, 2, 5, 14, 30).getTime()
const SECOND = 1000
const MINUTE = 60 * SECOND

beforeEach(async () => {
  await setInitLang()
  await setLang('en')
})

// At 20 minutes less a second, 19.98 is floored to 19; at exactly 20 the clock time takes over.
test.each([
  [30 * SECOND, 'Just now', '14:29'],
  [20 * MINUTE - SECOND, '19 min ago', '14:10'],
  [20 * MINUTE, '2:10 PM', '14:10'],
])('%i milliseconds ago reads "%s"', async (elapsed, english, french) => {
  expect(message_time(now - elapsed, now)).toBe(english)
  await setLang('fr')
  expect(message_time(now - elapsed, now)).toBe(french)
})

test.each([
  [new Date(2024, 2, 5), 'Today'],
  [new Date(2024, 2, 4, 23), 'Yesterday'],
  [new Date(2024, 0, 10), 'Wed Jan 10'],
  [new Date(2023, 11, 31), 'Sun Dec 31 2023'],
])('%s is written as "%s"', (day, written) => expect(message_date(day, now)).toBe(written))
