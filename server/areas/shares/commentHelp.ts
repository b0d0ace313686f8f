/*
 * Answers what a comment editor asks while someone writes: quotes for an article, fixed lists of
 * hashtags and mentions, and people or companies to mention. Quotes come from the article's own
 * text or from `writeComments`, depending on a flag in the request. Nothing is stored here; the
 * answers are put together from the request, the account's library, the world's people and the
 * constants below.
 */
import type { SuggestedQuote } from '@/articles/types/Share'
import type { Article } from '@/articles/types/Article'
import type { AICommentPreference } from '@/session/types/AICommentPreference'
import * as is from '../../is'
import { bodyOf } from '../../request'
import { writeComments } from '../../sample/articles/generatedComments'
import { textOf } from '../../sample/articles/library'
import { slug } from '../../sample/articles/topic'
import { colleaguesIn } from '../../sample/delegations'
import { area } from '../../world'
import { libraryFor } from '../content/library'
import { articleAt } from '../content/links'

/** Help with writing a comment: quotes, generated comments, hashtags and mentions. */
export const commentHelp = area()

commentHelp.post('/getArticleQuotes', async c => {
  const { url, lang, terms, hasChatGPT, commentPref } = await bodyOf(c, {
    url: is.optional(is.text),
    lang: is.text,
    terms: is.listOf(is.text),
    hasChatGPT: is.flag,
    commentPref: is.nullable(is.record<AICommentPreference>({})),
  })
  const article = articleAt(libraryFor(c), url)
  // Past this line, `hasChatGPT` implies an article, which `article!` below relies on. Without the
  // flag, an unknown address just gives an empty list.
  if (hasChatGPT && !article) return c.json({ key: 'No choices in response' })

  // Spaces and punctuation go, while accented letters stay: "épargne-retraite" becomes
  // "épargneretraite". Terms with nothing left are dropped, so no empty hashtag goes out.
  const tags = terms.map(term => term.replace(/[^\p{L}\d]+/gu, '')).filter(Boolean)
  // Generated comments bring separate hashtags only with the preference `little`; quotes from the
  // article get the first two terms.
  const hashtags = hasChatGPT && commentPref?.hashtag !== 'little' ? [] : tags.slice(0, 2)
  const quotes = hasChatGPT ? writeComments(article!, lang, commentPref) : article ? quotesFrom(article) : []
  return c.json({
    items: quotes.map(quote => ({ quote, hashtags, responseId: crypto.randomUUID() })) satisfies SuggestedQuote[],
  })
})

/** The first sentence of each paragraph. */
const quotesFrom = (article: Article) =>
  [article.Description ?? '', ...textOf(article)].flatMap(text => text.match(/^.+?[.?!](?= |$)/)?.[0] ?? [])

commentHelp.post('/articleQuotesFeedback', c => c.json({}))

// The organisation's hashtags and mentions, by language.

const hashtags = {
  en: ['northlight', 'financialplanning', 'retirement', 'pensions', 'investing', 'advice', 'springclean'],
  fr: ['northlight', 'planification', 'retraite', 'épargne', 'placements', 'conseil'],
}
const mentions = { en: ['northlight', 'harborpost', 'ledgerdaily'], fr: ['northlight', 'portdattache'] }

/**
 * Wraps each word in an object under `key`: `{ en: ['advice'] }` with `hashtag` becomes `{ en: [{
 * hashtag: 'advice' }] }`.
 */
const listed = (words: Record<string, string[]>, key: string) =>
  Object.fromEntries(Object.entries(words).map(([lang, list]) => [lang, list.map(word => ({ [key]: word }))]))

commentHelp.get('/getHashtags', c => c.json(listed(hashtags, 'hashtag')))
commentHelp.get('/getMentions', c => c.json(listed(mentions, 'mention')))

const companies = [
  { id: '20114', name: 'Northlight Advisory', headline: 'Financial services · Lyon' },
  { id: '20533', name: 'Harbor Post', headline: 'Newspapers · Leeds' },
  { id: '20597', name: 'Good Practice', headline: 'Professional training · Ghent' },
]

/** Finds people and companies on LinkedIn by name. */
commentHelp.get('/liMentionsTypeahead', c => {
  const typed = slug(c.req.query('search') ?? '')
  const people = colleaguesIn(c.get('world').people).map(({ id, firstName, lastName, pic }) => {
    const name = `${firstName} ${lastName}`
    return { name, member: `li:person:${id}`, headline: 'Northlight Advisory', profilePicture: pic, notCompany: true }
  })
  const pages = companies.map(({ id, ...page }) => ({
    ...page,
    member: `li:organization:${id}`,
    profilePicture: `/pictures/page/${id}.svg`,
    notCompany: false,
  }))
  // Every text includes the empty string, so without the check on `typed` an empty search would
  // list everybody. Both sides pass through `slug` to be compared in the same form.
  const found = [...people, ...pages].filter(({ name }) => typed && slug(name).includes(typed))
  return c.json(found.map(entry => ({ ...entry, vanityName: slug(entry.name) })))
})
