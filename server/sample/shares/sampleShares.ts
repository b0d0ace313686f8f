/*
 * Writes the shares that an account starts with, from library articles in its language and from
 * posts of its own. `sampleShares` makes one writer and hands it to six functions in turn, which
 * add their shares through `add` and get most of the content from `article`. They work on common
 * state: `article` takes entries out of one list, and the number of shares so far helps to pick
 * the stream, the networks, the time of day and the id. So a share that is added or moved can
 * change those that come after it.
 */
import { splitTarget } from '@/articles/targetKeys'
import type { Share } from '@/articles/types/Share'
import type { NetworkKey } from '@/session/types/NetworkAccount'
import { between, randomOf } from '../../pictures/random'
import { libraryAt } from '../articles/library'
import { DAY, daysAgo } from '../dates'
import { languageOf, type Person } from '../person'
import { commentsByStream, ownPosts } from './comments'
import { dayOf, postingTimes, quarterAfter, slotOf } from './postingTimes'

/** The shares that an account has at first. Those that are due go out at once. */
export function sampleShares(person: Person): Share[] {
  const { publish, intro } = person.settings
  if (!publish || intro) return []
  const writer = shareWriter(person)
  // Comments and articles go to whoever asks first, so drafts and planned shares get theirs before
  // the more than a hundred shares of `sent`.
  for (const write of [feedStates, drafts, recommended, scheduled, sent, sentDirectly]) write(writer)
  return writer.shares
}

/** The networks of the shares, in turn. Networks that the account doesn't have are left out. */
const habits = [
  ['LinkedIn', 'Twitter'],
  ['LinkedIn', 'LinkedIn|||20114'],
  ['LinkedIn', 'Twitter', 'Facebook|||30881'],
  ['Twitter', 'webShare'],
  ['LinkedIn'],
]
const withPictures = ['LinkedIn', 'Facebook|||30881', 'IG|||40552']

/**
 * A target with an id needs that very account in the profile. One without an id needs a valid
 * profile or an entry in `extraNetworks`, which is split off first so that it isn't looked up as a
 * network itself.
 */
function hasTarget({ settings }: Person, target: string) {
  const { extraNetworks, ...networks } = settings.socialNetworks ?? {}
  const { network, id } = splitTarget(target)
  const profile = networks[network as NetworkKey]
  return id ? !!profile?.accounts?.[id] : !!(profile?.valid || extraNetworks?.[network])
}

/** In minutes behind UTC. A server that runs on UTC has its users elsewhere, where posts are planned for the day, too. */
const NEW_YORK = 300

type ShareWriter = ReturnType<typeof shareWriter>

function shareWriter(person: Person) {
  const { name, settings } = person
  const { artStreams = {}, sURLDomain = '' } = settings
  const lang = languageOf(person)
  const { origin } = new URL(sURLDomain)
  const library = libraryAt(origin).filter(({ sid = '' }) => artStreams[sid]?.lang === lang)
  // The newest articles of each stream are mostly left unshared.
  const older = library.filter(
    ({ Link, shareFormat, CreatedOn }) => Link && !shareFormat && String(CreatedOn) < daysAgo(9),
  )
  // In the order of the keys in `commentsByStream`. With all four streams of a language and five
  // `habits`, the same pair of stream and habit comes back after 20 shares.
  const streams = Object.keys(commentsByStream).filter(sid => artStreams[sid]?.lang === lang)
  // `article` shifts comments off these lists. Without a copy, the next account would find them
  // shorter.
  const words = structuredClone(commentsByStream)
  const shares: Share[] = []

  /** Adds a share that goes out after so many days; less than one day means the next quarter of an hour. */
  function add(days: number, content: Partial<Share>, targets = habits[shares.length % habits.length]!) {
    // The length is read before the push, so the first share has number 0. `auid` and `sURL` both
    // depend on this seed.
    const seed = `${name}-${shares.length}`
    const about = Date.now() + days * DAY
    // The offset is that of the share's own day, not of today, so that summer time counts. An
    // offset of 0 is falsy and gives way to 300.
    const behindUTC = new Date(about).getTimezoneOffset() || NEW_YORK
    // With 300, an instant at 02:00 UTC is 21:00 on the day before, so the times of that earlier
    // day are taken. Its 09:30 is 14:30 UTC.
    const times = postingTimes(dayOf(about, behindUTC), behindUTC)
    // At 10:07, two hours ahead is 12:07, which becomes 12:15. From a whole day on, the number of
    // the share picks one of the three times, so two neighbours on the same day don't collide.
    const moment = Math.abs(days) < 1 ? quarterAfter(about) : times[shares.length % times.length]!
    // The order matters: `content` may replace the time and the networks above it, but not `auid`,
    // `sURL` and `shared` below it. Otherwise an article's own id would win over that of the
    // share.
    shares.push({
      ...slotOf(moment, behindUTC),
      postTime: moment.toISOString(),
      socialNetworks: Object.fromEntries(targets.filter(key => hasTarget(person, key)).map(key => [key, true])),
      ...content,
      auid: `share-${seed}`,
      sURL: between(randomOf(seed), 36 ** 5, 36 ** 6 - 1).toString(36),
      shared: true,
    })
  }

  /** An article that existed so many days ago, with a comment. Each article comes once. */
  function article(days = 0, sid = streams[shares.length % streams.length]): Partial<Share> {
    // The extra day keeps the article older than its share. At 20:00, a share of four days ago at
    // 09:30 is almost four and a half days old, and an article from five days ago still precedes
    // it.
    const before = daysAgo(days + 1)
    const at = older.findIndex(entry => entry.sid === sid && String(entry.CreatedOn) < before)
    // If nothing fits, `at` is -1 and `splice` takes the last entry of `older`, whatever its
    // stream; the result is then dated back if it is too new. `older` must be long enough for all
    // callers: once it is empty, reading `found.sid` throws.
    const found = older.splice(at, 1)[0]!
    // Undefined for streams without a list, such as `s-news`, and for lists that are used up. The
    // share then isn't marked as edited either.
    const comment = words[found.sid!]?.shift()
    return {
      ...found,
      ...(comment && { comment, edited: true }),
      ...(String(found.CreatedOn) > before && { CreatedOn: before, lastUpdatedOn: before }),
    }
  }

  return { settings, lang, origin, library, shares, add, article }
}

