import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { loadSettings } from '@/session/UserData'
import { requests, signInAs } from '@server/testing'
import { loadProposedTags } from './proposedTags'
import { SuggestionsCtrl } from './SuggestionsCtrl'

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
  await loadProposedTags()
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => void vi.useRealTimers())

const open = () =>
  SuggestionsCtrl(
    () => 'en',
    () => true,
  )
const offered = ({ suggestions }: ReturnType<typeof open>) => suggestions.value.map(({ text }) => text).join(' ')

/** Types a text up to "|". */
async function type(VM: ReturnType<typeof open>, text: string) {
  VM.type(text.replace('|', ''), text.indexOf('|'))
  await nextTick()
}
const pause = () => vi.advanceTimersByTime(500)

test('a word becomes one of the organisation’s tags and leaves the rest as it was', async () => {
  const VM = open()
  await type(VM, 'One\n\n#re| two')
  expect(offered(VM)).toBe('#retirement')
  expect(VM.changeFor(VM.suggestions.value[0]!)).toEqual({ start: 8, end: 8, text: 'tirement' })
  VM.close()
  expect(offered(VM)).toBe('')
})

test('members are looked for once the person pauses, and stay while the name goes on', async () => {
  const VM = open()
  for (const text of ['@D|', '@Da|', '@Dan|', '@Daniel|', '@Daniel |']) await type(VM, text)
  pause()
  await vi.waitFor(() => expect(offered(VM)).toBe('@Daniel Roth'))
  expect(requests.filter(request => request.includes('liMentions'))).toHaveLength(1)
  expect(VM.changeFor(VM.suggestions.value[0]!)).toEqual({ start: 8, end: 8, text: 'Roth ' })

  await type(VM, '@dan| wrote')
  expect(VM.changeFor(VM.suggestions.value[0]!)).toEqual({ start: 1, end: 4, text: 'Daniel Roth' })
})

test('a member comes before a tag that only looks like one', async () => {
  const VM = open()
  await type(VM, '@nor|')
  expect(offered(VM)).toBe('@northlight')
  pause()
  await vi.waitFor(() => expect(offered(VM)).toBe('@Northlight Advisory @northlight'))
})

test('an answer that comes when another name is being written is dropped', async () => {
  const VM = open()
  await type(VM, '@Daniel|')
  pause()
  await type(VM, 'Thanks|')
  await type(VM, '@Priya|')
  const shown: string[] = []
  await vi.waitFor(() => {
    shown.push(offered(VM))
    expect(shown.at(-1)).toBe('@Priya Nair')
  })
  expect(new Set(shown)).toEqual(new Set(['', '@Priya Nair']))
})
