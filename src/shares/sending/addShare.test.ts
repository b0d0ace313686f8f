/*
 * Follows a share from the card of its article to the sample server and back. The tests compare
 * what `addShare` or `delShare` returns with what the user then sees: the card, the lists, alerts
 * and toasts. Many of them cut the connection, drop an answer or replace it, to show that a share
 * is neither made twice nor reported wrongly. Request log, popups and lists are shared state, so
 * the setup before each test matters.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { shownCard } from '@/articles/card/shown'
import { getArticles } from '@/articles/content/Articles'
import type { Share } from '@/articles/types/Share'
import { allTexts, langDoc, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { root } from '@/session/root'
import { loadAccountOwnersSettings, loadSettings, user } from '@/session/UserData'
import { toasts } from '@/ui/messages/toasts'
import type { SampleName } from '@server/sample/person'
import { disconnect, loseAnswers, reconnect, replaceAnswer, requests, signInAs } from '@server/testing'
import { delShare, getShares, history, recommended, scheduled } from '../ShareArticleService'
import { checkValidPost, type ShareType } from '../validation'
import { addShare } from './addShare'
import { editableCopy } from './comment'

/**
 * Also used to change the person within a test. The lists are read last, so that counts taken
 * afterwards belong to the new account.
 */
async function actAs(name: SampleName) {
  await signInAs(name)
  await loadSettings()
  root.enterprise = name !== 'consumer'
  await getShares()
}

beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await actAs('member')
  root.errorObj = null
  // Emptied last, so that `sent` doesn't count what signing in and loading have requested.
  requests.length = 0
})

const sent = (path = '/addShare') => requests.filter(request => request === `POST ${path}`).length
/**
 * A body is either plain text or an object with `html`; both become "title: text".
 */
const told = () => popups.map(({ title, body }) => `${title}: ${(body as { html?: string }).html ?? body}`)

/** What the card of an article shows that isn't shared yet, and a share of it, ready to be saved. */
async function write(comment = 'Worth ten minutes.', type: ShareType = 'date') {
  const { articles } = (await getArticles('All'))!
  // An article that is already shared doesn't qualify, so a second call after a successful save
  // picks another article.
  const article: Share = articles.find(
    ({ cid, Link, readOnly, shared, video }) => Link && ![cid, readOnly, shared, video].some(Boolean),
  )!
  const copy = { ...editableCopy(article), comment, socialNetworks: { LinkedIn: true } }
  const share = checkValidPost({ ...copy, postTime: '2031-03-05T09:30:00.000Z' }, type)!
  // The card is a function, so that each use reads its present state and not the one from before
  // the save.
  return { card: () => shownCard(article), share }
}

test('a card changes once the server has saved its share, which is on the schedule then', async () => {
  const { card, share } = await write('My own words #one#two')
  const before = scheduled.value.length
  // Not awaited yet: the card must stay unshared until the server has answered.
  const saving = addShare(share)
  expect(card()).not.toMatchObject({ shared: true })
  expect(await saving).toMatchObject({ kind: 'saved', errors: [] })
  expect(card()).toMatchObject({
    shared: true,
    comment: 'My own words #one #two',
    postTime: '2031-03-05T09:30:00.000Z',
  })
  expect(scheduled.value.length).toBe(before + 1)
  expect(scheduled.value.at(-1)).toMatchObject({ sURL: card().sURL, edited: true })

  const postTime = '2031-03-05T11:00:00.000Z'
  // The copy now comes from a shared card, so this moves the existing share. The schedule keeps
  // its `before + 1` entries.
  await addShare(checkValidPost({ ...editableCopy(card()), postTime }, 'date')!)
  expect([scheduled.value.length, card().postTime, scheduled.value.at(-1)!.postTime]).toEqual([
    before + 1,
    postTime,
    postTime,
  ])
})

test('two saves at a time make one share; a third with other words changes it', async () => {
  const { share } = await write()
  const before = scheduled.value.length
  // Three saves but two requests: the second asks for exactly what the first does, and only the
  // third brings something new.
  const outcomes = [addShare(share), addShare({ ...share }), addShare({ ...share, comment: 'Better words.' })]
  await Promise.all(outcomes)
  expect(sent()).toBe(2)
  // Reads the lists anew, so that the server's shares are counted and not just what the page
  // believes.
  await getShares()
  expect(scheduled.value.length).toBe(before + 1)
  expect(scheduled.value.at(-1)!.comment).toBe('Better words.')
})

