/*
 * Checks how hashtags and required tags are worked into the text of quotes and written comments.
 */
import { expect, test } from 'vitest'
import { quoteOffers, writtenOffers } from './wording'

const locked = { auid: 'a', LockHashtagsAndMentions: true, HashtagsAndMentions: ['#ours', '@us'] }

// "ai" inside "daily" is left alone because letters surround it, and an existing "#" is replaced
// along with its word. "Big Data" contains a space, so it is joined, lowercased and put at the
// end.
test.each([
  ['Why data matters', ['Data', 'Big Data'], 'Why #Data matters #bigdata'],
  ['A daily #AI habit', ['ai'], 'A daily #ai habit'],
  ['Costs $5 (net)', ['$5', 'net'], 'Costs #$5 (#net)'],
  ['Nothing', [], 'Nothing'],
])('%j with %j becomes %j', (quote, hashtags, text) => {
  expect(quoteOffers([{ quote, hashtags }], { auid: 'a' })[0]!.text).toBe(text)
})

test('hashtags of a written comment are optional; the tags that the organisation requires are always added', () => {
  const written = [{ quote: 'Great read', hashtags: [' AI', 'ML '] }]
  expect(writtenOffers(written, { auid: 'a' }, true)[0]!.text).toBe('Great read #AI #ML')
  expect(writtenOffers(written, { auid: 'a' }, false)[0]!.text).toBe('Great read')
  expect(writtenOffers(written, locked, true)[0]!.text).toBe('Great read #AI #ML #ours @us')
})
