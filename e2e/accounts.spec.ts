/*
 * Checks in the browser that what a user connects, renews or removes in the account settings
 * arrives in the share tools. The tests leave for a page that plays the network, pick an answer
 * there and go on once the URL is back at the account settings. The first test changes several
 * networks in turn and then reads the list of share targets, so its steps build on one another.
 * The others cover an expired account, a refused connection on a phone and a delegate without the
 * permission.
 */
import { expect, test, type Page } from '@playwright/test'
import {
  alertDialog,
  button,
  cards,
  chooseRareAnswer,
  expectAccessible,
  main,
  menu,
  modal,
  openFeed,
  openSettings,
  openShareTools,
  phone,
  signIn,
} from './helpers'

const network = (page: Page, name: string) => page.getByRole('region', { name })
const account = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })

/** Answers on the page that stands in for a network, and waits for the accounts page. */
async function answer(page: Page, choice: string) {
  await button(page, choice).click()
  // Waiting for the URL keeps the next step from looking for accounts while the network's page is
  // still open.
  await expect(page).toHaveURL(/main\/settings\/account/)
}

test('the share tools have the accounts that a member has connected and changed', async ({ page }) => {
  // The page starts again after each login at a network.
  test.slow()
  await openFeed(page, 'member')
  await openSettings(page, 'Account')
  await expect(account(page, '@northlight_help')).toContainText('Connection expired')
  await expectAccessible(page)

  await button(page, 'Refresh connection: @northlight_help').click()
  await answer(page, 'Renew X')
  await expect(network(page, 'X (Twitter)')).toContainText('X (Twitter) Refreshed')
  await expect(account(page, '@northlight_help').getByRole('checkbox')).toHaveCount(2)
  await button(page, 'Add a X (Twitter) account').click()
  await answer(page, 'Connect X')
  await expect(account(page, '@maya_lindgren_2')).toBeVisible()

  // Names match by substring unless they are exact, so a button whose longer label merely contains
  // "Refresh" would match as well.
  await network(page, 'LinkedIn').getByRole('button', { name: 'Refresh', exact: true }).click()
  await answer(page, 'Renew LinkedIn')
  const pages = modal(page, 'Select company pages')
  // The count waits until the dialog has its pages. The two changes below show in the final list:
  // "Northlight Foundation" is in it, "Careers at Northlight" isn't.
  await expect(pages.getByRole('checkbox')).toHaveCount(4)
  await pages.getByRole('checkbox', { name: 'Careers at Northlight' }).uncheck()
  await pages.getByRole('checkbox', { name: 'Northlight Foundation' }).check()
  await expectAccessible(page)
  await pages.getByRole('button', { name: 'Connect' }).click()
  await expect(alertDialog(page)).toContainText('LinkedIn pages updated.')
  await button(page, 'OK').click()

  // Removing is done with the keyboard, because the test also follows the focus: once the account
  // is gone, it has to be on the button that connects Facebook again.
  await button(page, 'Remove Facebook').press('Enter')
  await expect(modal(page, 'Remove Facebook profile')).toContainText('northlight.people')
  await button(page, 'Remove').press('Enter')
  await expect(button(page, 'Sign in with Facebook')).toBeFocused()
  // This goes to whatever has the focus, so it opens the login only because the check above has
  // passed.
  await page.keyboard.press('Enter')
  await answer(page, 'Connect Facebook')
  await expect(network(page, 'Facebook/Instagram')).toContainText('Add an Instagram Account')

  await menu(page).getByRole('link', { name: 'Home' }).click()
  await openShareTools(page)
  const targets = modal(page).locator('.toggles button[aria-pressed]')
  // Reading an attribute is asynchronous, so this answers an array of promises, which Promise.all
  // resolves below.
  const names = async () => (await targets.all()).map(target => target.getAttribute('aria-label'))
  // Unlike an expectation, all() doesn't wait. Without this line the list could be read while it
  // is still empty.
  await expect(targets.first()).toBeVisible()
  expect((await Promise.all(await names())).map(name => name!.replace(/.*: /, ''))).toEqual([
    'Maya Lindgren',
    '@maya_lindgren',
    '@northlight_help',
    '@maya_lindgren_2',
    'Northlight Advisory',
    'Northlight Foundation',
    'Northlight Advisory',
    'Web share page',
  ])
})

test('the share tools mark an expired account and lead to the page that renews it', async ({ page }) => {
  await openFeed(page, 'owner')
  await button(page, 'Come back later').click()
  await openShareTools(page)
  await modal(page).getByRole('button', { name: 'Activate X (Twitter)' }).click()
  await button(page, 'Go to Account Settings').click()
  await expect(network(page, 'X (Twitter)')).toContainText('authorization has expired')
  await expect(button(page, 'Refresh connection: @daniel_roth')).toBeVisible()
  await expectAccessible(page)
})

test.describe('in the phone app', () => {
  test.use(phone)

  test('beside a network stands why it wasn’t connected', async ({ page }) => {
    await page.goto('/sample/device?phone=t')
    await openFeed(page, 'member')
    await button(page, 'more').click()
    await page.getByRole('menuitem', { name: 'Settings' }).click()
    await main(page).getByRole('button', { name: 'Account' }).click()
    await expectAccessible(page, 'main')
    await button(page, 'Add a X (Twitter) account').click()
    // On the phone the network's answers are inside an iframe, so the helper gets the frame
    // instead of the page.
    await chooseRareAnswer(page.frameLocator('iframe'), 'This X account is connected already')
    await expect(alertDialog(page)).toContainText('You have tried to add an existing X (Twitter) account')
    await button(page, 'OK').click()
    await expect(network(page, 'X (Twitter)')).toContainText('You have tried to add an existing')
    // Being in the text isn't enough: the explanation must also be scrolled into view after the
    // dialog closes.
    await expect(network(page, 'X (Twitter)').getByText('You have tried')).toBeInViewport()
  })
})

test('a delegate without the permission can’t change the sharing defaults of an owner', async ({ page }) => {
  await signIn(page, 'delegate')
  await button(page, 'Go').click()
  await account(page, 'Daniel Roth').getByRole('button', { name: 'View content' }).click()
  await expect(cards(page).first()).toBeVisible()
  await openSettings(page, 'Account')
  const usual = page.getByRole('checkbox', { name: /^Webshare Professional Default/ })
  await usual.click()
  await expect(alertDialog(page)).toContainText('You cannot change this while delegating.')
  await button(page, 'OK').click()
  // The refused click must leave the box ticked after the message is closed.
  await expect(usual).toBeChecked()
})
