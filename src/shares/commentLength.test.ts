/*
 * Runs a table of shares and comments through charactersLeft and compares what is left on four
 * targets.
 */
import { expect, test } from 'vitest'
import type { Share } from '@/articles/types/Share'
import { charactersLeft } from './commentLength'

/**
 * The domain has 19 characters, so the link that LinkedIn gets beside a picture counts 19 + 7 = 26
 * and leaves 2974.
 */
const links = { sURLDomain: 'https://go.example/', placeholder: 'https://go.example/x7Kq' }
const Link = 'https://www.harborpost.com/pensions/a-long-way-to-go'
/**
 * The value false makes no difference: only the keys are searched for "LinkedIn".
 */
const toLinkedIn = { 'LinkedIn|||20114': false }

/**
 * The numbers of a row follow the order of these targets. The last one has the limit of a web
 * page, 2000.
 */
const count = (share: Partial<Share>, comment: string) =>
  ['LinkedIn|||20114', 'Twitter', 'Facebook|||30', 'webShare'].map(target =>
    charactersLeft(target, { auid: 'a', ...share }, comment, links),
  )

// In "our.io", LinkedIn counts 6 characters and a space, which leaves 2993, while X counts a link
// of 23 and leaves 257. The article's link has 52 characters: after "Read " it takes 57 on
// LinkedIn, but 28 on X.
test.each<[string, Partial<Share>, string, number[]]>([
  ['nothing written', {}, '', [3000, 280, 3000, 2000]],
  ['an article’s link, on X', { Link }, '', [3000, 256, 3000, 2000]],
  ['a comment that holds it already', { Link }, `Read ${Link}`, [2943, 252, 2943, 1943]],
  ['a comment that holds its short link', { Link, sURL: 'x7Kq' }, 'At go.example/x7Kq', [2982, 262, 2982, 1982]],
  ['the sample of a link', { Link }, 'Read https://go.example/x7Kq', [2972, 252, 2972, 1972]],
  ['the token of a link', { Link }, 'Read [commentURL]', [2972, 252, 2972, 1972]],
  ['the share’s own short link', { Link, sURL: 'k3v9qx' }, 'Read https://go.example/k3v9qx', [2972, 252, 2972, 1972]],
  ['two units for an emoji', {}, '😀', [2998, 278, 2998, 1998]],
  ['one more for a name at the start, on X', {}, '@amy', [2996, 275, 2996, 1996]],
  [
    'one more for an address at the end, on LinkedIn',
    { socialNetworks: toLinkedIn },
    'our.io',
    [2993, 257, 2994, 1994],
  ],
  ['no more when a space follows it', { socialNetworks: toLinkedIn }, 'our.io ', [2993, 256, 2993, 1993]],
  ['no more for the end of a sentence', { socialNetworks: toLinkedIn }, 'Yes.', [2996, 276, 2996, 1996]],
  ['a link beside a picture, on LinkedIn', { Link, addedImage: true }, '', [2974, 256, 3000, 2000]],
  ['a picture without a link', { addedImage: true }, '', [3000, 280, 3000, 2000]],
  ['one too many', {}, 'a'.repeat(3001), [-1, -2721, -1, -1001]],
])('counts %s', (_, share, comment, left) => {
  expect(count(share, comment)).toEqual(left)
})
