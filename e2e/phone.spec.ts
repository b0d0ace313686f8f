/*
 * Tests the app as it runs on a phone, with a panel on the page that plays the device: it sends
 * push messages, opens links and lets the app go to the background. Before each test the phone is
 * switched on, the member signs in, and the start is awaited. Most tests then act through onPhone.
 * Long breaks are simulated by a button of the panel, so nobody has to wait for ten minutes.
 */
import { expect, test, type Page } from '@playwright/test'
import { alertDialog, commentField, modal, openShareTools, phone, signIn } from './helpers'

/** Does something on the panel of the simulated phone. */
async function onPhone(page: Page, action: (panel: ReturnType<Page['getByRole']>) => Promise<void>) {
  const panel = page.getByRole('complementary', { name: 'Simulated phone' })
  const toggle = panel.getByRole('button', { name: 'Simulated phone' })
  // The button both opens and closes the panel, so it may be pressed only while the panel is
  // closed.
  if ((await toggle.getAttribute('aria-expanded')) !== 'true') await toggle.click()
  await action(panel)
}

/** Waits for the scheduled shares, too: a push message may be about one of them. */
async function waitForStart(page: Page) {
  await expect(page).toHaveTitle(/^Home/)
  await expect(page.getByRole('link', { name: /^Schedule \(/ })).toBeVisible()
}

test.use(phone)

test.beforeEach(async ({ page }) => {
  await page.goto('/sample/device?phone=t')
  await signIn(page, 'member')
  await waitForStart(page)
})

test('a push message and a link open their pages in the running app', async ({ page }) => {
  await onPhone(page, async panel => {
    await panel.getByLabel('Push message').selectOption('One of your shares')
    await panel.getByRole('button', { name: 'Send' }).click()
  })
  await page.getByRole('alertdialog', { name: 'Your post is due' }).getByRole('button', { name: 'Article' }).click()
  await expect(page).toHaveURL(/main\/shares\/schedule/)
  await modal(page).press('Escape')

  await onPhone(page, async panel => {
    // The address of the article is percent-encoded, so that its own special characters can't be
    // taken for parts of the link around it.
    const link = 'amplisto://?uts=https%3A%2F%2Fharborpost.example%2F1&email=maya.lindgren%40northlight.example'
    await panel.getByLabel('Link to the app').fill(link)
    await panel.getByRole('button', { name: 'Open' }).click()
  })
  await expect(page).toHaveURL(/main\/compose/)
})

test('a push message opens its page when the app is in the background or closed', async ({ page }) => {
  await onPhone(page, panel => panel.getByRole('button', { name: 'Leave the app' }).click())
  await onPhone(page, async panel => {
    await panel.getByLabel('Push message').selectOption('The first card, once you have left the app')
    await panel.getByRole('button', { name: 'Send' }).click()
  })
  // Outside the app, the message leads to a page in a frame over it, so the heading has to be
  // looked for in there.
  const opened = page.frameLocator('iframe[title="Page over the app"]')
  await expect(opened.getByRole('heading')).toContainText('money')

  // The reload stands for a fresh start. This time the message itself starts the app, and its
  // dialog must appear all the same.
  await page.reload()
  await waitForStart(page)
  await onPhone(page, async panel => {
    await panel.getByLabel('Push message').selectOption('One of your shares')
    await panel.getByRole('button', { name: 'Start the app by it' }).click()
  })
  await page.getByRole('alertdialog', { name: 'Your post is due' }).getByRole('button', { name: 'Article' }).click()
  await expect(page).toHaveURL(/main\/shares\/schedule/)
  await expect(modal(page)).toBeVisible()
})

test('the session cookies of a browser don’t end the session of the phone app', async ({ page, context }) => {
  // One cookie is left out by name, so that the rest can be compared as a complete list.
  const told = async () => (await context.cookies()).map(({ name }) => name).filter(name => name !== 'world')
  await page.goto('/sample/device?phone=f')
  await page.request.get('/auth/sample?as=member')
  // This secures the starting point: if the browser's cookie had never been set, its absence
  // further down would prove nothing.
  expect(await told()).toContain('sessionExpiry')
  await page.goto('/sample/device?phone=t')
  await expect(page).toHaveTitle(/^Home/)
  // Cookies come in no fixed order, hence the sorting. Of the names compared, just these two may
  // remain.
  expect((await told()).sort()).toEqual(['phone', 'session'])
})

test('a comment survives long breaks, after which settings and articles are loaded again', async ({ page }) => {
  await openShareTools(page)
  const comment = commentField(page)
  await comment.fill('Read this before Monday')
  // A newer version is on offer during both breaks, but the app must not restart while a comment
  // is being written.
  await page.request.get('/sample/update?ver=1.0.1')

  // The open dialog hides the phone's panel from assistive technology.
  const press = (name: string) => page.getByRole('button', { name, includeHidden: true }).click()
  // After the first break the settings are old, after the second one the articles.
  for (let pause = 0; pause < 2; pause++) {
    await press('Simulated phone')
    await press('Leave the app')
    // The wait begins before the break ends, since the shares may be asked for at once. Their
    // answer shows that the app has refreshed itself.
    const refreshed = page.waitForResponse(/getShares/)
    await press('Ten minutes later')
    await refreshed
  }
  await expect(comment).toHaveValue('Read this before Monday')
})

test('after a long break, the app updates itself and continues', async ({ page }) => {
  await onPhone(page, panel => panel.getByRole('button', { name: 'Leave the app' }).click())
  // The new version appears while the app is in the background, so the app first learns of it on
  // its return.
  await page.request.get('/sample/update?ver=1.0.1')
  await onPhone(page, panel => panel.getByRole('button', { name: 'Ten minutes later' }).click())
  await alertDialog(page).getByRole('button', { name: 'OK' }).click()

  // During the restart the page is replaced, and evaluate rejects. The text returned instead
  // differs from the expected version, so polling simply goes on.
  const running = () => page.evaluate(() => localStorage.getItem('installedAppVer')).catch(() => 'starting anew')
  await expect.poll(running).toBe('1.0.1')
  await expect(page).toHaveTitle(/^Home/)
})
