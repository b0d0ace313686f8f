/*
 * Checks which address a card opens and which one is read, and that the tracking mark is removed
 * without harming the rest of the address. The functions only compute, so plain objects and one
 * setting are enough.
 */
import { expect, test } from 'vitest'
import { user } from '@/session/UserData'
import type { CardItem } from '../types/CardItem'
import { openedAddress, readingAddress, withoutTracking } from './addresses'

// Only the query is searched. `a=1&tlv=9` loses its second part and keeps `#part`, while `tlv` in
// the host name or behind `#` stays.
test.each([
  ['https://a.example/p?a=1&tlv=9#part', 'https://a.example/p?a=1#part'],
  ['https://a.example/p?tlv=9&a=1#part', 'https://a.example/p?a=1#part'],
  ['https://a.example/p?tlv=9', 'https://a.example/p'],
  ['https://tlv.example/p?a=1', 'https://tlv.example/p?a=1'],
  ['https://a.example/p#what?tlv=9', 'https://a.example/p#what?tlv=9'],
])('%s opens as %s', (address, opened) => expect(withoutTracking(address)).toBe(opened))

test('what a tap on a card opens', () => {
  user.settings = { sURLDomain: 'https://s.example/' }
  const pictures: CardItem = { auid: '1', Title: 'A & B', addedImage: true, Image: 'i1', Images: ['i1', 'i 2'] }
  // Each picture is encoded by itself, so the comma between them stays plain: `i 2` becomes
  // `i%202`.
  const page = 'https://s.example/imagesPage?title=A%20%26%20B&images=i1,i%202'
  const article: CardItem = { auid: '2', Link: 'https://a.example', Image: 'i1' }
  const linked: CardItem = { ...article, commentURL: 'https://c.example' }

  expect(openedAddress(article, false)).toBe('https://a.example')
  expect(openedAddress({ ...article, TrackLink: 'https://t.example?tlv=1' }, false)).toBe('https://t.example')
  expect(openedAddress(pictures, false)).toBe(page)
  // Nothing opens although there is a link, because a tap plays the video.
  expect(openedAddress({ ...article, video: true }, false)).toBeUndefined()

  // `commentURL` belongs to the comment: the card opens its picture, but the modern card with an open comment the
  // article.
  expect(openedAddress(linked, false)).toBe('i1')
  expect(openedAddress({ ...linked, commentBox: true }, true)).toBe('https://a.example')

  expect(readingAddress(pictures)).toBe(page)
  expect(readingAddress(linked)).toBe('https://c.example')
  expect(readingAddress({ ...article, video: true, videoUrl: 'https://v.example' })).toBe('https://v.example')
  // `commentURL` alone isn't enough: without a link, pictures or video there is nothing to read.
  expect(readingAddress({ auid: '3', comment: 'Hello', commentURL: 'https://c.example' })).toBeUndefined()
})
