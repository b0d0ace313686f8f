/*
 * Checks the name and the target of a leader's share, one row for each case: both spellings of the
 * article type, an image named by its comment, and a long text without a target.
 */
import { expect, test } from 'vitest'
import { user } from '@/session/UserData'
import type { TopShare } from '../records'
import { targetOf, titleOf } from './topShare'

// The last comment is one character over the limit of 100: 97 characters and three dots make 100
// again.
test.each<[TopShare, string, string | undefined]>([
  [{ type: 'Article', title: 'News', comment: 'Read it', link: 'https://a.example' }, 'News', 'https://a.example'],
  [{ type: 'article', title: 'News', link: 'https://a.example' }, 'News', 'https://a.example'],
  [{ type: 'Image', comment: 'Look', image: 'i.png' }, 'Look', 'i.png'],
  [{ type: 'Text', comment: 'x'.repeat(101) }, `${'x'.repeat(97)}...`, undefined],
])('the leader’s share %o is called “%s” and leads to %s', (share, title, target) => {
  user.settings = { sURLDomain: 'https://s.example/' }
  expect([titleOf(share), targetOf(share)]).toEqual([title, target])
})
