import { beforeEach, expect, test } from 'vitest'
import { nextTick } from 'vue'
import { setInitLang } from '@/session/LangService'
import { root } from '@/session/root'
import { loadSettings, user } from '@/session/UserData'
import { disconnect, requests, signInAs } from '@server/testing'
import { startEditing } from '../editing'
import { compliancePreCheck, dropVerdictWithChange, outcomeOf } from './preCheck'
import { mayShareNow, shareArticleNow } from './shareNow'

beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await loadSettings()
})

test.each([
  ['Three questions for your first meeting.', 'approved', []],
  ['Guaranteed returns, and risk-free', 'rejected', ['Promises']],
  ['test:precheck', 'default', []],
])('%s: %s', async (comment, disposition, violations) => {
  const editing = startEditing({ auid: 'a', comment }, { list: 'feed' })
  const checked = compliancePreCheck(editing)
  expect(editing.preCheck.running).toBe(true)
  await checked
  expect(editing.preCheck).toEqual({ running: false, disposition, violations })
})

test('an empty comment isn’t checked, and without an answer the result is “default”', async () => {
  const editing = startEditing({ auid: 'a' }, { list: 'feed' })
  await compliancePreCheck(editing)
  expect(requests.join()).not.toContain('compliancePreCheck')
  disconnect()
  editing.share.comment = 'Something'
  await compliancePreCheck(editing)
  expect(editing.preCheck).toEqual({ running: false, disposition: 'default', violations: [] })
})

test('of the comments for single networks, all that go out are checked, and the worst verdict counts', async () => {
  user.settings.entTools!.allowNetworkSuggestedComments = true
  const networkSuggestedComments = { LinkedIn: 'Fine', Twitter: 'risk-free', Facebook: 'Guaranteed returns' }
  const editing = startEditing({ auid: 'a', networkSuggestedComments }, { list: 'feed' })
  dropVerdictWithChange(editing)
  editing.share.socialNetworks = { LinkedIn: true, Twitter: true }
  await compliancePreCheck(editing)
  expect(editing.preCheck).toMatchObject({ disposition: 'rejected', violations: ['X: Promises'] })
  editing.share.socialNetworks = { LinkedIn: true }
  await nextTick()
  expect(editing.preCheck.disposition).toBe('')
  await compliancePreCheck(editing)
  expect(editing.preCheck.disposition).toBe('approved')
})

const evidences = ['Promises', 'Guarantees', 'Promises'].map(facet => ({ facet, details: '' }))

test.each([
  ['Rejected', 'Comment', ['Promises', 'Guarantees']],
  ['approved', 'comment', []],
  ['pending', 'HYPERLINK', []],
])('%s for the %s touches %j', (disposition, type, violations) => {
  expect(outcomeOf({ disposition, violations: [{ type, evidences }] }).violations).toEqual(violations)
})

test.each([
  ['s-markets', {}, false],
  ['s-markets', { skipComplianceCurated: true }, true],
  ['s-prof', { skipComplianceCurated: true }, false],
  ['s-prof', { skipCompliance3rdParty: true }, true],
  [undefined, { skipComplianceCurated: true, skipCompliance3rdParty: true }, false],
  [undefined, { complianceExempt: true }, true],
  [undefined, { compliance: false }, true],
])('a share of %s with %j goes out at once: %s', (sid, tools, atOnce) => {
  root.enterprise = true
  Object.assign(user.settings.entTools!, tools)
  expect(shareArticleNow({ auid: 'a', sid })).toBe(atOnce)
})

test('posts that aren’t reviewed go out at once, and nothing does that the organisation has fixed a date for', () => {
  root.enterprise = true
  user.settings.entTools!.skipComplianceComposed = true
  expect([true, false].map(composed => shareArticleNow({ auid: 'a', composed }))).toEqual([true, false])
  const forceScheduleDate = new Date(Date.now() + 86_400_000).toISOString()
  const offered = [{}, { forceScheduleDate }].map(fixed =>
    mayShareNow(startEditing({ auid: 'a', ...fixed }, { list: 'feed' })),
  )
  expect(offered).toEqual([true, false])
})
