import AxeBuilder from '@axe-core/playwright'
import { expect, type Page } from '@playwright/test'

export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/** What the page asks or tells over everything else. */
export const dialog = (page: Page) => page.getByRole('alertdialog')
export const menu = (page: Page) => page.getByRole('navigation', { name: 'Navigation' })
export const cards = (page: Page) => page.getByRole('main').getByRole('article')

/** Signs in as somebody whose first page is the feed, and waits for its cards. */
export async function openFeed(page: Page, name: string) {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto(`/auth/sample?as=${name}`)
  await expect(cards(page).first()).toBeVisible()
}

/** Whether everybody can use the page, or only a part of it. */
export async function expectAccessible(page: Page, part = 'html') {
  const { violations } = await new AxeBuilder({ page }).include(part).analyze()
  expect(violations.map(({ id, nodes }) => [id, ...nodes.map(({ html }) => html)])).toEqual([])
}
