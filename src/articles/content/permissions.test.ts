/*
 * Checks through which channels an article can be shared, and which streams a stored position
 * names. The first table overwrites some of the user's tools, runs getArticlePermissions and
 * compares the open channels as one text. The second fills `content.order` by hand and reads the
 * position back. Both build on the settings loaded before each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { root } from '@/session/root'
import type { EntTools } from '@/session/types/EntTools'
import { loadSettings, user } from '@/session/UserData'
import { signInAs } from '@server/testing'
import type { CardItem } from '../types/CardItem'
import { setArticlePosition } from './lists/position'
import { content, initLocalData } from './lists/state'
import { getArticlePermissions } from './permissions'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
  root.enterprise = true
})
afterEach(() => (root.enterprise = false))

const none = { social: false, email: false, sms: false }
/**
 * Added to `none`, this puts an object among the permissions. It counts as truthy, so the article
 * isn't marked read-only although no channel is open.
 */
const networks = { socialNetworkPermissions: { linkedin: true } }
/**
 * Object.assign copies the undefined too, which clears any `delegates` in the loaded settings.
 */
const aDelegate = { accOwners: {}, delegates: undefined }
const mayNothing = { allowEmail: false, allowAppEmail: false, allowAppSMS: false, smsEnabled: false }

/**
 * `channels` is "read-only", or the open channels in the order social, email, sms; it is empty
 * when none is open and the article still isn't read-only.
 */
type Case = [what: string, article: Partial<CardItem>, tools: Partial<EntTools>, channels: string, fromLink?: boolean]

// A row without `sid` counts as a new post, so composePermissions apply, unless it is a campaign
// notification. With content permissions off, everything would open again; `composed: true`
// prevents that, which leaves just "email" in its row.
test.each<Case>([
  ['everything, if nothing forbids it', { sid: 's-news' }, {}, 'social email sms'],
  ['what the article allows', { sid: 's-news', sharingPermissions: { social: false } }, {}, 'email sms'],
  [
    'everything, if articles can’t have permissions of their own',
    { sid: 's-news', sharingPermissions: none },
    { allowContentSpecificPermissions: false },
    'social email sms',
  ],
  ['nothing from a read-only stream', { sid: 's-policy' }, {}, 'read-only'],
  [
    'an article from a read-only stream that a link leads to',
    { sid: 's-policy', sharingPermissions: { email: true } },
    {},
    'email',
    true,
  ],
  [
    'nothing, if a curated article forbids all channels',
    { sid: 's-markets', sharingPermissions: none },
    {},
    'read-only',
  ],
  [
    'nothing, if the user lacks the only channel',
    { sid: 's-markets', sharingPermissions: { ...none, email: true } },
    { allowEmail: false, allowAppEmail: false },
    'read-only',
  ],
  ['nothing, if the article forbids all channels', { sid: 's-news', sharingPermissions: none }, {}, 'read-only'],
  [
    'nothing yet, but it isn’t read-only, if the article only names networks',
    { sid: 's-news', sharingPermissions: { ...none, ...networks } },
    {},
    '',
  ],
  [
    'a new post, by the channels for posts',
    {},
    { composePermissions: { social: true, email: true, sms: false } },
    'social email',
  ],
  [
    'a new post, by the channels for posts, if articles can’t have permissions of their own',
    { composed: true },
    { composePermissions: { social: false, email: true, sms: false }, allowContentSpecificPermissions: false },
    'email',
  ],
  ['no new post without the right to compose', {}, { compose: false }, 'read-only'],
  [
    'the article of a notification, even without the right to compose',
    { campaignNotification: true },
    { compose: false },
    'social email sms',
  ],
  ['no e-mail without the right to it', { sid: 's-news' }, { allowEmail: false }, 'social sms'],
  [
    'by e-mail as a delegate, if the owner may',
    { sid: 's-news' },
    { allowEmail: false, ...aDelegate },
    'social email sms',
  ],
  ['no text messages without a provider', { sid: 's-news' }, { smsEnabled: false, allowAppSMS: false }, 'social email'],
  [
    'an article that a link leads to, for account owners',
    { sid: 's-news', sharingPermissions: none },
    { ...mayNothing, ...aDelegate },
    'social',
    true,
  ],
])('the user may share: %s', (_, article, tools, channels, fromLink) => {
  Object.assign(user.settings.entTools!, tools)
  // Just the last row meets both conditions. Without networks the delegate has no sharing rights
  // left, and "social" then comes from the rule for account owners.
  if (tools.allowAppEmail === false && tools.accOwners) user.settings.socialNetworks = {}
  const { readOnly, sharingPermissions } = getArticlePermissions({ auid: '1', ...article }, fromLink)
  const open = (['social', 'email', 'sms'] as const).filter(channel => sharingPermissions?.[channel])
  // For a curated stream the function can return early and leave the article's own permissions as
  // they were, so readOnly has to decide before the channels.
  expect(readOnly ? 'read-only' : open.join(' ')).toBe(channels)
})

test.each([
  ['All', ['a', 'b']],
  ['PROF', ['a']],
  ['elsewhere', ['elsewhere']],
  ['RSS-1', ['City Notes']],
  ['', []],
])('with the filter "%s", a position names the streams in view', (filter, names) => {
  // Must come before the order is set, as it clears that too. It also resets daysAgo, hence the
  // null expected below.
  initLocalData()
  const stream = { lang: 'en', count: 1, checked: true }
  content.order = [
    { ...stream, sid: 'a', title: 'a', type: 'PROF' },
    { ...stream, sid: 'b', title: 'b', type: 'CORP' },
    { ...stream, sid: 'c', title: 'c', type: 'CORP', checked: false },
  ]
  const { position } = setArticlePosition({ auid: '1' }, '7', undefined, filter)
  expect(position).toMatchObject({ index: 7, prevIndex: null, daysAgo: null })
  expect(position!.activeStreams.map(entry => (typeof entry === 'string' ? entry : entry.title))).toEqual(names)
})
