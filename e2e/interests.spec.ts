/*
 * Checks that what users set takes effect in the articles they then see: interests, pinned and
 * hidden streams, a subscription that posts by itself, and saved searches. Most tests change
 * something in a dialog, then reload or open another address to see whether it lasted. One test
 * slows the answers down, so that an outdated one would have time to show up, and the last repeats
 * the interest test in French on a phone-sized screen.
 */
import { expect, test, type Page } from '@playwright/test'
import {
  alertDialog,
  button,
  cards,
  choose,
  expectAccessible,
  modal,
  openFeed,
  phone,
  slowDown,
  titleOf,
} from './helpers'

/**
 * Matches a section by the exact text of its heading, so a name that merely contains another isn't
 * taken for it.
 */
const section = (page: Page, name: string) =>
  page.locator('section', { has: page.getByRole('heading', { name, exact: true }) })

test('a new interest brings its articles at once, and a pinned stream comes first', async ({ page }) => {
  await openFeed(page, 'member')
  const personal = section(page, 'Personal')
  // Sections load while scrolling.
  await expect(async () => {
    await page.mouse.wheel(0, 3000)
    // The short timeout lets a failed look end quickly, so that the next turn of the wheel can
    // follow.
    await expect(personal).toBeVisible({ timeout: 500 })
  }).toPass()
  await personal.getByRole('button', { name: 'Adjust interests' }).first().click()
  await modal(page).getByRole('combobox').fill('climate')
  await page.keyboard.press('Enter')
  await expect(modal(page).getByRole('slider', { name: 'climate slider' })).toBeVisible()
  // Only the dialog is checked here, not the page behind it.
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Done').click()
  await expect(personal.getByRole('article').first()).toContainText('climate')

  await page.goto('/#!/main/settings')
  await button(page, 'Configure content view').click()
  await button(page, 'Pin stream Personal').click()
  // Pinning one stream has to release the other, so "Professional" must no longer be pressed.
  await expect(button(page, 'Pin stream Professional')).toHaveAttribute('aria-pressed', 'false')
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Done').click()
  await page.goto('/#!/main/articles')
  await expect(cards(page).first()).toContainText('climate')
})

test('a user subscribes two accounts to a stream that posts by itself, and unsubscribes', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/loadStreamSub/Spring%20campaign')
  await modal(page)
    .getByRole('switch', { name: /^Period 1/ })
    .check()
  for (const account of ['Share to LinkedIn: Maya Lindgren', 'Share to X (Twitter): @maya_lindgren'])
    await button(page, account).click()
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Subscribe').click()
  await expect(alertDialog(page)).toContainText('Stream Subscription Successful')
  await expect(alertDialog(page)).toContainText('@maya_lindgren, X (Twitter)')
  await button(page, 'OK').click()
  // Two notices follow each other, both with an "OK". Waiting for the text of the second keeps the
  // next click from landing on the first.
  await expect(alertDialog(page)).toContainText('Reminder')
  await button(page, 'OK').click()

  // The address opens the subscription again.
  await page.reload()
  await button(page, 'Unsubscribe').click()
  await alertDialog(page).getByRole('button', { name: 'Unsubscribe' }).click()
  await expect(modal(page)).toBeHidden()
})

test('a search is filtered, saved and run again', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/search')
  const terms = page.getByRole('combobox')
  await terms.fill('retir')
  await page.getByRole('option', { name: 'retirement' }).click()
  await expect(cards(page).first()).toBeVisible()
  await expectAccessible(page)

  await button(page, 'Filter').click()
  await choose(page, /^Date published/, 'Week')
  await page.getByRole('switch', { name: 'Include shared before' }).check()
  await expectAccessible(page, '[role=dialog]')
  await button(page, 'Save Filter').click()

  const saved = page.getByRole('button', { name: /^Run Saved Search retirement/ })
  await expect(saved).toContainText('Include shared before: true')
  // After the reload, the saved search can only come from what was stored, not from the state of
  // the page.
  await page.reload()
  await saved.click()
  await expect(cards(page).first()).toContainText(/retire/i)
  // This second reload checks that the search just run comes back with its filter, not merely that
  // it is listed.
  await page.reload()
  await expect(page.getByRole('button', { name: /^Filter: .*Include shared before/i })).toBeVisible()
  await expect(cards(page).first()).toContainText(/retire/i)
})

test('on a slow line, each page shows what the user has done last', async ({ page }) => {
  await openFeed(page, 'member')
  // Slowed only after the feed is there, so that signing in isn't held up. From here, answers take
  // half a second.
  await slowDown(page, 0.5)
  const title = await titleOf(cards(page).first())
  await cards(page).first().getByRole('button', { name: 'article options' }).click()
  await page.getByRole('menuitem', { name: 'Add bookmark' }).click()
  await page.goto('/#!/main/articles/Bookmarks')
  // With a list, it is enough that one of the cards contains the title; other bookmarks may be
  // there too.
  await expect(cards(page)).toContainText([title])
  await expect(alertDialog(page)).toHaveCount(0)

  await page.goto('/#!/main/search')
  // The second search starts without waiting for the results of the first. A late answer about
  // "markets" must not replace those about "retirement".
  for (const term of ['markets', 'retirement']) {
    await page.getByRole('combobox').fill(term)
    await page.getByRole('search').getByRole('button', { name: 'Search' }).click()
  }
  await expect(page.getByRole('combobox')).toHaveValue('retirement,')
  await expect(cards(page).first()).toContainText(/retire/i)

  await page.goto('/#!/main/settings')
  await button(page, 'Configure content view').click()
  await page.getByRole('switch', { name: 'Company news' }).uncheck()
  await button(page, 'Done').click()
  await page.goto('/#!/main/articles')
  await expect(cards(page).first()).toBeVisible()
  // A section that hasn't loaded yet also counts as hidden, so a visible neighbour is awaited
  // before the absence is checked.
  await expect(section(page, 'Professional')).toBeVisible()
  await expect(section(page, 'Company news')).toBeHidden()
})

test.describe('on a phone, in French', () => {
  test.use({ viewport: phone.viewport })

  test('a new interest brings its articles', async ({ page }) => {
    await openFeed(page, 'french')
    await page.getByRole('button', { name: 'Ajuster les centres d’intérêt' }).first().click()
    await modal(page).getByRole('combobox').fill('climat')
    await page.keyboard.press('Enter')
    await expect(modal(page).getByRole('slider', { name: /^climat / })).toBeVisible()
    // The wait begins before the click, as an answer that arrives earlier would be missed.
    const anew = page.waitForResponse(/getArticles/)
    await button(page, 'Terminé').click()
    const articles = (await (await anew).json())['s-prof-fr'] as { Content: string }[]
    // One matching article is enough, and longer words such as "climatique" count as well.
    expect(articles.some(({ Content }) => Content.includes('climat'))).toBe(true)
  })
})
