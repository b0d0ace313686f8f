/*
 * Tests new leads as a stack of cards, the list of people with its filters, the page of a single
 * lead, and the drawing of a long list. Names and titles are read from the page's own labels and
 * then used to find the same person or lead again, so the tests don't fix who comes first. The
 * card test also compares the screen with what the server has stored, through statusesOf. Several
 * steps depend on timing, such as swipes, double clicks and focus after a card or row has gone.
 */
import { expect, test, type Page } from '@playwright/test'
import { alertDialog, button, cards, choose, expectAccessible, main, openFeed, openTab } from './helpers'

/** The states of all leads with this title on the server, the newest last. */
const statusesOf = (page: Page, title: string) =>
  page.evaluate(async title => {
    // This function runs inside the page, so the request carries its session, and the title has to
    // be handed over as an argument. A lead that is no longer listed gives an empty array.
    const answer = await fetch('/getLeads', { headers: { Accept: 'application/json' } })
    const leads = (await answer.json()) as { title: string; status: string }[]
    return leads.filter(lead => lead.title === title).map(({ status }) => status)
  }, title)

test('new leads are kept by a swipe and passed by a button', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/prospects/prospects')
  // A locator is looked up anew at each use. After a decision, "first" therefore means the next
  // card.
  const first = cards(page).first()
  await expect(page.getByText('16 remaining')).toBeVisible()
  await expectAccessible(page)

  // The label of the card is the title of its lead, which is also the key for statusesOf.
  const kept = (await first.getAttribute('aria-label'))!
  const { x, y } = (await first.boundingBox())!
  await page.mouse.move(x + 150, y + 300)
  await page.mouse.down()
  await page.mouse.move(x + 220, y + 300, { steps: 4 })
  // The card has moved only 70 pixels, from 150 to 220. Holding it still before the release keeps
  // this short move from ending as a quick flick, so the lead must stay undecided.
  await page.waitForTimeout(200)
  await page.mouse.up()
  await expect(first).toHaveAccessibleName(kept)
  expect(await statusesOf(page, kept)).toEqual(['N'])

  // The pointer is still at x + 220, so this swipe covers another 180 pixels, which is enough to
  // keep the lead.
  await page.mouse.down()
  await page.mouse.move(x + 400, y + 310, { steps: 4 })
  await page.mouse.up()
  await expect(page.getByText('15 remaining')).toBeVisible()
  // The counter can change before the server has stored the decision, hence the polling. A kept
  // lead goes from N to A.
  await expect.poll(() => statusesOf(page, kept)).toEqual(['A'])

  const passed = (await first.getAttribute('aria-label'))!
  const keep = first.getByRole('button', { name: 'Keep' })
  // An arrow key decides nothing.
  await keep.press('ArrowLeft')
  await first.getByRole('button', { name: 'Pass' }).press('Enter')
  await expect(page.getByText('14 remaining')).toBeVisible()
  // A passed lead isn't given another state; it leaves the server's list altogether.
  await expect.poll(() => statusesOf(page, passed)).toEqual([])

  // The same key works for the next card, also after further cards have loaded.
  await keep.focus()
  // With 14 left, nine presses lead from 13 down to 5. Focus is checked before each press, since
  // Enter would do nothing useful if the focus had vanished with the last card.
  for (const left of [13, 12, 11, 10, 9, 8, 7, 6, 5]) {
    await expect(keep).toBeFocused()
    await page.keyboard.press('Enter')
    await expect(page.getByText(`${left} remaining`)).toBeVisible()
  }
})

test('a member dismisses a person who reacted to a post, and restores them', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/prospects/leads')
  await expect(main(page).getByText('Executive introduction')).toBeVisible()
  // The button's label contains the current choice, so "from" must be the filter that is set at
  // that moment.
  const filter = (from: string, to: string) => choose(page, `Filter by: ${from}`, to)
  await filter('In progress', 'In progress social leads')
  // The lookahead leaves out a button that dismisses all people at once.
  const dismissals = page.getByRole('button', { name: /^Dismiss (?!all)/ })
  await expect(dismissals.first()).toBeVisible()
  // evaluateAll doesn't wait for elements, which is why the first button is awaited above. Only
  // the names of the first two people are taken.
  const [name, next] = await dismissals.evaluateAll(all => all.map(one => one.ariaLabel!.replace('Dismiss ', '')))
  await button(page, `Show details ${name}`).click()
  await expectAccessible(page)

  await button(page, `More options ${name}`).click()
  await page.getByRole('menuitem', { name: 'Dismiss lead for 1 month' }).click()
  await expect(button(page, `Dismiss ${name}`)).toHaveCount(0)
  // The row with the pressed button is gone, so focus must land on the same button of the next
  // person.
  await expect(button(page, `More options ${next}`)).toBeFocused()

  await filter('In progress social leads', 'Dismissed social leads')
  const restores = page.getByRole('button', { name: /^Restore / })
  await expect(restores).toHaveCount(4)
  // The second click must not restore the next person.
  await button(page, `Restore ${name}`).dblclick()
  // One of four people has left the list. Two would have gone if the second click had reached the
  // row that moved up.
  await expect(restores).toHaveCount(3)
  await filter('Dismissed social leads', 'In progress social leads')
  await expect(button(page, `Dismiss ${name}`)).toBeVisible()
})