/**
 * `add` counts in days, so an hour is a fraction of one.
 */
const hour = 1 / 24

/** Shows every state on the first cards of the home feed: the second article of some streams is shared. */
function feedStates({ library, add }: ShareWriter) {
  // Both languages can be tried for everybody: `library` holds one language, so the streams of the
  // other find no second article and add nothing. The articles come from `library`, not from
  // `older`, so they aren't used up here.
  const second = (sid: string, days: number, state: Partial<Share>) => {
    const article = library.filter(entry => entry.sid === sid)[1]
    if (article) add(days, { ...article, ...state, ...(state.comment && { edited: true }) })
  }
  // `details` repeats words of the comment, such as 'guaranteed returns' in 'enjoy guaranteed
  // returns', so the two have to change together.
  const rejected = (details: string, facet = 'Promises'): Partial<Share> => ({
    compliant: 2,
    compliance: [{ violations: [{ type: 'MESSAGE', evidences: [{ facet, details }] }] }],
  })
  second('s-trending', 1, { compliant: 1, comment: 'Worth ten minutes of your weekend. #work' })
  second('s-partners', 2, { compliant: 0, comment: 'What would you have done in their place?' })
  second('s-markets', 3, { checkCompliance: true })
  second('s-careers', 4, { ...rejected('guaranteed returns'), comment: 'Join us, and enjoy guaranteed returns.' })
  // At 10:07 this gives 09:15: an hour back, rounded up to the quarter, is still in the past.
  second('s-campaign', -hour, { postNow: true, comment: 'I had to send this on at once.' })

  second('s-trending-fr', 1, { compliant: 1, comment: 'Dix minutes de lecture pour la fin de semaine. #travail' })
  second('s-practice-fr', 2, { compliant: 0, comment: 'Qu’auriez-vous fait à leur place ?' })
  second('s-markets-fr', 3, { checkCompliance: true })
  second('s-news-fr', 4, {
    ...rejected('rendement garanti', 'Promesses'),
    comment: 'Venez nous voir : rendement garanti !',
  })
}

function picturePost({ lang, origin }: ShareWriter, n: number): Partial<Share> {
  // `n` must be 0, 1 or 2: the list doesn't start again at its end, as `habits` does.
  const [seed, comment] = ownPosts[lang].pictures[n]!
  const Image = `${origin}/pictures/article/${seed}.svg`
  return { composed: true, shareFormat: 'media', addedComposeMedia: true, Image, Images: [Image], comment }
}

/**
 * The length of the name picks the picture: 'your-first-meeting' has 18 characters and gets
 * `papers-sand-18.svg`.
 */
