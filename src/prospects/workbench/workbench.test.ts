/*
 * Tries the workbench: grouping reactions by person, dismissing and restoring people, choosing the
 * first list, coming back from a lead, and the words for leads. Setup makes a router, signs in,
 * then loads texts and settings, on which the controllers depend. Many tests open a second
 * `EngagersCtrl` to see what the server now returns, since the first one merely hides people in
 * its own memory.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { allTexts, setInitLang } from '@/session/LangService'
import { go } from '@/session/navigation'
import { routerWith } from '@/session/testing'
import type { EntTools } from '@/session/types/EntTools'
import type { DismissedLead } from '@/session/types/UserSettings'
import { loadSettings, user } from '@/session/UserData'
import { AdvFeaturesCtrl } from '@/settings/AdvFeaturesCtrl'
import { monthUntilToday } from '@/ui/dates/chooseDays'
import { modals } from '@/ui/dialogs/modals'
import { disconnect, requests, signInAs } from '@server/testing'
import type { Lead } from '../records'
import { aggregateByEngager, type EngagerGroup } from './engagers'
import { EngagersCtrl, type Dismissal } from './EngagersCtrl'
import { dismissalWords, leadWords } from './leadWords'
import { WorkBenchCtrl } from './WorkBenchCtrl'

// Loads the date modal ahead with a generous limit, so that its import doesn't use up the short
// wait in the test that opens the date picker.
beforeAll(() => import('@/ui/dates/DayModal.vue'), 60_000)
beforeEach(async () => {
  routerWith()
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
})

const idOf = ([{ engagerId }]: EngagerGroup) => engagerId

/** Opens a list for the last month. */
async function open(dismissed: boolean) {
  // `reactive` unwraps the refs, so the tests can read `VM.list` fields without `.value`. The
  // controller starts loading by itself, and the wait below is for that.
  const VM = reactive(EngagersCtrl(monthUntilToday(), dismissed))
  await vi.waitFor(() => expect(VM.list.loading).toBe(false))
  // A function, not a value: tests call it again after a change to see the list as it is then.
  return { VM, ids: () => (VM.list.entries as EngagerGroup[]).map(idOf) }
}

test('the person who reacted last comes first, with their latest reaction on top', () => {
  const said = (engagerId: string, time: string) => ({ engagerId, 'Date/time engaged': `2027-01-05T${time}Z` })
  // A reacted at 10:00 and 12:00, B at 11:00. A comes first because of 12:00, and within A's group
  // 12:00 precedes 10:00.
  const interactions = [said('A', '10:00'), said('B', '11:00'), said('A', '12:00')]
  expect(aggregateByEngager(interactions as Parameters<typeof aggregateByEngager>[0])).toEqual([
    [interactions[2], interactions[0]],
    [interactions[1]],
  ])
})

// The expected entry is a function because the time of the latest reaction is known only after the
// list has loaded.
test.each<[Dismissal, (latest: number) => object]>([
  ['forever', () => ({ lastInteraction: null, expiry: null })],
  ['forNow', latest => ({ lastInteraction: latest, expiry: null })],
  ['1 Month', () => ({ lastInteraction: null, expiry: Date.parse('2027-01-05T12:00:00Z') + 2_629_743_833 })],
])('a person who was dismissed before is dismissed %s, and restored', async (kind, entry) => {
  const { VM, ids } = await open(false)
  const [group] = VM.list.entries as EngagerGroup[]
  const id = idOf(group!)
  // An older dismissal, which must be gone later: the check below expects exactly one entry for
  // this person.
  user.settings.dismissedLeads!.push({ engagerId: id, lastInteraction: 1, expiry: null })

  // Only `Date` is faked, so timers and waiting still work. The 750 ms must not show up in the
  // expiry, which counts from the full second.
  vi.useFakeTimers({ now: Date.parse('2027-01-05T12:00:00.750Z'), toFake: ['Date'] })
  const dismissal = VM.dismissLead(group!, kind)
  // The real clock can return at once, because `dismissLead` works out the expiry before it waits
  // for the save.
  vi.useRealTimers()
  expect(ids()).not.toContain(id)
  // The other list loads once the dismissal is saved.
  const dismissed = await open(true)
  await dismissal
  expect(dismissed.ids()).toContain(id)
  const latest = Date.parse(group![0]['Date/time engaged'])
  expect(user.settings.dismissedLeads!.filter(({ engagerId }) => engagerId === id)).toEqual([
    { engagerId: id, ...entry(latest) },
  ])

  await dismissed.VM.restoreDismissed(group!)
  // The person has left the list of dismissed people at once, and a newly loaded main list has
  // them again.
  expect([dismissed.ids().includes(id), (await open(false)).ids().includes(id)]).toEqual([false, true])
})

// Fields left out become null in the test, so `{}` is a dismissal forever and `{ lastInteraction:
// 1 }` one until the next reaction.
test.each<[string, Partial<DismissedLead>[]]>([
  ['Dismissed forever', [{ expiry: Date.parse('2027-02-05T12:00:00Z') }, {}]],
  ['Dismissed until Feb 5, 2027', [{ lastInteraction: 1 }, { expiry: Date.parse('2027-02-05T12:00:00Z') }]],
  ['Dismissed until their next reaction', [{ expiry: Date.parse('2027-01-04T12:00:00Z') }, { lastInteraction: 1 }]],
])('%s, when that is the longest of several dismissals', (words, entries) => {
  vi.useFakeTimers({ now: Date.parse('2027-01-05T12:00:00Z'), toFake: ['Date'] })
  user.settings.dismissedLeads = entries.map(entry => ({
    engagerId: 'A',
    lastInteraction: null,
    expiry: null,
    ...entry,
  }))
  // B has no entries, which must give undefined rather than words.
  expect([dismissalWords('A'), dismissalWords('B')]).toEqual([words, undefined])
  vi.useRealTimers()
})

