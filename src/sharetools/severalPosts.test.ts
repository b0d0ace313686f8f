import { beforeEach, expect, test, vi } from 'vitest'
import { shownCard } from '@/articles/card/shown'
import { getArticles } from '@/articles/content/Articles'
import type { CardItem } from '@/articles/types/CardItem'
import type { Share } from '@/articles/types/Share'
import { upload } from '@/session/http'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadAccountOwnersSettings, loadSettings, user } from '@/session/UserData'
import { prepare, toForm } from '@/shares/sending/request'
import { drafts, getShares, history, recommended, scheduled } from '@/shares/ShareArticleService'
import { modals } from '@/ui/dialogs/modals'
import type { SampleName } from '@server/sample/person'
import { disconnect, loseAnswers, reconnect, requests, signInAs } from '@server/testing'
import { startEditing, type Editing } from './editing'
import { openShareTools } from './openShareTools'
import { accountRows, shareForSeveral } from './owners/shareForSeveral'
import { saveShare } from './saving/saveShare'
import { deleteShare } from './shareActions'

// An article can have several posts: none is made twice, and none takes the place of another.

const feed = { list: 'feed' } as const
const postTime = '2031-03-05T09:30:00.000Z'

async function actAs(name: SampleName) {
  await signInAs(name)
  await loadSettings()
  await getShares()
}

beforeEach(async () => {
  await setInitLang()
  await allTexts()
  await actAs('consumer')
})

/** An article without a post, ready to be planned, and the words of the posts that it has on the server. */
async function begin(change: Partial<Share> = {}) {
  const { articles } = (await getArticles('All'))!
  const article = articles.find(
    ({ Link, readOnly, shared, video }) => Link && ![readOnly, shared, video].some(Boolean),
  )!
  const editing = startEditing(article, feed)
  Object.assign(editing.share, { comment: 'One', postTime, socialNetworks: { LinkedIn: true }, ...change })
  async function words() {
    await getShares()
    const all = [...scheduled.value, ...history.value, ...recommended.value]
    return all.filter(({ Link }) => Link === article.Link).map(({ comment }) => comment)
  }
  let shown: CardItem | undefined
  return { editing, card: () => (shown = shownCard(article, feed, shown)), words }
}

const saveElsewhere = (share: Share) => upload('/addShare', toForm(prepare(share, undefined, [], {}), []))

/** The connection breaks off while the server answers this request. */
function breakOff(path = '/addShare') {
  requests.length = 0
  loseAnswers(asked => asked === path)
  disconnect(() => requests.indexOf(`POST ${path}`) in requests.slice(0, -1))
}

async function comeBack() {
  reconnect()
  window.dispatchEvent(new Event('online'))
  await new Promise(resolve => setTimeout(resolve, 100))
}

async function answer(text: string) {
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  const [popup] = popups
  popup!.tap(popup!.buttons.find(button => button.text === text)!)
}

test('the card of an article with two posts takes off the one that it shows, although another comes first by now', async () => {
  const { card, editing, words } = await begin({ comment: '' })
  await saveShare(editing, 'date')
  const seen = card()
  await saveElsewhere({
    ...seen,
    shared: false,
    auid: 'another',
    comment: 'Sooner',
    postTime: '2031-03-04T09:30:00.000Z',
  })
  await getShares()
  expect(card().sURL).toBe(seen.sURL)
  await deleteShare(seen)
  expect(await words()).toEqual(['Sooner'])
  expect(card().comment).toBe('Sooner')
})

test('an article that was planned elsewhere is planned again only if the user wants that', async () => {
  const { editing, words } = await begin({ comment: 'Two' })
  await saveElsewhere({ ...editing.share, comment: 'One' })
  const refused = saveShare(editing, 'date')
  await answer('Cancel')
  expect([(await refused)?.kind, await words()]).toEqual(['refused', ['One']])

  const saved = saveShare(editing, 'date')
  await answer('Yes')
  expect([(await saved)?.kind, await words()]).toEqual(['saved', ['One', 'Two']])
})

test('after a lost answer, the next try asks nothing, and changes the post that has arrived; so does one after a refusal', async () => {
  const { editing, words } = await begin()
  breakOff()
  expect(await saveShare(editing, 'date')).toEqual({ kind: 'lost' })
  await comeBack()
  editing.share.comment = 'test:fakeLink'
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'refused' })
  popups.length = 0
  editing.share.comment = 'Two'
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'saved' })
  expect([await words(), popups]).toEqual([['Two'], []])
})