function documentPost({ lang, origin }: ShareWriter): Partial<Share> {
  const [name, comment] = ownPosts[lang].document
  return {
    composed: true,
    shareFormat: 'pdf',
    isUpload: true,
    Title: name,
    origTitle: name,
    Link: `${origin}/documents/${name}.pdf`,
    Image: `${origin}/pictures/article/papers-sand-${name.length}.svg`,
    comment,
  }
}

function scheduled(writer: ShareWriter) {
  const { add, article, lang, settings } = writer
  // The first of these is less than a day away and goes to a quarter of an hour. The two on day 5
  // get different times, because their numbers follow each other.
  for (const days of [2 * hour, 1, 2, 5, 5, 6, 8, 11]) add(days, article())
  // `commentsByStream` has no list for `s-pers`, so `article` doesn't choose that stream by
  // default; an article of another one is relabelled instead. The account must have `s-pers`, or
  // reading its title throws.
  add(10, { ...article(), sid: 's-pers', streamTitle: settings.artStreams!['s-pers']!.title, streamType: 'PERS' })
  if (!settings.entTools) return
  const own = lang === 'fr' ? '-fr' : ''
  add(3, { ...article(0, `s-news${own}`), nid: 'planned' })
  add(4, article(0, `s-weekly${own}`), ['LinkedIn', 'Twitter|||50226'])
  add(7, picturePost(writer, 0), withPictures)
  add(9, documentPost(writer))
}

/** Many in the last month, fewer in the year before, and only some before that. */
function sent(writer: ShareWriter) {
  const { add, article, settings } = writer
  if (settings.entTools) {
    add(-2, picturePost(writer, 1), withPictures)
    add(-3, documentPost(writer))
    // `add` and `article` get the same number of days, so that the article is there before it is
    // shared.
    add(-4, article(4), ['LinkedIn', 'Twitter|||50226'])
    add(-5, { ...article(5), hasUnscheduled: true })
    add(-12, picturePost(writer, 2), withPictures)
  }
  // This loop adds 37 shares, the next one 37 and the last 49, which takes 123 articles out of
  // `older`. Longer ranges or smaller steps need a larger library.
  for (let days = 1; days < 30; days += 0.8) add(-days, article(days))
  for (let days = 36; days < 365; days += 9) add(-days, article(days))
  for (let days = 365; days < 1100; days += 15) add(-days, article(days))
}

function sentDirectly({ add, article }: ShareWriter) {
  const ways = ['shareByEmail', 'shareByDeviceSMS', 'shareByInAppSMS', 'generateDirectLink'] as const
  // Gives days -1, -3, -5 and -7 with 0 to 3 hits. The empty list at the end matters: without it,
  // `add` would fall back to `habits` and name social networks.
  for (const [n, way] of ways.entries())
    add(-2 * n - 1, { ...article(2 * n + 1), deviceShare: true, [way]: true, posted: true, hitCount: n }, [])
  // Gives days -10, -6 and -2, with articles that are older than each of these.
  for (const [n, hitCount] of [1, 3, 0].entries())
    add(-10 + 4 * n, { ...article(10 - 4 * n), contactShare: true, contactguid: 'c-1', posted: true, hitCount }, [])
}

/**
 * One delegate is enough, but the same one must have activated permissions that include content,
 * and must not be deactivated. Without `entTools` there is none.
 */
const hasDelegate = ({ settings }: ShareWriter) =>
  Object.values(settings.entTools?.delegates ?? {}).some(
    ({ permissions, deactivated }) => permissions?.activated && permissions.content && !deactivated,
  )

const delegate = { firstName: 'Priya', lastName: 'Nair', id: 'u-delegate', email: 'priya.nair@northlight.example' }

/** Recommendations of a delegate, for owners who decide themselves. */
function recommended(writer: ShareWriter) {
  const { add, article, settings } = writer
  if (!hasDelegate(writer) || settings.entTools?.allowSuperPublisher) return
  const moments = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 12]
  for (const days of moments)
    add(days, { ...article(), delegateRec: true, delegate, ...(days === 4 && { compliant: 0 }) })
  // This date means that there is no time yet; the share gets one when the owner accepts it.
  add(76 * 365, { ...article(), delegateRec: true, delegate })
}

function drafts(writer: ShareWriter) {
  const { add, article, lang } = writer
  add(1, { ...article(), draft: true })
  add(2, { composed: true, shareFormat: 'media', comment: ownPosts[lang].draft, draft: true })
  add(3, { ...article(), draft: true, inActiveDate: daysAgo(1) })
  // Unlike in `recommended`, `allowSuperPublisher` plays no part here, and the share is a draft
  // without `delegateRec`.
  if (hasDelegate(writer)) add(4, { ...article(), draft: true, delegate })
}