test('people come back when the server refuses their dismissal', async () => {
  const { VM, ids } = await open(false)
  const before = ids()
  const groups = VM.list.entries as EngagerGroup[]
  disconnect(path => path === '/updateSettings')
  // Two overlapping dismissals share one person. Everybody is hidden before either save has ended,
  // and both failures together must bring all of them back in the old order.
  const dismissals = [VM.dismissLead(groups[1]!, 'forNow'), VM.dismissAll(groups)]
  expect(ids()).toEqual([])
  await Promise.all(dismissals)
  expect(ids()).toEqual(before)
  // A refused dismissal must not count as usage.
  expect(requests).not.toContain('POST /log')
})

test('all are dismissed until they react again, and the settings bring everybody back', async () => {
  const { VM, ids } = await open(false)
  const everybody = ids()
  await VM.dismissAll(VM.list.entries as EngagerGroup[])
  expect([ids(), (await open(false)).ids()]).toEqual([[], []])
  await AdvFeaturesCtrl().restoredDismissedLeads()
  // The order may differ from before; what matters is that nobody is missing.
  expect((await open(false)).ids()).toEqual(expect.arrayContaining(everybody))
  expect((await open(true)).ids()).toEqual([])
})

// Leads bring two lists, offers one and reactions two, which makes 5, 4, 2, 3 and 0. In the second
// row reactions come first, as there are no offers.
test.each<[prospect: boolean, tools: Partial<EntTools>, first: string | undefined, offered: number]>([
  [true, { allowOffers: true, enableSocialInteractionLeads: true }, 'Pending', 5],
  [true, { enableSocialInteractionLeads: true }, 'SI in progress', 4],
  [true, {}, 'Pending', 2],
  [false, { allowOffers: true, enableSocialInteractionLeads: true }, 'Offers', 3],
  [false, {}, undefined, 0],
])('with leads %s and %o, the first list is %s', (prospect, tools, first, offered) => {
  // Capturing is allowed in all rows, so the rows differ in reactions by
  // `enableSocialInteractionLeads` alone.
  Object.assign(user.settings, { prospect, entTools: { allowSocialInteractionCapture: true, ...tools } })
  const VM = WorkBenchCtrl()
  expect([VM.filterCode.value, VM.choices().length]).toEqual([first, offered])
})

test('“back” from a lead restores the list', async () => {
  const router = routerWith('main.prospects.leads', { name: 'main.detail', path: '/detail/:lid', component: {} })
  const state = (VM: ReturnType<typeof WorkBenchCtrl>) => [VM.filterCode.value, VM.days.value, VM.leadOpened.value]
  await go('main.prospects.leads')
  // Taken before the user leaves: the parameters kept for this visit are what “back” passes on
  // further down.
  const { visit } = router.currentRoute.value.meta
  const VM = WorkBenchCtrl()
  // The second choice is "Completed", which differs from the default, so a list that wasn't
  // restored would show.
  VM.choices()[1]!.act()
  const picked = VM.openDatePicker('start')
  await vi.waitFor(() => expect(modals).toHaveLength(1))
  // Choosing today as the start leaves a range of a single day, hence `[today, today]` at the end.
  modals[0]!.close(monthUntilToday()[1])
  await picked
  await VM.loadLead(3, 'lead-7')
  expect(router.currentRoute.value.params.lid).toBe('lead-7')
  const today = monthUntilToday()[1]
  await go('main.prospects.leads', visit!.params)
  // A new controller must get filter, days and the opened place, 3, from the kept parameters, as
  // the old one isn't used again.
  expect(state(WorkBenchCtrl())).toEqual(['Completed', [today, today], 3])
})

// A transaction shows city and state, while a job change or introduction shows the city alone.
// Without a city, the first place stands in for a transaction.
test.each<[Partial<Lead>, string, string]>([
  [
    { disType: 'HNW', people: ['Ann', 'Bo', 'Cy'], city: 'Boston', state: 'MA' },
    'Ann + 2 others',
    'HNW transaction (Boston, MA, 3 people)',
  ],
  [{ disType: 'HNW', people: ['Ann'], places: ['Niagara', 'Sonoma'] }, 'Ann', 'HNW transaction (Niagara)'],
  [{ disType: 'HNW', companies: ['A', 'B'] }, 'A', 'HNW transaction (2 Companies)'],
  [
    { disType: 'EJC', people: ['Ann', 'Bo'], city: 'Boston', state: 'MA' },
    'Ann + 1 other',
    'Executive job change (Boston, 2 people)',
  ],
  [{ disType: 'EI', name: 'Ann' }, 'Ann', 'Executive introduction (1 prospect)'],
])('%o is about %s: %s', (lead, who, what) => {
  // The leads have just the fields that matter to their kind, hence the cast.
  expect(leadWords(lead as Lead)).toEqual({ who, what })
})
