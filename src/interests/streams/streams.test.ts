/*
 * Drives the stream controllers as a page would, with a sample person signed in to a test server.
 * The checks read the controllers' values, the settings in `user`, the latest popup or toast, and
 * the requests that were sent. Actions that wait for a popup are started with `void`, because the
 * test itself has to read or close that popup before they can go on.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { isOutdated } from '@/articles/content/Articles'
import { openers } from '@/articles/openers'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { loadSettings, user } from '@/session/UserData'
import { addShare, getShares, scheduled } from '@/shares/ShareArticleService'
import { toasts } from '@/ui/messages/toasts'
import type { SampleName } from '@server/sample/person'
import { disconnect, loseAnswers, reconnect, requests, signInAs } from '@server/testing'
import { TermsCtrl } from '../graph/TermsCtrl'
import { getAllTerms } from '../Terms'
import { StreamConfigCtrl, type Opened } from './StreamConfigCtrl'
import { SubscriptionCtrl } from './SubscriptionCtrl'
import { TermsPageCtrl } from './TermsPageCtrl'

beforeEach(async () => {
  await setInitLang()
  await allTexts()
})

/**
 * The order matters: the settings belong to the person signed in, and the controller is created
 * and loaded from them afterwards.
 */
async function open(opened: Opened = {}, name: SampleName = 'member') {
  await signInAs(name)
  await loadSettings()
  const config = StreamConfigCtrl(opened)
  await config.load()
  return config
}

/**
 * `as never` lets the result fit any parameter type. A title that isn't found gives undefined
 * here, so the failure shows up only where the stream is used.
 */
const titled = ({ streams }: { streams: { value: { title: string }[] } }, title: string) =>
  streams.value.find(stream => stream.title === title) as never

const said = () => popups.at(-1)?.body
const entry = (sid: string) => user.settings.artStreams![sid]!

test('streams can be shown, hidden and pinned, only one at a time; a subscribed stream can’t be hidden', async () => {
  const config = await open()
  // Proves that the English streams form one block at the start. For en, en, fr the last English
  // index is 1 and the first other index is 2, less one.
  expect(config.streams.value.map(({ lang }) => lang).lastIndexOf('en')).toBe(
    config.streams.value.findIndex(({ lang }) => lang !== 'en') - 1,
  )
  await config.updateStreamPin(titled(config, 'Personal'))
  expect([entry('s-pers').isPinned, entry('s-prof').isPinned]).toEqual([true, false])
  await config.updateStreams(titled(config, 'Personal'), false)
  expect(entry('s-pers')).toMatchObject({ checked: false, isPinned: false })

  void config.updateStreams(titled(config, 'Weekly planner'), false)
  expect(said()).toContain("subscribed to 'Weekly planner'")
  expect(entry('s-weekly').checked).toBe(true)

  config.leave()
  expect(isOutdated()).toBe(true)
})

test.each<[SampleName, string]>([
  ['member', 'en'],
  ['french', 'fr'],
])(
  '%s comes from the interest graph to the interests in their own language, which are first in the list',
  async (name, lang) => {
    const { streams } = await open({}, name)
    expect(streams.value[0]!.lang).toBe(lang)
    // A mock takes the place of the opener, so the test can check which title the graph passes on
    // without opening a dialog.
    openers.streamConfig = vi.fn()
    TermsCtrl().adjust('PROF')
    const { title } = streams.value.find(stream => stream.type === 'PROF')!
    expect(openers.streamConfig).toHaveBeenCalledWith({ title })
  },
)

