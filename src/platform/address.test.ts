/*
 * Checks which addresses from outside may be opened or shown as media, and how text is encoded for
 * an address.
 */
import { expect, test } from 'vitest'
import { encode, mediaAddress, outsideAddress } from './address'

test.each([
  ['https://news.example/a?b=1', 'https://news.example/a?b=1'],
  ['javascript:alert(1)', undefined],
  ['http://', undefined],
])('a link to %s leads to %s', (address, target) => expect(outsideAddress(address)).toBe(target))

// Our own server is judged by the parsed path alone: `?.png` doesn't count as an ending, and
// `/resize_image/404/../../logout` has already become `/logout`.
test.each([
  ['https://news.example/logout', true],
  ['/pictures/a.svg', true],
  ['/resize_image/404/https://news.example/photo?id=3', true],
  ['data:image/png;base64,AA', true],
  ['/logout', false],
  ['/logout?.png', false],
  ['/resize_image/404/../../logout', false],
  ['https://api.amplisto.example/logout', false],
])('whether a picture is asked for at %s: %s', (address, shown) =>
  expect(mediaAddress(address)).toBe(shown ? address : undefined),
)

// A lone surrogate would make `encodeURIComponent` throw.
test('a text with half an emoji fits into an address', () =>
  expect(encode('Ça 😀\ud83d')).toBe('%C3%87a%20%F0%9F%98%80'))
