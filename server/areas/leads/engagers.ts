/*
 * Makes up the reactions to the user's LinkedIn posts and lists them by the people behind them.
 * The reactions aren't stored: each request derives them from the user's own entries, with as many
 * likes and comments as the entry reports. They are then narrowed to the dates asked for, grouped
 * by person, and split into dismissed and other leads by the user's settings.
 */
import { html } from 'hono/html'
import type { SocialInteraction } from '@/prospects/records'
import type { DismissedLead } from '@/session/types/UserSettings'
import { needs } from '../../guard'
import { answerPage } from '../../page'
import { between, randomOf } from '../../pictures/random'
import { momentIn } from '../../request'
import { HOUR } from '../../sample/dates'
import { engagerComments, engagerWith, followers, type Engager } from '../../sample/leads/engagers'
import { colleaguesAt } from '../../sample/shares/colleagues'
import { area, originOf, perAccount, settingsOf, type Call } from '../../world'
import { groupBy, ownEntries } from '../reports/figures'

/** People who liked or commented on the user's posts on LinkedIn. Their number matches the reports. */
export const engagers = area()

/** `/sample/leads?many=1000` adds so many likes to the latest post. */
export const extraEngagers = perAccount(() => ({ size: 0 }))

/**
 * Colleagues are marked as internal, so that the list can leave them out when the settings say so.
 */
function allEngagers(origin: string): Engager[] {
  const colleagues = colleaguesAt(origin).map(({ colleague: { firstName, lastName, pic, uuid } }) => ({
    id: uuid,
    name: `${firstName} ${lastName}`,
    headline: 'Northlight Advisory',
    pic,
    isInternal: true,
  }))
  return [...followers, ...colleagues]
}

function interactionsOf(c: Call): { by: Engager; interaction: SocialInteraction }[] {
  const origin = originOf(c)
  const people = allEngagers(origin)

  // Newest first, because the extra likes below go to `posts[0]`, the latest LinkedIn post.
  const posts = ownEntries(c)
    .sort((a, b) => b.at - a.at)
    .flatMap(({ at, posts, share }) => posts.map(post => ({ ...post, at, share })))
    .filter(({ network }) => network === 'LinkedIn')

  // `hours` is the time between the post and the reaction. The presence of a comment decides the
  // type, so a reaction without one is a like.
  const react = ({ at, share }: (typeof posts)[number], by: Engager, hours: number, Comment?: string) => ({
    by,
    interaction: {
      engagerId: by.id,
      'Engager name': by.name,
      'Engager headline': by.headline,
      'Engager profile URL': `${origin}/sample/profile/${by.id}`,
      engagerProfilePicture: by.pic,
      'Date/time engaged': new Date(at + hours * HOUR).toISOString(),
      Type: Comment ? ('COMMENT' as const) : ('LIKE' as const),
      Comment,
      Content: share.comment || share.Title,
      'Content URL': `${settingsOf(c).sURLDomain}${share.sURL}`,
      'Content Image': share.Image,
    },
  })

  const reactions = posts.flatMap(post => {
    // The post's own link and target decide who reacts first, so that posts differ in their
    // people.
    const first = between(randomOf(post.share.sURL + post.target), 0, people.length)
    // Wraps around at the end of the list: with 10 people and `first` at 8, the fourth (`n` = 3)
    // is person 1. Likes go through neighbours an hour apart. Comments take every fifth person at
    // intervals of 7 hours, so the third comment is by `nth(10)`, after 21 hours.
    const nth = (n: number) => people[(first + n) % people.length]!
    // Reactions arrive faster than at these intervals, so none is in the future.
    return [
      ...Array.from({ length: post.likes }, (_, n) => react(post, nth(n), n + 1)),
      ...Array.from({ length: post.comments }, (_, n) =>
        react(post, nth(n * 5), (n + 1) * 7, engagerComments[(first + n) % engagerComments.length]),
      ),
    ]
  })
  // Without a LinkedIn post there is nothing to like, so the length is 0 and `posts[0]!` isn't
  // reached.
  const others = Array.from({ length: posts[0] ? extraEngagers(c).size : 0 }, (_, n) =>
    react(posts[0]!, engagerWith(n), 0),
  )
  return [...reactions, ...others]
}

const timeOf = ({ interaction }: { interaction: SocialInteraction }) => Date.parse(interaction['Date/time engaged'])

/** A dismissal lasts for ever, until a date, or until the next reaction. */
const isInForce = ({ expiry, lastInteraction }: DismissedLead, latest: number) =>
  expiry !== null ? expiry > Date.now() : lastInteraction === null || latest <= lastInteraction

function mayListEngagers(c: Call) {
  const { allowSocialInteractionCapture, enableSocialInteractionLeads } = settingsOf(c).entTools ?? {}
  return allowSocialInteractionCapture && enableSocialInteractionLeads
}

engagers.get('/getSocialInteractionsLeads', needs(mayListEngagers), c => {
  const { canCollectSocialInteractionData, dismissedLeads = [], hideInternalLeads } = settingsOf(c)
  // A user who hasn't agreed to the collection gets an empty list, not an error as from the guard.
  if (!canCollectSocialInteractionData) return c.json({ items: [] })

  // The range runs from the start of the first day to the last millisecond of the last, both
  // included.
  const [from, to] = [momentIn(c, 'sd', 'T00:00:00.000'), momentIn(c, 'ed', 'T23:59:59.999')]
  const asked = interactionsOf(c).filter(reaction => from <= timeOf(reaction) && timeOf(reaction) <= to)
  const dismissals = groupBy(dismissedLeads, ({ engagerId }) => engagerId)
  const listed = [...groupBy(asked, ({ by }) => by.id)].filter(([id, interactions]) => {
    // The first reaction is enough to tell: a group exists only if it has one, and all in it are
    // by the same person.
    if (hideInternalLeads && interactions[0]!.by.isInternal) return false
    // For former days, only the reactions up to then count.
    const latest = Math.max(...interactions.map(timeOf))
    // One dismissal in force is enough, even if others have run out. Without an expiry, a
    // dismissal that noted a last reaction at 10:00 no longer holds once `latest` is 12:00.
    const isDismissed = !!dismissals.get(id)?.some(entry => isInForce(entry, latest))
    // The same comparison serves both lists: `getDismissed=t` keeps the dismissed people, anything
    // else keeps the rest.
    return isDismissed === (c.req.query('getDismissed') === 't')
  })
  return c.json({ items: listed.flatMap(([, interactions]) => interactions.map(({ interaction }) => interaction)) })
})

engagers.get('/sample/profile/:id', c => {
  const id = c.req.param('id')
  // People made by `engagerWith` aren't in the list, so they are made again from the number that
  // follows the first three characters of their id.
  const person = allEngagers(originOf(c)).find(engager => engager.id === id) ?? engagerWith(Number(id.slice(3)))
  return answerPage(
    c,
    person.name,
    html`<p>${person.headline}</p>
      <p>This page stands in for LinkedIn.</p>`,
  )
})
