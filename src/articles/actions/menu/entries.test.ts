/*
 * Checks which menu entries an article gets, in which order, for combinations of list, article and
 * rights. Each row of the table changes a few rights of a full member and names the expected
 * actions in one string. Two more tests cover lists that have no menu and the names of networks
 * that refused a share.
 */
import { beforeAll, expect, test } from 'vitest'
import { setInitLang } from '@/session/LangService'
import type { CardHost, ListKind } from '../../types/CardHost'
import type { CardItem } from '../../types/CardItem'
import { failedNetworks, menuEntries, type MenuRights } from './entries'

// `menuEntries` takes its texts from `langDoc` while it runs, so the language has to be set first.
beforeAll(() => setInitLang())

const tools = { cid: 'c', client: 'Northlight', allowAppEmail: true, allowAppSMS: true, suggest: true, copyLink: true }
/**
 * A complete set of rights. Since it is passed in, `menuEntries` doesn't read the rights of the
 * current session.
 */
const member: MenuRights = {
  own: true,
  delegate: false,
  superPublisher: false,
  hasOwners: false,
  delegating: false,
  social: true,
  email: true,
  sms: true,
  related: true,
  app: false,
  signedIn: true,
  tools,
  webShares: ['webShare'],
}
/**
 * The explicit `undefined` matters: spread over `member`, it removes `tools`, which leaving the
 * key out would not do.
 */
const consumer = { tools: undefined, sms: false, webShares: [] }
/**
 * `own` stays true from `member`: this is a delegate at work in their own account. `forOwner`
 * below turns it off.
 */
const delegate = { delegate: true, hasOwners: true }
const forOwner = { ...delegate, own: false, delegating: true, email: false, sms: false }

const feed: CardHost = { list: 'feed', view: 'All' }
const schedule: CardHost = { list: 'schedule' }
const history: CardHost = { list: 'history' }
const top: CardHost = { list: 'topPosts' }
const recommended: CardHost = { list: 'recommended' }

/**
 * Has no `artid`, which is why "suggest" is offered for it and not for `share`.
 */
const found: CardItem = {
  auid: '1',
  Title: 'Found',
  Link: 'https://a.example/1',
  streamType: 'PROF',
  sharingPermissions: { social: true, email: true, sms: true },
}
const share: CardItem = { ...found, artid: 'a-1', shared: true, sURL: 's1' }
/**
 * Ends the e-mail entry but not the SMS one, which doesn't ask whether the article is current.
 */
const expired = { inActiveDate: '2020-01-01' }
const comment: CardItem = { auid: '2', comment: 'Hello', artid: 'a-2', sharingPermissions: found.sharingPermissions }

// Most rows differ from a neighbour in one fact, so a failing row points to the condition behind
// it. For example, `readOnly` with empty permissions loses e-mail, SMS and the link, while a
// future `activeDate` loses only the link.
test.each<[string, CardHost, CardItem, Partial<MenuRights>, string]>([
  ['an article of the feed', feed, found, {}, 'deviceShare SMSShare bookmark MLT suggest copyLink'],
  ['one of the library', feed, share, {}, 'deviceShare SMSShare bookmark MLT copyLink'],
  ['a bookmarked one', feed, { ...share, bookmarked: true }, {}, 'deviceShare SMSShare delBookmark MLT copyLink'],
  [
    'on the bookmarks page',
    { list: 'feed', view: 'Bookmarks' },
    share,
    {},
    'deviceShare SMSShare delBookmark MLT copyLink',
  ],
  ['among related articles', { list: 'related' }, share, {}, 'deviceShare SMSShare bookmark copyLink'],
  ['an expired one', feed, { ...share, ...expired }, {}, 'SMSShare bookmark MLT copyLink'],
  ['one to read only', feed, { ...share, readOnly: true, sharingPermissions: {} }, {}, 'bookmark MLT'],
  ['one not active yet', feed, { ...share, activeDate: '2099-01-01' }, {}, 'deviceShare SMSShare bookmark MLT'],
  ['a comment alone', feed, comment, {}, 'deviceShare bookmark'],
  ['a consumer', feed, found, consumer, 'deviceShare bookmark MLT copyLink'],
  [
    'a consumer with the phone app',
    feed,
    found,
    { ...consumer, app: true },
    'deviceShare SMSShare bookmark MLT copyLink',
  ],
  [
    'the app without e-mail',
    feed,
    share,
    { app: true, tools: { ...tools, allowAppEmail: false } },
    'SMSShare bookmark MLT copyLink',
  ],
  ['a delegate', feed, share, delegate, 'deviceShare SMSShare bookmark MLT addShareMulti copyLink'],
  [
    'a delegate who shares for others only',
    feed,
    share,
    { ...delegate, social: false },
    'deviceShare SMSShare bookmark MLT addShareMulti',
  ],
  ['a scheduled share', schedule, share, {}, 'delete deviceShare SMSShare bookmark MLT copyLink'],
  [
    'one that is still checked',
    schedule,
    { ...share, checkCompliance: true },
    delegate,
    'delete bookmark MLT copyLink',
  ],
  ['a past share', history, share, {}, 'shareAgain deviceShare SMSShare bookmark MLT copyLink'],
  ['a withdrawn one', history, { ...share, hasUnscheduled: true }, {}, 'SMSShare bookmark MLT copyLink'],
  [
    'one on the web page',
    history,
    { ...share, socialNetworksShared: { webShare: true } },
    {},
    'shareAgain removeWebShares deviceShare SMSShare bookmark MLT copyLink',
  ],
  [
    'one that a network refused',
    history,
    { ...share, errorArr: [{ type: 'IG' }] },
    {},
    'shareAgain deviceShare SMSShare bookmark MLT',
  ],
  ['a top article', top, share, {}, 'dupShare deviceShare SMSShare bookmark MLT copyLink'],
  ['a rejected one', top, { ...share, compliant: 2 }, {}, 'deviceShare SMSShare bookmark MLT copyLink'],
  ['for an owner', history, share, forOwner, 'shareAgain bookmark MLT'],
  [
    'for an owner who lets others publish',
    schedule,
    share,
    { ...forOwner, superPublisher: true },
    'delete bookmark MLT',
  ],
  ['a recommended share', recommended, share, delegate, 'delete deviceShare SMSShare bookmark MLT copyLink'],
])('%s', (_, host, article, rights, actions) => {
  // The spread is shallow: a row that sets `tools` replaces the whole object, so it has to spread
  // `tools` itself to keep the other flags.
  const entries = menuEntries(article, host, { ...member, ...rights })
  // Joined into one string, the actions are compared in their order as well, and an extra entry
  // fails too.
  expect(entries.map(({ action }) => action).join(' ')).toBe(actions)
})

test('lists without a menu', () => {
  const lists: ListKind[] = ['help', 'drafts', 'contact', 'compose', 'firstShare']
  const hosts: CardHost[] = [...lists.map(list => ({ list })), { list: 'feed', view: 'Previously Hidden Articles' }]
  // The first five lists give nothing because their rules have no menu, the last one because of
  // its view, although the feed itself has a menu.
  expect(hosts.flatMap(host => menuEntries(found, host, member))).toEqual([])
})

test('names each network that refused a share once', () => {
  // Four errors become two names: the conversion entry isn't a network and is dropped, and the
  // second "Twitter" is a duplicate.
  const types = ['LinkedIn', 'Twitter', 'convertCorporateSiteToPersonalSite', 'Twitter']
  expect(failedNetworks({ auid: '1', errorArr: types.map(type => ({ type })) })).toEqual(['LinkedIn', 'X (Twitter)'])
})
