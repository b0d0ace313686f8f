import { expect, test, type Page } from '@playwright/test'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { button, cards, dialog, expectAccessible, menu, openFeed } from './helpers'

async function open(page: Page, ...entries: string[]) {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/auth/sample?as=member')
  if (page.viewportSize()!.width > 550) await menu(page).getByRole('link', { name: 'Settings' }).click()
  else {
    await menu(page).getByRole('button', { name: 'more' }).click()
    await page.getByRole('menuitem', { name: 'Settings' }).click()
  }
  for (const entry of entries) await page.getByRole('main').getByRole('button', { name: entry }).click()
}

const choose = async (page: Page, setting: string, choice: string) => {
  await page.getByRole('button', { name: setting }).click()
  await page.getByRole('menuitemradio', { name: choice }).click()
}

test('language and card layout change where one is, and are still there after a new start', async ({ page }) => {
  await open(page, 'Advanced')
  await choose(page, 'Article card style', 'Modern')
  const saved = page.waitForResponse(/updateSettings/)
  await choose(page, 'Language', 'Français')
  await expect(page.getByRole('heading', { name: 'Avancé' })).toBeVisible()
  await expect(page.getByRole('button', { name: 'Langue, Français' })).toBeFocused()
  await saved

  await page.reload()
  await expect(page.getByRole('button', { name: 'Style des fiches d’article, Moderne' })).toBeVisible()
})

test('a preference that is refused goes back', async ({ page }) => {
  await open(page, 'Communication preferences')
  await page.route('**/updateSettings*', route =>
    route.fulfill({ json: { valid: false, message: 'Not today.', allowClose: true } }),
  )
  const read = page.getByRole('group', { name: 'Email preferences' }).getByRole('switch', { name: 'Article read' })
  await read.press('Space')
  await expect(dialog(page)).toContainText('Not today.')
  await page.keyboard.press('Escape')
  await expect(read).toBeChecked()
})

test('a site that was blocked on a card is let in again', async ({ page }) => {
  await openFeed(page, 'member')
  const hide = button(page, 'Hide or see less of this').first()
  const site = (await cards(page).filter({ has: hide }).first().innerText()).match(/\S+\.example/)![0]
  await hide.click()
  await page.getByRole('menuitem', { name: 'Hide article' }).click()
  await button(page, 'Block this domain').click()
  await expect(cards(page).filter({ hasText: site })).toHaveCount(0)
  await expect(cards(page).first()).toBeVisible()

  await menu(page).getByRole('link', { name: 'Settings' }).click()
  await page.getByRole('main').getByRole('button', { name: 'Advanced' }).click()
  const list = page.getByRole('group', { name: 'Blocklist & source adjustments' })
  await expect(list.getByRole('listitem')).toContainText('Blocked')
  await expectAccessible(page)
  await button(page, `Remove ${site}`).click()
  await expect(list.getByRole('listitem')).toHaveCount(0)
  const found = page.waitForResponse(/getArticles\?/)
  await menu(page).getByRole('link', { name: 'Home' }).click()
  expect(await (await found).text()).toContain(site)
})

test('a feed of one’s own comes to the home page', async ({ page }) => {
  await openFeed(page, 'member')
  await button(page, 'Custom Feeds').click()
  await expect(page.getByRole('textbox', { name: 'Enter URL of RSS Feed' })).toBeFocused()
  await page.keyboard.type('harborpost.example')
  await page.keyboard.press('Enter')
  await expect(button(page, 'Harbor Post')).toBeFocused()
  await button(page, 'Harbor Post: Money').press('Enter')
  await expect(button(page, 'Remove Harbor Post: Money')).toBeVisible()
  await menu(page).getByRole('link', { name: 'Home' }).click()
  await button(page, 'Current filter: All content').click()
  await button(page, 'Harbor Post: Money').click()
  await expect(cards(page).first()).toContainText('harborpost.example')
})

test('what one shares shows in a web site of one’s own', async ({ page }) => {
  await openFeed(page, 'consumer')
  await menu(page).getByRole('link', { name: 'Settings' }).click()
  await page.getByRole('main').getByRole('button', { name: 'Advanced' }).click()
  await page.getByRole('tab', { name: 'Embed' }).click()
  await expectAccessible(page)
  const code = await page.getByRole('textbox', { name: 'Embed' }).inputValue()

  const site = createServer((_, response) => response.end(`<!doctype html><meta charset="utf-8"><h1>Ana</h1>${code}`))
  await new Promise<void>(listening => site.listen(0, listening))
  await page.goto(`http://localhost:${(site.address() as AddressInfo).port}`)
  await expect(page.getByRole('listitem')).toHaveCount(10)
  const opened = page.waitForEvent('popup')
  await page.getByRole('link').first().click()
  const title = await page.getByRole('strong').first().innerText()
  await expect((await opened).getByRole('heading', { name: title })).toBeVisible()
  site.close()
})

test('on a phone one signs out in the settings', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 800 })
  await open(page, 'Logout')
  await expect(page).toHaveURL(/intro/)
})

for (const width of [1280, 390])
  test(`the settings are accessible at ${width} pixels`, async ({ page }) => {
    await page.setViewportSize({ width, height: 800 })
    await open(page)
    for (const entry of ['Communication preferences', 'Advanced']) {
      await page.getByRole('main').getByRole('button', { name: entry }).click()
      await expect(page.getByRole('heading', { name: entry, exact: true })).toBeVisible()
      await expectAccessible(page)
      await page.getByRole('button', { name: width > 550 ? 'Return to Settings' : 'Back', exact: true }).click()
      await expectAccessible(page)
    }
  })
