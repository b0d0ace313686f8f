/*
 * Browser tests that share articles at once, on a chosen day, again, or as a recommendation to
 * others. Most open the share tools with edit, which returns the title of the article, and later
 * find the same article through card, because its state and its place in the list can change on
 * the way. One test moves the clock of the page past the time of a planned post, and another signs
 * in as two users one after the other.
 */
import { expect, test, type Page } from '@playwright/test'
import type { Share } from '@/articles/types/Share'
import { alertDialog, button, cards, commentField, expectAccessible, modal, openFeed, signIn, titleOf } from './helpers'

/**
 * The text may come from any part of a card, so the tests pass a title or words of a comment.
 */
const card = (page: Page, title: string) => cards(page).filter({ hasText: title })

/** Opens the share tools for the first unshared article of a stream, and returns its title. */
async function edit(page: Page): Promise<string> {
  await page.goto('/#!/main/articles/Trending')
  // A locator is looked up anew on each use, so this one means whichever card is the first
  // unshared one at that moment. The title is therefore read once, and the click goes to the card
  // with that title.
  const chosen = cards(page)
    .filter({ has: page.getByText('Share this week') })
    .first()
  await expect(page.getByRole('heading', { name: 'Professional' })).toHaveCount(0)
  const title = await titleOf(chosen)
  await card(page, title).getByText('Edit & share').click()
  await expect(commentField(page)).toBeVisible()
  return title
}

for (const width of [1280, 390])
  test(`a member shares one article next week and another soon, at ${width} pixels`, async ({ page }) => {
    await page.setViewportSize({ width, height: 860 })
    await openFeed(page, 'member')
    const first = await edit(page)
    await commentField(page).fill('What clients ask for. #advice')
    await modal(page).getByRole('button', { name: 'Choose a day' }).click()
    // The 15th of next month lies in the future on whatever day the test runs.
    await button(page, 'Next month').click()
    await page.getByRole('gridcell').getByText('15', { exact: true }).click()
    await expectAccessible(page)
    await button(page, 'Submit').click()
    await expect(modal(page)).toHaveCount(0)
    await expect(card(page, first)).toContainText('What clients ask for. #advice')

    // The first article is shared by now, so the same search ends at a different one.
    const second = await edit(page)
    await modal(page)
      .getByRole('radio', { name: /Share (Now|Soon)/ })
      .check()
    await button(page, 'Submit').click()
    await expect(card(page, second)).toContainText(/Processing|Pending/)
  })

test('the schedule reads the first post of a chosen day', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/shares/schedule')
  await expect(card(page, 'Added comment:').first()).toBeVisible()
  // The count starts at 0, so this is the fourth marked day.
  const day = page.getByRole('gridcell').locator('.mondrel-active').nth(3)
  await day.press('Enter')
  const first = page.locator('article:focus')
  // For day 7 the pattern is " 7$": the space keeps a description that ends in 17 from passing.
  await expect(first).toHaveAccessibleDescription(new RegExp(` ${(await day.textContent())!.trim()}$`))
  await expect(first).toBeInViewport({ ratio: 0.9 })
  await expectAccessible(page)
})

test('a planned post that goes out while the page is open can only be shared again', async ({ page }) => {
  await openFeed(page, 'member')
  const { shares } = (await (await page.request.get('/getShares')).json()) as { shares: Share[] }
  const comment = 'Worth ten minutes of your weekend.'
  // The time is taken from the server's data, which has to contain a post with this comment;
  // otherwise the test stops here.
  const { postTime } = shares.find(share => share.comment?.startsWith(comment))!
  // The clock starts 60 seconds before the post is due, and 01:20 moves it on by 80, so at least
  // 20 seconds past that time. It is installed before the reload, so that the page starts with it.
  await page.clock.install({ time: Date.parse(String(postTime)) - 60_000 })
  await page.reload()
  const planned = card(page, comment)
  // The card may be further down than the list has loaded. Each try scrolls 1000 pixels and looks
  // for half a second.
  await expect(async () => {
    await page.mouse.wheel(0, 1000)
    await expect(planned).toContainText('Scheduled', { timeout: 500 })
  }).toPass()

  await page.clock.fastForward('01:20')
  await expect(planned).toContainText('shared')
  await planned.getByText('Share again').click()
  await expect(commentField(page)).toHaveValue(/Worth ten minutes/)
  await expect(button(page, 'Unschedule')).toHaveCount(0)
})

test('the old layout of the share tools has a "Share Now" button', async ({ page }) => {
  await openFeed(page, 'listview')
  const title = await edit(page)
  await commentField(page).fill('News from Lyon.')
  await button(page, 'Share Now').click()
  await expect(modal(page)).toHaveCount(0)
  await expect(card(page, title)).toContainText('Shared')
})

test('a refusal gives its reason, and the comment survives it and a reload', async ({ page }) => {
  await openFeed(page, 'member')
  const title = await edit(page)
  // The last word of the comment is there to bring about the refusal, whose reason has to mention
  // the limit.
  await commentField(page).fill('Words that took me an hour. test:dailyLimit')
  await button(page, 'Submit').click()
  await expect(alertDialog(page)).toContainText('limit')
  await button(page, 'OK').click()
  await expect(commentField(page)).toHaveValue(/an hour/)

  // This text is never submitted, so after the reload it can't come from a saved share.
  await commentField(page).fill('Better words, which took me two.')
  await page.reload()
  await card(page, title).first().getByText('Edit & share').click()
  await expect(commentField(page)).toHaveValue(/Better words/)
  // Closing with changed words asks first, and Cancel has to lead back to the open tools with
  // these words in place.
  await commentField(page).fill('Other words.')
  await button(page, 'Close').click()
  await expect(alertDialog(page)).toContainText('All updates will be lost')
  await button(page, 'Cancel').click()
  await expect(commentField(page)).toHaveValue('Other words.')
})

test('a delegate recommends an article to two owners, and an owner accepts a recommendation', async ({ page }) => {
  await openFeed(page, 'delegate')
  await button(page, 'Dismiss').click()
  const chosen = cards(page)
    .filter({ has: page.getByText('Share this week') })
    .first()
  const title = await titleOf(chosen)
  await chosen.getByRole('button', { name: 'Article options' }).click()
  await page.getByRole('menuitem', { name: 'Share to publishers' }).click()
  await commentField(page).fill('For both of you.')
  for (const owner of ['Daniel Roth', 'Tom Okafor']) await modal(page).getByLabel(owner).check()
  await expectAccessible(page)
  await button(page, 'Submit').click()
  await expect(alertDialog(page)).toContainText('Shared to publishers')
  await button(page, 'OK').click()

  // The owner may get an alert about the new recommendation at any time.
  await page.addLocatorHandler(button(page, 'Come back later'), later => later.click())
  await signIn(page, 'owner')
  await page.goto('/#!/main/shares/recommended')
  // A new recommendation is reviewed first.
  await expect(card(page, title)).toContainText('For both of you.')
  await expect(card(page, title)).toContainText(/Processing|Pending/)
  const ready = cards(page)
    .filter({ has: page.getByText('Add to schedule') })
    .first()
  // The title is read before the click, because "ready" would mean the next card once this one has
  // left the list.
  const accepted = await titleOf(ready)
  await ready.getByText('Add to schedule').click()
  await expect(card(page, accepted)).toHaveCount(0)
})
