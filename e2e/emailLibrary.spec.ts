/*
 * Walks one member through the e-mail library in a single session: search, preview and bookmark
 * first, then the scheduled messages with their calendar, then the history. The parts depend on
 * each other, since the closing checks go back through the browser history and expect the tab,
 * filter and search text that were set near the start.
 */
import { expect, test } from '@playwright/test'
import { alertDialog, button, cards, choose, emailCard, expectAccessible, menu, modal, openFeed } from './helpers'

test('a user searches for an e-mail, and removes a scheduled one', async ({ page }) => {
  await openFeed(page, 'member')
  await menu(page).getByText('Email').click()
  await expect(emailCard(page, 'A thought for Monday')).toBeVisible()
  await expectAccessible(page)

  await button(page, 'View Scheduled').click()
  await expect(page.getByRole('article').filter({ hasText: 'Reschedule Needed' })).toBeInViewport()
  await page.goBack()

  await page.getByRole('tab', { name: 'ONE-TIME' }).click()
  await choose(page, 'All Content', 'Planning')
  await page.getByRole('searchbox').fill('five steps')
  await expect(cards(page)).toHaveCount(1)
  await button(page, 'Preview').click()
  await expect(modal(page, /^Retirement in five steps/)).toBeVisible()
  await page.keyboard.press('Escape')
  await button(page, 'Bookmark').click()
  await expect(button(page, 'Bookmarked')).toBeVisible()
  await expectAccessible(page)

  await button(page, 'Scheduled Messages').click()
  // A locator is looked up anew at each use, so the count of 0 below shows that the card itself
  // has gone.
  const denied = emailCard(page, 'When markets move')
  await denied.getByRole('button', { name: 'Remove' }).click()
  await button(page, 'Remove').last().click()
  await expect(denied).toHaveCount(0)
  await expectAccessible(page)
  // A day of the calendar scrolls to its e-mails.
  await page
    .getByRole('gridcell')
    .getByRole('button', { description: /scheduled/i })
    .first()
    .click()
  await expect(emailCard(page, 'Your year in review').last()).toBeInViewport()

  await button(page, 'HISTORY').click()
  await expect(emailCard(page, 'Welcome to Northlight')).toBeVisible()
  await expectAccessible(page)

  // The library keeps its tab, filter and search.
  await page.goBack()
  // Two steps back are needed: the first leaves the history, the second leaves the scheduled
  // messages.
  await page.goBack()
  await expect(cards(page)).toHaveCount(1)
  await expect(page.getByRole('searchbox')).toHaveValue('five steps')
  await expect(alertDialog(page)).toHaveCount(0)
})
