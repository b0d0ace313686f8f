import { expect, test } from 'vitest'
import { nextStep, type Newcomer, type Step } from './stepOrder'

const consumer: Newcomer = {
  member: false,
  shares: true,
  connected: true,
  lacksDetails: true,
  complies: false,
  followsInterests: true,
  sharesFirst: true,
}
const member: Newcomer = { ...consumer, member: true, complies: true, sharesFirst: false }

function walk(who: Newcomer) {
  const steps: Step[] = [nextStep(who)]
  while (steps.at(-1) !== 'done') steps.push(nextStep(who, steps.at(-1)))
  return steps.join(' ')
}

const end = 'welcome analysis interests weights done'
const firstShare = 'articles firstShare congratulations'
const endWithShare = end.replace('welcome', `welcome ${firstShare}`)

test.each<[string, Newcomer, string]>([
  ['a consumer', consumer, `networks profile ${endWithShare}`],
  ['a consumer whose profile is complete', { ...consumer, lacksDetails: false }, `networks ${endWithShare}`],
  [
    'a consumer without a professional stream',
    { ...consumer, followsInterests: false },
    `networks profile ${endWithShare}`,
  ],
  ['a member', member, `networks login compliance ${end}`],
  ['a member who makes a first share', { ...member, sharesFirst: true }, `networks login compliance ${endWithShare}`],
  ['a member whose shares nobody checks', { ...member, complies: false }, `networks login ${end}`],
  ['a member who may share to no network', { ...member, shares: false, connected: false }, `login ${end}`],
  [
    'a member without a professional stream in their language',
    { ...member, followsInterests: false },
    'networks login compliance welcome analysis done',
  ],
])('%s', (_, who, steps) => {
  expect(walk(who)).toBe(steps)
})

test('somebody without a network connects one first', () => {
  expect([consumer, member].map(who => nextStep({ ...who, connected: false }))).toEqual(['connect', 'connect'])
})
