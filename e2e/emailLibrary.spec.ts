import { expect, test, type Page } from '@playwright/test'
import { button, cards, dialog, expectAccessible, menu, openFeed } from './helpers'

const card = (page: Page, title: string) => page.getByRole('article', { name: title, exact: true })

test('an e-mail is found, and what waits for its time is put in order', async ({ page }) => {
  await openFeed(page, 'member')
  await menu(page).getByText('Email').click()
  await expect(card(page, 'A thought for Monday')).toBeVisible()
  await expectAccessible(page)

  await button(page, 'View Scheduled').click()
  await expect(page.getByRole('article').filter({ hasText: 'Reschedule Needed' })).toBeInViewport()
  await page.goBack()

  await page.getByRole('tab', { name: 'ONE-TIME' }).click()
  await button(page, 'All Content').click()
  await page.getByRole('menuitemradio', { name: 'Planning' }).click()
  await page.getByRole('searchbox').fill('five steps')
  await expect(cards(page)).toHaveCount(1)
  await button(page, 'Preview').click()
  await expect(page.getByRole('dialog', { name: /^Retirement in five steps/ })).toBeVisible()
  await page.keyboard.press('Escape')
  await button(page, 'Bookmark').click()
  await expect(button(page, 'Bookmarked')).toBeVisible()
  await expectAccessible(page)

  await button(page, 'Scheduled Messages').click()
  const denied = card(page, 'When markets move')
  await denied.getByRole('button', { name: 'Remove' }).click()
  await button(page, 'Remove').last().click()
  await expect(denied).toHaveCount(0)
  await expectAccessible(page)
  // A day leads to what goes out on it.
  await page
    .getByRole('gridcell')
    .getByRole('button', { description: /scheduled/i })
    .first()
    .click()
  await expect(card(page, 'Your year in review').last()).toBeInViewport()

  await button(page, 'HISTORY').click()
  await expect(card(page, 'Welcome to Northlight')).toBeVisible()
  await expectAccessible(page)

  // Back at the library, everything is as it was left.
  await page.goBack()
  await page.goBack()
  await expect(cards(page)).toHaveCount(1)
  await expect(page.getByRole('searchbox')).toHaveValue('five steps')
  await expect(dialog(page)).toHaveCount(0)
})
