/*
 * Browser tests that compare the figures of the report pages with one another and check the
 * reports for accessibility. Most tests sign in through openFeed and reach a report from the menu,
 * while the accessibility runs go to the addresses directly. The first test carries its numbers
 * from Insights to Leaders and on to the history, so chooseLastMonth has to pick the same days in
 * both places where it is called.
 */
import { expect, test, type Page } from '@playwright/test'
import { button, cards, choose, expectAccessible, expectNoSidewaysScroll, main, menu, modal, openFeed } from './helpers'

/**
 * "1,234 clicks" gives 1234. A minus sign or a decimal point would be dropped as well, so this
 * suits whole counts.
 */
const numberIn = (text: string) => Number(text.replace(/\D/g, ''))
const openEntry = (page: Page, name: string) => main(page).getByRole('button', { name }).click()

async function openReport(page: Page, report: string) {
  await menu(page).getByRole('link', { name: 'Reports' }).click()
  await openEntry(page, report)
}

/** The figures of last month hardly change any more. */
async function chooseLastMonth(page: Page) {
  for (const [which, day] of [
    ['From', 10],
    ['To', 15],
  ] as const) {
    await page.getByRole('button', { name: new RegExp(`^${which} `) }).click()
    await modal(page).getByRole('button', { name: 'Previous month' }).click()
    await page
      .getByRole('dialog')
      .getByRole('button', { name: `${day} available`, exact: true })
      .first()
      .click()
    // The first dialog has to be gone before the next round opens its own. The button then carries
    // the new day in its name, as in "From 10 …".
    await expect(modal(page)).toHaveCount(0)
    await expect(page.getByRole('button', { name: new RegExp(`^${which} ${day} `) })).toBeFocused()
  }
}

test('insights, leaders and history have the same totals for the same days', async ({ page }) => {
  await openFeed(page, 'member')
  await openReport(page, 'Insights')
  await chooseLastMonth(page)
  // The days are not chosen again after the reload or on Leaders, so the comparison relies on the
  // choice being kept.
  await page.reload()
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
  // Without any clicks, the last comparison would be 0 with 0 and prove nothing.
  expect(clicks).toBeGreaterThan(0)

  await openReport(page, 'Leaders')
  const own = main(page).getByRole('listitem').filter({ hasText: 'Maya Lindgren' })
  await expect(own).toContainText((shares + clicks + reactions).toLocaleString('en'))

  await page.getByRole('link', { name: 'Schedule' }).click()
  await openEntry(page, 'History')
  await chooseLastMonth(page)
  const each = () =>
    cards(page)
      .getByText(/^[\d,]+ clicks?$/i)
      .allTextContents()
  // The texts are read without waiting for cards, so the sum is polled: "3 clicks" and "1 click"
  // make 4. Starting at 0 lets a list that is still empty count as 0 instead of throwing.
  await expect.poll(async () => (await each()).map(numberIn).reduce((sum, count) => sum + count, 0)).toBe(clicks)
})

test('each group has its leaders, and the best share of a leader can be shared', async ({ page }) => {
  await openFeed(page, 'member')
  await openReport(page, 'Leaders')
  await choose(page, 'All users', 'Private clients')
  await expect(page.getByRole('listitem').filter({ hasText: 'Henrik Solberg' })).toHaveCount(0)
  await openEntry(page, 'Amara Diallo')
  await expect(page.getByRole('heading', { name: 'Top streams' })).toBeVisible()
  await expectAccessible(page)
  const title = await page.locator('.top-share b').innerText()
  await button(page, 'Share').click()
  await expect(modal(page)).toContainText(title)
})

test('the year in review leads to a search for articles', async ({ page }) => {
  await openFeed(page, 'member')
  await openReport(page, 'Insights')
  await openEntry(page, 'Click here to view')
  // The review is about the previous calendar year: during 2030, the heading has to say "Your
  // 2029".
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
      // This user reads French, hence the French name of the loading status. A count of 0 may also
      // hold before loading begins, so the visible heading has to confirm that there is something
      // to check.
      await expect(page.getByRole('status', { name: 'Chargement' })).toHaveCount(0)
      await expect(page.getByRole('heading', { level: 2 }).first()).toBeVisible()
      await expectAccessible(page)
      await expectNoSidewaysScroll(page)
    }
  })
