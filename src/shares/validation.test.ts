/*
 * Fixes which shares `readyToSend` lets through, which reason it returns otherwise, what
 * `checkValidPost` tells the user about it and which targets `initSocialNetworks` proposes. Before
 * each test the clock is frozen and the shared `user` is filled anew, so that tests can change its
 * settings directly. Tables spread a few differing fields over one acceptable share, so each row
 * shows what those fields alone bring about.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Share } from '@/articles/types/Share'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { emptyState, user } from '@/session/user/state'
import { setSettings } from '@/session/UserData'
import { samplePeople } from '@server/sample/people'
import { checkValidPost, initSocialNetworks, readyToSend, type Problem, type ShareType } from './validation'

/**
 * Half a minute past a ten-minute mark, just before midnight: the lead time of 15 minutes ends at
 * 00:05:30, so 00:06:00 is accepted and 00:05:00 is too soon. The next quarter of an hour falls on
 * the next day and in the next month.
 */
const NOW = Date.parse('2026-01-31T23:50:30Z')

beforeEach(async () => {
  // Only `Date` is faked. Real timers keep running, so the awaited loading below can't get stuck
  // on them.
  vi.useFakeTimers({ now: NOW, toFake: ['Date'] })
  await setInitLang()
  await allTexts()
  Object.assign(user, emptyState())
  setSettings(samplePeople().get('member')!.settings)
  user.settings.profile!.timezone = 'UTC'
  root.enterprise = true
})
afterEach(() => vi.useRealTimers())

const share: Share = {
  auid: '1',
  sid: 's-markets',
  Link: 'https://a.example',
  postTime: '2026-02-01T00:06:00.000Z',
  socialNetworks: { LinkedIn: true },
}
/**
 * A network that is switched off still counts as a choice. With `undefined` instead, `readyToSend`
 * would fill in the default targets.
 */
const none = { socialNetworks: { LinkedIn: false } }
const yesterday = '2026-01-30'

test.each<[string, ShareType, Partial<Share>, Problem | 'fine']>([
  ['at its time', 'date', {}, 'fine'],
  ['less than a quarter of an hour ahead', 'date', { postTime: '2026-02-01T00:05:00.000Z' }, 'too soon'],
  ['without a day', 'date', { postTime: undefined }, 'no date'],
  ['without a day, when the server chooses it', 'week', { postTime: undefined }, 'fine'],
  ['of expired content', 'now', { inActiveDate: yesterday }, 'expired'],
  ['that has gone out', 'date', { postNow: true }, 'gone'],
  ['without a network', 'date', none, 'no network'],
  ['for a page that the user has lost', 'date', { socialNetworks: { 'LinkedIn|||1': true } }, 'no network'],
  ['for the usual networks', 'date', { socialNetworks: undefined }, 'fine'],
])('a share %s', (_, type, more, expected) => {
  const ready = readyToSend({ ...share, ...more }, type)
  expect(typeof ready === 'string' ? ready : 'fine').toBe(expected)
})

// The date in 2102 is far beyond the lead time, so only `isPlanned` can turn it down. Yesterday's
// shows that a time that is over is dropped rather than reported as too soon.
test.each([
  ['at its time', '2026-02-03T09:30:00.000Z'],
  ['when the server chooses, if its time is over', yesterday],
  ['when the server chooses, if it has no real time', '2102-02-03T09:30:00.000Z'],
])('an accepted recommendation goes out %s', (when, postTime) => {
  const sent = readyToSend({ ...share, postTime }, 'accept') as Share
  expect(sent.postTime).toBe(when === 'at its time' ? postTime : undefined)
})

test('a share for now goes out at once; with a review, at the next quarter of an hour', () => {
  const { compliance } = user.settings.entTools!
  // The first half rests on the sample member being subject to compliance; this stops the test
  // early if that changes.
  expect(compliance).toBe(true)
  const next = '2026-02-01T00:00:00.000Z'
  // From 23:50:30 the next quarter is midnight. The share's own time, 00:06, is overwritten in
  // both cases.
  expect(readyToSend(share, 'now')).toMatchObject({ postTime: next, compliantShareNow: true })
  user.settings.entTools!.complianceExempt = true
  expect(readyToSend(share, 'now')).toMatchObject({ postTime: new Date(NOW).toISOString(), postNow: true })
})

