import { beforeAll, expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { getArticles } from '@/articles/content/Articles'
import { allTexts, setInitLang } from '@/session/LangService'
import { loader } from '@/session/loader'
import { loadSettings } from '@/session/UserData'
import { modals } from '@/ui/dialogs/modals'
import { requests, signInAs } from '@server/testing'
import { deviceShare } from './deviceShare'

beforeAll(() => import('./CopiedLink.vue'), 60_000)

test('a ring covers the page from the press until the link to an article is there', async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  const { articles } = (await getArticles('All'))!
  await fetch('/sample/line?seconds=0.1')
  const rings: string[] = []
  const state = () => `${requests.includes('POST /addShare') ? 'made' : 'asked'}, ${modals.length} open`
  const stop = watch(
    () => loader.shown,
    shown => rings.push(`${shown}: ${state()}`),
    { flush: 'sync' },
  )
  const isShared = deviceShare(
    articles.find(({ artid }) => artid)!,
    0,
    { list: 'feed' },
    'copyLink',
  )
  await vi.waitFor(() => expect(modals).toHaveLength(1))
  stop()
  expect(rings).toEqual(['true: asked, 0 open', 'false: made, 0 open'])
  modals[0]!.close()
  await isShared
  // Answered after the usage log, which nothing waits for.
  await fetch('/getBookmarks')
})
