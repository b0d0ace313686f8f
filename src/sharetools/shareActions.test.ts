import { beforeEach, expect, test } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { loadSettings, user } from '@/session/UserData'
import { drafts, getShares, scheduled } from '@/shares/ShareArticleService'
import { toasts } from '@/ui/messages/toasts'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { deleteShare } from './shareActions'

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
