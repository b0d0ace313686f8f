import { expect, test, type Page } from '@playwright/test'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { button, cards, expectAccessible, menu, openFeed, titleOf } from './helpers'

const main = (page: Page) => page.getByRole('main')

/** Adds an interest on the page of a contact; the first article is about it then. */
async function refine(page: Page, interest: string) {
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

/** Sends the first article to the contact, and answers its title. */
async function send(page: Page): Promise<string> {
  const title = await titleOf(cards(page).first())
  await page.getByRole('button', { name: `Email or Copy ${title}` }).click()
  const copy = page.getByRole('dialog').getByRole('button', { name: 'Copy' })
  await copy.click()
  await expect(copy).toHaveCount(0)
  // The clipboard still has the former words.
  await page.getByRole('dialog').getByRole('textbox').fill('For you')
  await copy.click()
  await button(page, 'Done').click()
  await expect(page.getByRole('button', { name: `Email or Copy ${title}, Shared` })).toBeVisible()
  return title
}

for (const width of [1280, 390])
  test(`a member refines what a contact is interested in and sends them an article, at ${width} pixels`, async ({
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

    // A link that was made and not used is taken back, but not what was written with it.
    const next = page.getByRole('button', { name: /^Email or Copy/ }).nth(1)
    const words = page.getByRole('dialog').getByRole('textbox')
    await next.click()
    await words.fill('See page 3')
    await button(page, 'Done').click()
    await next.click()
    await expect(words).toHaveValue('See page 3')
    await button(page, 'Done').click()

    await page.goto('/#!/main/engage')
    await button(page, 'Load History @ingridfalk').click()
    await expect(main(page).getByText('No Reads')).toHaveCount(1)
    await expect(main(page).getByText(title)).toBeVisible()
    await expectAccessible(page)
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(width)
  })

test('beside a profile, the plug-in leads on to its contact', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openFeed(page, 'member')
  await page.goto('/sample/plugin')
  const opened = page.waitForEvent('popup')
  await page.getByRole('link', { name: 'The profile of Paul Weiss' }).click()
  await expect(page.frameLocator('iframe').getByRole('alertdialog')).toContainText('opened in a new tab')
  const tab = await opened
  await refine(tab, 'protection')
  await send(tab)
  await menu(tab).getByRole('link', { name: 'Engage' }).click()
  await expect(
    main(tab)
      .getByRole('button', { name: /paul-weiss$/ })
      .first(),
  ).toBeVisible()
})

test('the plug-in works in a page of another site, whose tabs the browser blocks', async ({ page, baseURL }) => {
  await openFeed(page, 'member')
  const frame = `<iframe src="${baseURL}/engage.html?page=profile" width="400" height="400"></iframe>`
  const site = createServer((_, answer) => answer.setHeader('Content-Type', 'text/html').end(frame))
  await new Promise<void>(resolve => site.listen(0, '127.0.0.1', resolve))
  await page.addInitScript(() => (window.open = () => null))
  await page.goto(`http://127.0.0.1:${(site.address() as AddressInfo).port}`)
  const plugin = page.frameLocator('iframe')
  // Browsers keep storage and cookies from pages inside those of other sites.
  await plugin.getByRole('alertdialog', { name: 'Tolvaro' }).getByRole('button', { name: 'OK' }).click()
  const link = plugin.getByRole('link', { name: 'Continue' })
  await expect(link).toHaveAttribute('href', `${baseURL}/#!/main/plugin`)
  const opened = page.waitForEvent('popup')
  await link.click()
  await expect((await opened).getByRole('heading', { name: 'Professional' }).first()).toBeVisible()
  site.close()
})
