/*
 * Tries the controllers of an opened lead and of a person in it, with the pure helpers for
 * mentions and search links, against a test server. Setup signs in, loads texts and settings, then
 * fetches the kept leads, from which the tests pick one by its shape rather than by a fixed id.
 * Results are read from the controllers, the current route, the open `modals` and `popups`, and
 * the log of `requests`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { routerWith } from '@/session/testing'
import { loadSettings } from '@/session/UserData'
import { modals } from '@/ui/dialogs/modals'
import { loseAnswers, requests, signInAs } from '@server/testing'
import * as LeadsService from '../LeadsService'
import type { Lead } from '../records'
import { LeadsDetailCtrl } from './LeadsDetailCtrl'
import { LeadsDetailShareCtrl } from './LeadsDetailShareCtrl'
import { linesAbout } from './mentions'
import { researchLinks } from './research'

const screens = ['main.prospects.leads', 'main.prospects.prospects']
/**
 * `main.share` needs its real parameters here, because a test reads `leadName` from the route to
 * see which person was opened.
 */
const router = routerWith(...screens, { name: 'main.share', path: '/detail/:lid/:leadName', component: {} })

let kept: Lead[]
/**
 * The `!` makes a test fail with an error at once when no kept lead has the wanted shape.
 */
const idOf = (fits: (lead: Lead) => unknown) => kept.find(fits)!.id

beforeEach(async () => {
  await signInAs('member')
  await setInitLang()
  await allTexts()
  await loadSettings()
  kept = (await LeadsService.getLeads2(false, 'Pending'))!
})

/**
 * An entry must equal this text as a whole, so requests to other paths or with other methods don't
 * count.
 */
const saves = () => requests.filter(request => request === 'GET /setlead').length

test('a lead shows who its news mentions, and stays the same when other leads are listed', async () => {
  // `people` is optional in a lead, so the default keeps leads without it from breaking the
  // search.
  const VM = reactive(LeadsDetailCtrl(idOf(({ people = [] }) => people.length === 2)))
  const { id } = VM.lead!
  expect([VM.text!.length, VM.hasMore]).toEqual([253, true])
  VM.showDetail()
  expect([VM.text, VM.hasMore]).toEqual([VM.lead!.detail, false])
  expect(VM.people.map(({ mentions }) => mentions)).toEqual([2, 2])

  // The lists fetched next need not contain this lead. `useLead` then falls back to the lead it
  // opened with, so id and status remain readable.
  VM.setLeadStatus()
  await LeadsService.getLeads2(true)
  await LeadsService.getLeads2(false, 'Completed')
  expect([VM.lead!.id, VM.isCompleted]).toEqual([id, true])

  // Not awaited, since the call goes on only once the modal is closed. "engage" is the action that
  // the links made by `passagesAbout` carry.
  void VM.contentSnippet(VM.people[0]!.name)
  await vi.waitFor(() => expect(modals).toHaveLength(1))
  modals[0]!.close('engage')
  await vi.waitFor(() => expect(router.currentRoute.value.params.leadName).toBe(VM.people[0]!.name))
})

test('after a reload, the same lead is open and no longer new', async () => {
  const [lead] = (await LeadsService.getLeads2(true))!
  await LeadsService.setLeadStatus(lead!, 'A')
  LeadsDetailCtrl(lead!.id)
  // Emptying the shared list stands for the reload: what the next controller shows has to come
  // from `bringLeads`.
  LeadsService.leads.value = undefined

  await LeadsService.bringLeads()
  expect(LeadsDetailCtrl(lead!.id).lead.value).toMatchObject({ id: lead!.id, isNew: false })
})

test('names are found as they are written, not as patterns', () => {
  // The text splits into three lines. "J.R. Hale" is in the first two, whatever the case; "Smith ,
  // Inc." loses the blank before its comma and fits the third.
  const detail = 'J.R. Hale sells.\r\nj.r. hale, Ann and JxR Hale\nSmith, Inc.'
  const count = (name: string) => linesAbout({ detail } as Lead, name).length
  expect(['J.R. Hale', 'Smith , Inc.', 'Bob'].map(count)).toEqual([2, 1, 0])
})

test('a lead is deleted after a question', async () => {
  const VM = reactive(LeadsDetailCtrl(kept[0]!.id))
  const { id } = VM.lead!
  // The first round answers no and expects 0 saves, the second answers yes and expects 1;
  // `Number(sure)` gives both.
  for (const sure of [false, true]) {
    const deletion = VM.deleteLead()
    await vi.waitFor(() => expect(popups).toHaveLength(1))
    popups[0]!.close(sure)
    await deletion
    expect(saves()).toBe(Number(sure))
  }
  // Fetching again shows that the server has dropped the lead, not just the list in memory.
  await LeadsService.getLeads2(true)
  expect(LeadsService.leads.value!.some(lead => lead.id === id)).toBe(false)
})

