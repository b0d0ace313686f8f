import { expect, test } from 'vitest'
import { readableNumber } from './numbers'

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
