import { expect, test, type Page } from '@playwright/test'
import { button, cards, dialog, expectAccessible, openFeed } from './helpers'

const modal = (page: Page) => page.getByRole('dialog')
const section = (page: Page, name: string) =>
  page.locator('section', { has: page.getByRole('heading', { name, exact: true }) })

test('an interest brings its articles at once, and a pinned stream stands first', async ({ page }) => {
  await openFeed(page, 'member')
  const personal = section(page, 'Personal')
  // Sections come as one scrolls.
  await expect(async () => {
    await page.mouse.wheel(0, 3000)
    await expect(personal).toBeVisible({ timeout: 500 })
  }).toPass()
  await personal.getByRole('button', { name: 'Adjust interests' }).first().click()
  await modal(page).getByRole('combobox').fill('climate')
  await page.keyboard.press('Enter')
  await expect(modal(page).getByRole('slider', { name: 'climate slider' })).toBeVisible()
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Done').click()
  await expect(personal.getByRole('article').first()).toContainText('climate')

  await page.goto('/#!/main/settings')
  await button(page, 'Configure content view').click()
  await button(page, 'Pin stream Personal').click()
  await expect(button(page, 'Pin stream Professional')).toHaveAttribute('aria-pressed', 'false')
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Done').click()
  await page.goto('/#!/main/articles')
  await expect(cards(page).first()).toContainText('climate')
})

test('two accounts are subscribed to what a stream posts by itself, and the subscription ends', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/loadStreamSub/Spring%20campaign')
  await modal(page)
    .getByRole('switch', { name: /^Period 1/ })
    .check()
  for (const account of ['Maya Lindgren', '@maya_lindgren'])
    await modal(page).getByRole('switch', { name: account, exact: true }).check()
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Subscribe').click()
  await expect(dialog(page)).toContainText('Stream Subscription Successful')
  await expect(dialog(page)).toContainText('@maya_lindgren, X (Twitter)')
  await button(page, 'OK').click()
  await expect(dialog(page)).toContainText('Reminder')
  await button(page, 'OK').click()

  // The address leads there again.
  await page.reload()
  await button(page, 'Unsubscribe').click()
  await dialog(page).getByRole('button', { name: 'Unsubscribe' }).click()
  await expect(modal(page)).toBeHidden()
})

test('a search is narrowed, kept and found again', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/search')
  const terms = page.getByRole('combobox')
  await terms.fill('retir')
  await page.getByRole('option', { name: 'retirement' }).click()
  await expect(cards(page).first()).toBeVisible()
  await expectAccessible(page)

  await button(page, 'Filter').click()
  await page.getByRole('button', { name: /^Date published/ }).click()
  await page.getByRole('menuitemradio', { name: 'Week' }).click()
  await page.getByRole('switch', { name: 'Include shared before' }).check()
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Save Filter').click()

  const saved = page.getByRole('button', { name: /^Run Saved Search retirement/ })
  await expect(saved).toContainText('Include shared before: true')
  await page.reload()
  await saved.click()
  await expect(cards(page).first()).toContainText(/retire/i)
})

test.describe('on a phone, in French', () => {
  test.use({ viewport: { width: 390, height: 844 } })

  test('an interest is added and its articles come', async ({ page }) => {
    await openFeed(page, 'french')
    await page.getByRole('button', { name: 'Ajuster les centres d’intérêt' }).first().click()
    await modal(page).getByRole('combobox').fill('climat')
    await page.keyboard.press('Enter')
    await expect(modal(page).getByRole('slider', { name: /^climat / })).toBeVisible()
    const anew = page.waitForResponse(/getArticles/)
    await button(page, 'Terminé').click()
    const articles = (await (await anew).json())['s-prof-fr'] as { Content: string }[]
    expect(articles.some(({ Content }) => Content.includes('climat'))).toBe(true)
  })
})
