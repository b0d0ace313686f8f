/*
 * Runs the navigation functions on a real router and the window's own history, with screens that
 * draw nothing. Each test gets a fresh router through `setRouter`, whose hooks give every route a
 * visit; it then moves with `go` or `back` and reads what `routeParams` and `root` hold. Visits
 * are tied to `user.settings.uuid`, so replacing the settings plays a change of user.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createRouter, createWebHistory, type Router } from 'vue-router'
import * as navigation from './navigation'
import { root } from './root'
import { user } from './UserData'

const screen = { render: () => null }
/**
 * The tabs sit three levels deep, as in /main/shares/history, so that `shares` counts as the frame
 * they have in common.
 */
const tab = (name: string) => ({ name, path: name, component: screen })
const { go, routeParams } = navigation
const scrollTo = vi.spyOn(window, 'scrollTo').mockReturnValue()
let router: Router

beforeEach(async () => {
  router = createRouter({
    history: createWebHistory('#!'),
    routes: [
      { name: 'main.articles', path: '/articles/:streamName?', component: screen, meta: { defaults: { filter: '' } } },
      { name: 'main.contact', path: '/contact', component: screen, meta: { defaults: { contact: null } } },
      { name: 'main.help', path: '/help', component: () => Promise.reject(new TypeError('Failed to fetch')) },
      { name: 'main.eCommunication.dashboard', path: '/dashboard', component: screen },
      {
        path: '/main',
        component: screen,
        children: [{ path: 'shares', component: screen, children: ['history', 'draft'].map(tab) }],
      },
    ],
  })
  // The hooks and the user must be in place before the first push, or the opening page would get
  // no visit, or one for another account.
  navigation.setRouter(router)
  user.settings = { uuid: 'ann' }
  Object.assign(root, { lastNav: null, currentPage: '', nav: '' })
  await router.push('/articles')
})

/**
 * `goBack` returns before the browser has moved, so this waits until the router holds a new route
 * object.
 */
const back = async () => {
  const before = router.currentRoute.value
  navigation.goBack()
  await vi.waitFor(() => expect(router.currentRoute.value).not.toBe(before))
}

test('a screen gets its parameters, also on the way back, but not for another user', async () => {
  await go('main.contact', { contact: { name: 'Omar' } })
  const { id } = router.currentRoute.value.meta.visit!
  await go('main.articles', { streamName: 'Sales' })
  expect(routeParams()).toEqual({ streamName: 'Sales', filter: '' })

  await back()
  expect(routeParams()).toEqual({ contact: { name: 'Omar' } })
  expect(router.currentRoute.value.meta.visit!.id).toBe(id)

  await go('main.articles')
  // The history entry still holds Omar, but for the account ann. For ben it counts as no visit,
  // which leaves the default `null`.
  user.settings = { uuid: 'ben' }
  await back()
  expect(routeParams()).toEqual({ contact: null })
})

test('a screen that has changed its parameters gets the last ones on the way back', async () => {
  await go('main.contact', { contact: 1 })
  navigation.keepParams({ contact: 2 })
  await go('main.articles')
  await back()
  expect(routeParams()).toEqual({ contact: 2 })
})

test('a page whose address is entered again stays as it is, also after a reload', async () => {
  await go('main.contact', { contact: 1 })
  const { visit } = router.currentRoute.value.meta
  for (let times = 0; times < 2; times++) {
    const before = router.currentRoute.value
    // Plays an address typed in again: the entry has no state, so the visit comes from the page
    // being left and is written back into the history, where a reload finds it.
    window.history.replaceState(null, '')
    window.dispatchEvent(new PopStateEvent('popstate', { state: null }))
    await vi.waitFor(() => expect(router.currentRoute.value).not.toBe(before))
    expect(router.currentRoute.value.meta.visit).toEqual(visit)
    expect(window.history.state).toMatchObject({ visit })
  }
})

test('when two pages are asked for at once, the last one opens, with its parameters', async () => {
  // Both visits are noted before either screen opens. They are kept by address, so the overtaken
  // one can't give its parameters to /contact.
  await Promise.all([go('main.articles', { streamName: 'Sales' }), go('main.contact', { contact: 1 })])
  expect(router.currentRoute.value.name).toBe('main.contact')
  expect(routeParams()).toEqual({ contact: 1 })
})

test('a new start gives a screen its parameters back once the same user has signed in', async () => {
  await go('main.contact', { contact: { name: 'Omar' } })
  navigation.interruptVisit('/contact')
  user.settings = {}
  // Without a `uuid`, the interrupted visit stays in storage. Ann's opening of /contact then takes
  // it out, so the last call gets the default.
  await navigation.goInstead('main.articles')
  user.settings = { uuid: 'ann' }
  await navigation.goInstead('main.contact')
  expect(routeParams()).toEqual({ contact: { name: 'Omar' } })
  await navigation.goInstead('main.contact', {}, true)
  expect(routeParams()).toEqual({ contact: null })
})

test('the open page shows its top or is drawn anew, and never makes a second entry for "back"', async () => {
  await go('main.contact')
  const { length } = window.history
  const visit = () => router.currentRoute.value.meta.visit!.id
  const first = visit()
  await go('main.contact')
  expect(visit()).toBe(first)
  expect(scrollTo).toHaveBeenCalledWith({ top: 0 })
  await go('main.contact', {}, true)
  const second = visit()
  navigation.endVisit()
  await go('main.contact')
  expect(new Set([first, second, visit()]).size).toBe(3)
  expect(window.history).toHaveLength(length)
})

// The history is articles, dashboard, contact. `stream` opens the articles anew and stays set; the
// dashboard is the entry before, reached by going back, and its prefix keeps `lastNav`; the
// contact page is already open, so it only scrolls up and `lastNav` is cleared.
test.each([
  ['stream', '/articles', 'stream'],
  ['main.eCommunication.dashboard', '/dashboard', 'main.eCommunication.dashboard'],
  ['main.contact', '/contact', null],
])('the way back to %s leads to %s', async (lastNav, path, after) => {
  await go('main.eCommunication.dashboard')
  await go('main.contact', { contact: 1 })
  Object.assign(root, { lastNav, pageModal: true })
  await navigation.backFromPageModal()
  await vi.waitFor(() => expect(router.currentRoute.value.path).toBe(path))
  expect(root).toMatchObject({ lastNav: after, pageModal: false, currentPage: '' })
})

test('the last page to name itself decides where its way back leads', () => {
  navigation.setCurrentPage('Sales', 'Home', true)
  expect(root).toMatchObject({ currentPage: 'Sales', currentSection: 'Home', lastNav: 'stream' })
  navigation.setCurrentPage('Search')
  expect(root.lastNav).toBe('')
  // `returnTo` is applied last, so it wins over the `stream` that the third argument sets.
  navigation.setCurrentPage('Article', 'Sales', true, 'main.search')
  expect(root.lastNav).toBe('main.search')
})

test('a page of tabs keeps its name from tab to tab', async () => {
  await go('history')
  navigation.setCurrentPage('Shares')
  root.pageModal = true
  await go('draft')
  expect(root).toMatchObject({ nav: 'draft', currentPage: 'Shares', pageModal: true })
  await go('main.contact')
  expect(root).toMatchObject({ currentPage: '', pageModal: false })
})

// The route's loader rejects as with a lost connection. `go` catches the error after the router's
// error hook has run, so the awaited call doesn't throw.
test('when a screen’s code doesn’t load, the page stays and the user is told', async () => {
  await go('main.help')
  expect(router.currentRoute.value.name).toBe('main.articles')
  expect(root.errorObj).toEqual({ message: 'noConnection' })
})
