/*
 * Checks how the comment box treats text that the user typed, mentions, and comments per network.
 * The tests share one `ref` with `CommentCtrl`: they write through the controller and look at the
 * share, or change the share and look at the controller.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import type { CardItem } from '@/articles/types/CardItem'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings, user } from '@/session/UserData'
import { signInAs } from '@server/testing'
import { startEditing } from '../editing'
import { CommentCtrl } from './CommentCtrl'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
  await setInitLang()
  await allTexts()
})

function open(article: Partial<CardItem> = {}) {
  const share = ref(startEditing({ auid: 'a', ...article }, { list: 'feed' }).share)
  return { share, VM: CommentCtrl(share) }
}

/**
 * Exactly one popup may be open, so one that was answered earlier must have left the list before
 * the next is answered.
 */
async function answer(value: boolean) {
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  popups[0]!.close(value)
}

test('the user is asked before a comment that they wrote is replaced; proposed comments are replaced at once', async () => {
  const { VM } = open({ comment: 'Ours', suggestedComments: ['Ours', 'Another'] })
  expect(await VM.place({ text: 'Another', more: {} })).toBe(true)
  // Nothing answers a popup here: if one came up, the call would wait and the test would time out.
  expect(await VM.place({ text: 'A sentence', more: {} })).toBe(true)
  expect(await VM.place({ text: 'Ours', more: {} })).toBe(true)

  VM.text.value = 'Mine'
  // Not awaited yet, because the promise settles only after `answer` has closed the popup.
  const refused = VM.place({ text: 'Another', more: {} })
  await answer(false)
  expect([await refused, VM.text.value]).toEqual([false, 'Mine'])
  const agreed = VM.place({ text: 'Another', more: { aiGenComment: true } })
  await answer(true)
  expect([await agreed, VM.text.value]).toEqual([true, 'Another'])
})

test('a mention stays known while its name stands in the comment, and when the name comes back', async () => {
  const { VM, share } = open()
  const known = () => share.value.linkedinMentions?.map(({ id }) => id).join()
  async function write(text: string) {
    VM.text.value = text
    // Mentions are compared only after Vue has had a tick to react to the new text.
    await nextTick()
    return known()
  }
  await write('Thanks to @Amy and @Bo')
  VM.addMention({ mention: 'Amy', id: '1' })
  VM.addMention({ mention: 'Bo', id: '2' })
  expect(await write('Thanks to @Amy')).toBe('1')
  // The ids keep the order in which the mentions were added, although Bo now comes first in the
  // text.
  expect(await write('@Bo: thanks to @Amy')).toBe('1,2')
  // An empty string means an empty list; a missing one would give `undefined`.
  expect(await write('')).toBe('')
})

test('each network has its own comment; where none came with the article, it begins with the common one', () => {
  const article = {
    comment: 'Common',
    networkSuggestedComments: { Twitter: 'Short' },
  }
  const { VM, share } = open(article)
  share.value.socialNetworks = { 'LinkedIn|||20114': true, Twitter: true, IG: false }
  // The page's key is reduced to its network, and IG is left out because it is switched off.
  // LinkedIn has no comment of its own, so it shows the common one.
  expect([VM.networks.value, VM.text.value]).toEqual([['LinkedIn', 'Twitter'], 'Common'])
  VM.network.value = 'Twitter'
  VM.text.value += 'er'
  expect(share.value).toMatchObject({ comment: 'Common', networkSuggestedComments: { Twitter: 'Shorter' } })
  // Twitter was the selected network. Once it is no longer a target, the box must show a comment
  // that still applies.
  share.value.socialNetworks = { LinkedIn: true }
  expect(VM.text.value).toBe('Common')

  user.settings.entTools!.allowNetworkSuggestedComments = false
  expect(open(article).VM.networks.value).toEqual([])
})
