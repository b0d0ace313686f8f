import { expect, test, type Page } from '@playwright/test'
import { button, cards, expectAccessible, openFeed } from './helpers'

/** How the server has it with the leads of a title, the newest last. */
const statusesOf = (page: Page, title: string) =>
  page.evaluate(async title => {
    const answer = await fetch('/getLeads', { headers: { Accept: 'application/json' } })
    const leads = (await answer.json()) as { title: string; status: string }[]
    return leads.filter(lead => lead.title === title).map(({ status }) => status)
  }, title)

test('new leads are kept by a swipe and passed by a key, one after the other', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/prospects/prospects')
  const first = cards(page).first()
  await expect(page.getByText('16 remaining')).toBeVisible()
  await expectAccessible(page)

  const kept = (await first.getAttribute('aria-label'))!
  const { x, y } = (await first.boundingBox())!
  await page.mouse.move(x + 150, y + 300)
  await page.mouse.down()
  await page.mouse.move(x + 220, y + 300, { steps: 4 })
  await page.waitForTimeout(200)
  await page.mouse.up()
  await expect(first).toHaveAccessibleName(kept)
  expect(await statusesOf(page, kept)).toEqual(['N'])

  await page.mouse.down()
  await page.mouse.move(x + 400, y + 310, { steps: 4 })
  await page.mouse.up()
  await expect(page.getByText('15 remaining')).toBeVisible()
  await expect.poll(() => statusesOf(page, kept)).toEqual(['A'])

  const passed = (await first.getAttribute('aria-label'))!
  const keep = first.getByRole('button', { name: 'Keep' })
  await keep.focus()
  await page.keyboard.press('ArrowLeft')
  await expect(page.getByText('14 remaining')).toBeVisible()
  await expect.poll(() => statusesOf(page, passed)).toEqual([])

  // The next card is under the same key, also when the last one has made room for others.
  for (const left of [13, 12, 11, 10, 9, 8, 7, 6, 5]) {
    await expect(keep).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(page.getByText(`${left} remaining`)).toBeVisible()
  }

  // While nothing has the focus, an arrow is for the first card, and only for that.
  await keep.blur()
  await page.keyboard.press('ArrowRight')
  await expect(page.getByText('4 remaining')).toBeVisible()
})

test('member dismisses somebody who reacted to a post, and restores them', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/prospects/leads')
  await expect(page.getByRole('main').getByText('Executive introduction')).toBeVisible()
  const choose = async (from: string, to: string) => {
    await page.getByRole('button', { name: `Filter by: ${from}` }).click()
    await page.getByRole('menuitemradio', { name: to }).click()
  }
  await choose('In progress', 'In progress social leads')
  const dismissals = page.getByRole('button', { name: /^Dismiss (?!all)/ })
  await expect(dismissals.first()).toBeVisible()
  const [name, next] = await dismissals.evaluateAll(all => all.map(one => one.ariaLabel!.replace('Dismiss ', '')))
  await button(page, `Show details ${name}`).click()
  await expectAccessible(page)

  await button(page, `More options ${name}`).click()
  await page.getByRole('menuitem', { name: 'Dismiss lead for 1 month' }).click()
  await expect(button(page, `Dismiss ${name}`)).toHaveCount(0)
  await expect(button(page, `Dismiss ${next}`)).toBeFocused()

  await choose('In progress social leads', 'Dismissed social leads')
  await button(page, `Restore ${name}`).click()
  await expect(button(page, `Restore ${name}`)).toHaveCount(0)
  await choose('Dismissed social leads', 'In progress social leads')
  await expect(button(page, `Dismiss ${name}`)).toBeVisible()
})
