import { expect, test, type Page } from '@playwright/test'
import { button, cards, expectAccessible, menu, openFeed } from './helpers'

const numberIn = (text: string) => Number(text.replace(/\D/g, ''))
const open = (page: Page, report: string) => page.getByRole('main').getByRole('button', { name: report }).click()

async function openReport(page: Page, report: string) {
  await menu(page).getByRole('link', { name: 'Reports' }).click()
  await open(page, report)
}

/** Chooses days that are long enough ago for their figures to rest. */
async function chooseFormerDays(page: Page) {
  for (const [which, day] of [
    ['From', 10],
    ['To', 15],
  ] as const) {
    await page.getByRole('button', { name: new RegExp(`^${which} `) }).click()
    await page.getByRole('dialog').getByRole('button', { name: 'Previous month' }).click()
    await page
      .getByRole('dialog')
      .getByRole('button', { name: `${day} available`, exact: true })
      .first()
      .click()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await expect(page.getByRole('button', { name: new RegExp(`^${which} ${day} `) })).toBeFocused()
  }
}

test('other days give the same total in the insights, among the leaders and in the history', async ({ page }) => {
  await openFeed(page, 'member')
  await openReport(page, 'Insights')
  await chooseFormerDays(page)
  const figure = async (name: string) =>
    numberIn(
      await page
        .getByRole('listitem')
        .filter({ hasText: new RegExp(`[\\d,]+ ${name}$`) })
        .first()
        .locator('.visually-hidden')
        .innerText(),
    )
  const [shares, clicks, reactions] = [await figure('Shares'), await figure('Clicks'), await figure('Likes & Comments')]
  expect(clicks).toBeGreaterThan(0)

  await openReport(page, 'Leaders')
  const own = page.getByRole('main').getByRole('listitem').filter({ hasText: 'Maya Lindgren' })
  await expect(own).toContainText((shares + clicks + reactions).toLocaleString('en'))

  await menu(page).page().getByRole('link', { name: 'Schedule' }).click()
  await open(page, 'History')
  await chooseFormerDays(page)
  const each = () =>
    cards(page)
      .getByText(/^[\d,]+ clicks?$/i)
      .allTextContents()
  await expect.poll(async () => (await each()).map(numberIn).reduce((sum, count) => sum + count, 0)).toBe(clicks)
})

test('what a leader shared best is shared on; a group has leaders of its own', async ({ page }) => {
  await openFeed(page, 'member')
  await openReport(page, 'Leaders')
  await button(page, 'All users').click()
  await page.getByRole('menuitemradio', { name: 'Private clients' }).click()
  await expect(page.getByRole('listitem').filter({ hasText: 'Henrik Solberg' })).toHaveCount(0)
  await open(page, 'Amara Diallo')
  await expect(page.getByRole('heading', { name: 'Top streams' })).toBeVisible()
  await expectAccessible(page)
  const title = await page.locator('.top-share b').innerText()
  await button(page, 'Share').click()
  await expect(page.getByRole('dialog')).toContainText(title)
})

test('a year of sharing is told, and leads on to more', async ({ page }) => {
  await openFeed(page, 'member')
  await openReport(page, 'Insights')
  await open(page, 'Click here to view')
  const year = new Date().getFullYear() - 1
  await expect(page.getByRole('heading', { name: `Your ${year}`, exact: false })).toBeVisible()
  await expectAccessible(page)
  await button(page, 'Search articles').click()
  await expect(cards(page).first()).toBeVisible()
})

for (const width of [1280, 390])
  test(`the reports are accessible at ${width} pixels`, async ({ page }) => {
    await openFeed(page, 'french')
    await page.setViewportSize({ width, height: 800 })
    for (const report of ['insights', 'topTerms', 'topArticles', 'leaderBoard']) {
      await page.goto(`/#!/main/reports/${report}`)
      await expect(page.getByRole('status', { name: 'Chargement' })).toHaveCount(0)
      await expect(page.getByRole('heading', { level: 2 }).first()).toBeVisible()
      await expectAccessible(page)
      expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(width)
    }
  })
