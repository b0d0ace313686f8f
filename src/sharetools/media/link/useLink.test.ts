/*
 * Checks how an address typed into the link field becomes the link of a post. useLink ties its
 * text to the post and gives it takeLink, which the sending of a post can call. An accepted
 * address fills the share and empties the field; a refused one stays there with its reason. An
 * answer that comes too late must change nothing. The sample server's answer depends on the host
 * in the address.
 */
import { beforeEach, expect, test } from 'vitest'
import { reactive } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings } from '@/session/UserData'
import { langLib } from '@/texts'
import { disconnect, signInAs } from '@server/testing'
import type { Post } from '../Medium'
import { useLink } from './useLink'

const { controller } = langLib.EN
let post: Post

beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  // Reactive, so that what useLink derives from the post can follow later changes to it.
  post = reactive({ share: { auid: '1', composed: true }, media: [], adding: 0, typedLink: '' })
})

/**
 * Returns what is left in the field: nothing after success, the address after a failure.
 */
async function add(address: string, stream?: string) {
  const VM = useLink(post)
  VM.text.value = address
  await VM.addLink(stream)
  return VM.text.value
}

// An address without a scheme gets http. In the rows with a text, the link is added all the same,
// but takeLink returns false, so that the user looks at the result before the post goes out.
test.each<[address: string, share: Partial<CardItem>, told?: string]>([
  [
    'news.example/a-good-read',
    { Link: 'http://news.example/a-good-read', Title: 'A good read', shareFormat: 'article' },
  ],
  ['https://titles.example/x', { Title: 'The first of two titles' }],
  ['https://video.example/talk', { video: true, shareFormat: 'media', addedComposeMedia: true }],
  ['https://www.video.example/talk', { shareFormat: 'article' }],
  ['https://picture.example/x', { Title: 'X' }, controller.imageError],
  ['https://slow.example/x', { Link: 'https://slow.example/x' }, controller.linkNotFound],
  ['https://untitled.example/x', { Domain: 'untitled.example' }, controller.titleNotFoundMsg],
  ['https://paper.example/x', { Link: 'https://paper.example/x', shareFormat: 'pdf' }],
])('%s becomes the link of a post, which can be sent at once unless an alert appears', async (address, share, told) => {
  // Calling useLink is what puts takeLink on the post.
  const VM = useLink(post)
  VM.text.value = address
  expect([await post.takeLink!(), VM.text.value]).toEqual([!told, ''])
  expect(post.share).toMatchObject(share)
  expect(popups.map(({ body }) => body)).toEqual(told ? [told] : [])
})

test.each([
  ['http://127.0.0.1/x', controller.invalidLink],
  ['https://fake.example/x', controller.fakeLink],
  ['https://blocked.example/x', controller.linkBlocked],
  ['https://casino.example/x', controller.linkContainsBlockedTerms.replace('[blockedTerm]', '"casino"')],
])('%s is refused with the reason, and stays in its field', async (address, told) => {
  const VM = useLink(post)
  VM.text.value = address
  await VM.addLink()
  // The reason is given twice, beside the field and in a popup.
  expect([VM.text.value, VM.problem.value]).toEqual([address, told])
  expect([post.share.Link, popups.map(({ body }) => body)]).toEqual([undefined, [told]])
})

test('when the page of a link can’t be loaded, the address stays in its field', async () => {
  disconnect(path => path === '/getArticleMeta')
  expect(await add('https://news.example/x')).toBe('https://news.example/x')
  // `adding` has to be back at 0 after a failure too, because a post can't be sent while it is
  // higher.
  expect([post.share.Link, post.adding]).toEqual([undefined, 0])
})

test('a link that has opened the application sets the stream', async () => {
  await add('https://news.example/x', 'professional')
  expect(post.share).toMatchObject({ sid: 's-prof', streamType: 'Professional' })
})

test.each<[string, meanwhile: () => unknown, share: Partial<CardItem>]>([
  [
    'a document was attached',
    () => {
      post.media.push({ id: '1', kind: 'document', file: new File([], 'plan.pdf') })
      Object.assign(post.share, { Title: 'plan', shareFormat: 'pdf' })
    },
    { Link: undefined, Title: 'plan', shareFormat: 'pdf' },
  ],
  ['another one was typed', () => (post.typedLink = 'https://news.example/new'), { Title: 'New' }],
])('a link whose answer comes after %s changes nothing', async (_, meanwhile, share) => {
  const { addLink, text } = useLink(post)
  text.value = 'https://casino.example/old'
  // Not awaited: `meanwhile` changes the post while the answer is still on its way.
  const former = addLink()
  meanwhile()
  // True although nothing was added: an outdated answer leaves the user nothing to look at.
  expect(await former).toBe(true)
  // Takes what the field holds by now, which in the second row is the newer address.
  await addLink()
  // Compares only the fields named in the row, since the others are copied from the post itself.
  expect(post.share).toEqual({ ...post.share, ...share })
  // The old address is one that raises an alert when its answer is used, so an empty list shows
  // that the answer was dropped.
  expect(popups).toEqual([])
})