test('a share is saved although there is a similar one, which an alert names', async () => {
  const { share } = await write()
  await addShare(share)
  // Another article with the same link. Both requests go out, so the alert is a warning and
  // doesn't hold the share back.
  await addShare({ ...share, auid: 'another' })
  expect(sent()).toBe(2)
  expect(told()).toEqual([expect.stringMatching(/^Duplicated Content: Heads up! .* same link \(http/)])
})

// These comments make the sample server refuse the share. The pattern `/./` only asks that some
// reason is given.
test.each([
  ['test:fakeLink', /./],
  ['test:tamselLink', /^Content not scheduled: You must connect a Brevano account/],
  ['test:dailyLimit', /./],
])('a share refused for %s leaves its card as it was, and says why', async (comment, why) => {
  const { card, share } = await write(comment)
  // A copy, as the card itself could change along with what it is compared with.
  const before = { ...card() }
  expect(await addShare(share)).toMatchObject({ kind: 'refused' })
  expect(card()).toEqual(before)
  expect(told()).toEqual([expect.stringMatching(why)])
})

test('a share published at once is in the history; when its only network refuses it, it isn’t shared', async () => {
  await actAs('consumer')
  const { card, share } = await write('Look at this.', 'now')
  expect(await addShare(share)).toMatchObject({ kind: 'saved' })
  // What was published last stands first in the history, whereas the schedule gets new shares at
  // its end.
  expect(history.value[0]).toMatchObject({ sURL: card().sURL, posted: true })

  // LinkedIn is the only network chosen, so its refusal means that the share went out nowhere and
  // the whole save counts as refused.
  const other = await write('test:linkedin-2', 'now')
  expect(await addShare(other.share)).toMatchObject({ kind: 'refused', answer: { errorArr: [{ tcStatus: 2 }] } })
  expect(other.card().shared).toBeFalsy()
  expect(root.errorObj).toMatchObject([{ type: 'LinkedIn' }])
  expect(told()).toEqual([`${langDoc.controller.networkError}: This post can’t be published at the moment.`])
})

test('when only the answer got lost, the share is found, without an alert', async () => {
  const { card, share } = await write()
  // The request still arrives and the share is made. The page finds it in the lists, so the user
  // needn't hear of the loss.
  loseAnswers(path => path === '/addShare')
  expect(await addShare(share)).toMatchObject({ kind: 'saved', share: { comment: share.comment } })
  expect([card().shared, root.errorObj, told()]).toEqual([true, null, []])
})

test('once the connection is back, the user hears whether a share has arrived', async () => {
  const { card, share } = await write()
  loseAnswers(path => path === '/addShare')
  // With the lists out of reach too, the page can't find out what became of the share, so the
  // outcome stays open.
  disconnect(path => path === '/getShares' || path === '/deployment.js')
  expect(await addShare(share)).toEqual({ kind: 'lost' })
  expect([card().shared, root.errorObj]).toEqual([undefined, { message: 'noConnection' }])
  reconnect()
  // `reconnect` only makes the server reachable again; this event tells the page, which then looks
  // for the share.
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(card().shared).toBe(true))
  expect(toasts.map(({ message }) => message)).toEqual([langDoc.shareTools.arrivedAfterAll])

  const other = await write('Other words.')
  // Now the save itself doesn't get through. Once the connection is back, the share isn't found,
  // and an alert says so where a toast told of the arrival above.
  disconnect(path => path !== '/getDuplicatesWithSingleMatchingSocialNetwork')
  expect(await addShare(other.share)).toEqual({ kind: 'lost' })
  reconnect()
  window.dispatchEvent(new Event('online'))
  await vi.waitFor(() => expect(told()).toEqual([expect.stringContaining(langDoc.shareTools.neverArrived)]))
  expect(other.card().shared).toBeFalsy()
})

// A planned share can still be changed, so the later words win. One that is already published
// can't, so the second save ends as "over" and the first words stay.
test.each<[SampleName, ShareType, string, string]>([
  ['member', 'date', 'saved', 'Better words.'],
  ['consumer', 'now', 'over', 'Look at this.'],
])(
  'saved again after its answer got lost, a share of the %s for %s is there once',
  async (name, type, kind, latest) => {
    await actAs(name)
    const { share } = await write('Look at this.', type)
    // Counts both lists, as the share belongs to the schedule in one case and to the history in
    // the other.
    const count = () => scheduled.value.length + history.value.length
    const before = count()
    loseAnswers(path => path === '/addShare')
    disconnect(path => path === '/getShares')
    await addShare(share)
    reconnect()
    // The new words show whether the second save has changed the share, left it alone or made
    // another.
    expect(await addShare({ ...share, comment: 'Better words.' })).toMatchObject({ kind })
    await getShares()
    expect(count()).toBe(before + 1)
    expect([...scheduled.value, ...history.value].find(({ auid }) => auid === share.auid)!.comment).toBe(latest)
  },
)

