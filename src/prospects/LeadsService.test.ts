/*
 * Runs the leads module against a test server, with a member signed in unless a test changes that.
 * The list and its loading time live in the module and outlast a test, so tests that need leads
 * first call `getLeads2(true)`, which fetches whatever is in memory. Changes show in `leads` at
 * once and are saved afterwards; the tests look at both moments, and at the logged requests and
 * popups.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getOfferData } from '@/insights/Stats'
import { popups } from '@/session/popups'
import { loadSettings, updateSettings, user } from '@/session/UserData'
import { dayText } from '@/ui/format/dates'
import { disconnect, reconnect, requests, signInAs } from '@server/testing'
import * as LeadsService from './LeadsService'
import { escapeKey, targetOf } from './leadTargets'
import type { LeadStatus } from './records'

const { getLeads2, leads, setCompany, setLeadStatus } = LeadsService

beforeEach(async () => {
  await signInAs('member')
  await loadSettings()
})

const ids = (list?: { id: string }[]) => list?.map(({ id }) => id)
const saves = () => requests.filter(request => request === 'GET /setlead').length
/**
 * `getLeads2(true)` replaces the local list, so a change that was only made here would be gone. A
 * passed lead gives undefined.
 */
const asServerHasIt = async (id: string) => {
  await getLeads2(true)
  return leads.value!.find(lead => lead.id === id)
}

test('new leads come ten at a time, the newest first; kept and passed ones make room for others', async () => {
  const [first, second, ...others] = (await getLeads2(true))!
  // A batch has ten cards, so two taken off leave eight.
  expect(others).toHaveLength(8)
  setLeadStatus(first!, 'A')
  setLeadStatus(second!, 'D')

  // The list loads once both changes are saved.
  expect(ids(await getLeads2(true))!.slice(0, 8)).toEqual(ids(others))
  expect((await getLeads2(false, 'Pending'))![0]).toMatchObject({ id: first!.id, status: 'A', isNew: true })
  expect(ids(leads.value)).not.toContain(second!.id)

  // Not awaited: the next two checks read the list in memory, which has changed before the first
  // request is answered.
  setLeadStatus(first!, 'C')
  expect(ids(await getLeads2(false, 'Pending'))).not.toContain(first!.id)
  // With `completed` set, a type of leads holds both "A" and "C", while "Pending" holds "A" alone.
  expect(ids(await getLeads2(false, first!.type, true))).toContain(first!.id)
  expect((await getLeads2(false, 'Completed'))![0]).toMatchObject({ id: first!.id, isNew: false })
})

test('a person is marked as engaged once, and their company is saved, also with a dot in the name', async () => {
  const lead = (await getLeads2(true))!.find(({ companies, people }) => `${people}${companies}`.includes('.'))!
  const name = [...lead.people!, ...lead.companies!].find(one => one.includes('.'))!
  const key = escapeKey(name)
  setLeadStatus(lead, 'TC', key)
  // The second call finds `complete` already set and returns before saving. That leaves two
  // requests: one "TC" and one "changeComp".
  setLeadStatus(lead, 'TC', key)
  setCompany(lead.id, key, 'Ives & Co.')
  expect(targetOf((await asServerHasIt(lead.id))!, name)).toEqual({ complete: 'TC', company: 'Ives & Co.' })
  expect(saves()).toBe(2)
})

// The daily search at 09:00:00 divides the day. Leads from 08:30 are fresh at 08:59 but stale at
// 09:00:01; those from 09:30 last until midnight, since another date always counts as stale, even
// at 00:01, long before the next search.
test.each([
  ['08:30', '08:59', true],
  ['08:30', '09:00:01', false],
  ['09:30', '23:59', true],
  ['09:30', '00:01 tomorrow', false],
])('leads that came at %s are up to date at %s: %s', async (fetched, asked, fresh) => {
  const at = (time: string) => new Date(`2027-01-0${time.includes('tomorrow') ? 6 : 5}T${time.split(' ')[0]}Z`)
  // Only `Date` is faked, so that `loadedAt` gets the wanted time while the timers behind the
  // requests keep running.
  vi.useFakeTimers({ now: at(fetched), toFake: ['Date'] })
  await signInAs('member')
  await getLeads2(true)
  vi.useRealTimers()
  expect(LeadsService.isUpdatedLeads(at(asked))).toBe(fresh)
})

test('after a change that couldn’t be saved, the leads are shown as the server has them', async () => {
  const [first, second] = (await getLeads2(true))!
  // Only saving fails here, so the list can be read again and brings back the "N".
  disconnect(path => path === '/setlead')
  const saving = setLeadStatus(first!, 'A')
  expect(LeadsService.leadWith(first!.id)!.status).toBe('A')
  expect(await saving).toBe(false)
  expect(LeadsService.leadWith(first!.id)!.status).toBe('N')

  // Now reading fails too, and the lead is put back from the copy made before the change.
  disconnect()
  await setLeadStatus(second!, 'A')
  expect(LeadsService.leadWith(second!.id)!.status).toBe('N')
  reconnect()
  // The failed save cleared `loadedAt`, so even this call for kept leads fetches the list again.
  expect(ids(await getLeads2(false, 'Pending'))).not.toContain(second!.id)
})

