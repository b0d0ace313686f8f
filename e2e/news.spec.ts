import { expect, test } from '@playwright/test'
import { button, cards, expectAccessible, menu, openFeed } from './helpers'

test('feedback that doesn’t arrive stays in the box, and is thanked for when it does', async ({ page }) => {
  await openFeed(page, 'member')
  await menu(page).getByRole('link', { name: 'Settings' }).click()
  await page.getByRole('main').getByRole('button', { name: 'Feedback' }).click()
  const box = page.getByRole('textbox')
  await box.fill('More of this, please.')
  await page.route('**/sendFeedbackEmail*', route => route.abort())
  await button(page, 'Submit Feedback').click()
  await expect(page.getByRole('main').getByRole('alert')).toContainText('There was a problem')
  await expect(box).toHaveValue('More of this, please.')
  await expectAccessible(page)

  await page.unrouteAll()
  await button(page, 'Submit Feedback').click()
  await expect(page.getByRole('heading', { name: 'Thank you' })).toBeFocused()
  await button(page, 'Go to Home Page').click()
  await expect(cards(page).first()).toBeVisible()
})
