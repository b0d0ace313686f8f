/*
 * Sends shares to the server over HTTP as a signed-in sample person, then checks the answer, the
 * lists or the short link. Each test signs in first, since a share belongs to an account. `save`
 * builds the form that the client would send, and `lists` shows where the article ended up. The
 * date stands still until `pass` moves it, and the server acts on the new time when a later
 * request reads the shares, so a step in time is followed by a request before anything is
 * expected.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Article } from '@/articles/types/Article'
import type { Share, ShareAnswer } from '@/articles/types/Share'
import { get, post, upload } from '@/session/http'
import type { SampleName } from '../../sample/person'
import { signInAs } from '../../testing'

// Only the date is false. Timers run as usual.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))
afterEach(() => void vi.useRealTimers())

const SECOND = 1000
const DAY = 24 * 60 * 60 * SECOND
/**
 * Adds to the false date, so several calls in one test add up. Without a call, two saves in a row
 * happen at the same moment.
 */
const pass = (time: number) => vi.setSystemTime(Date.now() + time)
/**
 * Counts from the false date and takes fractions: `inDays(0.01)` is 864 seconds ahead.
 */
const inDays = (days: number) => new Date(Date.now() + days * DAY).toISOString()

const article: Share = {
  auid: 's-prof-7',
  Title: 'Your pension statement',
  Link: 'https://harborpost.example/pension',
}

/** Saves a share of the article as the client does. */
function save(share: Partial<Share>, files: File[] = [], path = '/addShare') {
  const form = new FormData()
  // `fts: false` marks a save that is meant to change the share with this `sURL`. A first save has
  // no `sURL`, so the value is undefined and `JSON.stringify` drops the field.
  const sent = { ...article, socialNetworks: { LinkedIn: true }, shared: true, fts: share.sURL ? false : undefined }
  // The test's fields come last and win. A field given as undefined disappears from the JSON,
  // which is how a test removes the link or the `fts` mark.
  form.append('article', JSON.stringify({ ...sent, ...share }))
  for (const file of files) form.append('file', file)
  return upload<ShareAnswer>(path, form)
}

type Lists = Record<'shares' | 'history' | 'recommended' | 'draft', Share[]>

/** The lists that hold the article, once for each share of it. */
async function lists(oid = '') {
  // Samples can be in the same lists, so only shares with the article's link count. Two shares in
  // one list give its name twice.
  const all = Object.entries((await get<Lists>(`/getShares?oid=${oid}`))!)
  return all.flatMap(([name, list]) => list.filter(({ Link }) => Link === article.Link).map(() => name))
}

test('a saved share shows on the card of its article, goes out when it is due, and gets reactions', async () => {
  await signInAs('consumer')
  const inFeed = async (auid?: string) =>
    (await get<{ 's-prof': Article[] }>('/getArticles'))!['s-prof'].find(entry => !auid || entry.auid === auid)!
  const first = await inFeed()
  const saved = (await save({ ...first, comment: 'Worth a read.', postTime: inDays(0.01) }))!
  expect(await inFeed(first.auid)).toMatchObject({ shared: true, sURL: saved.sURL, comment: 'Worth a read.' })

  // DAY / 50 is 1728 seconds, past the 864 seconds at which the share is due. Nothing goes out
  // yet: the request in `sent` makes the server update its shares and publish this one.
  pass(DAY / 50)
  const sent = async () => (await get<Lists>('/getShares'))!.history.find(({ sURL }) => sURL === saved.sURL)
  expect(await sent()).toMatchObject({ posted: true, socialNetworksShared: { LinkedIn: true } })
  const { hitCount } = (await sent())!
  pass(DAY)
  await signInAs('consumer')
  expect((await sent())!.hitCount).toBeGreaterThan(hitCount!)
})

test.each<[string, first: Partial<Share>, second: Partial<Share>, expected: string[]]>([
  ['with its id changes the share', { comment: 'One' }, { comment: 'Two' }, ['shares']],
  ['with its id puts a draft on the schedule', { draft: true }, {}, ['shares']],
  ['without that mark makes another share', {}, { fts: undefined }, ['shares', 'shares']],
  ['is a post of its own', { postNow: true }, { fts: undefined, postNow: true }, ['history', 'history']],
])('a second save %s', async (_, first, second, expected) => {
  await signInAs('consumer')
  const { sURL } = (await save(first))!
  await save({ ...second, sURL })
  expect(await lists()).toEqual(expected)
})

