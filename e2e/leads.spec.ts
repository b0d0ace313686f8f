import { expect, test, type Page } from '@playwright/test'
import { button, cards, dialog, expectAccessible, openFeed } from './helpers'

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
  const restores = page.getByRole('button', { name: /^Restore / })
  await expect(restores).toHaveCount(4)
  // Whoever takes their place under the pointer stays.
  await button(page, `Restore ${name}`).dblclick()
  await expect(restores).toHaveCount(3)
  await choose('Dismissed social leads', 'In progress social leads')
  await expect(button(page, `Dismiss ${name}`)).toBeVisible()
})

test('member reads up on somebody whom a lead names, gets in touch with them, archives the lead and deletes it', async ({
  page,
}) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/prospects/leads')
  await page.getByRole('button', { name: '2 people' }).first().click()
  await expect(page.getByText('Prospect (people)')).toBeVisible()
  await expectAccessible(page)
  // Whoever loads a page anew gets the same one.
  await page.reload()
  const engage = page.getByRole('button', { name: /^Engage / }).first()
  const name = (await engage.getAttribute('aria-label'))!.replace('Engage ', '')
  await engage.click()
  await expect(page.getByRole('heading', { name, exact: true })).toBeVisible()
  await page.reload()

  /** Opens one of the cards and follows its first link that names the person; answers the page behind it. */
  const follow = async (card: string) => {
    await page.getByRole('heading', { name: card }).click()
    const opened = page.waitForEvent('popup')
    await page.getByRole('listitem').getByRole('button', { name }).first().click()
    return opened
  }
  const article = await follow(`Read up on ${name}`)
  await expect(article.getByRole('heading', { name })).toBeVisible()
  await expectAccessible(page)
  const search = await follow(`Use LinkedIn™ to contact ${name}`)
  await expect(search.getByText(`keywords: ${name}`)).toBeVisible()

  await button(page, 'Return to HNW transaction').click()
  await expect(button(page, `Engaged ${name}`)).toBeVisible()
  // The second click of a double click isn't for the button that has taken the place of the first.
  await button(page, 'Archive').dblclick()
  await expect(button(page, 'Restore')).toBeVisible()
  await expect(dialog(page)).toHaveCount(0)
  await button(page, 'Restore').click()
  await button(page, 'Archive').click()
  await button(page, 'Delete').click()
  await dialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(button(page, 'Filter by: Archived')).toBeVisible()
})

test('of many people only those near are drawn, and what was opened among them stays', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/sample/leads?many=100')
  await expect(cards(page).first()).toBeVisible()
  await page.goto('/#!/main/prospects/leads')
  await page.getByRole('button', { name: 'Filter by: In progress' }).click()
  await page.getByRole('menuitemradio', { name: 'In progress social leads' }).click()
  const dismissals = page.getByRole('button', { name: /^Dismiss (?!all)/ })
  const first = (await dismissals.first().getAttribute('aria-label'))!
  await page.getByRole('button', { name: 'Show details' }).first().click()

  await page.mouse.move(700, 500)
  const more = page.locator('.load-more')
  while (await more.count()) await page.mouse.wheel(0, 600)
  await expect.poll(() => dismissals.count()).toBeLessThan(50)
  await expect(page.getByRole('button', { name: 'Hide details' })).toHaveCount(1)
  await page.evaluate(() => window.scrollTo(0, 0))
  await expect(dismissals.first()).toHaveAccessibleName(first)
  await expect(dismissals.nth(9)).toBeVisible()
})
