/*
 * Walks through the sign-in page and the first steps of new accounts, from the choice of a network
 * up to the article feed. The long journeys use arriveAt, which waits for the level-1 heading of a
 * step before it checks the page, so that the next click meets a finished screen. The order of
 * lines is the order of the steps: a click leads to the screen that the following line expects.
 * The journeys end at the address of the feed or back on the sign-in page.
 */
import { expect, test, type Page } from '@playwright/test'
import { alertDialog, button, chooseRareAnswer, expectAccessible, openTab, phone, signIn } from './helpers'

const heading = (page: Page, name: string) => page.getByRole('heading', { level: 1, name })
const home = (page: Page) => expect(page).toHaveURL(/#!\/main\/articles/)

/** Waits for a step, and checks its accessibility on a wide screen and on a phone. */
async function arriveAt(page: Page, name: string) {
  await expect(heading(page, name)).toBeVisible()
  // The wide size comes last, so the page is left at 1280 by 860 for the steps that follow.
  for (const size of [phone.viewport, { width: 1280, height: 860 }]) {
    await page.setViewportSize(size)
    await expect(page.locator('.loader')).toHaveCount(0)
    // The promise of a cancelled animation rejects, and allSettled accepts that where Promise.all
    // would fail the test. Contrast measured in the middle of a fade would be wrong.
    await page.evaluate(() => Promise.allSettled(document.getAnimations().map(animation => animation.finished)))
    await expectAccessible(page)
  }
}

// The loop runs while the tests are collected, so each label becomes a test of its own and can
// fail alone.
for (const way of [
  'Sign in with LinkedIn',
  'Sign in with X (Twitter)',
  'Sign in with Facebook',
  'Login with Single Sign On',
])
  test(`a visitor chooses “${way}”`, async ({ page }) => {
    await page.goto('/')
    await button(page, way).click()
    await page.getByRole('button', { name: 'Maya Lindgren' }).click()
    await home(page)
  })

test('a visitor with an iPhone signs in with Apple', async ({ page }) => {
  // An init script runs before the page's own scripts and again on every load. With ??= a value
  // that is already stored stays as it is.
  await page.addInitScript(() => (localStorage.simulatedPhone ??= '{"platform":"ios"}'))
  await page.goto('/sample/device?phone=t')
  await button(page, 'Sign in with Apple').click()
  await home(page)
})

test('a new member joins with an access code, and takes all steps to the feed', async ({ page }) => {
  // The accessibility checks of each step take time.
  test.slow()
  await page.goto('/')
  await arriveAt(page, 'Find articles worth sharing')
  await button(page, 'Sign up for an account').click()
  // The heading is the same before and after the click, so this wait doesn't prove that the form
  // is open. The fill of the email field does, as it waits for that field.
  await arriveAt(page, 'Find articles worth sharing')
  await page.getByLabel('Email').fill('nora.blum@northlight.example')
  await page.getByLabel('Access code').fill('welcome')
  await page.keyboard.press('Enter')

  await arriveAt(page, 'Connect a Social Account')
  // The step must still be there after a reload, with its button ready.
  await page.reload()
  await button(page, 'Connect LinkedIn').click()
  // The first attempt is refused on purpose: after the message is closed, the same button has to
  // work again.
  await chooseRareAnswer(page, 'The network refuses')
  await button(page, 'OK').click()
  await button(page, 'Connect LinkedIn').click()
  await page.getByRole('button', { name: 'Jonas Weber' }).click()
  await arriveAt(page, 'Would you like to connect another network?')
  await button(page, 'Continue').click()

  await arriveAt(page, 'Connect your compliance engine')
  // "Done" is pressed too early here, and must give an alert instead of the next step.
  await button(page, 'Done').click()
  await expect(page.getByRole('alert')).toContainText('You must connect')
  await button(page, 'Connect Compliance Engine').click()
  const engine = await openTab(page, button(page, 'OK'))
  await expect(engine.getByRole('heading')).toHaveText('Your accounts are connected')
  await engine.close()
  await button(page, 'Done').click()

  await arriveAt(page, 'Welcome!')
  await button(page, 'Play video').click()
  // Playback starts some time after the click, so the position is polled until it has moved from
  // 0.
  await expect
    .poll(() => page.locator('video').evaluate((film: HTMLVideoElement) => film.currentTime))
    .toBeGreaterThan(0)
  // exitFullscreen rejects as long as nothing fills the screen. Repeating it covers the moment
  // before the film has done so.
  await expect(() => page.evaluate(() => document.exitFullscreen())).toPass()
  await button(page, 'Get Started').click()

  await arriveAt(page, 'Customize Interests')
  await page.getByRole('combobox').fill('sav')
  await page.getByRole('option', { name: 'saving' }).click()
  await expect(button(page, 'Remove saving')).toBeVisible()
  await button(page, 'Next').click()
  await arriveAt(page, 'Adjust interests')
  await page.getByRole('slider', { name: 'saving' }).fill('0.4')
  // The wait begins before the click, because an answer that came in between would be missed. It
  // is awaited only once the feed is open.
  const told = page.waitForResponse(/setOnboardingCompleted/)
  await button(page, 'See content').click()
  await home(page)
  expect((await told).ok()).toBe(true)

  // Requests made through page.request share the cookies of the page, so the answer belongs to the
  // member who has just joined.
  const terms = await (await page.request.get('/getAllTerms')).json()
  // The interest chosen after typing "sav" comes first in the list, and the 0.4 of the slider is
  // its last value.
  expect(terms.PROF[0]).toEqual(['saving', 1, 0.4])
})

test('a new consumer loses no input in the first steps, and takes them only once', async ({ page }) => {
  test.slow()
  await signIn(page, 'newconsumer')
  await button(page, 'Remove X (Twitter)').click()
  // The pressed button disappears with the connection. Focus must move to the button that takes
  // its place, or keyboard users would start again at the top.
  await expect(button(page, 'Connect X (Twitter)')).toBeFocused()
  await button(page, 'Continue').click()

  await arriveAt(page, 'Tell us about yourself')
  await page.getByLabel('Industry').selectOption('Insurance')
  await page.getByLabel('Company').fill('Haddad & Co')
  await page.getByRole('checkbox').press('Enter')
  // The form is left in two ways, by a reload and by going back a step, and the company must be
  // filled in after both.
  await page.reload()
  await expect(page.getByLabel('Company')).toHaveValue('Haddad & Co')
  await page.goBack()
  await button(page, 'Continue').click()
  await expect(page.getByLabel('Company')).toHaveValue('Haddad & Co')

  // The first attempt to save fails in the network. Once the route is removed, the same button
  // must get on without new input.
  await page.route('**/updateSettings*', route => route.abort())
  await button(page, 'Next').click()
  await alertDialog(page).press('Escape')
  await page.unrouteAll()
  await button(page, 'Next').click()

  await button(page, 'Get Started').click()
  await arriveAt(page, 'Select Article(s)')
  await page.getByRole('checkbox', { name: 'What the new retirement rules mean' }).check()
  await button(page, 'Next').click()
  await arriveAt(page, 'View Article')
  await button(page, 'Share Article').click()
  await arriveAt(page, 'Congratulations!')
  await expect(page.getByRole('article')).toContainText('Scheduled')
  await button(page, 'Next').click()

  await button(page, 'Remove planning').click()
  await expect(button(page, 'Remove family')).toBeFocused()
  await page.reload()
  // A count of zero would also pass on a page that is still empty, so the heading is awaited
  // before the removed interest is looked for.
  await expect(heading(page, 'Customize Interests')).toBeVisible()
  await expect(button(page, 'Remove planning')).toHaveCount(0)
  for (const step of ['Next', 'See content']) await button(page, step).click()
  await home(page)
  // Going back from the feed must reach the blank page the browser began with: the finished steps
  // may leave nothing in the history.
  await page.goBack()
  await expect(page).toHaveURL('about:blank')

  // This ends the session without using the page. The next sign-in must then lead straight to the
  // feed, without the first steps.
  await page.request.get('/logout')
  await page.goto('/')
  await button(page, 'Sign in with LinkedIn').click()
  await page.getByRole('button', { name: 'Leila Haddad' }).click()
  await home(page)
})

test('the first steps can be read in the other language, and left by signing out', async ({ page }) => {
  await signIn(page, 'newcomer')
  await button(page, 'Changer la langue en Français').click()
  await button(page, 'Se déconnecter').click()
  // The language chosen during the steps also holds on the sign-in page after signing out.
  await expect(button(page, 'Se connecter avec LinkedIn')).toBeVisible()
})

test('a refused login names the network, and the user can choose again', async ({ page }) => {
  await page.goto('/')
  await button(page, 'Sign in with Facebook').click()
  await chooseRareAnswer(page, 'The network refuses')
  await expect(alertDialog(page)).toContainText('not able to login with Facebook')
  await button(page, 'OK').click()
  await button(page, 'Changer la langue en Français').click()
  // The refused attempt must not leave the button disabled, also when the language has changed
  // since.
  await expect(button(page, 'Se connecter avec Facebook')).toBeEnabled()
})