test('the service finds another share with the same content for the same network and time, but not the share itself', async () => {
  await signInAs('consumer')
  const first = { postTime: inDays(2), comment: 'One' }
  const { sURL } = (await save(first))!
  // Sends the same form to a path that only compares and stores nothing, so the calls below don't
  // influence each other.
  const twinsOf = (share: Partial<Share>) => save(share, [], '/getDuplicatesWithSingleMatchingSocialNetwork')
  expect(await twinsOf({ ...first, sURL })).toEqual({})
  // Link and comment both match, but the server names the first match in the order link, video,
  // image, comment. With another link, the comment is the next to match.
  expect(await twinsOf(first)).toEqual({ share: { Link: article.Link } })
  expect(await twinsOf({ ...first, Link: 'https://other.example' })).toEqual({ share: { comment: 'One' } })
  expect(await twinsOf({ ...first, socialNetworks: { Twitter: true } })).toEqual({})
})

test.each<[string, given: () => Partial<Share>, expected: (given: Partial<Share>) => unknown]>([
  ['the next free time', () => ({}), async () => (await get<{ slot: string }>('/getSchedule', { ctz: 300 }))!.slot],
  [
    'the fixed time of its article',
    () => ({ forceScheduleDate: inDays(4), postTime: inDays(1) }),
    ({ forceScheduleDate }) => forceScheduleDate,
  ],
  [
    'the end of its article at the latest',
    () => ({ inActiveDate: inDays(3), postTime: inDays(5) }),
    ({ inActiveDate }) => inActiveDate,
  ],
])('a share goes out at %s', async (_, given, expected) => {
  await signInAs('consumer')
  const share = given()
  // Has to be asked before saving, because the saved share takes the free time and a later answer
  // would be a different one.
  const moment = await expected(share)
  expect((await save({ currentTimeZone: 300, ...share }))!.postTime).toBe(moment)
})

test('an owner accepts a recommendation, which gets the next free time if it has none', async () => {
  await signInAs('owner')
  const proposals = (await get<Lists>('/getShares'))!.recommended
  // Without `delegateRec` the share moves from the recommended list to the scheduled ones. Without
  // `postTime` the server has to choose, and it ignores the time of the former share because that
  // was only proposed.
  const { delegateRec: _, postTime: __, ...share } = proposals.at(-1)!
  const { slot: postTime } = (await get<{ slot: string }>('/getSchedule', { ctz: 0 }))!
  const accepted = { ...share, accOwnerAccept: true, currentTimeZone: 0 }
  expect(await save(accepted)).toMatchObject({ sURL: share.sURL, postTime })
  const { shares, recommended } = (await get<Lists>('/getShares'))!
  expect(recommended).toHaveLength(proposals.length - 1)
  expect(shares.map(({ sURL }) => sURL)).toContain(share.sURL)
})

test('a change keeps the short link of a share, and after deleting it the article can be shared again', async () => {
  await signInAs('consumer')
  const one = await save({})
  expect((await save({ ...one, comment: 'Better' }))!.sURL).toBe(one!.sURL)

  await post('/delShare', one)
  expect(await lists()).toEqual([])
  expect((await save({}))!.sURL).not.toBe(one!.sURL)
})

test.each<[string, comment: string, seconds: number, state: Partial<Share>]>([
  ['is being submitted', 'Fine', 1, { checkCompliance: true }],
  ['is open for a while', 'Fine', 5, { compliant: 0 }],
  ['approves the share', 'Fine', 60, { compliant: 1 }],
  ['rejects a promise at once', 'It’s risk-free!', 5, { compliant: 2 }],
  ['takes longer for an exaggeration', 'The best fund', 60, { compliant: 0 }],
])('a review %s', async (_, comment, seconds, state) => {
  await signInAs('member')
  const { sURL, postNow } = (await save({ comment, postNow: true }))!
  // The share waits for its review in the schedule, so the server removes `postNow` from it.
  expect(postNow).toBeUndefined()
  pass(seconds * SECOND)
  expect(await get('/getShare', { sURL })).toMatchObject(state)
})

