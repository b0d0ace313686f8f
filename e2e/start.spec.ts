import { expect, test } from '@playwright/test'

test('a deployment without its settings says so in one sentence', async ({ page }) => {
  await page.route('**/deployment.js', route => route.fulfill({ contentType: 'text/javascript', body: '' }))
  await page.goto('/')
  await expect(page.getByRole('alert')).toHaveText(/settings of this deployment are missing/)
})
