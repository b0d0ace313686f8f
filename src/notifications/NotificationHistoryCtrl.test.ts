/*
 * Runs the notification history against the sample server and checks the finished cards, their
 * order, the period and where their buttons lead. `open` signs a sample person in and loads the
 * settings before it makes the controller and loads a period, because the loader reads from those
 * settings whether e-mails may be shown.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { currentRoute, routeParams } from '@/session/navigation'
import { routerWith } from '@/session/testing'
import { loadSettings, user } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, requests, signInAs } from '@server/testing'
import { NotificationHistoryCtrl } from './NotificationHistoryCtrl'

routerWith('main.settings.adv', 'main.eCommunication.schedule')

beforeEach(async () => {
  await setInitLang()
  await allTexts()
})

async function open(name: SampleName, days = 30) {
  await signInAs(name)
  await loadSettings()
  const VM = NotificationHistoryCtrl()
  await VM.loadSince(days)
  const cards = () => VM.list.entries.value
  // `cards` reads the list anew at each call, so a test sees what a later load has changed.
  // Notices carry their words in `title`, articles in `Title`.
  return { VM, cards, titles: () => cards().map(({ title, Title }) => title || Title) }
}

test('the newest come first, e-mails last; a longer period has more', async () => {
  const { VM, titles } = await open('member')
  expect(titles()[0]).toBe('New reactions to your posts')
  expect(titles().slice(-2)).toEqual(['Your year in review', 'The client letter'])
  expect(VM.getSinceDaysTxt.value).toBe('Past 30 days')
  const recent = titles().length

  // Without a connection the load for all time fails, so the period and the cards must both stay
  // as they were.
  disconnect()
  await VM.loadSince(0)
  expect([VM.getSinceDaysTxt.value, titles().length]).toEqual(['Past 30 days', recent])
})

test.each<[SampleName, number, string[]]>([
  ['member', 0, ['Our rules for social media are new', 'Welcome to Amplisto']],
  ['consumer', 365, ['A quiet week ahead', 'Bring your own sources']],
])('%s looks back %i days', async (name, days, last) => {
  const { titles } = await open(name, days)
  // E-mails sort behind everything else, so they are taken out first. The last two that remain are
  // then the oldest of the other notifications.
  expect(
    titles()
      .filter(title => !/Your year|The client/.test(title!))
      .slice(-2),
  ).toEqual(last)
})

test('an article that is scheduled shows when, and a notice that only had to be closed has no button', async () => {
  const { cards } = await open('member', 0)
  const card = (nid: string) => cards().find(card => card.nid === nid)!
  expect(card('planned')).toMatchObject({ shared: true, postTime: expect.any(String), notification: true })
  expect(card('document').posted).toBe(true)
  expect([card('welcome').buttonLabel, card('feeds').buttonLabel]).toEqual([undefined, 'Add a feed'])
})

test('a button leads on at once, and tells the service beside it', async () => {
  const { VM, cards } = await open('member')
  const card = (nid: string) => cards().find(card => card.nid === nid)!
  await fetch('/sample/line?seconds=2')
  // Not awaited, as the new screen has to appear while the server is still slow to answer. The
  // click must have been sent by then all the same.
  void VM.follow('main/settings/adv/feeds', card('feeds'))
  await vi.waitFor(() => expect(currentRoute()).toBe('main.settings.adv'))
  expect(requests.at(-1)).toBe('GET /notification/click/add')
  await fetch('/sample/line?seconds=0')
  expect(routeParams()).toEqual({ card: 'feeds' })

  expect(card('letter').buttonLabel).toBe('Schedule')
  await VM.follow('', card('letter'))
  await vi.waitFor(() => expect(currentRoute()).toBe('main.eCommunication.schedule'))
  // Changes the setting only in memory. The next load reads it again and must leave out the
  // e-mails.
  user.settings.entTools!.allowECommunication = false
  await VM.loadSince(30)
  expect(card('letter')).toBeUndefined()
})
