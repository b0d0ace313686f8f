/*
 * Checks how a comment is cut to its budget and how its hashtags, mentions and objected words are
 * marked. The cutting is tested on plain text; the markup is first read by the DOM, so that the
 * tests compare what a reader sees and not how it is escaped. Settings and language are shared
 * state that decide on cutting and on the link's words, so they are reset before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { setInitLang, setLang } from '@/session/LangService'
import { user } from '@/session/UserData'
import { commentBudget, formatComment, hashComment, markObjected, unsafeComment } from './comment'

beforeEach(async () => {
  user.settings = {}
  await setInitLang()
  await setLang('en')
})

test.each([
  ['x'.repeat(135), 135, false],
  ['x'.repeat(140), 120, true],
  ['a\nb\nc\nd', 5, true],
  [`${'x'.repeat(60)}\n${'y'.repeat(10)}`, 71, false],
  ['a\r\n\r\n\r\nb', 5, false],
  [`${'x'.repeat(50)}\n${'y'.repeat(100)}`, 121, true],
])('%j is cut to %i characters', (comment, length, overflow) => {
  // With several lines, a short line counts as 45. In "a, b, c, d" the third reaches 135, so "d"
  // is dropped and 5 characters stay. In the last case 50 are used, which leaves 135 - 50 - 15 =
  // 70 of the second line: 50 + 1 + 70 = 121.
  const kept = formatComment(comment, 135, 45)
  expect([kept.comment.length, kept.overflow]).toEqual([length, overflow])
})

test('a comment of short lines has a smaller budget', () => {
  const comments = ['one line', 'two\nlines', 'more\nthan\nthree\nlines']
  expect(comments.map(comment => commentBudget(comment)[0])).toEqual([135, 105, 60])
  // The flag for a comment alone decides before the line breaks are looked at.
  expect(commentBudget(comments[2]!, true)).toEqual([800, 40])
})

/** `apart`: the texts that are marked, bold or links. */
function drawn(markup: { html: string }) {
  // A line break becomes an element without text, so `text` equals the comment only if that has no
  // line breaks.
  const page = document.createElement('p')
  page.innerHTML = markup.html
  const apart = [...page.querySelectorAll('b, a, mark')].map(element => element.textContent)
  return { page, text: page.textContent, apart }
}

test.each([
  ['costs < 60 € & more #advice', ['#advice']],
  ['#client_trust/2026+more #', ['#client_trust/2026']],
  ['#Élan and #žluť', ['#Élan', '#žluť']],
  ['thanks #client trust and @Zoë (O.) Ström', ['#client trust', '@Zoë (O.) Ström']],
  ['@Ana Lima, @Ana Lima Prado, @Ana Lima', ['@Ana Lima', '@Ana Lima Prado', '@Ana Lima']],
  ['<img src=x onerror=alert(1)>', []],
])('marks hashtags and mentions in %j', (comment, apart) => {
  // The quote in "prado"x" must be encoded in the link, and a mention without `vanityName` is bold
  // instead of a link. "Ana Lima" is the start of another name, so the longer one has to be tried
  // first.
  const linkedinMentions = [
    { mention: 'Ana Lima', vanityName: 'ana' },
    { mention: 'Ana Lima Prado', vanityName: 'prado"x' },
    { mention: 'Zoë (O.) Ström' },
  ]
  // "#Client Trust" is found in any case and keeps the comment's spelling. "#advice" has no space,
  // so the general hashtag pattern finds it.
  const shown = drawn(hashComment(comment, { linkedinMentions, HashtagsAndMentions: '#Client Trust,#advice' }))
  expect(shown.text).toBe(comment)
  expect(shown.apart).toEqual(apart)
  for (const link of shown.page.querySelectorAll('a'))
    expect(link.getAttribute('href')).toMatch(/\/in\/(ana|prado%22x)$/)
})

test('marks only the objected words, in any place', () => {
  // The words are sought in the plain text, before it is escaped, so "&" matches itself and not a
  // part of an entity.
  const shown = drawn(markObjected('Guaranteed: 60% & more\n#guarantee < 38', ['GUARANTEE', '60', '38', '&']))
  expect(shown.apart).toEqual(['Guarantee', '60', '&', 'guarantee', '38'])
  expect(drawn(markObjected('#free', [])).apart).toEqual([])
})

test('only the original card cuts a comment, and never a quote', async () => {
  // 200 characters on one line are over the budget of 135 and are cut to 120, just after a space.
  // The space before the dots is the second one in the pattern. Without `Link` this would be a
  // comment alone, with a budget of 800, as in the last check.
  const article = { comment: 'word '.repeat(40), Link: 'https://harborpost.example/a' }
  expect(drawn(unsafeComment(article)).text).toBe(article.comment)
  user.settings = { disObj: { origCard: true } }
  expect(drawn(unsafeComment(article)).text).toMatch(/word {2}\.\.\. see more$/)
  await setLang('fr')
  expect(drawn(unsafeComment(article)).text).toMatch(/\.\.\. voir plus$/)
  expect(drawn(unsafeComment({ ...article, fromQuote: true })).text).toBe(article.comment)
  expect(drawn(unsafeComment({ comment: article.comment })).text).toBe(article.comment)
})