test('new interests come first; a problem is explained, and what can’t be added stays in the field', async () => {
  const config = await open({ professional: true })
  const page = TermsPageCtrl(config.page.value!, config)
  const texts = () => page.termList.value.map(([text]) => text)
  const before = texts()

  await page.addTerm('property')
  expect(texts()).toEqual(['property', ...before])
  // addTerm returns before its change is saved, so the list shows the term at once while the
  // server has to be polled. The 2 and 1 are the rank and weight that the page gives to new terms.
  await vi.waitFor(async () => expect((await getAllTerms())!.lists.PROF![0]).toEqual(['property', 2, 1]))

  // The first two are refused before they are shown, and 'Property' proves that case is ignored.
  // The third is shown first and taken back once the block check has answered.
  for (const [term, reason] of [
    ['Property', 'already in the list'],
    ['<b>', 'invalid character'],
    ['guaranteed returns', 'unavailable for use'],
  ] as const) {
    void page.addTerm(term)
    await vi.waitFor(() => expect(said()).toContain(reason))
  }

  // The removal can't be saved, so the page rebuilds its list from the last saved one and the term
  // is back in first place.
  disconnect(path => path === '/setTermsByType')
  await page.removeTerm(page.termList.value[0]!)
  reconnect()
  expect(texts()[0]).toBe('property')

  // With 9 terms in the list, `room` is 3 and five topics are given: topics 0 to 2 are added,
  // while topics 3 and 4 stay in the field, ahead of what was typed before.
  const room = 12 - texts().length
  const given = Array.from({ length: room + 2 }, (_, n) => `topic ${n}`)
  page.newTerm.value = 'typed before'
  void page.addTerms(given)
  await vi.waitFor(() => expect(said()).toContain('12 is the maximum'))
  // addTerms waits for this popup to close before it puts the remaining terms into the field.
  popups.at(-1)!.close(undefined as never)
  const left = [...given.slice(room), 'typed before'].join(', ')
  await vi.waitFor(() => expect(page.newTerm.value).toBe(left))
  // `finish` tries the whole field as one term, meets the full list again and leaves the text
  // where it is.
  expect([await page.finish(), page.newTerm.value]).toEqual([false, left])
  expect(said()).toContain('12 is the maximum')

  // Makes room, so that the next failure comes from the connection and not from the limit. The
  // term returns to the field, and a second `finish` can save it.
  await page.removeTerm(page.termList.value[0]!)
  page.newTerm.value = 'a late thought'
  disconnect(path => path === '/setTermsByType')
  expect([await page.finish(), page.newTerm.value]).toEqual([false, 'a late thought'])
  reconnect()
  expect(await page.finish()).toBe(true)
  expect(texts()[0]).toBe('a late thought')
})

test('interests that are entered at once are all shown and saved; one that is refused says so and goes', async () => {
  const config = await open({ professional: true })
  const page = TermsPageCtrl(config.page.value!, config)
  const texts = () => page.termList.value.map(([text]) => text)
  const before = texts()
  await fetch('/sample/line?seconds=0.05')
  const entered = ['property', 'sailing', 'guaranteed returns', 'tax', 'estates']
  for (const term of entered) {
    page.newTerm.value = term
    page.addTerm()
  }
  page.newTerm.value = 'the next'
  // Each term goes to the front, so they appear in reverse order. The refused one is among them
  // until its check has answered.
  expect(texts()).toEqual([...[...entered].reverse(), ...before])

  await vi.waitFor(() => expect(popups[0]).toMatchObject({ title: 'guaranteed returns' }))
  // True in spite of the refused term, because its change had left the pending ones by the time
  // the popup appeared. 'the next' is added by this call.
  expect(await page.finish()).toBe(true)
  const kept = ['the next', 'estates', 'tax', 'sailing', 'property', ...before]
  expect([texts(), (await getAllTerms())!.lists.PROF!.map(([text]) => text)]).toEqual([kept, kept])
  // Changes that wait for their turn are saved together.
  expect(requests.filter(request => request === 'POST /setTermsByType').length).toBeLessThan(4)

  page.newTerm.value = 'guaranteed returns'
  expect([await page.finish(), texts()]).toEqual([false, kept])
})

test('two open pages keep each other’s interests', async () => {
  const config = await open({ professional: true })
  // Both pages share one `config`, but each has its own saved list and its own pending changes.
  const [here, there] = [TermsPageCtrl(config.page.value!, config), TermsPageCtrl(config.page.value!, config)]
  const [first, second, third] = here.termList.value
  there.newTerm.value = 'property'
  await there.finish()
  await there.removeTerm(first!)
  second![2] = 0.2
  await here.weigh(second!)
  here.newTerm.value = 'sailing'
  await here.finish()
  // The latest addition comes first, then the other page's. The first old term is gone, the second
  // has its new weight, and the third is untouched.
  const expected = [['sailing', 2, 1], ['property', 2, 1], [second![0], second![1], 0.2], third]
  expect(here.termList.value.slice(0, 4)).toEqual(expected)
  expect((await getAllTerms())!.lists.PROF!.slice(0, 4)).toEqual(expected)
})

test('after a lost answer, the interests are those that the server has', async () => {
  const config = await open({ professional: true })
  const page = TermsPageCtrl(config.page.value!, config)
  loseAnswers(path => path === '/setTermsByType')
  page.newTerm.value = 'property'
  expect(await page.finish()).toBe(true)
  expect(page.termList.value[0]).toEqual(['property', 2, 1])
})

