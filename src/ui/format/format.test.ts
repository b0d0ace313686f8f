/*
 * Checks the small text helpers: hosts and web addresses, capitals, shortening, colours, e-mail
 * addresses and the stream title of a card. Most are plain functions of their input. The host also
 * depends on the card setting, and the title on the loaded language texts.
 */
import { beforeAll, expect, test } from 'vitest'
import { escapeRegExp } from '@/platform/escapeRegExp'
import { allTexts, setInitLang } from '@/session/LangService'
import { user } from '@/session/UserData'
import { getStreamTitle } from './articles'
import { getDomain, validateURL } from './links'
import { capitalize, cleanAndCapitalize, emailValidation, hexToRGB, truncateText } from './texts'

beforeAll(async () => {
  await setInitLang()
  // The titles "Draft" and "Compose" are in `langDoc.compose`, which isn't there with the first
  // page.
  await allTexts()
})

test('names the host of an article as its card wants it', () => {
  const addresses = [
    'https://www.harbor-post.example/a?b',
    'HTTP://news.example/',
    'https://www.harbor-post.example',
    '',
  ]
  expect(addresses.map(getDomain)).toEqual(['harbor-post.example', 'news.example', '', ''])
  user.settings = { disObj: { origCard: true } }
  expect(addresses.map(getDomain)).toEqual(['www.harbor-post.example', 'news.example', 'www.harbor-post.example', ''])
  user.settings = {}
})

// A name needs a dot and a numeric address must be public: 172.20 lies in the private range from
// 172.16 to 172.31, and a last number of 255 is above the limit of 254. A space counts as "%20".
test.each([
  ['harborpost.example/a page', true],
  ['https://harborpost.example:8080/a', true],
  ['http://élan.example', true],
  ['203.0.114.7:8080/a', true],
  ['192.168.1.20', false],
  ['172.20.0.1', false],
  ['203.0.114.255', false],
  ['harborpost', false],
  ['HTTPS://Harborpost.example/A', true],
  ['ftp://harborpost.example', false],
  ['harborpost.example/<SCRIPT>', false],
])('validateURL(%s) is %s', (address, valid) => expect(validateURL(address)).toBe(valid))

test('texts', () => {
  expect(['jean-pierre o’neil', 'NEW YORK', 'ÉLAN çà', '3rd', undefined].map(capitalize)).toEqual([
    'Jean-Pierre O’neil',
    'New York',
    'Élan Çà',
    '3Rd',
    '',
  ])
  expect(cleanAndCapitalize('montreal,qc')).toBe('Montreal, Qc')
  expect(truncateText(5, 'exact')).toBe('exact')
  // The emoji takes two UTF-16 units, so a cut at 5 would split it. It is dropped whole.
  expect(truncateText(5, 'four😀')).toBe('four...')
  expect(hexToRGB('#57308A', 0.2)).toBe('rgba(87, 48, 138, 0.2)')
  // A domain without a dot is accepted, but not an empty part between two dots. The curly
  // apostrophe isn't among the allowed characters; the straight one is.
  expect(['ana@desk', 'o’neil@desk.example', 'ana@', 'ana@desk..example'].map(emailValidation)).toEqual([
    true,
    false,
    false,
    false,
  ])
  const special = 'a.b*(c) [d] #1, $2 \\ e|f'
  // The escaped text must match itself as a whole, so one unescaped sign would show.
  expect(special.match(new RegExp(escapeRegExp(special)))?.[0]).toBe(special)
})

test('a card shows its stream, or that it is a related article', () => {
  expect(getStreamTitle({ streamTitle: 'Professional' })).toBe('Professional')
  expect(getStreamTitle({ searchType: 'Company news + MLT' })).toBe('Related article')
  expect(getStreamTitle({ draft: true })).toBe('Draft')
  expect(getStreamTitle({})).toBe('Compose')
})
