import { expect, test, type Page } from '@playwright/test'

/** Does something on the panel that plays the phone. */
async function phone(page: Page, action: (panel: ReturnType<Page['getByRole']>) => Promise<void>) {
  const panel = page.getByRole('complementary', { name: 'Simulated phone' })
  const toggle = panel.getByRole('button', { name: 'Simulated phone' })
  if ((await toggle.getAttribute('aria-expanded')) !== 'true') await toggle.click()
  await action(panel)
}

/** A push message may be about the next of the scheduled shares, which have to be there. */
async function ready(page: Page) {
  await expect(page).toHaveTitle(/^Home/)
  await expect(page.getByRole('link', { name: /^Schedule \(/ })).toBeVisible()
}

test.use({ viewport: { width: 390, height: 844 }, isMobile: true })

test.beforeEach(async ({ page }) => {
  await page.goto('/sample/device?phone=t')
  await page.goto('/auth/sample?as=member')
  await ready(page)
})

test('a push message and a link lead the running phone app to what they are about', async ({ page }) => {
  await phone(page, async panel => {
    await panel.getByLabel('Push message').selectOption('One of your shares')
    await panel.getByRole('button', { name: 'Send' }).click()
  })
  await page.getByRole('alertdialog', { name: 'Your post is due' }).getByRole('button', { name: 'Article' }).click()
  await expect(page).toHaveURL(/main\/shares\/schedule/)
  await page.getByRole('dialog').press('Escape')

  await phone(page, async panel => {
    const link = 'amplisto://?uts=https%3A%2F%2Fharborpost.example%2F1&email=maya.lindgren%40northlight.example'
    await panel.getByLabel('Link to the app').fill(link)
    await panel.getByRole('button', { name: 'Open' }).click()
  })
  await expect(page).toHaveURL(/main\/compose/)
})

test('a push message leads on from the background, and into the closed app', async ({ page }) => {
  await phone(page, panel => panel.getByRole('button', { name: 'Leave the app' }).click())
  await phone(page, async panel => {
    await panel.getByLabel('Push message').selectOption('The first card, once you have left the app')
    await panel.getByRole('button', { name: 'Send' }).click()
  })
  const opened = page.frameLocator('iframe[title="Page over the app"]')
  await expect(opened.getByRole('heading')).toContainText('money')

  await page.reload()
  await ready(page)
  await phone(page, async panel => {
    await panel.getByLabel('Push message').selectOption('One of your shares')
    await panel.getByRole('button', { name: 'Start the app by it' }).click()
  })
  await page.getByRole('alertdialog', { name: 'Your post is due' }).getByRole('button', { name: 'Article' }).click()
  await expect(page).toHaveURL(/main\/shares\/schedule/)
  await expect(page.getByRole('dialog')).toBeVisible()
})

test('what a browser was told of its session does not end that of the phone app', async ({ page, context }) => {
  const told = async () => (await context.cookies()).map(({ name }) => name).filter(name => name !== 'world')
  await page.goto('/sample/device?phone=f')
  await page.request.get('/auth/sample?as=member')
  expect(await told()).toContain('sessionExpiry')
  await page.goto('/sample/device?phone=t')
  await expect(page).toHaveTitle(/^Home/)
  expect((await told()).sort()).toEqual(['phone', 'session'])
})

test('what was typed is still there after a long absence, though record and articles are old', async ({ page }) => {
  await page
    .getByRole('button', { name: /^Edit & share/ })
    .first()
    .click()
  const comment = page.getByRole('dialog').getByRole('textbox').first()
  await comment.fill('Read this before Monday')
  await page.request.get('/sample/update?ver=1.0.1')

  // The phone is there beside the dialog as well.
  const press = (name: string) => page.getByRole('button', { name, includeHidden: true }).click()
  // The first absence makes the record old, the second one the articles.
  for (let absence = 0; absence < 2; absence++) {
    await press('Simulated phone')
    await press('Leave the app')
    const refreshed = page.waitForResponse(/getShares/)
    await press('Ten minutes later')
    await refreshed
  }
  await expect(comment).toHaveValue('Read this before Monday')
})

test('after a long absence the phone app takes newer code and goes on', async ({ page }) => {
  await phone(page, panel => panel.getByRole('button', { name: 'Leave the app' }).click())
  await page.request.get('/sample/update?ver=1.0.1')
  await phone(page, panel => panel.getByRole('button', { name: 'Ten minutes later' }).click())
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click()

  const running = () => page.evaluate(() => localStorage.getItem('installedAppVer')).catch(() => 'starting anew')
  await expect.poll(running).toBe('1.0.1')
  await expect(page).toHaveTitle(/^Home/)
})
