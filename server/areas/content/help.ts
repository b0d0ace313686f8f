/*
 * Serves the organisation's help as a stream of articles, the page behind each article, and an
 * introduction film. `/getHelpArticles` builds links of the form `/guides/sid/n`, and the guide
 * route resolves them against the same `helpSubjects`. Both pick the language from the account, so
 * a link opens the guide at that position in the language in force at that moment.
 */
import { html } from 'hono/html'
import type { Article } from '@/articles/types/Article'
import type { Stream } from '@/session/types/Stream'
import { answerPage } from '../../page'
import { nextPicture } from '../../pictures/articles'
import { helpSubjects } from '../../sample/articles/help'
import { daysAgo } from '../../sample/dates'
import { languageOf } from '../../sample/person'
import { area, originOf, settingsOf, type Call } from '../../world'

/** Help articles of the organisation. Other users get the client's own help. */
export const help = area()

const subjects = (c: Call) => helpSubjects[languageOf(c.get('account'))]

help.get('/getHelpArticles', c => {
  // An empty `order` and no lists: such users have no help from here.
  if (!settingsOf(c).entTools) return c.json({ order: [] })
  const origin = originOf(c)
  const order = subjects(c).map(({ checked, sid, title }): Partial<Stream> => ({
    sid,
    title,
    checked,
    count: 2,
    sectionCount: 1,
    bgColor: '#FFFFFF',
  }))
  // Pairs of `sid` and articles, which end up beside `order` in one answer. A subject therefore
  // can't have the `sid` `order`, or it would replace that field.
  const lists = subjects(c).map(({ guides, sid, title: streamTitle }, subject) => [
    sid,
    guides.map(({ summary, title }, n): Article => {
      // Five numbers are set aside for each subject: the second guide of the third subject gets 1
      // + 5 * 2 = 11. A sixth guide would share its number with the next subject's first.
      const Image = `${origin}/pictures/article/${nextPicture(['table', 'paths', 'papers', 'chart'], n + 5 * subject)}.svg`
      const CreatedOn = daysAgo(30 * (n + 1))
      return {
        auid: `${sid}-${n}`,
        sid,
        streamTitle,
        Title: title,
        Description: summary,
        Link: `${origin}/guides/${sid}/${n}`,
        Domain: 'northlight.example',
        Image,
        CreatedOn,
        readOnly: true,
      }
    }),
  ])
  return c.json({ order, ...Object.fromEntries(lists) })
})

help.get('/guides/:sid/:index', c => {
  const { index, sid } = c.req.param()
  // An unknown `sid`, an index past the end and one that isn't a number all give undefined, and so
  // a 404.
  const found = subjects(c).find(subject => subject.sid === sid)?.guides[Number(index)]
  if (!found) return c.notFound()
  return answerPage(
    c,
    found.title,
    html`<p>${found.summary}</p>
      <p>${found.text}</p>`,
    languageOf(c.get('account')),
  )
})

/** The introduction film for users without an organisation. */
help.get('/tutorial', c =>
  c.html(
    html`<!doctype html><title>Getting started</title
      ><style>
        body {
          margin: 0;
        }
        video {
          width: 100%;
          height: 100vh;
          background: #1d1b22;
        }</style
      ><video src="/media/head-of-advice.mp4" controls autoplay></video>`,
  ),
)
