import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { nameOf, shownCard } from '@/articles/card/shown'
import { getArticles } from '@/articles/content/Articles'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { unsavedPlace } from '@/session/unsaved'
import { loadSettings, user } from '@/session/UserData'
import { addShare, drafts, getShares, recommended, scheduled } from '@/shares/ShareArticleService'
import { modals } from '@/ui/dialogs/modals'
import { toasts } from '@/ui/messages/toasts'
import { disconnect, loseAnswers, reconnect, requests, signInAs } from '@server/testing'
import { isNewPost, startEditing, type Editing } from './editing'
import { saveShare } from './saving/saveShare'
import { deleteShare, scheduleRecommended, shareAgain } from './shareActions'
import { keepUnsaved, unsavedShare } from './unsaved/unsaved'

beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  await getShares()
})

const undo = () => toasts.at(-1)!.link!.follow()

test('undo restores an unscheduled share, with a new short link in its comment', async () => {
  const share = scheduled.value.find(({ composed, edited }) => !composed && !edited)!
  const linkTo = (id?: string) => `Read it: ${user.settings.sURLDomain}${id}`
  await addShare({ ...share, comment: linkTo(share.sURL), suggestedComments: [linkTo(share.sURL)] })
  const { auid, postTime, socialNetworks } = share
  const find = () => scheduled.value.find(other => other.auid === auid)

  await deleteShare(find()!)
  expect(find()).toBeUndefined()
  disconnect()
  await undo()
  reconnect()
  await undo()
  expect(find()).toMatchObject({ postTime, socialNetworks, comment: linkTo(find()?.sURL) })
})

test('undo restores a deleted draft as a draft, and says so', async () => {
  const { comment } = drafts.value[0]!
  await deleteShare(drafts.value[0]!)
  expect(drafts.value.map(draft => draft.comment)).not.toContain(comment)
  await undo()
  expect(drafts.value.map(draft => draft.comment)).toContain(comment)
  expect(toasts.at(-1)!.message).toBe(langDoc.compose.savedDraft)
})

test('a post that is taken off the schedule is a draft with its words and pictures, until undo restores it', async () => {
  const post = scheduled.value.find(({ composed, Images }) => composed && Images?.length)!
  const { auid, comment, Images, postTime } = post
  const kept = (list: Share[]) => list.find(share => share.auid === auid)
  const tools = effectScope()
  const editing = startEditing(post, { list: 'schedule' })
  tools.run(() => keepUnsaved(editing))
  editing.share.comment = 'Not saved yet.'
  tools.stop()

  await deleteShare(post)
  await getShares()
  const unsaved = unsavedShare(nameOf(kept(drafts.value)!))
  expect([unsaved?.comment, unsavedPlace('unfinished share').read()]).toEqual(['Not saved yet.', undefined])
  expect([kept(scheduled.value), kept(drafts.value)]).toMatchObject([undefined, { comment, Images }])
  await undo()
  await getShares()
  expect([kept(drafts.value), kept(scheduled.value)]).toMatchObject([undefined, { comment, Images, postTime }])
})

/** Schedules an article of the feed, and returns what its card shows. */
async function schedule(isWanted: (article: CardItem) => unknown, change: (share: CardItem) => void) {
  const { articles } = (await getArticles('All'))!
  const article = articles.find(article => article.Link && !article.readOnly && !article.shared && isWanted(article))!
  const editing = startEditing(article, { list: 'feed' })
  Object.assign(editing.share, { postTime: '2031-03-05T09:30:00.000Z', socialNetworks: { LinkedIn: true } })
  change(editing.share)
  await saveShare(editing, 'date')
  return () => shownCard(article)
}

const sentence = 'The second question is the one that most people skip.'

test.each<[string, isDraft: boolean, isWanted: (article: CardItem) => unknown, change: (share: CardItem) => void]>([
  ['own words', true, ({ comment }) => !comment, share => (share.comment = 'Mine')],
  ['own words in place of a given comment', true, ({ comment }) => comment, share => (share.comment = 'Mine')],
  ['the given comment', false, ({ comment }) => comment, () => {}],
  ['no comment', false, ({ comment }) => !comment, () => {}],
  [
    'a proposed sentence',
    false,
    ({ comment }) => !comment,
    share => Object.assign(share, { comment: sentence, quotes: [{ quote: sentence }] }),
  ],
])('a share with %s that is taken off the schedule becomes a draft: %s', async (_, isDraft, isWanted, change) => {
  const card = await schedule(isWanted, change)
  const { auid, comment, sURL } = card()
  loseAnswers(path => path === '/addShare')
  await deleteShare(scheduled.value.find(share => share.sURL === sURL)!)
  await getShares()
  const { movedToDrafts, unscheduled } = langDoc.sharesScreen
  expect(toasts.at(-1)!.message).toBe(isDraft ? movedToDrafts : unscheduled)
  expect(drafts.value.some(draft => draft.auid === auid && draft.comment === comment)).toBe(isDraft)
  expect([!!card().shared, !!card().draft]).toEqual([isDraft, isDraft])
  await undo()
  expect(scheduled.value.find(share => share.sURL === card().sURL)).toMatchObject({
    comment,
    postTime: '2031-03-05T09:30:00.000Z',
  })
})

