import { expect, test, vi } from 'vitest'
import { getArticles } from '@/articles/content/Articles'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { loadSettings } from '@/session/UserData'
import { signInAs } from '@server/testing'
import { startEditing } from '../editing'
import { accountRows } from './accountRows'
import { shareForSeveral } from './shareForSeveral'

test('when one of two owners has withdrawn the delegate’s right, the tools stay open for that owner, and say so', async () => {
  await setInitLang()
  await allTexts()
  await signInAs('delegate')
  await loadSettings()
  root.errorObj = null
  const { articles } = (await getArticles('All'))!
  const editing = startEditing(
    articles.find(({ Link, readOnly }) => Link && !readOnly)!,
    { list: 'feed' },
  )
  Object.assign(editing.share, { comment: 'For you.', date: '05 March, 2031', time: '09:30' })
  const rows = accountRows(editing.share).slice(1, 3)
  for (const row of rows) Object.assign(row, { selected: true }).share.socialNetworks = { LinkedIn: true }
  editing.rows = rows
  rows[1]!.oid = 'u-nobody'

  const done = vi.fn()
  void shareForSeveral(editing, done)
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect(String(popups[0]!.body)).toContain(langDoc.errorModal.msg7)
  expect([done.mock.calls, rows.map(({ selected }) => selected), root.errorObj]).toEqual([[], [false, true], null])
  expect(editing).toMatchObject({ share: { comment: 'For you.' } })
  expect(editing.isFinished).toBeFalsy()
})
