import AxeBuilder from '@axe-core/playwright'
import { expect, type Locator, type Page, type Request } from '@playwright/test'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/** What the page asks or tells over everything else. */
export const dialog = (page: Page) => page.getByRole('alertdialog')
export const menu = (page: Page) => page.getByRole('navigation', { name: 'Navigation' })
export const cards = (page: Page) => page.getByRole('main').getByRole('article')

/** The title of a card, which has no `innerText` until it is drawn. */
export const titleOf = async (card: Locator) => (await card.getByRole('heading').textContent())!.trim()

/** Signs in as somebody whose first page is the feed, and waits for its cards. */
export async function openFeed(page: Page, name: string) {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto(`/auth/sample?as=${name}`)
  await expect(cards(page).first()).toBeVisible()
}

/** What the page has asked for from now on and not got yet. */
export function requestsUnderWay(page: Page) {
  const underWay = new Set<Request>()
  page.on('request', request => underWay.add(request))
  page.on('requestfinished', request => underWay.delete(request))
  page.on('requestfailed', request => underWay.delete(request))
  return underWay
}

/** Signs in as `openFeed` does, and waits until the page has fetched all that it fetches by itself. */
export async function openWholeFeed(page: Page, name: string) {
  const underWay = requestsUnderWay(page)
  // The last piece of what one may open next.
  const last = page.waitForResponse(/HotspotBubble.*js/)
  await openFeed(page, name)
  await last
  await expect.poll(() => underWay.size).toBe(0)
}

/** Whether everybody can use the page, or only a part of it. */
export async function expectAccessible(page: Page, part = 'html') {
  // Only frames need the slow way, which opens a second page; otherwise a page gets the code of the checks once.
  const alone = page.frames().length === 1
  const axeSource = alone && (await page.evaluate(() => 'axe' in window)) ? ';' : undefined
  const builder = new AxeBuilder({ page, axeSource }).setLegacyMode(alone).options({ resultTypes: ['violations'] })
  const { violations } = await builder.include(part).analyze()
  expect(violations.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])).toEqual([])
}