test('a post that seemed lost becomes a draft like any other, and another page changes nothing in it', async () => {
  const { card, editing, words } = await begin({ comment: 'Mine' })
  const onOtherPage = startEditing(card(), feed)
  breakOff()
  await saveShare(editing, 'date')
  await comeBack()
  Object.assign(onOtherPage.share, { comment: 'Other', postTime, socialNetworks: { LinkedIn: true } })
  const saving = saveShare(onOtherPage, 'date')
  await answer('Cancel')
  await saving
  expect(await words()).toEqual(['Mine'])
  await deleteShare(card())
  await getShares()
  expect([await words(), drafts.value.some(({ comment }) => comment === 'Mine')]).toEqual([[], true])
})

test('with a comment for each network, only what is missing goes out after a lost answer', async () => {
  const { editing, words } = await begin({ socialNetworks: { LinkedIn: true, Twitter: true } })
  editing.share.networkSuggestedComments = { LinkedIn: 'Long', Twitter: 'Short' }
  breakOff()
  expect(await saveShare(editing, 'date')).toBeUndefined()
  await comeBack()
  expect(await words()).toEqual(['Long'])
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'saved' })
  expect(await words()).toEqual(['Long', 'Short'])
})

test('an owner gets a recommendation once, although its answer got lost', async () => {
  await actAs('delegate')
  const { editing, words } = await begin()
  editing.rows = accountRows(editing.share).filter(({ oid }) => oid === 'u-owner')
  Object.assign(editing.rows[0]!, { selected: true }).share.socialNetworks = { LinkedIn: true }
  breakOff('/addShareMulti')
  const done = vi.fn()
  void shareForSeveral(editing, done)
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  await comeBack()
  void shareForSeveral(editing, done)
  await vi.waitFor(() => expect(done).toHaveBeenCalled())
  user.oid = null
  await actAs('owner')
  expect(await words()).toEqual(['One'])
})

test('a delegate recommends anew what the owner has planned', async () => {
  await actAs('delegate')
  loadAccountOwnersSettings('u-owner')
  await loadSettings()
  await getShares()
  const planned = scheduled.value.find(({ composed, Link }) => Link && !composed)!
  const sameLink = () => [...scheduled.value, ...recommended.value].filter(({ Link }) => Link === planned.Link)
  void openShareTools(planned, { type: 'edit', position: 0 }, feed)
  await vi.waitFor(() => expect(modals).toHaveLength(1), 5000)
  const { editing } = modals[0]!.props as { editing: Editing }
  Object.assign(editing.share, { comment: 'Once more', postTime })
  expect(await saveShare(editing, 'date')).toMatchObject({ kind: 'saved' })
  await getShares()
  expect(sameLink().map(({ delegateRec }) => !!delegateRec)).toEqual([false, true])
  modals[0]!.close()
})

const PNG = [0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]
const picture = (name: string) => ({
  id: name,
  kind: 'picture' as const,
  file: new File([Uint8Array.from(PNG), name], name, { type: 'image/png' }),
})
const newPost = {
  auid: 'post',
  composed: true,
  Images: [],
  comment: 'Look',
  postTime,
  socialNetworks: { LinkedIn: true },
}
const pictures = () =>
  scheduled.value.find(({ auid }) => auid === newPost.auid)?.Images?.map(address => address.split('/').at(-1))

test('a picture that replaces another is saved, although answers get lost and the words are the same', async () => {
  const editing = startEditing(newPost, { list: 'compose' })
  editing.media = [picture('a.png')]
  breakOff()
  expect(await saveShare(editing, 'date')).toEqual({ kind: 'lost' })
  await comeBack()
  editing.media = [picture('b.png')]
  await saveShare(editing, 'date')
  expect(pictures()).toEqual(['b.png'])

  const again = startEditing(
    scheduled.value.find(({ auid }) => auid === newPost.auid)!,
    { list: 'schedule' },
  )
  Object.assign(again.share, { Images: [], Image: '' })
  again.media = [picture('c.png')]
  disconnect(path => path === '/addShare')
  expect(await saveShare(again, 'date')).toEqual({ kind: 'lost' })
  reconnect()
  // Only the first answer gets lost.
  requests.length = 0
  loseAnswers(path => path === '/addShare' && requests.filter(request => request === 'POST /addShare').length === 1)
  expect(await saveShare(again, 'date')).toMatchObject({ kind: 'saved' })
  expect(pictures()).toEqual(['c.png'])
})
