/*
 * Browser tests for the start, the end and the renewal of a session. They sign in as different
 * sample users and follow the address within the page through at. The test of the session's end
 * moves the page's clock itself, and has to wait for running requests before it does, as these may
 * renew the session.
 */
import { expect, test, type Page } from '@playwright/test'
import { alertDialog, expectAccessible, menu, openFeed, requestsUnderWay, signIn } from './helpers'

/**
 * The whole hash is compared, so "/main/articles/Trending" does not pass for "/main/articles".
 */
const at = (page: Page, address: string) => expect(page).toHaveURL(url => url.hash === `#!${address}`)

for (const [name, address] of Object.entries({
  member: '/main/articles',
  listview: '/main/articles',
  consumer: '/main/articles',
  owner: '/main/articles',
  delegate: '/main/articles',
  french: '/main/articles',
  smsonly: '/main/smscontacts',
  newcomer: '/intro',
  newconsumer: '/intro',
}))
  test(`${name} starts at ${address}`, async ({ page }) => {
    await signIn(page, name)
    await at(page, address)
    await expect(page.getByRole('status', { name: 'Loading' })).toBeHidden()
  })

test('signing in leads to the address that was opened first, and "back" works from there', async ({ page }) => {
  await page.goto('/#!/main/shares/history')
  await at(page, '/intro')
  await signIn(page, 'member')
  await at(page, '/main/shares/history')

  await menu(page).getByRole('link', { name: 'Help' }).click()
  await at(page, '/main/help')
  await page.goBack()
  await at(page, '/main/shares/history')
})

test('a warning comes before the session ends, and a new login returns to the same page', async ({ page }) => {
  // Set up before openFeed, so that the requests of the start can be counted too.
  const underWay = requestsUnderWay(page)
  await page.clock.install()
  await openFeed(page, 'consumer')
  await menu(page).getByRole('link', { name: 'Help' }).click()
  await at(page, '/main/help')
  const told = async () => (await page.context().cookies()).some(({ name }) => name === 'sessionLastUpdated')
  // A request may still renew the session; then the user has to be idle for as long again.
  const warned = () =>
    expect(async () => {
      // The time moves on once the cookie is gone and no request is under way. If no warning
      // follows within 3 seconds, the wait and the 26 minutes are repeated.
      await expect.poll(async () => (await told()) || underWay.size > 0).toBe(false)
      await page.clock.fastForward('26:00')
      await expect(alertDialog(page)).toContainText('Session Expiry Warning', { timeout: 3000 })
    }).toPass()
  await warned()
  await expectAccessible(page, '[role=alertdialog]')
  const renewal = page.waitForResponse('**/refreshSession*')
  await page.getByRole('button', { name: "I'm here!" }).click()
  await renewal
  await expect(alertDialog(page)).toBeHidden()
  await at(page, '/main/help')

  // Nobody answers this second warning: 26 minutes and 5 more make at least 31 without a sign of
  // the user, and the session is over.
  await warned()
  await page.clock.fastForward('05:00')
  await at(page, '/intro')
  await signIn(page, 'consumer')
  await at(page, '/main/help')
})

test('a start that fails can be tried again', async ({ page }) => {
  await page.route('**/getSettings*', route => route.abort())
  await signIn(page, 'member')
  const again = page.getByRole('button', { name: 'Try again' })
  await expect(again).toBeVisible()
  await expect(alertDialog(page)).toHaveCount(0)
  await expectAccessible(page)
  // The settings have to be reachable again before the click, or the second start would fail like
  // the first.
  await page.unrouteAll()
  await again.click()
  await at(page, '/main/articles')
})
