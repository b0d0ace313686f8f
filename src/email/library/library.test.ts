/*
 * Tests the library's controller through the state and actions that its page uses: filters,
 * search, bookmarks, the first tab, the introduction and the way into an e-mail. Each test starts
 * signed in as 'member' with texts and settings loaded, and changes the account or the settings
 * itself where it needs others. The expected titles and counts depend on the sample data of the
 * test server.
 */
import { beforeEach, expect, test } from 'vitest'
import { reactive } from 'vue'
import { allTexts, setInitLang } from '@/session/LangService'
import { routeParams } from '@/session/navigation'
import { routerWith } from '@/session/testing'
import type { ECommunicationSettings } from '@/session/types/EntTools'
import { loadSettings, user } from '@/session/UserData'
import { chosenText } from '@/ui/menus/MenuItem'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { DASHBOARD } from '../referrer'
import { ECommunicationDashboardCtrl, type Entry } from './ECommunicationDashboardCtrl'

/**
 * This list is the name of a page and not of a tab, so it leaves the choice of the tab to the
 * settings.
 */
const fromMenu: Entry = { list: 'main.eCommunication.subscribe', fromOnboarding: false }
const ONBOARDING = 'main.eCommunication.onboarding'
const router = routerWith(DASHBOARD, 'elsewhere', 'main.eCommunication.schedule', ONBOARDING)
const settings = () => user.settings.entTools!.eCommunicationSettings!

beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
})

async function open(entry: Partial<Entry> = {}) {
  // Being reactive unwraps the refs, so the tests read entries and set searchText without
  // `.value`, at any depth.
  const VM = reactive(ECommunicationDashboardCtrl({ ...fromMenu, ...entry }))
  await VM.init()
  return VM
}
type Tab = Awaited<ReturnType<typeof open>>['tabs']['schedule']
const titles = (tab: Tab) => tab.entries.map(({ title }) => title)
/**
 * Picks a filter by its visible text, as a user would in the menu. A text that isn't on offer
 * makes the test fail here.
 */
const filter = (tab: Tab, text: string) =>
  tab
    .items()
    .find(item => item.text === text)!
    .act()

test('filter and search work together, and the search takes its letters literally', async () => {
  const { schedule, subscribe } = (await open()).tabs
  // All 15 e-mails are in the list, but the first step shows 12 of them.
  expect([schedule.entries.length, schedule.shown.length]).toEqual([15, 12])

  filter(schedule, 'Planning')
  const planning = titles(schedule)
  expect(chosenText(schedule.items())).toBe('Planning')
  expect(planning.length).toBeLessThan(15)
  const found = (text: string) => {
    schedule.searchText = text
    return titles(schedule)
  }
  expect(found('FIVE')).toEqual(['Retirement in five steps'])
  expect(found('fïve stéps')).toEqual(['Retirement in five steps'])
  // Three letters are below the minimum of four, so the search is ignored and the filter alone
  // decides. 'FIVE' above just reaches it.
  expect(found('fiv')).toEqual(planning)
  expect(found('f.ve')).toEqual([])
  filter(schedule, 'Provided Templates')
  // Choosing a filter also empties the search; the 'f.ve' from before would otherwise leave no
  // entries.
  expect([schedule.searchText, schedule.entries.every(one => one.editableTemplateType === 'fixed')]).toEqual(['', true])

  filter(subscribe, 'Weekly')
  expect(new Set(subscribe.entries.map(({ frequency }) => frequency))).toEqual(new Set(['weekly']))
})

test('a bookmark changes at once, returns when the server fails, and its e-mail stays in the filtered list', async () => {
  const VM = await open()
  const { schedule } = VM.tabs
  filter(schedule, 'Bookmarks')
  const before = titles(schedule)
  const first = schedule.entries[0]!

  disconnect(path => path.endsWith('/toggle'))
  const refused = VM.toggleBookmark(first)
  // Checked before the answer is awaited: the mark has to change at once. After the failure it is
  // back.
  expect(first.bookmarked).toBe(false)
  await refused
  expect(first.bookmarked).toBe(true)

  reconnect()
  await VM.toggleBookmark(first)
  expect([first.bookmarked, titles(schedule)]).toEqual([false, before])
  // The detour is needed: choosing 'Bookmarks' again would leave the filter's value as it was, and
  // the list wouldn't be computed anew.
  filter(schedule, 'All Content')
  filter(schedule, 'Bookmarks')
  expect(titles(schedule)).toEqual(before.slice(1))
})

test.each<[string, string, ECommunicationSettings['defaultDashboardLibraryPanel'], number | undefined, string]>([
  ['on the tab of the e-mail that was opened', 'schedule', undefined, 0, 'schedule'],
  ['on that tab, whatever the settings say', 'subscribe', 'schedule', 1, 'subscribe'],
  ['on the organisation’s tab', fromMenu.list, 'schedule', 0, 'schedule'],
  ['on the tab that was open last', fromMenu.list, 'subscribe', 1, 'schedule'],
  ['on its first tab', fromMenu.list, undefined, undefined, 'subscribe'],
])('the library opens %s', (_, list, panel, last, tab) => {
  // Both settings have to be in place before the controller is built, because it picks its tab
  // right then. No loading is needed for that.
  settings().defaultDashboardLibraryPanel = panel
  user.settings.defaultECommTabOption = last
  expect(ECommunicationDashboardCtrl({ ...fromMenu, list }).tab.value).toBe(tab)
})

test.each([
  ['sees the introduction', undefined, ONBOARDING],
  ['stays where they have gone meanwhile', 'elsewhere', 'elsewhere'],
])('a newcomer %s', async (_, goes, page) => {
  await signInAs('listview')
  await loadSettings()
  await router.push({ name: DASHBOARD })
  await fetch('/sample/line?seconds=0.05')
  // Not awaited yet: the controller has noted the page and is waiting for the server, so the
  // second case can leave in the meantime.
  const opened = open()
  if (goes) await router.push({ name: goes })
  expect((await opened).isOpen).toBe(false)
  expect(router.currentRoute.value.name).toBe(page)
})

test('an e-mail is opened with the way back to its tab and place', async () => {
  const VM = await open({ list: 'schedule' })
  await VM.scheduleMessage(VM.tabs.schedule.entries[0]!, true)
  expect(routeParams()).toMatchObject({
    message: { ecommid: 'welcome', editCustomizable: true },
    referrer: [{ dest: 'main.eCommunication.dashboard', list: 'schedule', scrollTop: 0 }],
  })
})
