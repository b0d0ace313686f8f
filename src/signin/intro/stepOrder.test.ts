/*
 * Checks which steps different users go through, by walking from the first step to `done` and
 * comparing the names as one string. The cases vary a few traits of `consumer` or `member` and
 * share the endings of the expected strings.
 */
import { expect, test } from 'vitest'
import { nextStep, type Newcomer, type Step } from './stepOrder'

const consumer: Newcomer = {
  isMember: false,
  mayShare: true,
  isConnected: true,
  lacksDetails: true,
  hasCompliance: false,
  hasInterestStream: true,
  makesFirstShare: true,
}
/**
 * `lacksDetails` stays true, so the cases also show that members aren't asked for their profile.
 */
const member: Newcomer = { ...consumer, isMember: true, hasCompliance: true, makesFirstShare: false }

function allSteps(user: Newcomer) {
  const steps: Step[] = [nextStep(user)]
  // Calls `nextStep` alone, without preparing the steps, so `analysis` is listed although it has
  // no slide.
  while (steps.at(-1) !== 'done') steps.push(nextStep(user, steps.at(-1)))
  return steps.join(' ')
}

const end = 'welcome analysis interests weights done'
const firstShare = 'articles firstShare congratulations'
/**
 * Gives 'welcome articles firstShare congratulations analysis interests weights done'.
 */
const endWithShare = end.replace('welcome', `welcome ${firstShare}`)

test.each<[string, Newcomer, string]>([
  ['a consumer', consumer, `networks profile ${endWithShare}`],
  ['a consumer whose profile is complete', { ...consumer, lacksDetails: false }, `networks ${endWithShare}`],
  [
    'a consumer without a professional stream',
    { ...consumer, hasInterestStream: false },
    `networks profile ${endWithShare}`,
  ],
  ['a member', member, `networks login compliance ${end}`],
  [
    'a member who makes a first share',
    { ...member, makesFirstShare: true },
    `networks login compliance ${endWithShare}`,
  ],
  ['a member whose shares aren’t checked', { ...member, hasCompliance: false }, `networks login ${end}`],
  ['a member who may share to no network', { ...member, mayShare: false, isConnected: false }, `login ${end}`],
  [
    'a member without a professional stream in their language',
    { ...member, hasInterestStream: false },
    'networks login compliance welcome analysis done',
  ],
])('%s', (_, user, steps) => {
  expect(allSteps(user)).toBe(steps)
})

// Tested apart from the walks, which never change the user: still unconnected after `connect`,
// they would pass over `networks`.
test('a user without a network connects one first', () => {
  expect([consumer, member].map(user => nextStep({ ...user, isConnected: false }))).toEqual(['connect', 'connect'])
})