test('a member reads about a person in a lead and contacts them, then archives and deletes the lead', async ({
  page,
}) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/prospects/leads')
  await page.getByRole('button', { name: '2 people' }).first().click()
  await expect(page.getByText('Prospect (people)')).toBeVisible()
  await expectAccessible(page)
  // The address leads to the same lead.
  await page.reload()
  const engage = page.getByRole('button', { name: /^Engage / }).first()
  // What remains after "Engage " is the bare name, by which the headings, cards and links below
  // are found.
  const name = (await engage.getAttribute('aria-label'))!.replace('Engage ', '')
  await engage.click()
  await expect(page.getByRole('heading', { name, exact: true })).toBeVisible()
  await page.reload()

  /** Opens the card, and then its first link to the person. */
  const follow = async (card: string) => {
    await page.getByRole('heading', { name: card }).click()
    return openTab(page, page.getByRole('listitem').getByRole('button', { name }).first())
  }
  const article = await follow(`Read up on ${name}`)
  await expect(article.getByRole('heading', { name })).toBeVisible()
  await expectAccessible(page)
  const search = await follow(`Use LinkedIn™ to contact ${name}`)
  await expect(search.getByText(`keywords: ${name}`)).toBeVisible()

  await button(page, 'Return to HNW transaction').click()
  // Following a link to the person has turned "Engage" into "Engaged", without a further click on
  // the lead.
  await expect(button(page, `Engaged ${name}`)).toBeVisible()
  // The second click must not press the button that replaces "Archive".
  await button(page, 'Archive').dblclick()
  await expect(button(page, 'Restore')).toBeVisible()
  // "Delete" asks before it acts, so an open dialog here would mean that the second click had got
  // through to it.
  await expect(alertDialog(page)).toHaveCount(0)
  // The lead is archived at this point, so it has to be restored before it can be archived again
  // and then deleted.
  for (const name of ['Restore', 'Archive', 'Delete']) {
    // Right after the last press, it would count as a double press.
    await page.waitForTimeout(600)
    await button(page, name).click()
  }
  await alertDialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(button(page, 'Filter by: Archived')).toBeVisible()
})

test('a long list draws only the people near the screen, and keeps opened details open', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/sample/leads?many=100')
  await expect(cards(page).first()).toBeVisible()
  await page.goto('/#!/main/prospects/leads')
  await choose(page, 'Filter by: In progress', 'In progress social leads')
  const dismissals = page.getByRole('button', { name: /^Dismiss (?!all)/ })
  const first = (await dismissals.first().getAttribute('aria-label'))!
  await page.getByRole('button', { name: 'Show details' }).first().click()

  // Wheel events go to whatever lies under the pointer, so it is placed over the list before
  // scrolling.
  await page.mouse.move(700, 500)
  const more = page.locator('.load-more')
  // Each scroll may load a further part. The list is complete when the element that loads more has
  // disappeared.
  while (await more.count()) await page.mouse.wheel(0, 600)
  // Fewer than 50 buttons show that rows far from the screen have been taken out of the page.
  await expect.poll(() => dismissals.count()).toBeLessThan(50)
  // The opened row lies far above the screen by now, but it must stay in the page to keep its
  // state.
  await expect(page.getByRole('button', { name: 'Hide details' })).toHaveCount(1)
  await page.evaluate(() => window.scrollTo(0, 0))
  // Back at the top, the same person must come first again, and the rows below must have been
  // drawn anew.
  await expect(dismissals.first()).toHaveAccessibleName(first)
  await expect(dismissals.nth(9)).toBeVisible()
})
