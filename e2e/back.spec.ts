/*
 * Checks that the browser's "back" restores the scroll position of long pages, even when their
 * content arrives slowly. The shared helper scrolls down, notes the text in mid-window, slows the
 * connection, visits the settings and goes back. The tests then compare the text in sight, or make
 * sure that a user who acts first isn't moved.
 */
import { expect, test, type Page } from '@playwright/test'
import { main, menu, openFeed, slowDown } from './helpers'

/** What stands in the middle of the window. */
const inSight = (page: Page) =>
  page.evaluate(() => {
    const { innerHeight, innerWidth } = window
    return document.elementFromPoint(innerWidth * 0.6, innerHeight / 2)?.closest('li, article, section')?.textContent
  })

/** Scrolls down a page, leaves it and comes back on a slow line. Returns what was in sight. */
async function leaveAndReturn(page: Page, address: string, title: RegExp) {
  await openFeed(page, 'member')
  await page.setViewportSize({ width: 1280, height: 600 })
  await page.goto(`/#!/main/${address}`)
  await expect(page).toHaveTitle(title)
  await expect(main(page).locator('.list-body, .insights')).toBeVisible()
  await page.mouse.move(800, 300)
  for (let step = 0; step < 6; step++) {
    await page.mouse.wheel(0, 400)
    await page.waitForTimeout(50)
  }
  const seen = await inSight(page)
  // Slowed only now, so that the first visit and the scrolling stay quick.
  await slowDown(page, 1)
  await menu(page).getByRole('link', { name: 'Settings' }).click()
  await expect(page).toHaveTitle(/^Settings/)
  await page.goBack()
  return seen
}

const contacts = ['eCommunication/collections/contacts', /^Contacts/] as const

for (const [address, title] of [
  contacts,
  ['notificationHistory', /^Notifications/],
  ['reports/insights', /^Insights/],
] as const)
  test(`"back" returns to the same place of ${address}`, async ({ page }) => {
    const seen = await leaveAndReturn(page, address, title)
    // Polls, since the old place can't be reached before the content is back.
    await expect.poll(() => inSight(page)).toBe(seen)
  })

test('a user who has gone on before the page is long enough stays where they are', async ({ page }) => {
  await leaveAndReturn(page, ...contacts)
  await expect(main(page).getByRole('status')).toBeVisible()
  // The key must come while the page still shows its loading status; afterwards the position may
  // already be restored.
  await page.keyboard.press('Tab')
  await expect(main(page).locator('.list-body')).toBeVisible()
  await page.waitForTimeout(300)
  expect(await page.evaluate(() => window.scrollY)).toBeLessThan(500)
})
