/*
 * Tests three places a member reaches from the feed: older notifications, the help pages and the
 * feedback form. Each page is also checked for accessibility. Requests are watched to show that a
 * film isn't fetched too early, and broken to show that typed text isn't lost.
 */
import { expect, test } from '@playwright/test'
import { button, cards, expectAccessible, main, menu, openFeed, openSettings, openTab } from './helpers'

test('older notifications can still be shared and opened', async ({ page }) => {
  await openFeed(page, 'member')
  await page.getByRole('link', { name: 'Notifications' }).click()
  // The feed also shows the newest notification, so wait for this page.
  await expect(page).toHaveURL(/notificationHistory/)
  // The card is found by its text, so the locator still fits after the list has been loaded for
  // another period.
  const news = cards(page).filter({ hasText: 'new office in Lyon' })
  await news.getByRole('button', { name: 'Share this week' }).click()
  // Both words are accepted, because sharing may have moved on by the time the card is read.
  await expect(news).toContainText(/Processing|Pending/)
  await expectAccessible(page)

  await button(page, 'Past 30 days').press('Enter')
  await page.getByRole('menuitemradio', { name: 'Year' }).press('Enter')
  // The longer period loads the list again, and the card must still show that it has been shared.
  await expect(news).toContainText(/Processing|Pending/)
  const rules = cards(page).filter({ hasText: 'rules for social media' })
  await rules.scrollIntoViewIfNeeded()
  const opened = await openTab(page, rules.getByRole('button', { name: 'Read them' }))
  await expect(opened.getByRole('heading', { name: 'Terms of use' })).toBeVisible()
})

test('help articles open in a new tab, and the film loads only when the user plays it', async ({ page }) => {
  await openFeed(page, 'member')
  await menu(page).getByRole('link', { name: 'Help' }).click()
  await expectAccessible(page)
  await page.getByRole('link', { name: 'More Finding the right words' }).click()
  await expect(cards(page)).toHaveCount(3)
  await expectAccessible(page)
  await page.reload()
  // The topic must be part of the address, since the reload has to bring back the same three
  // articles.
  await expect(cards(page)).toHaveCount(3)
  const opened = await openTab(page, page.getByRole('link', { name: 'Say why, not what' }))
  await expect(opened.getByText('People answer people.')).toBeVisible()

  await openFeed(page, 'consumer')
  const films: string[] = []
  // The listener is added before the help page opens; otherwise a film fetched during its start
  // would go unnoticed.
  page.on('request', request => request.url().includes('/tutorial') && films.push(request.url()))
  await menu(page).getByRole('link', { name: 'Help' }).click()
  await expectAccessible(page)
  // The accessibility check has run by now, so the page has had time to ask for a film.
  expect(films).toEqual([])
  await button(page, 'Play video').click()
  // The player lives in a frame of its own, which locators of the page don't look into.
  await expect(page.frameLocator('iframe').locator('video')).toBeVisible()
})

test('feedback stays in the field when it doesn’t arrive, and gets a thank-you when it does', async ({ page }) => {
  await openFeed(page, 'member')
  await openSettings(page, 'Feedback')
  const box = page.getByRole('textbox')
  await box.fill('More of this, please.')
  await page.route('**/sendFeedbackEmail*', route => route.abort())
  await button(page, 'Submit Feedback').click()
  await expect(main(page).getByRole('alert')).toContainText('There was a problem')
  await expect(box).toHaveValue('More of this, please.')
  await expectAccessible(page)

  // The text isn't typed again: the second attempt sends what the failed one left in the field.
  await page.unrouteAll()
  await button(page, 'Submit Feedback').click()
  // The form with the pressed button is gone, so the focus goes to the heading, where a screen
  // reader reads out the result.
  await expect(page.getByRole('heading', { name: 'Thank you' })).toBeFocused()
  await button(page, 'Go to Home Page').click()
  await expect(cards(page).first()).toBeVisible()
})