test('a deleted share is gone at once, and back in its place when the server fails', async () => {
  const { card, share } = await write()
  await addShare(share)
  // Compares ids in their order, so a share that came back in another place would be noticed.
  const order = () => scheduled.value.map(({ sURL }) => sURL)
  const before = order()
  const { sURL } = card()

  disconnect()
  // Not awaited, to see the card and the list before the server has answered.
  const deleting = delShare(card())
  await nextTick()
  expect([card().shared, order()]).toEqual([undefined, before.filter(id => id !== sURL)])
  await vi.waitFor(() => expect(root.errorObj).toMatchObject({ message: 'noConnection' }))
  reconnect()
  window.dispatchEvent(new Event('online'))
  // The request never arrived, so the lists still have the share once they can be read, and it
  // counts as not deleted.
  expect(await deleting).toBe(false)
  expect([card().shared, card().sURL, order()]).toEqual([true, sURL, before])

  expect(await delShare(scheduled.value.at(-1)!)).toBe(true)
  expect([card().shared, order()]).toEqual([undefined, before.filter(id => id !== sURL)])
  expect(await addShare(share)).toMatchObject({ kind: 'saved' })
  // Saving after the deletion makes a new share with its own id and doesn't bring the old one
  // back.
  expect(card().sURL).not.toBe(sURL)
})

test('a delegate’s share for an owner is in the owner’s lists, and is looked for there after a loss', async () => {
  await actAs('delegate')
  const { card, share } = await write()
  const own = scheduled.value.length
  // Shares for a named owner are sent to this path, not to `/addShare`.
  loseAnswers(path => path === '/addShareMulti')
  const forOwner = { ...share, delegateRec: true }
  expect(await addShare(forOwner, { owner: 'u-owner' })).toMatchObject({ kind: 'saved' })
  // The share was found in the owner's lists. The delegate's own card and schedule stay as they
  // were.
  expect([card().shared, scheduled.value.length]).toEqual([undefined, own])
  reconnect()
  expect(await addShare({ ...forOwner, auid: 'other' }, { owner: 'u-nobody' })).toMatchObject({ kind: 'refused' })
})

test('a delegate’s own share is no duplicate of what they recommend to an owner', async () => {
  await actAs('delegate')
  const { share } = await write()
  await addShare(share)
  await addShare({ ...share, delegateRec: true }, { owner: 'u-owner' })
  // The link is the same, which leads to an alert between two shares of one account, but these two
  // belong to different people.
  expect(told()).toEqual([])
})

test.each([
  ['from the delegate’s own account', 'u-owner'],
  ['from the owner’s account', undefined],
])('an accepted recommendation stays as it is: other words are a new one, sent %s', async (_, owner) => {
  async function actAsDelegate() {
    await actAs('delegate')
    // Without an owner to name, the delegate first changes to the owner's account and recommends
    // from there.
    if (!owner && loadAccountOwnersSettings('u-owner')) await loadSettings()
  }
  async function recommendations() {
    user.oid = null
    await actAs('owner')
    return recommended.value.filter(({ Link }) => Link === share.Link)
  }
  await actAsDelegate()
  const { share } = await write('One')
  // Both recommendations are for the same article, so the second could be taken for a change of
  // the first.
  const recommend = (comment: string) => addShare({ ...share, delegateRec: true, comment }, { owner })
  await recommend('One')
  // `delegateRec` is what keeps a share among the recommendations. Without it, the accepted share
  // belongs to the schedule.
  const { delegateRec: _rec, ...accepted } = (await recommendations())[0]!
  await addShare({ ...accepted, accOwnerAccept: true })

  await actAsDelegate()
  expect(await recommend('Two')).toMatchObject({ kind: 'saved' })
  // Only the new recommendation is left here; the accepted one is on the schedule with its first
  // words.
  expect((await recommendations()).map(({ comment }) => comment)).toEqual(['Two'])
  expect(scheduled.value.find(({ sURL }) => sURL === accepted.sURL)!.comment).toBe('One')
})

// None of these answers contains a share or its id, so the page has to look for it in the lists.
test.each(['', '{}', '{"valid":true}'])('after the answer “%s”, the share is found on the schedule', async answer => {
  const { card, share } = await write()
  replaceAnswer('/addShare', answer)
  expect(await addShare(share)).toMatchObject({ kind: 'saved', share: { comment: share.comment } })
  expect([card().shared, told()]).toEqual([true, []])
})

test('a share is whole on its card, even if the answer holds only what the server has settled', async () => {
  const { card, share } = await write()
  // The server has handled the request by then; only its answer is cut down to five fields. The
  // draft state and the networks on the card must therefore come from what was sent.
  replaceAnswer('/addShare', answer => {
    const { comment, date, postTime, sURL, time } = JSON.parse(answer)
    return JSON.stringify({ comment, date, postTime, sURL, time })
  })
  await addShare({ ...share, draft: true })
  expect(card()).toMatchObject({
    shared: true,
    draft: true,
    comment: share.comment,
    socialNetworks: { LinkedIn: true },
  })
})
