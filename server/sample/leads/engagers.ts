/*
 * Makes up people who react to posts, with name, job, company and picture all worked out from one
 * number. The same number therefore gives the same person wherever it is used. Dismissals refer to
 * these people by id and are created on each call, because their times count from now.
 */
import type { DismissedLead } from '@/session/types/UserSettings'
import { DAY } from '../dates'
import { companyOf, jobOf, nameOf } from './names'

export interface Engager {
  id: string
  name: string
  headline: string
  pic?: string
  isInternal?: boolean
}

const idOf = (n: number) => `li-${n}`

/** Some people have no picture. */
export function engagerWith(n: number): Engager {
  // Multiples of 6 get no picture, which makes seven of the 40 followers, from 0 to 36.
  const pic = n % 6 ? `/pictures/person/${idOf(n)}.svg` : undefined
  return { id: idOf(n), name: nameOf(n), headline: `${jobOf(n)}, ${companyOf(n)}`, pic }
}

/**
 * Covers the ids `li-0` to `li-39`. The dismissed numbers 3, 7 and 11 must stay within this range
 * to match a follower.
 */
export const followers = Array.from({ length: 40 }, (_, n) => engagerWith(n))

/** The first one is dismissed for ever, the second for a month, the third until the next reaction. */
export const firstDismissals = (): DismissedLead[] => [
  { engagerId: idOf(3), lastInteraction: null, expiry: null },
  { engagerId: idOf(7), lastInteraction: null, expiry: Date.now() + 30 * DAY },
  { engagerId: idOf(11), lastInteraction: Date.now(), expiry: null },
]

export const engagerComments = [
  'Exactly what I needed this morning. Thank you!',
  'My sister and I have just had this conversation. How would you begin?',
  'I’m not sure about the second point, but the rest is spot on.',
  'Could you send me the longer version?',
  'We did this two years ago and haven’t looked back.',
  'Sharing this with my team.',
  'Does this hold for people who work for themselves as well?',
]
