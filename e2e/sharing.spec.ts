import { expect, test, type Page } from '@playwright/test'
import { button, cards, dialog, expectAccessible, openFeed, titleOf } from './helpers'

const tools = (page: Page) => page.getByRole('dialog')
const comment = (page: Page) => tools(page).getByLabel('Write a comment about this post')
const card = (page: Page, title: string) => cards(page).filter({ hasText: title })

/** Opens the share tools on the first article of a stream that isn't shared yet, and answers its title. */
async function edit(page: Page): Promise<string> {
  await page.goto('/#!/main/articles/Trending')
  const chosen = cards(page)
    .filter({ has: page.getByText('Share this week') })
    .first()
  await expect(page.getByRole('heading', { name: 'Professional' })).toHaveCount(0)
  const title = await titleOf(chosen)
  await card(page, title).getByText('Edit & share').click()
  await expect(comment(page)).toBeVisible()
  return title
}

for (const width of [1280, 390])
  test(`a member shares one article next week and another soon, at ${width} pixels`, async ({ page }) => {
    await page.setViewportSize({ width, height: 860 })
    await openFeed(page, 'member')
    const first = await edit(page)
    await comment(page).fill('What clients ask for. #advice')
    await tools(page).getByRole('button', { name: 'Choose a day' }).click()
    await button(page, 'Next month').click()
    await page.getByRole('gridcell').getByText('15', { exact: true }).click()
    await expectAccessible(page)
    await button(page, 'Submit').click()
    await expect(tools(page)).toHaveCount(0)
    await expect(card(page, first)).toContainText('What clients ask for. #advice')

    const second = await edit(page)
    await tools(page)
      .getByRole('radio', { name: /Share (Now|Soon)/ })
      .check()
    await button(page, 'Submit').click()
    await expect(card(page, second)).toContainText(/Processing|Pending/)
  })

test('the older layout of the share tools has a button that shares at once', async ({ page }) => {
  await openFeed(page, 'listview')
  const title = await edit(page)
  await comment(page).fill('News from Lyon.')
  await button(page, 'Share Now').click()
  await expect(tools(page)).toHaveCount(0)
  await expect(card(page, title)).toContainText('Shared')
})

test('a refusal says why, and what was written outlives it, and a reload', async ({ page }) => {
  await openFeed(page, 'member')
  const title = await edit(page)
  await comment(page).fill('Words that took me an hour. test:dailyLimit')
  await button(page, 'Submit').click()
  await expect(dialog(page)).toContainText('limit')
  await button(page, 'OK').click()
  await expect(comment(page)).toHaveValue(/an hour/)

  await comment(page).fill('Better words, which took me two.')
  await page.reload()
  await card(page, title).first().getByText('Edit & share').click()
  await expect(comment(page)).toHaveValue(/Better words/)
  await comment(page).fill('Other words.')
  await button(page, 'Close').click()
  await expect(dialog(page)).toContainText('All updates will be lost')
  await button(page, 'Cancel').click()
  await expect(comment(page)).toHaveValue('Other words.')
})

test('a delegate recommends an article to two owners, one of whom takes others over', async ({ page }) => {
  await openFeed(page, 'delegate')
  await button(page, 'Dismiss').click()
  const chosen = cards(page)
    .filter({ has: page.getByText('Share this week') })
    .first()
  const title = await titleOf(chosen)
  await chosen.getByRole('button', { name: 'Article options' }).click()
  await page.getByRole('menuitem', { name: 'Share to publishers' }).click()
  await comment(page).fill('For both of you.')
  for (const owner of ['Daniel Roth', 'Tom Okafor']) await tools(page).getByLabel(owner).check()
  await expectAccessible(page)
  await button(page, 'Submit').click()
  await expect(dialog(page)).toContainText('Shared to publishers')
  await button(page, 'OK').click()

  // The owner may hear of it while they look at it already.
  await page.addLocatorHandler(button(page, 'Come back later'), later => later.click())
  await page.goto('/auth/sample?as=owner')
  await page.goto('/#!/main/shares/recommended')
  // What has just been recommended is being reviewed first.
  await expect(card(page, title)).toContainText('For both of you.')
  await expect(card(page, title)).toContainText(/Processing|Pending/)
  const ready = cards(page)
    .filter({ has: page.getByText('Add to schedule') })
    .first()
  const accepted = await titleOf(ready)
  await ready.getByText('Add to schedule').click()
  await expect(card(page, accepted)).toHaveCount(0)
})
