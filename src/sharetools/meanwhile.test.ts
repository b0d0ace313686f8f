/*
 * Checks how saving, withdrawing and pressing share behave when the stored share is no longer what
 * this page last read. The usual path is to plan an article, keep an editing or a copy of it,
 * change the stored share by a direct request, and then call saveShare or deleteShare with the old
 * state. The outcome is read from three places: the returned kind, the popups or toasts, and the
 * lists of shares. Those lists, the popups and the recorded requests are shared state, so some
 * tests empty them halfway to count only what comes after. Whoever is signed in at the moment of a
 * request decides whose share it changes.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { shownCard } from '@/articles/card/shown'
import { getArticles } from '@/articles/content/Articles'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { post, upload } from '@/session/http'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { loadAccountOwnersSettings, loadSettings } from '@/session/UserData'
import { workingCopy } from '@/session/workingCopy'
import { prepare, toForm } from '@/shares/sending/request'
import { drafts, getShares, history, recommended, scheduled } from '@/shares/ShareArticleService'
import { modals } from '@/ui/dialogs/modals'
import { toasts } from '@/ui/messages/toasts'
import type { SampleName } from '@server/sample/person'
import { disconnect, loseAnswers, reconnect, requests, signInAs } from '@server/testing'
import { startEditing } from './editing'
import { openShareTools } from './openShareTools'
import { textsAbout } from './saving/elsewhere'
import { saveShare } from './saving/saveShare'
import { deleteShare, scheduleRecommended } from './shareActions'

/**
 * The order matters: the settings belong to the person who has just signed in, and the shares are
 * read last, for the account that is chosen by then. With an owner, the settings are loaded a
 * second time if the switch reports success.
 */
async function actAs(name: SampleName, owner?: string) {
  await signInAs(name)
  await loadSettings()
  if (owner && loadAccountOwnersSettings(owner)) await loadSettings()
  await getShares()
}

beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await actAs('consumer')
})

/**
 * A popup's body is either an object with html or plain text. Reading html from a string gives
 * undefined, so the string itself is taken.
 */
const told = () => popups.map(({ body }) => String((body as { html?: string }).html ?? body))
/**
 * A function, because the texts are loaded in beforeEach, after this line has run.
 */
const texts = () => langDoc.shareTools.meanwhile

/** What another page saves: this one doesn't know it. */
const saveElsewhere = (share: Share) => upload('/addShare', toForm(prepare(share, undefined, [], {}), []))

/** Plans an article of the feed, and returns what its card shows. */
async function plan(more: Partial<Share> = {}) {
  const { articles } = (await getArticles('All'))!
  // Articles that are already shared are skipped, so the share that is planned here is a new one.
  const article = articles.find(
    ({ Link, readOnly, shared, video }) => Link && ![readOnly, shared, video].some(Boolean),
  )!
  const editing = startEditing(article, { list: 'feed' })
  const moment = { postTime: '2031-03-05T09:30:00.000Z', socialNetworks: { LinkedIn: true } }
  // `more` comes last and can replace the comment, the time or the networks.
  Object.assign(editing.share, { comment: 'One', ...moment, ...more })
  await saveShare(editing, more.draft ? 'draft' : 'date')
  return () => shownCard(article)
}

test('the user decides whether their version replaces one that was saved on another page', async () => {
  // `card` is a function: each call reads what the card shows at that moment, so it also reveals
  // changes made after the planning.
  const card = await plan()
  const editing = startEditing(card(), { list: 'feed' })
  editing.share.comment = 'Mine'
  await saveElsewhere({ ...card(), comment: 'Theirs' })

  async function update(answer: string) {
    // Not awaited yet: the promise waits for the popup's answer, which is given below.
    const saving = saveShare(editing, 'date')
    await vi.waitFor(() => expect(popups).toHaveLength(1))
    popups[0]!.tap(popups[0]!.buttons.find(({ text }) => text === answer)!)
    // The elements are evaluated from left to right, so the card is read after the saving has
    // ended. A refusal must leave the user's own words in the form, or there would be nothing left
    // to replace the other version with.
    return [(await saving)?.kind, card().comment, editing.share.comment]
  }
  expect(await update('Cancel')).toEqual(['refused', 'Theirs', 'Mine'])
  expect(await update('Replace')).toEqual(['saved', 'Mine', 'Mine'])
})

