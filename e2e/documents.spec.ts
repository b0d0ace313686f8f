/*
 * Checks the page figures of a posted PDF next to the document itself. openAnalytics takes the
 * same path at two widths, and the width decides between a dialog with both side by side and a
 * page with tabs.
 */
import { expect, test, type Page } from '@playwright/test'
import { button, cards, expectAccessible, modal, openFeed } from './helpers'

async function openAnalytics(page: Page, width: number) {
  await page.setViewportSize({ width, height: 800 })
  await openFeed(page, 'member')
  await page.goto('/#!/main/shares/history')
  await button(page, 'View advanced analytics').first().click()
  // Waits for the row of page 1: a number of any length, then the time 00:43.
  await expect(page.getByRole('row', { name: /^1 \d+ 00:43$/ })).toBeVisible()
  await expect(page.getByRole('table').getByRole('row')).toHaveCount(4)
}

const firstPage = (page: Page) =>
  page.getByRole('region', { name: 'your-first-meeting.pdf' }).getByText('The retirement checklist')

test('a posted document stands beside the figures of its pages', async ({ page }) => {
  // 551 is the narrowest width with the dialog; one pixel less, below, gives the tabs.
  await openAnalytics(page, 551)
  await expect(firstPage(page)).toBeVisible()
  await expectAccessible(page)
  // A click beside the dialog must not close it.
  await page.mouse.click(5, 5)
  await expect(firstPage(page)).toBeVisible()
  await button(page, 'Close').click()
  await expect(button(page, 'View advanced analytics').first()).toBeFocused()
})

test('a phone shows the figures and the document on separate tabs', async ({ page }) => {
  await openAnalytics(page, 550)
  await expect(modal(page)).toHaveCount(0)
  await expectAccessible(page)
  await page.getByRole('tab', { name: 'CONTENT' }).click()
  await expect(firstPage(page)).toBeVisible()
  await expectAccessible(page)
  await page.reload()
  // The chosen tab survives the reload.
  await expect(firstPage(page)).toBeVisible()
  await button(page, 'Back').click()
  await expect(cards(page).first()).toBeVisible()
  await expect(page).toHaveURL(/shares\/history/)
})
