/*
 * Tests sharing for several account owners against the test server, signed in as a delegate. Each
 * test gets two selected owner rows from `openForOwners`, changes the rows or the connection, and
 * calls `shareForSeveral`. The outcome shows in the rows, the popups, the requests and the `done`
 * callback.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getArticles } from '@/articles/content/Articles'
import type { Share } from '@/articles/types/Share'
import { get } from '@/session/http'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { loadSettings } from '@/session/UserData'
import type { ShareLists } from '@/shares/lists'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import { startEditing } from '../editing'
import { accountRows, shareForSeveral } from './shareForSeveral'

beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await signInAs('delegate')
  await loadSettings()
})

async function openForOwners() {
  const { articles } = (await getArticles('All'))!
  const editing = startEditing(
    articles.find(({ Link, readOnly }) => Link && !readOnly)!,
    { list: 'feed' },
  )
  Object.assign(editing.share, { comment: 'For you.', postTime: '2031-03-05T09:30:00.000Z' })
  // Row 0 is the user's own account, so this keeps the first two owners.
  const rows = accountRows(editing.share).slice(1, 3)
  // `Object.assign` returns the row itself, so the same line can replace its targets with LinkedIn
  // alone.
  for (const row of rows) Object.assign(row, { selected: true }).share.socialNetworks = { LinkedIn: true }
  return Object.assign(editing, { rows })
}

test('nothing is shared for owners before the user has seen the required tags, and Instagram is left out', async () => {
  const editing = await openForOwners()
  const [row] = editing.rows
  Object.assign(editing.share, { HashtagsAndMentions: ['#acme'], LockHashtagsAndMentions: true })
  for (const { share } of editing.rows)
    Object.assign(share, { HashtagsAndMentions: ['#acme'], LockHashtagsAndMentions: true })
  row!.share.socialNetworks = { LinkedIn: true, 'IG|||40552': true }
  const done = vi.fn()
  // The first call stops after adding the missing tag to the comment, so that the user sees it.
  await shareForSeveral(editing, done)
  expect(editing.share.comment).toBe('For you.\r\n#acme')
  // Not awaited, as the popup is expected as soon as the call returns.
  void shareForSeveral(editing, done)
  expect([popups.at(-1)!.title, popups.at(-1)!.body]).toEqual([row!.name, langDoc.shareTools.igWarning])
  // Instagram is switched off rather than removed, so its key stays with the value false.
  expect(row!.share.socialNetworks).toEqual({ LinkedIn: true, 'IG|||40552': false })
  expect(requests.join()).not.toContain('/addShareMulti')
  // With the tags shown and Instagram off, nothing holds back the third call, and it runs through
  // to `done`.
  void shareForSeveral(editing, done)
  await vi.waitFor(() => expect(done).toHaveBeenCalled())
})

test('of an article with a draft, owners get a post, not a draft', async () => {
  const editing = await openForOwners()
  for (const { share } of editing.rows) share.draft = true
  const done = vi.fn()
  void shareForSeveral(editing, done)
  await vi.waitFor(() => expect(done).toHaveBeenCalled())
  const lists = await get<ShareLists>(`/getShares?oid=${editing.rows[0]!.oid}`, { hBool: 't' })
  const hasPost = (shares: Share[] = []) => shares.some(({ comment }) => comment === 'For you.')
  // The post may be listed under `shares` or `recommended`; either counts, as long as it isn't
  // among the drafts.
  expect([hasPost(lists!.draft), hasPost([...lists!.shares, ...lists!.recommended!])]).toEqual([false, true])
})

test('when one of two owners has withdrawn the delegate’s right, the tools stay open for that owner, and say so', async () => {
  root.errorObj = null
  const editing = await openForOwners()
  const { rows } = editing
  // The server knows no such owner, so this row fails while the first succeeds.
  rows[1]!.oid = 'u-nobody'

  const done = vi.fn()
  void shareForSeveral(editing, done)
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect(String(popups[0]!.body)).toContain(langDoc.errorModal.msg7)
  // The row that went through is deselected and the failed one stays selected; `done` isn't
  // called, as that owner is still open.
  expect([done.mock.calls, rows.map(({ selected }) => selected), root.errorObj]).toEqual([[], [false, true], null])
  expect(editing).toMatchObject({ share: { comment: 'For you.' } })
  expect(editing.isFinished).toBeFalsy()
})

test.each([0, 1])('what got lost for an account (%i) is told once, for all of them', async own => {
  root.errorObj = null
  const editing = await openForOwners()
  // Without an `oid` the first row counts as the user's own account, which is shared through
  // `/addShare`.
  if (own) Object.assign(editing.rows[0]!, { oid: undefined })
  // `/addShare` is also the start of `/addShareMulti`, so with `own` set both requests are lost,
  // and still only one popup may appear.
  disconnect(path => path.startsWith(own ? '/addShare' : '/addShareMulti'))
  void shareForSeveral(editing, vi.fn())
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect([String(popups[0]!.body).includes(langDoc.errorShareToAll.noAnswer), root.errorObj]).toEqual([true, null])
  reconnect()
})
