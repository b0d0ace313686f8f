import { expect, test } from '@playwright/test'
import { cards, expectAccessible, openFeed } from './helpers'

test('a deployment without its settings says so in one sentence', async ({ page }) => {
  await page.route('**/deployment.js', route => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await page.goto('/')
  await expect(page.getByRole('alert')).toHaveText(/settings of this deployment are missing/)
})

test('a new start after a failure leads to the first screen, whatever the address was', async ({ page }) => {
  let connected = false
  await page.route('**/getSettings*', route => (connected ? route.continue() : route.abort()))
  await page.request.get('/auth/sample?as=member', { maxRedirects: 0 })
  await page.goto('/#!/main/help')
  const restart = page.getByRole('alertdialog').getByRole('button', { name: 'Refresh' })
  await restart.waitFor()
  connected = true
  await restart.click()
  await expect(page).toHaveURL(/#!\/main\/articles$/)
})

test('code that does not arrive is explained, not met as an empty page', async ({ page }) => {
  await page.route('**/assets/shell-*', route => route.abort())
  await page.goto('/')
  await expect(page.getByRole('alert')).toHaveText(/check your connection/)
})

test('when the very first script is lost, the page says so and can be tried again', async ({ page }) => {
  await page.route('**/assets/index-*', route => route.abort())
  await page.goto('/')
  const again = page.getByRole('link', { name: 'Try again' })
  await expect(again).toBeVisible()
  await expectAccessible(page)
  await page.unroute('**/assets/index-*')
  await again.click()
  await expect(page).toHaveURL(/intro/)
  await expect(again).toHaveCount(0)
})

test('a language whose texts do not arrive leaves the page in the one that it has', async ({ page }) => {
  await page.goto('/')
  const switchLanguage = page.getByText('Français')
  await switchLanguage.waitFor()
  await page.route('**/assets/first-*', route => route.abort())
  await switchLanguage.click()
  await expect(page.getByRole('alertdialog')).toContainText('Sorry')
  await expect(page.locator('html')).toHaveAttribute('lang', 'en')
})

test('the first page is asked for while its code is still on the way, each thing once and in the right language', async ({
  page,
}) => {
  const questions = /\/(getSettings|getArticles|notification\/getActive|first-en|first-fr)/
  let asked: string[] = []
  page.on('request', request => asked.push(...(request.url().match(questions)?.slice(1) ?? [])))
  await page.goto('/')
  await expect(page).toHaveURL(/intro/)
  expect(asked.sort()).toEqual(['first-en', 'getSettings'])
  await openFeed(page, 'french')

  asked = []
  const expected = ['first-fr', 'getArticles', 'getSettings', 'notification/getActive']
  await page.route('**/assets/shell-*.js', async route => {
    await expect.poll(() => asked.sort()).toEqual(expected)
    await route.continue()
  })
  await page.reload()
  await expect(cards(page).first()).toBeVisible()
  expect(asked.sort()).toEqual(expected)
})
