/*
 * Tests the cards of the home feed: the click on a picture, the labels for the state of a share,
 * and where the keyboard focus goes when something disappears or fails. The tests sign in as
 * sample users through the shared helpers and find cards by their text or position.
 */
import { expect, test } from '@playwright/test'
import { alertDialog, cards, expectAccessible, openFeed, titleOf } from './helpers'

for (const layout of ['member', 'listview'])
  test(`the picture of a card leads to its article, for ${layout}`, async ({ page, context }) => {
    await openFeed(page, layout)
    const card = cards(page).filter({ hasText: 'We are opening our new office in Lyon' })
    const { width, height } = (await card.boundingBox())!
    // Waits from before the click, because the article opens in a new page whose event could
    // otherwise be missed.
    const opened = context.waitForEvent('page')
    await card.click({ position: { x: width / 3, y: height / 2 } })
    await expect(await opened).toHaveURL(/we-are-opening-our-new-office-in-lyon/)
  })

test('cards show the state of their shares', async ({ page }) => {
  await openFeed(page, 'member')
  for (const state of ['Processing', 'Not Compliant', /\d:\d\d/, 'Pending Approval ...', /Shared/]) {
    const card = cards(page).filter({ has: page.locator('footer').getByText(state) })
    // Each round scrolls 500 pixels further and gives the card 100 ms, until one with this state
    // appears.
    await expect(async () => {
      await page.mouse.wheel(0, 500)
      await expect(card.first()).toBeVisible({ timeout: 100 })
    }).toPass()
  }
  await expectAccessible(page)
})

test('the keyboard focus stays close when a control or a card goes away, or the connection fails', async ({ page }) => {
  await openFeed(page, 'member')
  // Locators look up their element at each use, so "first" means another card once the first one
  // is hidden.
  const [first, next] = [cards(page).first(), cards(page).nth(1)]
  await first.getByRole('button', { name: 'article options' }).press('Enter')
  await page.getByRole('menuitem', { name: 'Add bookmark' }).press('Enter')
  await alertDialog(page).getByRole('button', { name: 'OK' }).press('Enter')
  await first.getByRole('button', { name: 'Remove bookmark' }).press('Enter')
  await expect(first.getByRole('button', { name: 'article options' })).toBeFocused()

  // Makes the request for a like fail, so the button must return to unpressed and keep the focus.
  await page.route('**/saveThumbsUp*', route => route.abort())
  const like = next.getByRole('button', { name: 'Like this article' })
  await like.press('Enter')
  await expect(page.getByText('technical issues')).toBeVisible()
  await expect(like).toBeFocused()
  await expect(like).toHaveAttribute('aria-pressed', 'false')

  // Read before hiding, to recognise the second card when it moves up.
  const title = await titleOf(next)
  await first.getByRole('button', { name: 'Hide or see less of this' }).press('Enter')
  await page.getByRole('menuitem', { name: 'Hide article' }).press('Enter')
  await alertDialog(page).getByRole('button', { name: 'Hide this article' }).press('Enter')
  await expect(cards(page).first()).toContainText(title)
  await expect(first.getByRole('button', { name: 'Hide or see less of this' })).toBeFocused()
})