test('an empty stream in another language can start with the English interests', async () => {
  const config = await open({ title: 'Professionnel' })
  // Translation is offered only for an empty list, so the French one is emptied before the page is
  // created.
  config.terms.value!.lists.PROF_fr = []
  const page = TermsPageCtrl(config.page.value!, config)
  expect(page.allowTranslate.value).toBe(true)
  void page.translateTypeLang()
  await vi.waitFor(() => expect(said()).toContain('Français'))
  popups.at(-1)!.close(true as never)
  await vi.waitFor(() => expect(page.termList.value.map(([text]) => text)).toContain('retraite'))
})

test('a subscription needs a period and an account, can post older articles, takes them to another account, and can be ended', async () => {
  const config = await open({ title: 'Spring campaign' })
  const done = vi.fn()
  await getShares()
  const before = scheduled.value.filter(({ sid }) => sid === 's-campaign').length
  const begin = () => SubscriptionCtrl(config.page.value!, done)
  let page = begin()
  void page.subscribe()
  expect(said()).toContain('at least one subscription period')

  // The account message still follows, so there isn't exactly one connected account; a single one
  // would have been chosen automatically.
  page.setSubscription(0, true)
  void page.subscribe()
  expect(said()).toContain('at least one network')
  const target = page.targets.value.find(({ target }) => target === 'LinkedIn')!
  await page.useNetwork(target)
  expect(page.plan.value).toContain('Maya Lindgren, LinkedIn')
  page.draft.shareOldAPArticles = true

  // A failed save neither closes the page nor enrols the stream. The draft survives, which is why
  // the same page can subscribe again below.
  disconnect(path => path === '/updateSettings')
  await page.subscribe()
  reconnect()
  expect([done.mock.calls.length, entry('s-campaign').enrollAP]).toEqual([0, undefined])

  void page.subscribe()
  await vi.waitFor(() => expect(said()).toContain("subscribed to stream 'Spring campaign'"))
  expect(entry('s-campaign')).toMatchObject({ enrollAP: true, networks: { LinkedIn: true } })
  await vi.waitFor(() => expect(requests).toContain('POST /autopostOldArticles'))
  await getShares()
  const postsOn = (target: string) =>
    scheduled.value.filter(({ sid, socialNetworks }) => sid === 's-campaign' && socialNetworks?.[target]).length
  const planned = postsOn('LinkedIn')
  expect(planned).toBeGreaterThanOrEqual(5)

  // A new page is needed after each save: the old one still compares with the state before it and
  // would report a change.
  page = begin()
  // useNetwork is a toggle, so this switches LinkedIn off, and the next call switches Twitter on.
  await page.useNetwork(target)
  await page.useNetwork(page.targets.value.find(({ target }) => target === 'Twitter')!)
  await page.subscribe()
  // Five posts change account: if 7 were planned on LinkedIn, 2 stay there and Twitter gets 5.
  expect([postsOn('LinkedIn'), postsOn('Twitter')]).toEqual([planned - 5, 5])
  const rewritten = scheduled.value.find(({ sid, socialNetworks }) => sid === 's-campaign' && socialNetworks?.Twitter)!
  await addShare({ ...rewritten, comment: 'My own words.' }, { given: rewritten.comment })

  page = begin()
  void page.unsubscribe()
  popups.at(-1)!.close(true as never)
  // Of the five posts that the subscription added, four are withdrawn. The one with the user's own
  // words stays, which leaves `before + 1`.
  await vi.waitFor(() => expect(toasts.at(-1)?.message).toMatch(/unsubscribed.*schedule: 4/))
  expect(entry('s-campaign')).toMatchObject({ unrollAP: true })
  expect(entry('s-campaign')).not.toHaveProperty('networks')
  expect(scheduled.value.filter(({ sid }) => sid === 's-campaign')).toHaveLength(before + 1)
  expect(scheduled.value.find(({ sURL }) => sURL === rewritten.sURL)?.comment).toBe('My own words.')
})

test('an old page doesn’t renew a subscription that was ended elsewhere; it shows that instead', async () => {
  const config = await open({ title: 'Weekly planner' })
  const done = vi.fn()
  const begin = () => SubscriptionCtrl(config.page.value!, done)
  // Both pages are created before the change, so `here` still knows the subscription that `there`
  // ends.
  const [here, there] = [begin(), begin()]
  void there.unsubscribe()
  popups.at(-1)!.close(true as never)
  await vi.waitFor(() => expect(done).toHaveBeenCalledOnce())

  // The reload finds a different entry, so nothing is saved. The draft is filled anew from the
  // ended subscription, which leaves the plan empty.
  await here.subscribe()
  expect(said()).toBe('This subscription has changed. You see its new version now.')
  expect([entry('s-weekly').enrollAP, here.isEnrolled.value, here.plan.value]).toEqual([undefined, false, ''])
})
