/*
 * Checks how a member tunes the interests of a contact and sends them an article, both from the
 * app and from a plug-in that sits in a frame on another page. Two helpers carry the shared work:
 * one adds an interest and waits until the articles reflect it, the other copies the first article
 * and returns its title. The refining has to come first, because sending takes whichever card is
 * on top by then.
 */
import { expect, test, type Page } from '@playwright/test'
import { findBrowser } from './browser.mjs'
import {
  button,
  cards,
  expectAccessible,
  expectNoSidewaysScroll,
  main,
  menu,
  modal,
  openFeed,
  openTab,
  serveOtherSite,
  titleOf,
} from './helpers'

// Other sites have the plug-in in a frame, with storage of its own.
test.use({ launchOptions: { executablePath: findBrowser(true) } })

/** Adds an interest of a contact, and waits for an article about it. */
async function refine(page: Page, interest: string) {
  // Only the first four letters are typed, such as "prot" for "protection", so the full word has
  // to come from the suggestions.
  await button(page, 'Refine Professional').click()
  await page.getByRole('combobox').fill(interest.slice(0, 4))
  await page.getByRole('option', { name: interest, exact: true }).click()
  await expect(button(page, `Remove ${interest}`)).toBeVisible()
  await expectAccessible(page)
  await button(page, 'Done').click()
  await expect(
    page
      .getByRole('listitem')
      .filter({ hasText: `${interest} ` })
      .first(),
  ).toHaveText(/\d+%/)
  await expect(cards(page).first()).toContainText(interest)
}

/** Sends the first article to the contact, and returns its title. */
async function send(page: Page): Promise<string> {
  // The title is read first because the names of the buttons below are built from it.
  const title = await titleOf(cards(page).first())
  await page.getByRole('button', { name: `Email or Copy ${title}` }).click()
  const copy = modal(page).getByRole('button', { name: 'Copy' })
  await copy.click()
  // The button goes away once the text is copied and comes back when the text changes, which is
  // why new words are filled in before the second click.
  await expect(copy).toHaveCount(0)
  // The clipboard still has the old text, so it can be copied again.
  await modal(page).getByRole('textbox').fill('For you')
  await copy.click()
  await button(page, 'Done').click()
  await expect(page.getByRole('button', { name: `Email or Copy ${title}, Shared` })).toBeVisible()
  return title
}

// The width is part of the title, since two tests in a file can't have the same name.
for (const width of [1280, 390])
  test(`a member changes the interests of a contact and sends them an article, at ${width} pixels`, async ({
    page,
    context,
  }) => {
    await context.grantPermissions(['clipboard-read', 'clipboard-write'])
    await openFeed(page, 'member')
    await page.setViewportSize({ width, height: 860 })
    await page.goto('/#!/main/engage')
    await expectAccessible(page)
    await main(page)
      .getByRole('button', { name: /^X.* @ingridfalk$/ })
      .click()
    await button(page, 'Interests').click()
    await refine(page, 'protection')
    const title = await send(page)

    // An unused link is deleted, but the text is kept.
    const next = page.getByRole('button', { name: /^Email or Copy/ }).nth(1)
    // Both locators are evaluated at each use, so they still work after the dialog is closed and
    // opened again.
    const words = modal(page).getByRole('textbox')
    await next.click()
    await words.fill('See page 3')
    await button(page, 'Done').click()
    await next.click()
    await expect(words).toHaveValue('See page 3')
    await button(page, 'Done').click()

    await page.goto('/#!/main/engage')
    await button(page, 'Load History @ingridfalk').click()
    // One entry is expected, for the article that was sent. The second article had its dialog
    // opened but was never copied.
    await expect(main(page).getByText('No Reads')).toHaveCount(1)
    await expect(main(page).getByText(title)).toBeVisible()
    await expectAccessible(page)
    await expectNoSidewaysScroll(page)
  })

test('the plug-in on a profile opens its contact', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openFeed(page, 'member')
  await page.goto('/sample/plugin')
  const tab = await openTab(page, page.getByRole('link', { name: 'The profile of Paul Weiss' }))
  // The frame stays behind with a notice, so the steps after this use the new tab.
  await expect(page.frameLocator('iframe').getByRole('alertdialog')).toContainText('opened in a new tab')
  await refine(tab, 'protection')
  await send(tab)
  await menu(tab).getByRole('link', { name: 'Engage' }).click()
  await expect(
    main(tab)
      .getByRole('button', { name: /paul-weiss$/ })
      .first(),
  ).toBeVisible()
})

test('the plug-in works on another site, also if the browser blocks new tabs', async ({ page, baseURL }) => {
  await openFeed(page, 'member')
  const site = await serveOtherSite(
    `<iframe src="${baseURL}/engage.html?page=profile" width="400" height="400"></iframe>`,
  )
  // This has to be set before the page is opened, as it runs in every frame ahead of the frame's
  // own scripts. A null result is what a script gets when the browser blocks a pop-up.
  await page.addInitScript(() => (window.open = () => null))
  // For the browser, this address and "localhost" are different sites.
  await page.goto(`http://127.0.0.1:${site.port}`)
  const plugin = page.frameLocator('iframe')
  // Inside another site, the plug-in has no storage and no cookies.
  await plugin.getByRole('alertdialog', { name: 'Tolvaro' }).getByRole('button', { name: 'OK' }).click()
  const link = plugin.getByRole('link', { name: 'Continue' })
  await expect(link).toHaveAttribute('href', `${baseURL}/#!/main/plugin`)
  // A click on a real link doesn't go through `window.open`, so the tab opens in spite of the
  // replacement above.
  const opened = await openTab(page, link)
  await expect(opened.getByRole('heading', { name: 'Professional' }).first()).toBeVisible()
  site.close()
})