test('a change whose answer got lost isn’t taken for that of another page', async () => {
  const card = await plan()
  const editing = startEditing(card(), { list: 'feed' })
  editing.share.comment = 'Two'
  // Planning has already posted to /addShare. With that entry still in the list, /getShares would
  // be cut off from the start and not only after the next change.
  requests.length = 0
  loseAnswers(path => path === '/addShare')
  // Reading works until the change has been posted and fails from then on, so the page can't find
  // out whether the change has arrived: the result is “lost”, not “saved” or “refused”.
  disconnect(path => path === '/getShares' && requests.includes('POST /addShare'))
  expect(await saveShare(editing, 'date')).toEqual({ kind: 'lost' })
  reconnect()
  editing.share.comment = 'Three'
  // The stored share may now differ from the one the editing began with, but by this page's own
  // change. No popup may ask about it.
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'saved' })
  expect([card().comment, told()]).toEqual(['Three', []])
})

test('an untouched post that another page has changed stays as it is there, and the user sees it', async () => {
  const card = await plan()
  const editing = startEditing(card(), { list: 'feed' })
  await saveElsewhere({ ...card(), comment: 'Theirs' })
  // The form was not changed, so there is nothing to ask: even “now” must not send the other
  // page's version out, which `posted` confirms below.
  expect(await saveShare(editing, 'now')).toMatchObject({ kind: 'over', share: { comment: 'Theirs' } })
  expect([card().comment, card().posted]).toEqual(['Theirs', undefined])
})

// Each row has a change on the other page and the comments that remain in all lists together: a
// published post stays once, as “One”, and a deleted one not at all.
test.each<[string, elsewhere: (share: Share) => unknown, shares: string[]]>([
  ['has gone out', share => saveElsewhere({ ...share, postNow: true }), ['One']],
  ['was deleted', share => post('/delShare', share), []],
])('a share that %s can’t be changed, withdrawn or brought back any more', async (_, elsewhere, expected) => {
  const card = await plan()
  const editing = startEditing(card(), { list: 'feed' })
  editing.share.comment = 'Mine'
  // Copied before the other page acts. The saving below may update the card, and deleteShare has
  // to be tried with the outdated state.
  const onOldPage = workingCopy(card())
  await elsewhere(workingCopy(card()))
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'over' })
  await deleteShare(onOldPage)
  expect(told()).toEqual([expected.length ? texts().published : texts().deleted])
  // “Mine” may not turn up in any of the three lists: neither a refused change nor a withdrawal
  // may create a second share for the same link.
  const all = [...scheduled.value, ...drafts.value, ...history.value]
  expect(all.filter(({ Link }) => Link === card().Link).map(({ comment }) => comment)).toEqual(expected)
  expect(!!card().shared).toBe(expected.length > 0)
})

test('a post whose time comes while it is edited is over, whatever its form says', async () => {
  // The post is due in 16 minutes and the clock is later put forward by 17, so it is one minute
  // overdue when it is saved.
  const card = await plan({ postTime: new Date(Date.now() + 16 * 60_000).toISOString() })
  const editing = startEditing(card(), { list: 'feed' })
  editing.share.comment = 'Mine'
  // Only Date is replaced. Real timers keep running, so nothing that waits for a timeout gets
  // stuck.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 17 * 60_000 })
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'over', share: { comment: 'One', posted: true } })
  vi.useRealTimers()
  expect(told()).toEqual([])
})

test('a draft that was planned on another page isn’t deleted, and its card() shows when it goes out', async () => {
  const card = await plan({ draft: true })
  // Leaving out `draft` turns the copy into a planned post; the rest, with its sURL, still points
  // to the same share.
  const { draft: _, ...planned } = workingCopy(card())
  // The hour differs from the 09:30 that `plan` sets, so the popup's 2:30pm can only come from the
  // other page's version.
  await saveElsewhere({ ...planned, postTime: '2031-03-05T14:30:00.000Z' })
  await deleteShare(card())
  expect([told(), card().draft, scheduled.value.some(({ sURL }) => sURL === card().sURL)]).toEqual([
    [`${texts().changed} Planned for Mar 5 2:30pm`],
    undefined,
    true,
  ])
})

