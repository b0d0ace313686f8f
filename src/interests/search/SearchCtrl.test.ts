/*
 * Drives SearchCtrl against the sample server, from signing in to the list that a page would show.
 * Each test opens its own controller through open, which loads the settings first because the
 * scopes and languages are read from them. Line speed and broken connections are simulated to
 * check what happens when answers come late or not at all.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { allTexts, setInitLang } from '@/session/LangService'
import { popups } from '@/session/popups'
import { routerWith } from '@/session/testing'
import { loadSettings } from '@/session/UserData'
import type { SampleName } from '@server/sample/person'
import { disconnect, reconnect, signInAs } from '@server/testing'
import { scopeChoices } from './scopes'
import { SearchCtrl } from './SearchCtrl'

// A finished search scrolls to the top, so scrollTo is replaced by a function that does nothing.
beforeEach(async () => {
  routerWith()
  await setInitLang()
  await allTexts()
  window.scrollTo = () => {}
})

async function open(name: SampleName = 'member', terms?: string) {
  await signInAs(name)
  await loadSettings()
  return SearchCtrl(terms)
}

const found = ({ list }: SearchCtrl) => list.entries.value
type SearchCtrl = Awaited<ReturnType<typeof open>>

test('a search finds articles in the user’s language, filters and sorts them, and gets ready for the next term', async () => {
  const search = await open()
  await search.runSearch()
  // With an empty field, the user gets an alert and hasSearched stays false.
  expect(popups.at(-1)?.body).toBe('Please type an interest.')

  search.newTerm.value = 'retirement'
  await search.runSearch()
  // The comma is added by the search itself, so that the next term can be typed right away.
  expect(search.newTerm.value).toBe('retirement,')
  const all = found(search).length
  expect(all).toBeGreaterThan(10)
  expect(found(search).every(({ lang }) => lang === 'en')).toBe(true)

  search.sort.value = 'clicks'
  const clicks = found(search).map(({ statistics }) => statistics?.clicks ?? 0)
  // The expected order is a sorted copy of the same figures, where missing statistics count as 0.
  expect(clicks).toEqual([...clicks].sort((a, b) => b - a))
  search.choices.chosen.contentType = 'video'
  expect(found(search).length).toBeLessThan(all)

  // Given terms start a search that SearchCtrl doesn't wait for, so the test has to wait for the
  // articles.
  const french = await open('french', 'retraite')
  await vi.waitFor(() => expect(found(french)).not.toHaveLength(0))
})

test('only the newest search counts, however late the earlier one’s articles come', async () => {
  const search = await open()
  const searchFor = (term: string) => {
    search.newTerm.value = term
    return search.runSearch()
  }
  await searchFor('retirement')
  const wanted = found(search)
  await fetch('/sample/line?seconds=0.2')
  // This one is not awaited, so that the next search can overtake it.
  const early = searchFor('markets')
  // The server has found them, and their way to the page is long.
  await new Promise(resolve => setTimeout(resolve, 50))
  await fetch('/sample/line?seconds=0')
  await searchFor('retirement')
  await early
  // Had the earlier answer won, the list would hold the articles about markets.
  expect([search.newTerm.value, found(search)]).toEqual(['retirement,', wanted])
})

test('curated articles can be searched without a term, and a year back', async () => {
  const { choices, list, runSearch } = await open()
  const menu = scopeChoices(choices.scope.value, choices.setSelectedStream)
  // The entry's act calls setSelectedStream, which sets the period to 365 days for a group.
  menu.find(({ text }) => text === 'All Curated')!.act()
  expect(choices.chosen.sinceDays).toBe('365')
  await runSearch()
  expect(list.entries.value).not.toHaveLength(0)
})

test('a saved search can be run again and deleted; if deleting fails, it comes back', async () => {
  const { choices, loadSearchHistory, newTerm, saved, saveSearch, sort } = await open()
  const titles = () => saved.shown.value.map(({ searchObj }) => searchObj.interests?.join())
  for (const term of ['pensions', 'savings', 'property']) {
    newTerm.value = term
    // Only one of the three differs from the default, which shows below that the value comes from
    // the saved search.
    choices.chosen.includeSharedBefore = term === 'savings'
    await saveSearch()
  }
  await vi.waitFor(() => expect(titles()).toEqual(['property', 'savings', 'pensions']))

  // Neither of these is part of a saved search, so running one has to put them back.
  choices.chosen.contentType = 'video'
  sort.value = 'clicks'
  // The choices are set before the first wait inside, so they can be checked without awaiting the
  // search.
  void loadSearchHistory(saved.shown.value[1]!)
  expect([newTerm.value, choices.chosen.includeSharedBefore]).toEqual(['savings', true])
  expect([choices.chosen.contentType, sort.value]).toEqual(['all', undefined])

  // Only the deletion fails; the list can still be loaded again.
  disconnect(path => path === '/deleteCustomSearchItem')
  await saved.deleteSearch(saved.shown.value[0]!)
  reconnect()
  expect(titles()).toHaveLength(3)
  const [first, second] = saved.shown.value
  // Another page saves one meanwhile.
  const body = JSON.stringify({ interests: ['sailing'], sinceDate: new Date().toISOString() })
  await fetch('/saveCustomSearchItem', { method: 'POST', body })
  // The deletions run in turn, and the reload after each also brings in the search that was saved
  // elsewhere.
  await Promise.all([saved.deleteSearch(first!), saved.deleteSearch(second!)])
  expect(titles()).toEqual(['sailing', 'pensions'])
})
