import { expect, test } from '@playwright/test'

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
  const restart = page.getByRole('alertdialog').getByRole('button', { name: 'OK' })
  await restart.waitFor()
  connected = true
  await restart.click()
  await expect(page).toHaveURL(/#!\/main\/articles$/)
})
