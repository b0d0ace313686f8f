/*
 * Runs `firstScreen` on one start state per row and compares the route and further fields of the
 * result. A row lists only what differs from `member`, a user with wide rights who followed no
 * link, so its overrides explain its result. The function tries the launch link, then the address,
 * then the user's rights, and the rows cover each of these ways as well as refusals that fall
 * through to the next one.
 */
import { expect, test } from 'vitest'
import { firstScreen, type StartState, type FirstScreen } from './firstScreen'

const contacts = 'main.eCommunication.collections.contacts'
const dashboard = 'main.eCommunication.dashboard'
const eMails = ['main.eCommunication.subscribe', 'main.eCommunication.schedule', dashboard, contacts]
/**
 * Leaves out routes such as `main.help` and `main.loadStreamSub`, because `firstScreen` returns
 * streams from an address without asking `canOpen`. Leads are decided by the right to
 * `main.prospects.leads`, not by `main.detail`.
 */
const open = ['main.articles', 'main.compose', 'main.shares.history', 'main.prospects.leads', 'main.smschat', ...eMails]
/**
 * Without `mayPublish` the default screen isn't the feed but the first route that may be opened of
 * text contacts, e-mail dashboard and delegation. With no routes at all there is no screen.
 */
const only = (...routes: string[]) => ({
  mayPublish: false,
  canOpen: (route: string) => routes.includes(route),
})
const member: StartState = {
  record: {
    profile: { firstName: 'Ann', lastName: 'Lee', email: 'ann@x.example' },
    entTools: { cid: 'c', client: 'X' },
  },
  mayPublish: true,
  mayCompose: true,
  intents: {},
  path: '',
  search: '',
  hasContact: false,
  canOpen: route => open.includes(route),
}
/**
 * The joining link counts only for a record without `entTools`; `member` has them and gets the
 * feed from the same link.
 */
const consumer = { ...member.record, entTools: undefined }
const joins = '?email=ann@x.example&accessCode=1'
const streamName = (name: string) => ({ params: { streamName: name } })

// The columns are the name, the overrides, the expected route and the expected further fields;
// without the last, only the route is checked. Names in an address may contain dots:
// `main.detail.0.J. R. Hale & Co.` gives the lead `0`, up to the next dot, and the whole rest as
// the name. The old address ending in `collection.x` first tries `collections.x`, which isn't
// open, and so ends at the dashboard.
test.each<[string, Partial<StartState>, string | undefined, Partial<FirstScreen>?]>([
  ['no link', {}, 'main.articles', { isDefault: true }],
  ['may only text', only('main.smscontacts'), 'main.smscontacts', { isDefault: true }],
  ['may only send e-mails', only(dashboard), dashboard, { isDefault: true }],
  ['may only act for others', only('main.delegation'), 'main.delegation', { isDefault: true }],
  ['may do nothing', only(), undefined],

  [
    'several links: the e-mail to subscribe',
    { intents: { ecommSubscribeIntent: '7', articleIntent: 'a', urlIntent: 'u' }, path: 'main.shares.history' },
    'main.eCommunication.subscribe',
    {
      clears: 'ecommSubscribeIntent',
      params: {
        message: { subscribableid: '7' },
        referrer: [{ list: 'subscribe', dest: 'main.eCommunication.dashboard' }],
      },
    },
  ],
  ['an e-mail to schedule', { intents: { ecommScheduleIntent: '8' } }, 'main.eCommunication.schedule'],
  [
    'an e-mail, without the right to e-mails',
    { intents: { ecommScheduleIntent: '8' }, canOpen: route => route === 'main.articles' },
    'main.articles',
    { isRefused: true, clears: 'ecommScheduleIntent' },
  ],
  ['an article before bookmarks', { intents: { articleIntent: 'a', bookmarksIntent: true } }, 'main.articles', {}],
  ['bookmarks', { intents: { bookmarksIntent: true } }, 'main.articles', streamName('Bookmarks')],
  ['a link to compose', { intents: { urlIntent: 'u' } }, 'main.compose'],
  ['a link sent to this user', { intents: { urlIntent: 'u', emailIntent: 'Ann@X.example' } }, 'main.compose'],
  ['a link sent to another user', { intents: { urlIntent: 'u', emailIntent: 'bob@x.example' } }, 'main.articles'],
  ['a link, without the right to compose', { intents: { urlIntent: 'u' }, mayCompose: false }, 'main.articles'],

  ['the address of a screen', { path: 'main.shares.history' }, 'main.shares.history', { clears: 'urlPath' }],
  ['the feed’s own address', { path: 'main.articles' }, 'main.articles', { isDefault: true }],
  ['a stream', { path: 'main.articles.U.S. News' }, 'main.articles', streamName('U.S. News')],
  ['a help stream', { path: 'main.help.First steps' }, 'main.help', streamName('First steps')],
  [
    'a stream to subscribe to',
    { path: 'main.loadStreamSub.s1' },
    'main.loadStreamSub',
    { params: { streamModal: 's1' } },
  ],
  ['a conversation', { path: 'main.smschat.+15550104410' }, 'main.smschat', { params: { contactUID: '+15550104410' } }],
  ['a lead', { path: 'main.detail.12' }, 'main.detail', { params: { lid: '12' } }],
  [
    'a person in a lead',
    { path: 'main.detail.0.J. R. Hale & Co.' },
    'main.share',
    { params: { lid: '0', leadName: 'J. R. Hale & Co.' } },
  ],
  ['a lead, without the right to leads', { path: 'main.detail.0', canOpen: () => false }, 'main.articles'],
  ['an old address of contacts', { path: 'main.eCommunication.collection.contacts' }, contacts],
  ['an old address of an unknown collection', { path: 'main.eCommunication.collection.x' }, dashboard],
  [
    'the same without e-mail campaigns',
    { path: 'main.eCommunication.collection.x', canOpen: () => false },
    'main.articles',
  ],
  ['an address that does not exist or is not allowed', { path: 'main.nowhere' }, 'main.articles', { isDefault: true }],

  ['a consumer who joins', { record: consumer, search: joins }, 'main.settings.account', { offersUpgrade: true }],
  ['a member with the same link', { search: joins }, 'main.articles'],
  ['a contact from the plug-in', { hasContact: true }, 'main.contact'],
])('%s', (_, start, route, more = {}) => {
  // The row is spread last so that it wins. The merge is shallow: a row's `intents` or `record`
  // replaces the member's as a whole.
  const screen = firstScreen({ ...member, ...start })
  expect(screen?.route).toBe(route)
  // Fields that a row doesn't name may hold anything. The empty object stands in for a missing
  // screen, as `toMatchObject` needs an object.
  expect(screen ?? {}).toMatchObject(more)
})