test('a lead that is kept, archived and restored at once ends as the user wanted, also when an older list comes', async () => {
  const [lead] = (await getLeads2(true))!
  await fetch('/sample/line?seconds=0.05')
  // This request starts before the changes, so its answer may still have the lead as "N". It must
  // not undo them.
  const older = getLeads2(true)
  // Each change needs the lead as it is by then, because its status is compared with the server's
  // before saving: "N" for the first, "A" for the second, "C" for the third.
  const set = (status: LeadStatus) => setLeadStatus(LeadsService.leadWith(lead!.id)!, status)
  const changes = [set('A'), set('C'), set('A')]
  await older
  expect(LeadsService.leadWith(lead!.id)!.status).toBe('A')
  expect([await Promise.all(changes), popups.length]).toEqual([[true, true, true], 0])
  expect((await asServerHasIt(lead!.id))!.status).toBe('A')
})

test('a change isn’t made after one of the same lead has failed', async () => {
  const [lead] = (await getLeads2(true))!
  disconnect(path => path === '/setlead')
  const kept = setLeadStatus(lead!, 'A')
  // This change builds on an "A" that the server never gets. A single save and no popup show that
  // it is dropped quietly along with the first.
  const completed = setLeadStatus(LeadsService.leadWith(lead!.id)!, 'C')
  expect([await kept, await completed, saves(), popups.length]).toEqual([false, false, 1, 0])
  expect(LeadsService.leadWith(lead!.id)!.status).toBe('N')
})

test('a user without places has no leads, until the server has looked for some near a first place', async () => {
  await signInAs('newcomer')
  await loadSettings()
  expect(await getLeads2(true)).toEqual([])
  const places = [{ _id: { city: 'denver', state: 'co', country: 'united states' } }]
  await updateSettings('addLocation', record => (record.locations = places))
  // Saving a place brings no leads by itself; `setUpLeads` has to ask for them.
  expect(await getLeads2(true)).toEqual([])
  await LeadsService.setUpLeads()
  const found = await getLeads2(true)
  expect([found!.length > 0, found!.every(({ places, city }) => city === 'Denver' || places!.length > 1)]).toEqual([
    true,
    true,
  ])
})

/**
 * From sixty days ago until today. `getOfferLeads` appends a time to these texts, so they must
 * have the form "yyyy-MM-dd".
 */
const [from, to] = [60, 0].map(days => dayText(new Date(Date.now() - days * 86_400_000))) as [string, string]

test('the reports count the offers whose leads are listed', async () => {
  const offers = await LeadsService.getOfferLeads(from, to)
  // Without this, two empty answers would agree as well.
  expect(offers!.length).toBeGreaterThan(0)
  expect(await getOfferData(from, to)).toMatchObject({ leads: offers!.length })
})

test('a person who reacted to posts is in one list: the dismissed or the others, as the settings say', async () => {
  const engagers = async (dismissed: 't' | 'f') => {
    const answer = await LeadsService.getSocialInteractionsLeads(from, to, dismissed)
    // One person may have reacted several times; the set counts them once.
    return new Set(answer!.items.map(({ engagerId }) => engagerId))
  }
  const others = await engagers('f')
  const dismissed = await engagers('t')
  expect([dismissed.size, [...others].some(id => dismissed.has(id))]).toEqual([3, false])

  const [entry] = user.settings.dismissedLeads!
  // An hour ago. One dismissal has thus run out, and the other has a last interaction of 0, before
  // any reaction. Neither holds any longer, so all three dismissed people join the others.
  const since = Date.now() - 3_600_000
  await updateSettings('dismissedLeads', record => {
    record.dismissedLeads = [
      { ...entry!, expiry: since },
      { ...entry!, engagerId: [...others][0]!, lastInteraction: 0 },
    ]
  })
  expect([(await engagers('t')).size, (await engagers('f')).size]).toEqual([0, others.size + 3])

  await updateSettings('hideInternalLeads', record => (record.hideInternalLeads = true))
  const strangers = await engagers('f')
  expect([strangers.size > 0, strangers.size < others.size]).toEqual([true, true])
  // The answer still has `items`, only empty, unlike the undefined that a consumer gets in the
  // next test.
  await updateSettings('canCollectSocialInteractionData', record => (record.canCollectSocialInteractionData = false))
  expect((await engagers('f')).size).toBe(0)
})

test('offers and reactions need an organisation that allows them', async () => {
  await signInAs('consumer')
  await loadSettings()
  expect(await LeadsService.getOfferLeads(from, to)).toBeUndefined()
  expect(await LeadsService.getSocialInteractionsLeads(from, to, 'f')).toBeUndefined()
  expect(await getLeads2(true)).toHaveLength(10)
})