test.each<[string, withdraw: (share: Share) => unknown]>([
  ['was deleted', share => post('/delShare', share)],
  ['became a draft', share => save({ ...share, draft: true })],
])('an approved share that %s and comes back keeps its approval, unless its words change', async (_, withdraw) => {
  await signInAs('member')
  // Nine days ahead, so that the approved share isn't sent during the test. A share that has gone
  // out can be neither deleted nor made a draft.
  const share = { comment: 'Fine', postTime: inDays(9) }
  const first = (await save(share))!
  pass(60 * SECOND)
  // Reading the lists continues the review, so the stored share has its approval before it is
  // withdrawn. `first` is still the answer from before.
  await get('/getShares')
  await withdraw(first)
  const isDraft = (await lists()).includes('draft')
  // A draft still exists and is changed through its `sURL`. A deleted share is saved as a new one,
  // and the server finds the approved one by the `auid` of the article.
  const again = (await save(isDraft ? { ...first, ...share } : share))!
  expect(again).toMatchObject({ compliant: 1 })
  expect(await save({ ...again, comment: 'Risk-free' })).toMatchObject({ checkCompliance: true })
})

test('the time of a recommendation isn’t free any more', async () => {
  const free = async () => (await get<{ slot: string }>('/getSchedule', { ctz: 0 }))!.slot
  await signInAs('member')
  const postTime = await free()
  await save({ delegateRec: true, postTime })
  expect(await free()).not.toBe(postTime)
})

test.each<[string, who: SampleName, path: string, share: Partial<Share>, owner: string, expected: string[]]>([
  [
    'a delegate can recommend an article',
    'delegate',
    '/addShareMulti?oid=u-owner&bp=t',
    { delegateRec: true },
    'u-owner',
    ['recommended'],
  ],
  ['a delegate can’t schedule a share', 'delegate', '/addShareMulti?oid=u-owner&bp=t', {}, 'u-owner', []],
  [
    'a delegate can schedule a share if the owner allows it',
    'delegate',
    '/addShare?oid=u-listview',
    {},
    'u-listview',
    ['shares'],
  ],
  [
    'a delegate who hasn’t accepted yet can’t recommend',
    'member',
    '/addShareMulti?oid=u-owner&bp=t',
    { delegateRec: true },
    '',
    [],
  ],
  ['a member without the right to publish can’t share', 'smsonly', '/addShare', {}, '', []],
])('%s', async (_, who, path, share, oid, expected) => {
  await signInAs(who)
  // The answer of `/addShareMulti` doesn't contain the share, so the lists of the account in `oid`
  // tell whether it was saved.
  await save(share, [], path)
  expect(await lists(oid)).toEqual(expected)
})

test.each<[ShareAnswer['errorType'], Partial<Share>]>([
  ['tamselLink', { comment: 'Please test:tamselLink' }],
  ['InvalidShareData', { Link: '' }],
  ['InvalidShareData', { socialNetworks: { LinkedIn: false } }],
  ['fakeLink', { Link: 'https://fake.example/prize' }],
  ['articleRemoved', { Title: 'Fund note: why we hold fewer utilities' }],
  ['ComplianceWrongClient', { cid: 'c-elsewhere' }],
])('the service refuses with %s', async (errorType, share) => {
  await signInAs('consumer')
  expect(await save(share)).toMatchObject({ errorType, error: expect.any(String) })
  expect(await lists()).toEqual([])
})

test('25 shares are the most for a day, and a share that has gone out can’t be changed', async () => {
  await signInAs('consumer')
  // The daily limit compares the `date` text. The server keeps the text that was sent as long as
  // it doesn't set the time itself.
  const day = { postTime: inDays(20), date: '20 May, 2031', time: '10:00' }
  for (let n = 0; n < 25; n++) await save(day)
  const other = (await save({ postTime: inDays(1), date: '1 May, 2031', time: '09:00' }))!
  // The share moves from 1 May to a day that already has 25 others, so it is refused. The answer
  // carries the former time and networks from the stored share.
  expect(await save({ ...other, ...day })).toMatchObject({
    errorType: 'dailyLimit',
    prevDate: other.postTime,
    prevDateFormatted: '1 May, 2031',
    prevSelectedNetworks: { LinkedIn: true },
  })
  const sent = await save({ postNow: true })
  expect(await save({ ...sent, postTime: inDays(1) })).toMatchObject({ errorType: 'userNeedsAWatchOrCalendar' })
})

