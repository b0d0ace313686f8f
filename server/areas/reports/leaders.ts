/*
 * Ranks the people of an organisation by their posts in the requested days and shows what the best
 * of them shared. The handlers take their entries from the shared figures, so the period and the
 * choice of people are settled before anything is grouped here. The leaderboard groups posts by
 * person, scores and sorts the groups, and adds each person's best share.
 */
import type { LeaderboardEntry, TopShare, UserGroups } from '@/insights/records'
import { groups, type GroupId } from '../../sample/shares/colleagues'
import { accountOf, area } from '../../world'
import { allPosts, groupBy, postsOf, responseTo, sum, typeOf, type Entry } from './figures'

/** The colleagues who share with the most success. */
export const leaders = area()

const MOST_STREAMS = 3

leaders.get('/getLeaderTopStreams', c => {
  // Shares without a stream title go first, since the grouping below takes the title as given.
  const shared = postsOf(c, c.req.query('uuid') ?? '').filter(({ share }) => share.streamTitle)
  const streams = [...groupBy(shared, ({ share }) => share.streamTitle!)]
  // Streams rank by the number of shares, not by the response to them. On a tie the stream met
  // first stays ahead.
  streams.sort(([, a], [, b]) => b.length - a.length)
  return c.json(streams.slice(0, MOST_STREAMS).map(([title]) => title))
})

leaders.get('/getUserGroups', c =>
  c.json({ numberOfClientGroups: Object.keys(groups).length, groups } satisfies UserGroups),
)

/** The best share that colleagues may share, too. */
function topShareOf(entries: Entry[]): TopShare | undefined {
  // The filter makes a new list, so the sort below does not reorder the caller's entries.
  const open = entries.filter(({ share }) => share.cid || share.composed)
  const [best] = open.sort((a, b) => responseTo(b.posts) - responseTo(a.posts))
  if (!best) return undefined
  const { CreatedOn, Domain, Image, Images, Link, Title, ...share } = best.share
  const type = typeOf(best.share)
  // A pdf has no name of its own here and goes out as an article.
  return {
    type: type === 'image' ? 'Image' : type === 'video' ? 'Video' : type === 'text' ? 'Text' : 'article',
    title: Title,
    comment: share.comment,
    link: Link,
    videoUrl: share.videoUrl,
    image: Image,
    images: Images,
    domain: Domain,
    createdOn: CreatedOn,
    activeDate: share.activeDate,
    inActiveDate: share.inActiveDate,
    sid: share.sid,
    sURL: share.sURL,
    artid: share.artid,
  }
}

/** If the user ranks lower, they take the last of these places. */
const FIRST = 10

leaders.get('/getLeaderboard', c => {
  const group = c.req.query('grp')
  const own = accountOf(c).settings.uuid
  // The group is chosen before the ranking, so ranks count within that group.
  const posts = allPosts(c).filter(({ by }) => !group || by.group === group)
  // Each post scores a point, as does each click, like and comment: 3 posts with 10 clicks, 4
  // likes and 1 comment make 18.
  const people = [...groupBy(posts, ({ by }) => by.uuid).values()]
    .map(entries => ({
      by: entries[0]!.by,
      entries,
      score: sum(entries, ({ posts }) => posts.length + responseTo(posts)),
    }))
    .sort((a, b) => b.score - a.score)
  // Ranks are fixed before the user's row moves, so the row still shows the real rank.
  const ranking = people.map(({ by, entries, score }, index): LeaderboardEntry => ({
    ...by,
    group: groups[by.group as GroupId],
    rank: index + 1,
    score,
    currentUser: by.uuid === own,
    topShare: topShareOf(entries),
  }))
  // The index is -1 when the user has no posts in the period, and nothing moves. A user ranked
  // 14th is taken out at index 13 and put in at index 9; the former tenth follows directly after.
  // The list is not cut.
  const at = ranking.findIndex(({ currentUser }) => currentUser)
  if (at >= FIRST) ranking.splice(FIRST - 1, 0, ...ranking.splice(at, 1))
  return c.json(ranking)
})
