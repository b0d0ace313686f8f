import { expect, test, type Page } from '@playwright/test'
import { dialog, expectAccessible, menu, requestsUnderWay } from './helpers'

const at = (page: Page, address: string) => expect(page).toHaveURL(url => url.hash === `#!${address}`)

for (const [name, address] of Object.entries({
  member: '/main/articles',
  listview: '/main/articles',
  consumer: '/main/articles',
  owner: '/main/articles',
  delegate: '/main/articles',
  french: '/main/articles',
  smsonly: '/main/smscontacts',
  newcomer: '/intro',
  newconsumer: '/intro',
}))
  test(`${name} arrives at ${address}`, async ({ page }) => {
    await page.goto(`/auth/sample?as=${name}`)
    await at(page, address)
    await expect(page.getByRole('status', { name: 'Loading' })).toBeHidden()
  })

test('a deep address is returned to after signing in, and "back" does not start again', async ({ page }) => {
  await page.goto('/#!/main/shares/history')
  await at(page, '/intro')
  await page.goto('/auth/sample?as=member')
  await at(page, '/main/shares/history')

  await menu(page).getByRole('link', { name: 'Help' }).click()
  await at(page, '/main/help')
  await page.goBack()
  await at(page, '/main/shares/history')
})

test('a session ends calmly: with a warning, and a way back to where one was', async ({ page }) => {
  const underWay = requestsUnderWay(page)
  await page.clock.install()
  await page.goto('/auth/sample?as=consumer')
  await menu(page).getByRole('link', { name: 'Help' }).click()
  await at(page, '/main/help')
  const told = async () => (await page.context().cookies()).some(({ name }) => name === 'sessionLastUpdated')
  const warned = async () => {
    // The page has read when the session was last renewed, and asks for nothing that renews it again.
    await expect.poll(async () => underWay.size > 0 || (await told())).toBe(false)
    await page.clock.fastForward('26:00')
    await expect(dialog(page)).toContainText('Session Expiry Warning')
  }
  await warned()
  await expectAccessible(page, '[role=alertdialog]')
  const renewal = page.waitForResponse('**/refreshSession*')
  await page.getByRole('button', { name: "I'm here!" }).click()
  await renewal
  await expect(dialog(page)).toBeHidden()
  await at(page, '/main/help')

  await warned()
  await page.clock.fastForward('05:00')
  await at(page, '/intro')
  await page.goto('/auth/sample?as=consumer')
  await at(page, '/main/help')
})

test('a start that fails says so and can be tried again', async ({ page }) => {
  let connected = false
  await page.route('**/getSettings*', route => (connected ? route.continue() : route.abort()))
  await page.goto('/auth/sample?as=member')
  await dialog(page).press('Escape')
  await expect(dialog(page)).toBeHidden()
  await expectAccessible(page)
  connected = true
  await page.getByRole('button', { name: 'Try again' }).click()
  await at(page, '/main/articles')
})
