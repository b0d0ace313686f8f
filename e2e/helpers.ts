import AxeBuilder from '@axe-core/playwright'
import { expect, type FrameLocator, type Locator, type Page, type Request } from '@playwright/test'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'

export const phone = { viewport: { width: 390, height: 844 }, isMobile: true }

// Parts of the page.

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
export const alertDialog = (page: Page) => page.getByRole('alertdialog')
export const modal = (page: Page, name?: string | RegExp) => page.getByRole('dialog', { name })
export const menu = (page: Page) => page.getByRole('navigation', { name: 'Navigation' })
export const main = (page: Page) => page.getByRole('main')
export const cards = (page: Page) => main(page).getByRole('article')
export const emailCard = (page: Page, title: string) => page.getByRole('article', { name: title, exact: true })
export const commentField = (page: Page) => page.getByRole('textbox', { name: /^Write a comment/ })

/** `innerText` would be empty until the card is drawn. */
export const titleOf = async (card: Locator) => (await card.getByRole('heading', { level: 3 }).textContent())!.trim()

// Ways through the app.

export const signIn = (page: Page, name: string) => page.goto(`/auth/sample?as=${name}`)

/** From now on, each answer of the back end takes so long, as on a phone's line. */
export const slowDown = (page: Page, seconds = 2) => page.request.get(`/sample/line?seconds=${seconds}`)

/** Signs in and waits for the first cards of the feed. */
export async function openFeed(page: Page, name: string) {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await signIn(page, name)
  await expect(cards(page).first()).toBeVisible()
}

/** Opens the share tools of the first card that has them. */
export const openShareTools = (page: Page) =>
  cards(page)
    .getByRole('button', { name: /^Edit & share/ })
    .first()
    .click()

/** Opens the settings from the menu, and one of their pages. */
export async function openSettings(page: Page, entry: string) {
  await menu(page).getByRole('link', { name: 'Settings' }).click()
  await main(page).getByRole('button', { name: entry }).click()
}

/** Chooses an option from the menu of a button. */
export async function choose(page: Page, name: string | RegExp, option: string) {
  await page.getByRole('button', { name }).click()
  await page.getByRole('menuitemradio', { name: option }).click()
}

/** Chooses a rare answer on the page that stands in for a network. */
export async function chooseRareAnswer(page: Page | FrameLocator, answer: string) {
  await page.getByText('Or see what else can happen').click()
  await page.getByRole('button', { name: answer }).click()
}

/** Clicks, and returns the new tab or window that this opens. */
export async function openTab(page: Page, control: Locator): Promise<Page> {
  const opened = page.waitForEvent('popup')
  await control.click()
  return opened
}

/** Serves a page of another site, until `close` is called. */
export async function serveOtherSite(html: string) {
  const site = createServer((_, answer) => answer.setHeader('Content-Type', 'text/html; charset=utf-8').end(html))
  await new Promise<void>(resolve => site.listen(0, resolve))
  const { port } = site.address() as AddressInfo
  return { port, close: () => site.close() }
}

// Requests.

/** The open requests of the page, from now on. */
export function requestsUnderWay(page: Page) {
  const underWay = new Set<Request>()
  page.on('request', request => underWay.add(request))
  page.on('requestfinished', request => underWay.delete(request))
  page.on('requestfailed', request => underWay.delete(request))
  return underWay
}

/** Like `openFeed`, and waits until the page has loaded everything that it loads in advance. */
export async function openWholeFeed(page: Page, name: string) {
  const underWay = requestsUnderWay(page)
  const lastFile = page.waitForResponse(/HotspotBubble.*js/)
  await openFeed(page, name)
  await lastFile
  await expect.poll(() => underWay.size).toBe(0)
}

// Checks.

/** Checks the accessibility of the page, or of a part of it. */
export async function expectAccessible(page: Page, part = 'html') {
  // The legacy mode is faster, but can't look into frames. The page keeps the code of the checks for the next call.
  const hasNoFrames = page.frames().length === 1
  const axeSource = hasNoFrames && (await page.evaluate(() => 'axe' in window)) ? ';' : undefined
  const builder = new AxeBuilder({ page, axeSource })
    .setLegacyMode(hasNoFrames)
    .options({ resultTypes: ['violations'] })
  const { violations } = await builder.include(part).analyze()
  expect(violations.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])).toEqual([])
}

/** Checks that nothing is wider than the page. */
export async function expectNoSidewaysScroll(page: Page) {
  const { width } = page.viewportSize()!
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(width)
}
