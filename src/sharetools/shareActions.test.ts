import { beforeEach, expect, test } from 'vitest'
import { getArticles } from '@/articles/content/Articles'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings, user } from '@/session/UserData'
import { drafts, getShares, scheduled } from '@/shares/ShareArticleService'
import { toasts } from '@/ui/messages/toasts'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { startEditing } from './editing'
import { saveShare } from './saving/saveShare'
import { deleteShare, shareAgain } from './shareActions'

beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  await getShares()
})

const undo = () => toasts.at(-1)!.link!.follow()

test('what was taken off the schedule comes back as it was, with a link that leads to it', async () => {
  const share = scheduled.value.find(({ compliant }) => compliant === 1)!
  const linkTo = (id?: string) => `Read it: ${user.settings.sURLDomain}${id}`
  share.comment = linkTo(share.sURL)
  const { auid, postTime, socialNetworks } = share
  const find = () => scheduled.value.find(other => other.auid === auid)

  await deleteShare(share)
  expect(find()).toBeUndefined()
  disconnect()
  await undo()
  reconnect()
  await undo()
  expect(find()).toMatchObject({ postTime, socialNetworks, comment: linkTo(find()?.sURL) })
})

test('a deleted draft comes back as a draft', async () => {
  const { comment } = drafts.value[0]!
  await deleteShare(drafts.value[0]!)
  expect(drafts.value.map(draft => draft.comment)).not.toContain(comment)
  await undo()
  expect(drafts.value.map(draft => draft.comment)).toContain(comment)
})

test('a share that one of three networks refused says so, and is only for that one when it is made again', async () => {
  await signInAs('listview')
  await loadSettings()
  const { articles } = (await getArticles('All'))!
  const card = articles.find(({ Link, readOnly, shared }) => Link && !readOnly && !shared)!
  const editing = startEditing(card, { list: 'feed' })
  const socialNetworks = { LinkedIn: true, Twitter: true, webShare: true }
  Object.assign(editing.share, { comment: 'test:linkedin-2', socialNetworks })
  await saveShare(editing, 'now')
  expect(popups.map(({ body }) => (body as { html: string }).html)).toEqual([
    expect.stringMatching(/LinkedIn: This post/),
  ])

  expect(shareAgain(card, { list: 'history' }).share.socialNetworks).toEqual({ LinkedIn: true })
})
