import { expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { loadSettings } from '@/session/UserData'
import { getSchedule } from '@/shares/ShareArticleService'
import { signInAs } from '@server/testing'
import { startEditing } from '../editing'
import { ShareToolsCtrl } from './ShareToolsCtrl'

test('a draft gets the next free moment each time, but keeps a moment that the user has chosen', async () => {
  await signInAs('member')
  await loadSettings()
  const postTime = new Date(Date.now() + 90 * 86_400_000).toISOString()
  const open = (auid: string, slot: unknown) => {
    const editing = startEditing({ auid, shared: true, draft: true, postTime, slot }, { list: 'drafts' })
    effectScope().run(() => ShareToolsCtrl(editing, () => {}))
    return editing.share
  }
  const chosen = open('a', false)
  const proposed = open('b', postTime)
  const free = await getSchedule({ auid: 'c' })
  await vi.waitFor(() => expect(proposed.postTime).toBe(free!.postTime))
  expect(chosen.postTime).toBe(postTime)
})
