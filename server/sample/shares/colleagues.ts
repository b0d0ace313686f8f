/*
 * Builds, for one origin, a list of colleagues together with what each of them has shared over
 * about three years. `colleaguesAt` narrows the library to a few streams and passes that list to
 * `sharesOf` for each entry of `others`, which steps back in time and fills each share with an
 * article or with a post from `writePost`. `colleaguePost` finds such a post again by its short
 * link, and for that it depends on the `composed` mark that `writePost` sets.
 */
import type { Article } from '@/articles/types/Article'
import type { Share } from '@/articles/types/Share'
import { between, randomOf } from '../../pictures/random'
import { libraryAt } from '../articles/library'
import { DAY } from '../dates'
import { shared } from '../shared'

export const groups = {
  'g-1': 'Private clients',
  'g-2': 'Companies and foundations',
  'g-3': 'Investment research',
}

export type GroupId = keyof typeof groups

export interface Colleague {
  uuid: string
  firstName: string
  lastName: string
  /**
   * A path without an origin, unlike the pictures of posts, which carry it.
   */
  pic: string
  group: GroupId
}

type Post = 'Image' | 'Video' | 'Text'

/**
 * Colleagues who can't sign in here: how many days pass between their shares, and the kind of their posts if they don't
 * share English articles.
 */
const others: [firstName: string, lastName: string, group: GroupId, every: number, posts?: Post | 'fr'][] = [
  ['Amara', 'Diallo', 'g-1', 0.6],
  ['Henrik', 'Solberg', 'g-3', 0.7],
  ['Rosa', 'Castellanos', 'g-2', 0.75],
  ['Élodie', 'Marchand', 'g-1', 1, 'fr'],
  ['Kenji', 'Watanabe', 'g-3', 1.2],
  ['Freya', 'Whitcombe', 'g-2', 1.3, 'Image'],
  ['Mateus', 'Oliveira', 'g-1', 1.6],
  ['Ingrid', 'Vanhoutte', 'g-3', 1.9, 'Video'],
  ['Thomas', 'Beaulieu', 'g-2', 2.2, 'fr'],
  ['Nadia', 'Rahimi', 'g-1', 2.6],
  ['Owen', 'Gallagher', 'g-2', 3, 'Text'],
  ['Sofia', 'Brandt', 'g-3', 4.5],
  ['Piotr', 'Zielinski', 'g-1', 7],
]

/**
 * `writePost` goes round each list by the number of the share, so a list needs at least one entry:
 * `n % 0` is NaN, and the post would have no comment.
 */
const posts: Record<Post, Partial<Share>[]> = {
  Image: [
    { comment: 'Our terrace, this morning. Whoever says that finance is grey hasn’t been up here at seven.' },
    { comment: 'Forty clients, one long table, no slides. My favourite evening of the year.' },
  ],
  Video: [
    { comment: 'One minute on the question that I am asked most often.' },
    { comment: 'A short film about how we answer letters. Yes, by hand.' },
  ],
  Text: [
    {
      comment:
        'A client asked me today what I would do with her money if it were mine. I said that I would ask myself what it is for, and we began again from there. That was the whole meeting.',
    },
    { comment: 'Three calls, two coffees, one plan that fits on a page. A good Tuesday.' },
  ],
}

function writePost(kind: Post, origin: string, n: number): Partial<Share> {
  // For n = 10 this gives `skyline-peach-3`, as 10 % 3 is 1 and 10 % 7 is 3. The same name comes
  // back after 21 posts.
  const picture = `${origin}/pictures/article/${['table-moss', 'skyline-peach', 'cup-sky'][n % 3]}-${n % 7}.svg`
  return {
    ...posts[kind][n % posts[kind].length],
    composed: true,
    shareFormat: 'media',
    ...(kind === 'Image' && { Image: picture, Images: [picture], addedComposeMedia: true }),
    ...(kind === 'Video' && { Image: picture, video: true, videoUrl: `${origin}/media/head-of-advice.mp4` }),
  }
}

const MONTH = 31 * DAY
const OLDEST = 1100 * DAY

/** Many shares in the last month, fewer before. The latest come first. */
function sharesOf([firstName, lastName, , every, posts]: (typeof others)[number], origin: string, articles: Article[]) {
  const lang = posts === 'fr' ? 'fr' : 'en'
  const readable = articles.filter(article => article.lang === lang)
  const random = randomOf(firstName + lastName)
  const shares: Share[] = []
  // For `random()` from 0 to 1 and `every` at 0.6, shares are 0.42 to 0.78 days apart in the first
  // 31 days and twelve times as far after that, about 5 to 9 days. `every` must be above 0, or
  // `age` would stand still and the loop would not end.
  for (let age = every * DAY; age < OLDEST; age += every * DAY * (age < MONTH ? 1 : 12) * (0.7 + random() * 0.6)) {
    const postTime = new Date(Date.now() - age).toISOString()
    // ISO times can be compared as text. A missing `CreatedOn` becomes 'undefined', which sorts
    // after digits, so such an article doesn't count as known. For old shares this list can be
    // short or empty, and then an article of any age may be taken.
    const known = readable.filter(({ CreatedOn }) => String(CreatedOn) < postTime)
    // Colleagues often share the same few articles of the day.
    const article = known[between(random, 0, 5)] ?? readable[between(random, 0, readable.length - 1)]!
    // The number in `auid` is the length before this push, so it starts at 0. `sURL` gets six
    // characters, because 36 ** 5 is '100000' in base 36 and 36 ** 6 - 1 is 'zzzzzz'.
    shares.push({
      ...(posts && posts !== 'fr' ? writePost(posts, origin, shares.length) : article),
      auid: `${lastName}-${shares.length}`,
      sURL: between(random, 36 ** 5, 36 ** 6 - 1).toString(36),
      postTime,
      posted: true,
      socialNetworksShared: { LinkedIn: true, ...(random() < 0.6 && { Twitter: true }) },
    })
  }
  return shares
}

export const colleaguesAt = shared(origin => {
  const articles = libraryAt(origin).filter(
    ({ activeDate, cid, inActiveDate, Link, shareFormat, sid = '' }) =>
      cid && Link && !shareFormat && !activeDate && !inActiveDate && /news|markets|weekly|careers/.test(sid),
  )
  return others.map(other => {
    const [firstName, lastName, group] = other
    // Made from the last name alone, as is the `auid` of the shares, so two entries of `others`
    // must not have the same one.
    const uuid = `u-${lastName.toLowerCase()}`
    const colleague = { uuid, firstName, lastName, pic: `/pictures/person/${uuid}.svg`, group }
    return { colleague, shares: sharesOf(other, origin, articles) }
  })
})

/** A colleague's own post, by the id of its short link. */
export function colleaguePost(origin: string, id: string): Article | undefined {
  const shares = colleaguesAt(origin).flatMap(({ shares }) => shares)
  // A share without `composed` is passed over even when its id matches, and the caller gets
  // undefined.
  const found = shares.find(({ composed, sURL }) => composed && sURL === id)
  if (!found) return undefined
  const { auid, comment, Image, Images, shareFormat, video, videoUrl } = found
  // `addedImage` tells pictures from videos here: a video post has `Image` but no `Images`.
  return { auid, comment, Image, Images, addedImage: !!Images, shareFormat, video, videoUrl, cid: 'c-northlight' }
}