test('a post that its review holds has changed with its time, although that has passed', () => {
  // The time is long past, which alone would suggest that the post has gone out. With `compliant`
  // at 0, the text must still speak of a plan. The pattern leaves the hour open.
  const now = { auid: '1', postTime: '2020-03-05T14:30:00.000Z', compliant: 0 as const }
  expect(textsAbout({ draft: true }).changed(now)).toMatch(/Planned for Mar 5 \d/)
})

test('before a draft replaces a post that was planned on another page, the user hears when that goes out', async () => {
  const card = await plan({ draft: true })
  const editing = startEditing(card(), { list: 'feed' })
  editing.share.comment = 'Mine'
  const { draft: _, ...planned } = workingCopy(card())
  await saveElsewhere({ ...planned, postTime: '2031-03-05T14:30:00.000Z' })
  const saving = saveShare(editing, 'draft')
  // The time has to come first, before the question: a draft would take the place of a post that
  // is due to go out.
  await vi.waitFor(() => expect(told()).toEqual([expect.stringMatching(/^Planned for Mar 5 2:30pm\n\nIt was changed/)]))
  // Closed without choosing a button. The saving is awaited so that none of it runs on into the
  // next test.
  popups[0]!.close()
  await saving
})

test('a post that another page has moved to the drafts is found there', async () => {
  const card = await plan()
  const onOldPage = workingCopy(card())
  // The first withdrawal moves the planned post to the drafts without a popup. The second, with
  // the old copy, must not go one step further and delete that draft.
  await deleteShare(card())
  await deleteShare(onOldPage)
  expect([told(), card().draft]).toEqual([[`${texts().changed} Moved to your drafts`], true])
})

/** An article that waits for a press of its share button. */
const findUnshared = async () =>
  (await getArticles('All'))!.articles.find(
    ({ comment, Link, readOnly, shared }) => Link && ![comment, readOnly, shared].some(Boolean),
  )!
const press = (card: CardItem) => openShareTools(card, { type: 'week', position: 0 }, { list: 'feed' })
const elsewhere = { socialNetworks: { LinkedIn: true }, postTime: '2031-03-05T14:30:00.000Z' }

test('an article that was shared on another device isn’t planned a second time by a press', async () => {
  const card = await findUnshared()
  await saveElsewhere({ ...card, ...elsewhere })
  await press(card)
  // Exactly one: the press has found the existing plan and reports it in a toast, instead of
  // adding another at a time of its own.
  expect(scheduled.value.filter(({ Link }) => Link === card.Link)).toHaveLength(1)
  expect(toasts.at(-1)!.message).toMatch(/^Planned for Mar 5/)
})

test('a press on an article with a draft from another device opens that draft', async () => {
  const card = await findUnshared()
  await saveElsewhere({ ...card, ...elsewhere, draft: true, comment: 'From the phone' })
  // Not awaited, because the dialog has to be examined while it is open. Waiting for it gets 5000
  // ms, more than the default of vi.waitFor.
  void press(card)
  await vi.waitFor(() => expect(modals).toHaveLength(1), 5000)
  expect(modals[0]!.props).toMatchObject({ editing: { share: { draft: true, comment: 'From the phone' } } })
  modals[0]!.close()
})

test('a delegate hears that a recommendation was accepted, and its owner that it was withdrawn', async () => {
  await actAs('delegate', 'u-owner')
  // Two different recommendations are needed: the owner accepts the first, and the delegate
  // withdraws the second.
  const [accepted, withdrawn] = recommended.value.filter(({ compliant, delegate }) => delegate && compliant !== 0)
  const { delegateRec: _, ...share } = workingCopy(accepted!)
  await actAs('owner')
  // Read before the delegate withdraws it, so this is the owner's outdated view.
  const onOldPage = recommended.value.find(({ sURL }) => sURL === withdrawn!.sURL)!
  // Sent while the owner is signed in. Without `delegateRec` and with `accOwnerAccept`, it is an
  // accepted post and no longer a recommendation.
  await saveElsewhere({ ...share, accOwnerAccept: true, postTime: '2031-03-05T14:30:00.000Z' })

  await actAs('delegate', 'u-owner')
  // `accepted` was read before the owner's answer and is used again on purpose: signing in renews
  // the lists, not this object.
  const editing = startEditing(accepted!, { list: 'recommended' })
  editing.share.comment = 'In other words'
  await deleteShare(accepted!)
  expect(told()).toEqual([expect.stringMatching(/^Daniel Roth has accepted this post\. It is planned for Mar 5/)])
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'over', share: { accOwnerAccept: true } })
  await saveElsewhere({ ...withdrawn!, delegateRec: undefined, draft: true })

  // The delegate's popup is still in the list; the owner's must be the only one below.
  popups.length = 0
  await actAs('owner')
  await scheduleRecommended(onOldPage, 0, { list: 'recommended' })
  expect(told()).toEqual([texts().withdrawn])
  expect(scheduled.value.some(({ sURL }) => sURL === accepted!.sURL)).toBe(true)
})

