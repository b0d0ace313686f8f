/*
 * Checks which share `shownCard` puts on the card of an article. The tests fill the lists in
 * `held`, which the code under test reads, and compare the card that comes back. Each share has
 * its own `sURL` as its comment, so the comment on the card tells which share was chosen.
 */
import { beforeEach, expect, test } from 'vitest'
import { reactive } from 'vue'
import { beingDeleted, held } from '../content/shares'
import { recordOf } from '../content/lists/identity'
import type { CardItem } from '../types/CardItem'
import type { Share } from '../types/Share'
import { shownCard } from './shown'

const article: CardItem = { auid: '1', artid: 'a', Link: 'https://a.example', comment: 'Given' }
/**
 * This and the next moment must lie ahead of the clock during the run, since shares whose time has
 * come count as published.
 */
const soon = '2031-01-05T15:00:00Z'
const later = '2031-02-05T15:00:00Z'
const past = '2020-01-05T15:00:00Z'
const share = (sURL: string, more: Partial<Share>): Share => ({
  ...article,
  auid: sURL,
  sURL,
  comment: sURL,
  shared: true,
  ...more,
})

const first = share('first', { postTime: soon })
const second = share('second', { postTime: later })
const sent = share('sent', { postTime: past, posted: true })
const draft = share('draft', { draft: true })
/**
 * An article as the server sends it with a share in it: the share's fields stay, but `auid` and
 * `Link` are the article's.
 */
const asSent = (named: Share): CardItem => ({ ...named, ...article, comment: named.comment })

beforeEach(() => {
  beingDeleted.clear()
  // Fills the existing object, because the imported modules hold on to that one.
  Object.assign(held, { shares: [], history: [], recommended: [], draft: [], areLoaded: true })
})

// With the `auid` of the article, `before` keeps the second share on the card although the first
// is due earlier.
test.each<[string, Partial<typeof held>, CardItem, before: CardItem | undefined, expected: string]>([
  ['the next that is planned', { shares: [second, first] }, article, undefined, 'first'],
  ['the one that it has shown before', { shares: [second, first] }, article, { ...second, auid: '1' }, 'second'],
  ['the one that the server names', { shares: [first, second] }, asSent(second), undefined, 'second'],
  ['another when that is gone', { shares: [first] }, asSent(second), undefined, 'first'],
  ['a new one when that has gone out', { shares: [first], history: [sent] }, asSent(sent), undefined, 'first'],
  ['what went out, rather than a draft', { history: [sent], draft: [draft] }, article, undefined, 'sent'],
  ['what went out too long ago for the lists', { draft: [draft] }, asSent(sent), undefined, 'sent'],
  ['a draft', { draft: [draft] }, article, undefined, 'draft'],
  ['none, and its own comment', {}, article, undefined, 'Given'],
  ['until the lists are loaded, what the server names', { areLoaded: false }, asSent(first), undefined, 'first'],
])('the card of an article shows %s', (_, lists, record, before, expected) => {
  Object.assign(held, lists)
  const { comment, shared } = shownCard(record, undefined, before)
  // Drafts count as shared here too, as `share` sets that for all; only the article's own comment
  // comes without it.
  expect([comment, !!shared]).toEqual([expected, expected !== 'Given'])
})

test('while its share is being deleted, a card shows the article, whose record nobody has written to', () => {
  held.shares = [first]
  const record = reactive({ ...article })
  const shown = shownCard(record)
  expect([shown.sURL, recordOf(shown) === record]).toEqual(['first', true])
  beingDeleted.add('first')
  // With its only share being deleted, the card is the record itself, not a copy.
  expect(shownCard(record)).toBe(record)
  expect(record).toEqual(article)
})

test('an article that is only a comment keeps its words when its draft is gone', () => {
  // Without a link only the words are left. `edited` would otherwise blank the comment once the
  // share is gone.
  const { Link: _, ...words } = asSent(draft)
  expect(shownCard({ ...words, edited: true })).toMatchObject({ comment: 'draft', draft: undefined })
})

test('lists of shares show each as it is', () => {
  Object.assign(held, { shares: [first], history: [sent] })
  // `toBe` asks for the same object: in this list no share is merged into the record.
  expect(shownCard(sent, { list: 'history' })).toBe(sent)
})
