/*
 * Checks how phone numbers are displayed, completed with a country code, compared and found among
 * contacts. Most cases pass a home country built from a time zone; the last test goes through the
 * user's profile instead, because `findNumber` takes no home.
 */
import { expect, test } from 'vitest'
import { user } from '@/session/user/state'
import { findNumber, fullNumber, homeOf, mayBeSame, readableNumber, sameNumber } from './numbers'

// Groups of three leave at least two digits at the end: 20123456 becomes 201 234 56, while 0107781
// ends in 7781. Fewer than seven digits stay as written.
test.each([
  ['+15550104410', '+1 555 010 4410'],
  ['(555) 010-7781', '555 010 7781'],
  ['+33612345678', '+33 6 12 34 56 78'],
  ['0612345678', '06 12 34 56 78'],
  ['+447700900123', '+44 7700 900123'],
  ['+351912345678', '+351 912 345 678'],
  ['+4520123456', '+45 201 234 56'],
  ['72345', '72345'],
  ['', ''],
])('the number %s is shown as %s', (number, shown) => expect(readableNumber(number)).toBe(shown))

/**
 * India is in none of the `homes`, so its home is null. Null doesn't trigger the default
 * parameter, which keeps the user's own settings out of these cases.
 */
const zones = { American: 'America/Chicago', French: 'Europe/Paris', Norwegian: 'Europe/Oslo', Indian: 'Asia/Kolkata' }
type User = keyof typeof zones
const home = (user: User) => homeOf(zones[user], 'en-US')

// A local number is completed only if it fits the home pattern: 0612345678 can't be American, as
// the first digit there must be 2 to 9.
test.each<[User, string, string | undefined]>([
  ['American', '(555) 123-4567', '+15551234567'],
  ['American', '1 555 123 4567', '+15551234567'],
  ['American', '+47 912 34 567', '+4791234567'],
  ['American', '06 12 34 56 78', undefined],
  ['French', '06 12 34 56 78', '+33612345678'],
  ['French', '0033 6 12 34 56 78', '+33612345678'],
  ['French', '+33 (0)6 12 34 56 78', '+33612345678'],
  ['French', '(0)6 12 34 56 78', '+33612345678'],
  ['French', '+31 6 12345678', '+31612345678'],
  ['French', '555 123 4567', undefined],
  ['Norwegian', '912 34 567', '+4791234567'],
  ['Indian', '98765 43210', undefined],
  ['American', '72345', undefined],
])('to an %s user, %s is %s', (user, written, full) => expect(fullNumber(written, home(user))).toBe(full))

test.each<[User, string, string, same: boolean, maybe: boolean]>([
  ['French', '+33 6 12 34 56 78', '06 12 34 56 78', true, true],
  ['French', '+31 6 12 34 56 78', '06 12 34 56 78', false, false],
  ['American', '+1 (555) 123-4567', '5551234567', true, true],
  ['American', '15551234567', '+15551234567', true, true],
  ['French', '33612345678', '06 12 34 56 78', true, true],
  ['American', '+44 555 123 4567', '5551234567', false, false],
  // Without a country, nobody knows who that is.
  ['American', '+33612345678', '06 12 34 56 78', false, true],
  ['Indian', '+919876543210', '98765 43210', false, true],
  ['Indian', '+919876543210', '98765 43211', false, false],
  ['Indian', '+47 912 34 567', '4791234567', false, true],
  ['American', '+15550172345', '72345', false, false],
])('to an %s user, %s and %s are the same: %s, may be: %s', (user, a, b, same, maybe) => {
  // The second call swaps the arguments, so the looser comparison is also shown not to depend on
  // their order.
  expect([sameNumber(a, b, home(user)), mayBeSame(b, a, home(user))]).toEqual([same, maybe])
})

test('where the time zone is no place, the language tells the country', () => {
  expect(['fr-FR', 'en-US', 'pt-BR'].map(language => homeOf('UTC', language)?.code)).toEqual([33, 1, undefined])
})

// With a Canadian home, 0612345678 can't be completed. It is then compared without its zero to
// what follows each country code, and two matches count as none.
test.each<[typed: string, contacts: string[], found?: string]>([
  ['06 12 34 56 78', ['+15550104410', '+33612345678'], '+33612345678'],
  ['06 12 34 56 78', ['+33612345678', '0612345678'], '0612345678'],
  ['06 12 34 56 78', ['+33612345678', '+32612345678']],
  // Without an area code, and with the wrong country.
  ['010 4410', ['+15550104410']],
  ['+32 6 12 34 56 78', ['+33612345678']],
])('of a user’s contacts, %s is one of %j: %s', (typed, contacts, found) => {
  user.settings.profile = { firstName: '', lastName: '', email: '', timezone: 'America/Toronto' }
  expect(findNumber(contacts, typed, String)).toBe(found)
})
