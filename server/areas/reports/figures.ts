/*
 * Turns shares into entries, each with its author, its time and the reactions to its posts, and
 * calculates the figures of the reports from lists of them. A report starts from the user's own
 * entries or those of the organisation, cuts them to the requested days and then groups, sums or
 * ranks them. The helpers work on any list of entries, so the same sums serve one person, one type
 * of content or the whole organisation. Shares to single people stay in the entries but have no
 * posts, and the lists of posts leave them out.
 */
import type { Share } from '@/articles/types/Share'
import { between, randomOf } from '../../pictures/random'
import { momentIn, numberIn, ZONES } from '../../request'
import { MINUTE } from '../../sample/dates'
import type { Person } from '../../sample/person'
import { colleaguesAt, groups, type Colleague, type GroupId } from '../../sample/shares/colleagues'
import { accountOf, originOf, settingsOf, type Call } from '../../world'
import { reactionsOf, type Reactions } from '../shares/reactions'
import { isDirect, isUnsent, sharesOf } from '../shares/store'

// All reports calculate their figures from one list of shares.

/** A share that went out, with the reactions to each of its posts. */
export interface Entry {
  by: Colleague
  share: Share
  at: number
  posts: Reactions[]
}

/**
 * The group follows from the length of the last name, so it stays the same between requests. With
 * four groups, a name of six letters lands on index 2, the third group. The settings must hold a
 * profile.
 */
const samplePerson = ({ settings }: Person): Colleague => {
  const { firstName, lastName, pic = '' } = settings.profile!
  const names = Object.keys(groups) as GroupId[]
  return { uuid: settings.uuid!, firstName, lastName, pic, group: names[lastName.length % names.length]! }
}

/**
 * Planned and unsent shares drop out here, so later steps can rely on a post time. A direct share
 * gets an empty list of posts and so adds nothing to the totals.
 */
const entriesOf = (by: Colleague, shares: Iterable<Share>): Entry[] =>
  [...shares]
    .filter(share => share.posted && !isUnsent(share))
    .map(share => ({
      by,
      share,
      at: new Date(share.postTime!).getTime(),
      posts: isDirect(share) ? [] : reactionsOf(share),
    }))

export const ownEntries = (c: Call) => entriesOf(samplePerson(accountOf(c)), sharesOf(c).values())

/** The shares of the whole organisation. A user without one has only their own. */
export function allEntries(c: Call): Entry[] {
  const cid = settingsOf(c).entTools?.cid
  if (!cid) return ownEntries(c)
  // The members are the people of this world with the same cid. The sample colleagues come on top
  // and are not filtered by it.
  const members = [...c.get('world').people.values()].filter(({ settings }) => settings.entTools?.cid === cid)
  return [
    ...members.flatMap(member => entriesOf(samplePerson(member), sharesOf(c, member).values())),
    ...colleaguesAt(originOf(c)).flatMap(({ colleague, shares }) => entriesOf(colleague, shares)),
  ]
}

/**
 * The first and last moment of the requested days. Without a time zone in the request, they are days of the server's.
 */
export function requestedPeriod(c: Call): [from: number, to: number] {
  // With a zone, the day is first read as UTC and then moved by the zone's minutes, which count
  // behind UTC. A start day with sdtz=300 begins at 05:00 UTC, midnight five hours west. A zone of
  // 0 still counts as given, because the query text "0" is truthy.
  const moment = (day: string, time: string, zone: string) =>
    momentIn(c, day, c.req.query(zone) ? `${time}Z` : time) + numberIn(c, zone, ZONES, 0) * MINUTE
  return [moment('sd', 'T00:00:00.000', 'sdtz'), moment('ed', 'T23:59:59.999', 'edtz')]
}

export function inPeriod(c: Call, entries: Entry[]): Entry[] {
  const [from, to] = requestedPeriod(c)
  return entries.filter(({ at }) => from <= at && at <= to)
}

export const sum = <T>(list: T[], count: (entry: T) => number) => list.reduce((total, entry) => total + count(entry), 0)

/**
 * A Map keeps the order of insertion: groups come in the order of their first entry, and entries
 * keep the order of the list. Callers that take the first entry of a group depend on this.
 */
export function groupBy<Key, T>(list: T[], keyOf: (entry: T) => Key) {
  const groups = new Map<Key, T[]>()
  for (const entry of list) {
    const key = keyOf(entry)
    const group = groups.get(key)
    if (group) group.push(entry)
    else groups.set(key, [entry])
  }
  return groups
}

/**
 * Shares are counted by posts, not by entries: one share that went to three networks counts as
 * three.
 */
export function totalOf(posts: Reactions[]) {
  const total = (key: 'clicks' | 'likes' | 'comments') => sum(posts, post => post[key])
  return { shares: posts.length, clicks: total('clicks'), likes: total('likes'), comments: total('comments') }
}

export const totalOfAll = (entries: Entry[]) => totalOf(entries.flatMap(({ posts }) => posts))

/** The reports rank by this. */
export function responseTo(posts: Reactions[]) {
  const { clicks, comments, likes } = totalOf(posts)
  return clicks + likes + comments
}

export type ContentType = 'article' | 'pdf' | 'video' | 'image' | 'text'

/**
 * The order of the tests decides. A pdf stays a pdf even with a link, a link makes an article even
 * with an image, and a share that was not composed is an article whatever else it lacks.
 */
export function typeOf({ composed, Image, Link, shareFormat, video }: Share): ContentType {
  if (shareFormat === 'pdf') return 'pdf'
  if (video) return 'video'
  if (Link || !composed) return 'article'
  return Image ? 'image' : 'text'
}

/**
 * Readers are mere numbers drawn up to this limit. A lower limit would make more of them meet
 * again in other shares.
 */
const AUDIENCE = 9000

/** The people who clicked, with the number of shares that each has read. */
export function readersOf(entries: Entry[]): Map<number, number> {
  const readers = new Map<number, number>()
  for (const { posts, share } of entries) {
    // Each share gets a generator of its own, made from its sURL. One draw is made per click, and
    // an eighth of the draws, rounded down, is left out: 16 clicks give at most 14 readers, and
    // fewer than 8 clicks lose none.
    const random = randomOf(`${share.sURL} readers`)
    const clicks = sum(posts, post => post.clicks)
    // Some people click more than once.
    const people = new Set(
      Array.from({ length: clicks }, () => between(random, 1, AUDIENCE)).slice(Math.floor(clicks / 8)),
    )
    // The set holds a person once per share, so this counts shares read and not clicks.
    for (const reader of people) readers.set(reader, (readers.get(reader) ?? 0) + 1)
  }
  return readers
}

/**
 * A repeat reader has read at least two of the shares. Several clicks on a single share do not
 * make one.
 */
export function audienceOf(entries: Entry[]) {
  const visits = [...readersOf(entries).values()]
  return { totalReaders: visits.length, repeatReaders: visits.filter(count => count > 1).length }
}

// The requested days, without shares to single people.

export const isPost = ({ share }: Entry) => !isDirect(share)
export const ownPosts = (c: Call) => inPeriod(c, ownEntries(c)).filter(isPost)
export const allPosts = (c: Call) => inPeriod(c, allEntries(c)).filter(isPost)

/**
 * Looks only among the posts that the user may count as the organisation's, so a uuid from
 * elsewhere gives an empty list.
 */
export const postsOf = (c: Call, uuid: string) => allPosts(c).filter(({ by }) => by.uuid === uuid)