test('a lead that was deleted in another tab leads back to the list when the user archives it', async () => {
  // Starting on another screen makes the final check meaningful: the route can only become the
  // list by navigation.
  await router.push({ name: 'main.prospects.prospects' })
  const VM = reactive(LeadsDetailCtrl(kept[0]!.id))
  // A bare request goes past `LeadsService`, so the controller still holds the lead when the user
  // archives it.
  await fetch(`/setlead?lid=${VM.lead!.id}&status=D`)
  await VM.setLeadStatus()
  expect(router.currentRoute.value.name).toBe('main.prospects.leads')
})

test('a person is added to the CRM, or an alert says that this failed', async () => {
  const taken = reactive(LeadsDetailCtrl(idOf(({ people = [] }) => people.length > 1)))
  await taken.syncLead(taken.people[1]!.name, 1)
  // The lead may have more than two people. The first two suffice to show that just the chosen one
  // is marked.
  expect(taken.people.map(({ isSynced }) => isSynced).slice(0, 2)).toEqual([false, true])

  // The alert stays open, so this call isn't awaited.
  const refused = reactive(LeadsDetailCtrl(idOf(({ companies, name }) => name && !companies!.length)))
  void refused.syncLead(refused.people[0]!.name, '')
  await vi.waitFor(() => expect(popups).toHaveLength(1))
  expect(refused.people[0]!.isSynced).toBe(false)
})

test('a person whose answer from the CRM gets lost isn’t added again', async () => {
  const VM = reactive(LeadsDetailCtrl(idOf(({ people = [] }) => people.length > 1)))
  loseAnswers(path => path === '/syncLead')
  await VM.syncLead(VM.people[1]!.name, 1)
  expect(VM.people[1]!.isSynced).toBe(true)
})

test('opening a person marks them as engaged once; correcting their company loads other articles', async () => {
  const { companies, id, people } = kept.find(({ companies, people }) => people?.length && companies![1])!
  const [name] = people!
  const [first, second] = companies!
  // Opened twice on purpose: the second opening must find the person engaged and add no save, so
  // the count stays 1.
  LeadsDetailShareCtrl(id, name!)
  const VM = reactive(LeadsDetailShareCtrl(id, name!))
  expect([saves(), VM.companyName]).toEqual([1, first])

  VM.readUp(true)
  await vi.waitFor(() => expect(VM.articles.entries.length).toBeGreaterThan(0))
  // Closing and reopening must not fetch again. The two requests counted below are the first load
  // and the one after the company changed.
  VM.readUp(false)
  VM.readUp(true)
  const choice = VM.loadCompanyModal()
  // There is no wait before this, so `loadCompanyModal` has to open its modal before it first
  // awaits anything.
  modals[0]!.close(second)
  await choice
  await vi.waitFor(() => expect(JSON.stringify(VM.articles.entries)).toContain(`${second} names ${name}`))
  expect(requests.filter(request => request === 'GET /getResearchArticles')).toHaveLength(2)

  // With the leads fetched anew, the corrected company must come from what the server stored. It
  // belongs to this person alone, so asking for the company's own name gives undefined.
  await LeadsService.getLeads2(true)
  expect(LeadsDetailShareCtrl(id, name!).companyName.value).toBe(second)
  expect(LeadsDetailShareCtrl(id, second!).companyName.value).toBeUndefined()
})

test('every search contains the whole name, and the company if it is known', () => {
  // Reading the parameters back through `URL` decodes them, so a name with "&" or "+" comes out
  // whole only if it was encoded properly.
  const queries = (...asked: Parameters<typeof researchLinks>) =>
    researchLinks(...asked).flatMap(({ links }) =>
      links.flatMap(({ address }) => [...new URL(address).searchParams.values()]),
    )
  expect(queries('Ann & Co+', false)).toContain('Ann & Co+ AND contact AND phone')
  expect(queries('Ann', false, 'B')).toEqual(
    expect.arrayContaining(['"Ann"', 'B', 'Ann AND contact AND Mailing Address AND B']),
  )
  expect(queries('B', true).join()).toContain('B AND (VP OR CEO')
})

test('when there is no such lead, the list opens', async () => {
  LeadsDetailCtrl('99')
  // `useLead` starts the navigation without awaiting it, hence the wait.
  await vi.waitFor(() => expect(router.currentRoute.value.name).toBe('main.prospects.leads'))
})