test('of one share for each network, the one with own words becomes a draft, and the article shows the other', async () => {
  user.settings.entTools!.allowNetworkSuggestedComments = true
  const card = await schedule(
    ({ networkSuggestedComments }) => networkSuggestedComments,
    share => {
      share.socialNetworks = { LinkedIn: true, Twitter: true }
      share.networkSuggestedComments!.LinkedIn = 'Mine'
    },
  )
  const [own, given] = scheduled.value.filter(({ Link }) => Link === card().Link)
  await deleteShare(own!)
  expect(drafts.value.some(({ comment }) => comment === 'Mine')).toBe(true)
  expect(card()).toMatchObject({ sURL: given!.sURL, comment: given!.comment })
  await deleteShare(given!)
  expect(toasts.at(-1)!.message).toBe(langDoc.sharesScreen.unscheduled)
  expect(card()).toMatchObject({ draft: true, comment: 'Mine' })
})

test('an article isn’t planned for its owner while its recommendation waits', async () => {
  await signInAs('owner')
  await loadSettings()
  const { articles } = (await getArticles('All', { reload: true, daysAgo: 30 }))!
  await getShares()
  const links = new Set(recommended.value.map(({ Link }) => Link))
  const cards = articles.filter(({ Link }) => Link && links.has(Link)).map(article => shownCard(article))
  expect(cards.map(({ delegateRec, shared }) => !!(delegateRec || shared))).toContain(false)
  expect(cards.some(({ delegateRec }) => delegateRec)).toBe(false)
})

test('a recommendation that the owner removes goes back to the drafts of the delegate', async () => {
  await signInAs('owner')
  await loadSettings()
  await getShares()
  const { auid, comment, delegate, sURL } = recommended.value.find(share => share.edited)!
  await deleteShare(recommended.value.find(share => share.sURL === sURL)!)
  await getShares()
  expect(toasts.at(-1)!.message).toBe(langDoc.sharesScreen.recommendationRemoved)
  expect(drafts.value.find(draft => draft.auid === auid)).toMatchObject({ comment, delegate })
})

test('a recommendation that lacks a required tag is accepted once the owner has seen it in the share tools', async () => {
  await signInAs('owner')
  await loadSettings()
  await getShares()
  const card = recommended.value.find(({ Link, compliant }) => Link && compliant !== 0)!
  Object.assign(card, { HashtagsAndMentions: ['#acme'], LockHashtagsAndMentions: true })
  void scheduleRecommended(card, 0, { list: 'recommended' })
  await vi.waitFor(() => expect(modals).toHaveLength(1), 60_000)
  const { editing } = modals[0]!.props as { editing: Editing }
  expect([editing.share.comment, requests.join().includes('/addShare')]).toEqual([
    expect.stringMatching(/#acme$/),
    false,
  ])
  await saveShare(editing, 'date')
  expect(scheduled.value.find(({ sURL }) => sURL === card.sURL)).toMatchObject({ comment: editing.share.comment })
})

test('a deleted share is gone even if the answer got lost', async () => {
  const share = scheduled.value.find(({ comment, Link }) => Link && !comment)!
  const { sURL } = share
  loseAnswers(path => path === '/delShare')
  await deleteShare(share)
  expect(scheduled.value.some(other => other.sURL === sURL)).toBe(false)
  expect(toasts.at(-1)!.message).toBe(langDoc.sharesScreen.unscheduled)
})

test('when one of three networks refuses a share, an alert says so, and the next share is only for that one', async () => {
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

  expect(shareAgain(shownCard(card), { list: 'history' }).share.socialNetworks).toEqual({ LinkedIn: true })
})

test('a post that is shared again on the compose page is no new post: its tools open in a dialog', async () => {
  const host = { list: 'compose' } as const
  const written = { auid: 'a', composed: true }
  const published = { ...written, shared: true, posted: true, sURL: 'Abc' }
  expect([startEditing(written, host), shareAgain(published, host)].map(isNewPost)).toEqual([true, false])
})

test('an article that was published and is shared again shows the new share', async () => {
  const { articles } = (await getArticles('All', { reload: true, daysAgo: 30 }))!
  const article = articles.find(({ posted, postNow }: Share) => posted && !postNow)!
  await saveShare(shareAgain(shownCard(article), { list: 'feed' }), 'week')
  const { posted, shared, sURL } = shownCard(article)
  expect([shared, posted, sURL === article.sURL]).toEqual([true, undefined, false])
})
