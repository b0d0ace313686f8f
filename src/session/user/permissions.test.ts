/*
 * Checks what the rights in a record lead to, with the server's sample people as input. `actAs`
 * puts a person's record straight into the shared state, without a request; only the test of
 * automatic posts signs in and loads the record, because it also saves. The tests change that
 * shared state freely, since it is set up again before each of them.
 */
import { beforeEach, describe, expect, test } from 'vitest'
import { deployment } from '@/platform/deployment'
import { samplePeople } from '@server/sample/people'
import type { SampleName } from '@server/sample/person'
import { signInAs } from '@server/testing'
import { root } from '../root'
import * as UserData from '../UserData'
import { emptyState } from './state'

const { user } = UserData

function actAs(name: SampleName) {
  const record = samplePeople().get(name)!.settings
  // The functions under test read this same `user`, so it is refilled and not replaced. This comes
  // first, or it could overwrite what `setSettings` puts in.
  Object.assign(user, emptyState())
  UserData.setSettings(record)
  root.enterprise = !!record.entTools
}

beforeEach(() => actAs('member'))

/**
 * Fields of `user` are wrapped in functions so that they are read after `actAs`. The order here is
 * also the order of the words in the expected table.
 */
const predicates = {
  publish: () => user.publishAllowed,
  social: UserData.allowSocialShare,
  email: UserData.showEmail,
  sms: UserData.getSMSApp,
  compose: UserData.allowCompose,
  rss: UserData.checkFeedsAllowed,
  search: UserData.showCustomSearch,
  campaigns: () => user.eCommunicationAllowed,
  owner: UserData.isAccOwner,
  delegate: UserData.isDelegate,
  networks: UserData.moreThanOneNetwork,
  compliance: UserData.isEnterpriseCompliance,
  profileRight: () => UserData.showDelegateAddPermission('allowProfile'),
}

test('the rights of the sample people', () => {
  const names = ['member', 'consumer', 'owner', 'delegate', 'newcomer', 'smsonly'] as const
  const table = names.map(name => {
    actAs(name)
    return [name, ...Object.entries(predicates).flatMap(([right, may]) => (may() ? [right] : []))].join(' ')
  })
  // The consumer has no `entTools`, so `root.enterprise` is false: rss and search are then open,
  // while SMS depends on the device or a mobile page.
  expect(table).toEqual([
    'member publish social email sms compose rss search campaigns networks compliance profileRight',
    'consumer publish social email compose rss search networks',
    'owner publish social email sms compose rss search campaigns owner networks compliance profileRight',
    'delegate publish social email sms compose rss search campaigns delegate networks compliance profileRight',
    'newcomer publish social email sms compose rss search campaigns networks compliance profileRight',
    'smsonly email sms rss search campaigns networks compliance profileRight',
  ])
})

describe('networks', () => {
  const { socialNetworkTurnedOn, validSocialNetwork, compliantValid, companiesValid } = UserData

  // `valid` is true in each case, so both functions have to give the same answer. For Facebook
  // `share` doesn't count, but `login` does.
  test.each([
    ['Facebook with a profile to share to only', { Facebook: { share: true, valid: true } }, false],
    ['Facebook as a way to sign in', { Facebook: { login: true, valid: true } }, true],
    ['LinkedIn with a profile to share to', { LinkedIn: { share: true, valid: true } }, true],
    ['Instagram with nothing turned on', { IG: { valid: true } }, false],
  ])('%s', (_, networks, on) => {
    user.settings.socialNetworks = networks
    const type = Object.keys(networks)[0] as 'Facebook'
    expect(socialNetworkTurnedOn(type)).toBe(on)
    expect(validSocialNetwork(type)).toBe(on)
  })

  test('members need a right to share to pages, consumers don’t', () => {
    const networks = { LinkedIn: { valid: true, accounts: { 1: { id: '1', handle: 'Page' } } } }
    // `companyShare` is missing, so it depends on whether the record has `entTools`: the member's
    // has, the consumer's hasn't.
    expect(companiesValid('LinkedIn', networks)).toBe(false)
    actAs('consumer')
    expect(companiesValid('LinkedIn', networks)).toBe(true)
    // A missing `compliantValid` counts as allowed, but a missing page doesn't: there is no
    // account '2'.
    expect(compliantValid('LinkedIn', null, networks)).toBe(true)
    expect(compliantValid('LinkedIn', '2', networks)).toBe(false)
  })

  test('a lost network is removed from automatic posts', async () => {
    await signInAs('member')
    await UserData.loadSettings()
    const networks = { LinkedIn: true, 'linkedin-20114': true, Twitter: true }
    await UserData.updateSettings('enrollAP', ({ artStreams }) => (artStreams!['s-weekly']!.networks = networks))
    // Keys are compared by their beginning and without regard to case, so 'LinkedIn' and
    // 'linkedin-20114' are both turned off. Twitter stays on, and 1 network of 3 is enough to keep
    // s-weekly enrolled. s-course has none left and is taken out.
    await UserData.invalidateNetworkClearDefaults('LinkedIn', 'streams')
    const { 's-weekly': weekly, 's-course': course } = user.settings.artStreams!
    expect(weekly).toMatchObject({ enrollAP: true, networks: { 'linkedin-20114': false, Twitter: true } })
    expect(course).toMatchObject({ unrollAP: true })
    expect(course).not.toHaveProperty('enrollAP')
  })
})

test('what sends an SMS depends on provider, rights and device', () => {
  const tools = user.settings.entTools!
  const channel = (change: Partial<typeof tools>, page: { mobile?: boolean; app?: boolean } = {}) => {
    // These three values start afresh with each call, but `celltrustProtocols` stays once it is
    // set. The case without a web protocol therefore has to come before the one with it.
    Object.assign(tools, { smsProvider: 'twilio', smsEnabled: true, allowAppSMS: true }, change)
    Object.assign(deployment, { mobile: false, app: false }, page)
    return UserData.getSMSApp()
  }
  expect(channel({})).toBe('tlv')
  expect(channel({ smsEnabled: false })).toBe('')
  // With `smsEnabled` off the provider drops out, and `allowAppSMS` still lets a mobile page send.
  expect(channel({ smsEnabled: false }, { mobile: true })).toBe('mobileWeb')
  expect(channel({ smsEnabled: false, allowAppSMS: false }, { mobile: true })).toBe('')
  expect(channel({ smsProvider: 'celltrust' })).toBe('')
  expect(channel({ smsProvider: 'celltrust', celltrustProtocols: { web: 'https://sms.example/{0}' } })).toBe(
    'celltrustWeb',
  )
  expect(channel({ smsProvider: 'celltrust' }, { app: true })).toBe('celltrustMissing')
  // Acting for an owner rules out every channel, even with the values that gave 'tlv' above.
  user.oid = 'u-owner'
  expect(channel({})).toBe('')
  Object.assign(deployment, { app: false, mobile: false })
})