test.each(['/getShares', '/addShare', '/delShare'])(
  'when the user switches accounts during %s, nothing is withdrawn, and nothing reaches the other account',
  async path => {
    toasts.length = 0
    await actAs('delegate')
    const comment = 'Only mine'
    await saveElsewhere({ ...scheduled.value[0]!, comment, edited: true })
    await getShares()
    const card = scheduled.value.find(share => share.comment === comment)!
    // Kept before the stub replaces it: the stub calls this one, and would otherwise call itself
    // without end.
    const { fetch } = globalThis
    vi.stubGlobal('fetch', async (...request: Parameters<typeof fetch>) => {
      const answer = await fetch(...request)
      // The account changes after the server has answered but before the page gets the answer, so
      // what deleteShare does next runs under the wrong account.
      if (String(request[0]).includes(`${path}?`)) loadAccountOwnersSettings('u-owner')
      return answer
    })
    await deleteShare(card)
    vi.unstubAllGlobals()
    expect(toasts.map(({ message }) => message)).toEqual([])
    await actAs('delegate', 'u-owner')
    expect(drafts.value.some(draft => draft.comment === comment)).toBe(false)
    // Back to the delegate's own account, whose shares have to be read anew.
    loadAccountOwnersSettings(null)
    await getShares()
    // The draft is stored before the planned post is deleted. Once /delShare has been answered,
    // the post is therefore found in the drafts; after a switch during an earlier request, it must
    // still be planned.
    const kept = path === '/delShare' ? drafts : scheduled
    expect(kept.value.some(share => share.comment === comment)).toBe(true)
  },
)

test.each(['/addShare', '/delShare'])(
  'a post is moved to the drafts once, however late the answer to %s',
  async path => {
    const card = await plan()
    loseAnswers(asked => asked === path)
    // True once the request in question has been made. From then on, the page can't read the
    // shares either, and so can't tell whether the step was done.
    const isCut = () => requests.includes(`POST ${path}`)
    disconnect(asked => ['/getShares', '/deployment.js'].includes(asked) && isCut())
    // Has to follow the planning, which posts to /addShare itself, and precede the withdrawal.
    requests.length = 0
    const moving = deleteShare(card())
    await vi.waitFor(() => expect(root.errorObj).toMatchObject({ message: 'noConnection' }))
    reconnect()
    // Makes the page go on after the connection is back; `moving` stays open until then.
    window.dispatchEvent(new Event('online'))
    await moving
    await vi.waitFor(() => expect(toasts.at(-1)?.message).toBe(langDoc.sharesScreen.movedToDrafts))
    await getShares()
    const withLink = (list: Share[]) => list.filter(({ Link }) => Link === card().Link).length
    // A draft that was sent again would be counted twice here, and a forgotten deletion would
    // leave one planned post.
    expect([withLink(scheduled.value), withLink(drafts.value)]).toEqual([0, 1])
  },
)

test('a share isn’t planned for an account that another page has removed, until the user has heard it', async () => {
  await actAs('member')
  const editing = startEditing((await plan())(), { list: 'feed' })
  editing.share.socialNetworks = { LinkedIn: true, Twitter: true }
  // A direct request, so this page still believes that the second network is connected.
  await post('/removeSocial', { type: 'Twitter' })
  const save = async () => [(await saveShare(editing, 'date'))?.kind, ...told()]
  expect(await save()).toEqual(['refused', 'Can’t be posted to: @maya_lindgren, X (Twitter)'])
  // Emptied, so that the second attempt shows that the user isn't told again: having heard it
  // once, they get the post saved.
  popups.length = 0
  expect(await save()).toEqual(['saved'])
})
