/*
 * Browser tests that change settings and then look for the effect: after a reload, on a page
 * visited earlier, in the feed or in another web site. Some tests start with openFromMenu, which
 * signs in and clicks its way to the settings; the others start with openFeed and go on from
 * there. Where a test needs the server's answer, it begins to wait before the click that causes
 * the request.
 */
import { expect, test, type Page } from '@playwright/test'
import {
  alertDialog,
  button,
  cards,
  choose,
  expectAccessible,
  main,
  menu,
  openFeed,
  openSettings,
  openTab,
  phone,
  serveOtherSite,
  signIn,
} from './helpers'

/**
 * Set the viewport before calling this, because its width decides the way: above 550 pixels
 * Settings is a link in the menu, otherwise an item behind the "more" button. The entries are
 * clicked in the given order, and without any the list of settings stays open.
 */
async function openFromMenu(page: Page, ...entries: string[]) {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await signIn(page, 'member')
  if (page.viewportSize()!.width > 550) await menu(page).getByRole('link', { name: 'Settings' }).click()
  else {
    await menu(page).getByRole('button', { name: 'more' }).click()
    await page.getByRole('menuitem', { name: 'Settings' }).click()
  }
  for (const entry of entries) await main(page).getByRole('button', { name: entry }).click()
}

test('language and card style change at once, and are still there after a reload', async ({ page }) => {
  await openFromMenu(page, 'Advanced')
  await choose(page, 'Article card style', 'Modern')
  // The wait begins before the choice, or a quick answer could be missed. Looking for "fr" in the
  // posted settings passes over other saves to the same address.
  const saved = page.waitForResponse(
    answer => answer.url().includes('/updateSettings') && answer.request().postDataJSON().settings.disObj.lang === 'fr',
  )
  await choose(page, 'Language', 'Français')
  await expect(page.getByRole('heading', { name: 'Avancé' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Langue, Français' })).toBeFocused()
  // A reload before this answer could cut the save short.
  await saved

  await page.reload()
  // One name proves both changes: its words are French, and it ends in the chosen style.
  await expect(page.getByRole('button', { name: 'Style des fiches d’article, Moderne' })).toBeVisible()
})

test('a page that was left in another language is drawn anew', async ({ page }) => {
  await openFromMenu(page)
  // The dashboard is drawn in English first and the settings are opened after it, so that going
  // back returns to a page that has already been shown.
  await page.goto('/#!/main/eCommunication/dashboard')
  await expect(page.getByRole('heading', { name: 'The market week' })).toBeVisible()
  await page.goto('/#!/main/settings/adv')
  await choose(page, 'Language', 'Français')
  await expect(page.getByRole('heading', { name: 'Avancé' })).toBeVisible()
  await page.goBack()
  await expect(page.getByRole('heading', { name: 'La semaine des marchés' })).toBeVisible()
})

test('a preference goes back when the server refuses it', async ({ page }) => {
  await openFromMenu(page, 'Communication preferences')
  // The start may still be saving the time zone.
  await page.route('**/updateSettings*', route =>
    route.request().postData()?.includes('"allowTimezone"}')
      ? route.continue()
      : route.fulfill({ json: { valid: false, message: 'Not today.', allowClose: true } }),
  )
  // Saves other than that of the time zone are now refused. The switch has to be on in the sample
  // settings, for only then does "checked" at the end mean that the change was taken back.
  const read = page.getByRole('group', { name: 'Email preferences' }).getByRole('switch', { name: 'Article read' })
  await read.press('Space')
  await expect(alertDialog(page)).toContainText('Not today.')
  await page.keyboard.press('Escape')
  await expect(read).toBeChecked()
})

test('a site can be blocked on a card, and allowed again in the settings', async ({ page }) => {
  await openFeed(page, 'member')
  const hide = button(page, 'Hide or see less of this').first()
  // The site is read from the card, for example "harborpost.example" out of its text. A card
  // without such an address stops the test here.
  const site = (await cards(page).filter({ has: hide }).first().innerText()).match(/\S+\.example/)![0]
  await hide.click()
  await page.getByRole('menuitem', { name: 'Hide article' }).click()
  await button(page, 'Block this domain').click()
  await expect(cards(page).filter({ hasText: site })).toHaveCount(0)
  // A visible card rules out that the site is missing just because the feed is empty.
  await expect(cards(page).first()).toBeVisible()

  await openSettings(page, 'Advanced')
  const list = page.getByRole('group', { name: 'Blocklist & source adjustments' })
  await expect(list.getByRole('listitem')).toContainText('Blocked')
  await expectAccessible(page)
  // An emptied limit counts as 0.
  await list.getByRole('spinbutton').fill('')
  await page.keyboard.press('Tab')
  await expect(list.getByRole('spinbutton')).toHaveValue('0')
  await button(page, `Remove ${site}`).click()
  await expect(list.getByRole('listitem')).toHaveCount(0)
  // The answer itself is searched, not the cards, so the article of the allowed site may stand
  // anywhere in the list.
  const found = page.waitForResponse(/getArticles\?/)
  await menu(page).getByRole('link', { name: 'Home' }).click()
  expect(await (await found).text()).toContain(site)
})

test('a custom feed comes to the home page', async ({ page }) => {
  await openFeed(page, 'member')
  await button(page, 'Custom Feeds').click()
  // The keyboard types into whatever has the focus, so this check has to come before it.
  await expect(page.getByRole('textbox', { name: 'Enter URL of RSS Feed' })).toBeFocused()
  await page.keyboard.type('harborpost.example')
  await page.keyboard.press('Enter')
  await expect(button(page, 'Harbor Post')).toBeFocused()
  await button(page, 'Harbor Post: Money').press('Enter')
  // The button changes its name once the feed is added. Waiting for that keeps the test from
  // leaving the page too early.
  await expect(button(page, 'Remove Harbor Post: Money')).toBeVisible()
  await menu(page).getByRole('link', { name: 'Home' }).click()
  await button(page, 'Current filter: All content').click()
  await button(page, 'Harbor Post: Money').click()
  await expect(cards(page).first()).toContainText('harborpost.example')
})

test('the user’s shares show in their own web site', async ({ page }) => {
  await openFeed(page, 'consumer')
  await openSettings(page, 'Advanced')
  await page.getByRole('tab', { name: 'Embed' }).click()
  await expectAccessible(page)
  const code = await page.getByRole('textbox', { name: 'Embed' }).inputValue()

  const site = await serveOtherSite(`<!doctype html><h1>Ana</h1>${code}`)
  await page.goto(`http://localhost:${site.port}`)
  // The embedded list fills in after the page has loaded, so its ten items are awaited before the
  // first link is used.
  await expect(page.getByRole('listitem')).toHaveCount(10)
  const opened = await openTab(page, page.getByRole('link').first())
  // The title comes from the embedding page, which is still open as "page", and is looked for in
  // the tab that the link has opened.
  const title = await page.getByRole('strong').first().innerText()
  await expect(opened.getByRole('heading', { name: title })).toBeVisible()
  site.close()
})

test('on a phone, a link to one setting leads to its card', async ({ page }) => {
  await page.setViewportSize(phone.viewport)
  await openFeed(page, 'member')
  await button(page, 'Adjust Sources').click()
  const card = page.getByRole('group', { name: 'Blocklist & source adjustments' })
  await expect(card).toBeFocused()
  // A ratio of 1 asks for the whole card to be in view, not just its upper edge.
  await expect(card).toBeInViewport({ ratio: 1 })
})

test('on a phone, the settings have the logout', async ({ page }) => {
  await page.setViewportSize(phone.viewport)
  // Logout is clicked like any entry of the settings list, as the last step of openFromMenu.
  await openFromMenu(page, 'Logout')
  await expect(page).toHaveURL(/intro/)
})

for (const width of [1280, 390])
  test(`the settings are accessible at ${width} pixels`, async ({ page }) => {
    // The size comes first, since openFromMenu chooses its way by the width. The two widths lie on
    // either side of its limit of 550.
    await page.setViewportSize({ width, height: 800 })
    await openFromMenu(page)
    for (const entry of ['Communication preferences', 'Advanced']) {
      await main(page).getByRole('button', { name: entry }).click()
      await expect(page.getByRole('heading', { name: entry, exact: true })).toBeVisible()
      await expectAccessible(page)
      // Going back brings up the list that the next round needs for its entry. The name of the
      // button depends on the width too.
      await page.getByRole('button', { name: width > 550 ? 'Return to Settings' : 'Back', exact: true }).click()
      await expectAccessible(page)
    }
  })
