/*
 * Lists scheduled and past e-mails along with the subscriptions to series, so that a range of
 * review results and failures is present from the start. Entries hold only ids and day offsets;
 * texts, contacts and real dates have to be looked up or worked out by the code that reads them.
 */
import type { FailureReason, QueuedMessage, ReviewStatus } from '@/email/records'

/** An e-mail that the user scheduled before they first sign in here. */
export interface SampleSending {
  /**
   * Id of an entry in `singleEmails`. The same one may occur several times, as `birthday` does on
   * day 3 and day 12, so it doesn't identify a sending.
   */
  ecommid: string
  /** Days from now. */
  days: number
  /** Ids of the sample lists. */
  lists: number[]
  /**
   * Occurs only together with a greeting, while `disposition` occurs only without one. No entry
   * has both.
   */
  reviewStatus?: ReviewStatus
  disposition?: NonNullable<QueuedMessage['complianceResult']>['disposition']
  /** The user's own greeting. */
  greeting?: [en: string, fr: string]
  /**
   * Set only on sendings in the past, on days -41, -55 and -70. A past entry without it carries no
   * failure.
   */
  failure?: FailureReason
}

/**
 * Not sorted by day: 12 is followed by -1 and then by 7. Code that needs the order of time has to
 * sort.
 */
export const sampleSendings: SampleSending[] = [
  { ecommid: 'year-end', days: 2, lists: [1002], greeting: ['Dear', 'Chère'], reviewStatus: 'approved' },
  { ecommid: 'birthday', days: 3, lists: [1004], greeting: ['Hello', 'Bonjour'], reviewStatus: 'reviewed' },
  { ecommid: 'evening', days: 5, lists: [1001], greeting: ['Good evening', 'Bonsoir'], reviewStatus: 'initialized' },
  {
    ecommid: 'retirement',
    days: 6,
    lists: [1003],
    greeting: ['Hello again', 'Salut'],
    reviewStatus: 'revisionPending',
  },
  { ecommid: 'markets-move', days: 6, lists: [1001], greeting: ['No worries', 'Du calme,'], reviewStatus: 'denied' },
  { ecommid: 'welcome', days: 9, lists: [1007], greeting: ['Welcome', 'Bienvenue'], reviewStatus: 'reviewPending' },
  { ecommid: 'birthday', days: 12, lists: [1002], greeting: ['Cheers,', 'Santé,'], reviewStatus: 'failed' },
  {
    ecommid: 'year-end',
    days: -1,
    lists: [1005],
    greeting: ['Dear all,', 'Bonjour à tous,'],
    reviewStatus: 'approved',
  },
  { ecommid: 'first-home', days: 7, lists: [1004], disposition: 'APPROVED' },
  { ecommid: 'tax', days: 8, lists: [1001], disposition: 'UNAPPROVED' },
  { ecommid: 'outlook', days: 10, lists: [1002], disposition: 'REJECTED' },
  { ecommid: 'children', days: 11, lists: [1004], disposition: 'REVISION REQUIRED' },
  { ecommid: 'pension-talk', days: 12, lists: [1003], disposition: '' },
  { ecommid: 'fraud', days: 15, lists: [1001] },
  { ecommid: 'welcome', days: -12, lists: [1007] },
  { ecommid: 'tax', days: -20, lists: [1002] },
  { ecommid: 'parents', days: -33, lists: [1003] },
  { ecommid: 'markets-move', days: -41, lists: [1001], greeting: ['Risk-free!', 'Risk-free!'], failure: 'cspDenied' },
  { ecommid: 'thanks', days: -55, lists: [1008], failure: 'maxAttempt' },
  { ecommid: 'outlook', days: -70, lists: [1002], failure: 'complianceExpiration' },
]

/** Series and their recipients. With `off`, the subscription is paused. */
export const sampleSubscriptions: { id: string; lists: number[]; contacts?: number[]; off?: boolean }[] = [
  { id: 'market-week', lists: [1001], contacts: [3, 9] },
  { id: 'client-letter', lists: [1001, 1003] },
  { id: 'business-owners', lists: [1005] },
  { id: 'quarterly-outlook', lists: [1002] },
  { id: 'book-club', lists: [1008], off: true },
]