test('each network accepts or refuses a share by itself', async () => {
  await signInAs('member')
  const [expired, unsupervised] = ['Twitter|||50226', 'Facebook|||30917']
  const socialNetworks = { LinkedIn: true, Twitter: true, [expired]: true, [unsupervised]: true }
  const { sURL } = (await save({ postNow: true, comment: 'a'.repeat(300), socialNetworks }))!
  // Lets the member's review finish. The next request then publishes the share, and one network
  // that takes it is enough for `posted`.
  pass(60 * SECOND)
  const sent = (await get<Lists>('/getShares'))!.history.find(share => share.sURL === sURL)!
  expect(sent).toMatchObject({ posted: true, socialNetworksShared: { LinkedIn: true } })
  expect(sent.errorArr!.map(({ type, companyId, tcStatus }) => [type, companyId, tcStatus])).toEqual([
    ['Twitter', null, 2],
    ['Twitter', '50226', 1],
    ['Facebook', '30917', 3],
  ])

  await signInAs('consumer')
  const lost = await save({ postNow: true, socialNetworks: { [expired]: true } })
  // The only chosen account failed, so the server sets it to false. No chosen network is left,
  // which makes `shared` false.
  expect(lost).toMatchObject({ shared: false, socialNetworks: { [expired]: false } })
})

const png = '\x89PNG\r\n\x1a\n'
/**
 * Turns each sign into one byte. A plain string would be stored as UTF-8, where `\x89` takes two
 * bytes, and the file would no longer begin like a PNG.
 */
const fileOf = (name: string, content: string) => new File([Uint8Array.from(content, sign => sign.charCodeAt(0))], name)

test.each<[name: string, content: string, answer: object]>([
  ['a.png', png, { Images: [expect.stringMatching(/\/uploads\/.+\/a\.png$/)] }],
  ['a.jpg', png, { error: expect.stringMatching(/^File extension \(jpg\).+\(\.png\)/) }],
  ['a.png', '<svg onload="alert(1)">', { error: 'imageType' }],
  ['big.png', png + '.'.repeat(5 * 2 ** 20), { error: 'imageSize' }],
  ['a.pdf', '%PDF-1.7', { Link: expect.stringMatching(/\.pdf$/) }],
  ['unscanned.pdf', '%PDF-1.7', { error: 'pdfScan', valid: true }],
])('an upload is judged by its content: %s', async (name, content, expected) => {
  await signInAs('consumer')
  // Without the article's link, a `Link` in the answer can only be the address of the uploaded
  // file.
  const answer = (await save({ Link: undefined }, [fileOf(name, content)]))!
  expect(answer).toMatchObject(expected)
  if (answer.error) return
  const address = answer.Images?.[0] ?? answer.Link!
  expect((await (await fetch(address)).arrayBuffer()).byteLength).toBe(content.length)
  // Uploaded files belong to the sample world and are deleted with it, so the address stops
  // working.
  await post('/sample/reset')
  expect((await fetch(address)).status).toBe(404)
})

test('a short link opens the shared content until the share is deleted', async () => {
  await signInAs('member')
  // Doesn't follow redirects, so the status and the `location` of the short link itself can be
  // checked.
  const open = (id = '') => fetch(`/s/${id}`, { redirect: 'manual' })
  // The server puts a space after `<` where a tag could begin, so `<all>` becomes `< all>`, while
  // `<3` stays because a digit follows. The short link replaces `[commentURL]`.
  const post = await save({ Link: undefined, comment: 'Thank you <all>! [commentURL] <3', draft: true })
  expect(post).toMatchObject({ comment: expect.stringContaining(`< all>! http`), commentScrubbed: true })
  expect(post!.comment).toMatch(new RegExp(`/s/${post!.sURL} <3$`))
  expect(await (await open(post!.sURL)).text()).toContain('Thank you &lt; all&gt;!')

  const direct = (await save({ deviceShare: true, generateDirectLink: true }))!
  // Ids have six signs. The server removes the `d` in front only from a longer id, so an id that
  // itself begins with "d" stays whole.
  expect((await open(`d${direct.sURL}`)).headers.get('location')).toBe(article.Link)
  await get('/removeContactShare', { sURL: `d${direct.sURL}` })
  expect((await open(`d${direct.sURL}`)).status).toBe(404)
})