test('an alert says what is missing, and for which account owner', () => {
  const tell = (type: ShareType, advisor?: string) => {
    // Emptied in place, because `popups` is the shared list itself. The alert is read without
    // waiting, so it has to be there as soon as `checkValidPost` returns.
    popups.length = 0
    expect(checkValidPost({ ...share, ...none }, type, advisor ? { name: advisor } : undefined)).toBeUndefined()
    const [{ body, buttons }] = popups as [(typeof popups)[0]]
    return `${(body as { html: string }).html} (${buttons.length})`
  }
  expect(tell('date')).toBe('Please choose at least one Social Network (1)')
  // This advisor has no networks of their own, so `readyToSend` falls back on those of the user.
  // The name must arrive escaped.
  expect(tell('date', 'Ann <b>')).toMatch(/following advisor:<br> <br>Ann &lt;b&gt; \(1\)$/)
  // Two buttons, since for a share of this week the alert also offers the way to the settings.
  expect(tell('week')).toMatch(/^No default .* select a social network\. \(2\)$/)
  // The only account left lacks its compliance check, which turns "no network" into "no verified
  // network".
  user.settings.socialNetworks = { LinkedIn: { valid: true, share: true, compliantValid: false } }
  expect(tell('date')).toMatch(/verify compliance/)
})

/**
 * All three are defaults for professional streams, but 2 and 3 are in trouble, so only 1 may ever
 * be proposed. It alone is also a default for personal streams.
 */
const accounts = {
  1: { id: '1', handle: 'A', persDefault: true, profDefault: true, visible: true },
  2: { id: '2', handle: 'B', profDefault: true, visible: true, valid: false },
  3: { id: '3', handle: 'C', profDefault: true, visible: true, compliantValid: false },
}
const profile = { valid: true, share: true, companyShare: true, profDefault: true }
const web = { Site: { network: 'Site', label: 'Site', pic: '', valid: true, profDefault: true } }

test.each<[string, Partial<Share>, object, string]>([
  ['profiles and pages', {}, { LinkedIn: { ...profile, accounts } }, 'LinkedIn LinkedIn|||1'],
  ['in a personal stream', { streamType: 'PERS' }, { LinkedIn: { ...profile, accounts } }, 'LinkedIn|||1'],
  ['never a Facebook profile', {}, { Facebook: { ...profile, accounts } }, 'Facebook|||1'],
  [
    'further accounts of an expired profile on X',
    {},
    { Twitter: { ...profile, valid: false, accounts } },
    'Twitter|||1',
  ],
  ['no accounts of other expired profiles', {}, { LinkedIn: { ...profile, valid: false, accounts } }, ''],
  ['pages only with the right to them', {}, { LinkedIn: { ...profile, companyShare: false, accounts } }, 'LinkedIn'],
  ['web-share pages', {}, { extraNetworks: web }, 'Site'],
  ['not web-share pages of a stream that forbids them', { sid: 's-course' }, { extraNetworks: web }, ''],
  [
    'what the article allows',
    { sharingPermissions: { social: true, socialNetworkPermissions: { twitter: true } } },
    { LinkedIn: { ...profile, accounts }, Twitter: profile },
    'Twitter',
  ],
])('the usual targets are %s', (_, more, networks, expected) => {
  user.isNetworkRestricted = true
  user.settings.entTools!.stExNet = true
  user.settings.artStreams!['s-course']!.webshare = false
  const article = { ...share, sharingPermissions: { social: true }, ...more }
  // Joining the keys checks their order too: a profile comes before its pages.
  expect(Object.keys(initSocialNetworks(article, networks)).join(' ')).toBe(expected)
})
