import { expect, test, type Page } from '@playwright/test'
import { button, cards, dialog, expectAccessible, menu, openFeed } from './helpers'

const network = (page: Page, name: string) => page.getByRole('region', { name })
const account = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name })

/** Has the page that stands in for a network answer, and waits to be back at the accounts. */
async function answer(page: Page, choice: string) {
  await button(page, choice).click()
  await expect(page).toHaveURL(/main\/settings\/account/)
}

async function openAccounts(page: Page) {
  await menu(page).getByRole('link', { name: 'Settings' }).click()
  await page.getByRole('main').getByRole('button', { name: 'Account' }).click()
}

const openTools = (page: Page) =>
  cards(page)
    .getByRole('button', { name: /^Edit & share/ })
    .first()
    .click()

test('whatever a member changes about their accounts, they find in the share tools', async ({ page }) => {
  // The page starts anew after each login at a network.
  test.slow()
  await openFeed(page, 'member')
  await openAccounts(page)
  await expect(account(page, '@northlight_help')).toContainText('Connection expired')
  await expectAccessible(page)

  await button(page, 'Refresh connection: @northlight_help').click()
  await answer(page, 'Renew X')
  await expect(network(page, 'X (Twitter)')).toContainText('X (Twitter) Refreshed')
  await expect(account(page, '@northlight_help').getByRole('checkbox')).toHaveCount(2)
  await button(page, 'Add a X (Twitter) account').click()
  await answer(page, 'Connect X')
  await expect(account(page, '@maya_lindgren_3')).toBeVisible()

  await network(page, 'LinkedIn').getByRole('button', { name: 'Refresh', exact: true }).click()
  await answer(page, 'Renew LinkedIn')
  const pages = page.getByRole('dialog', { name: 'Select company pages' })
  await expect(pages.getByRole('checkbox')).toHaveCount(4)
  await pages.getByRole('checkbox', { name: 'Careers at Northlight' }).uncheck()
  await pages.getByRole('checkbox', { name: 'Northlight Foundation' }).check()
  await expectAccessible(page)
  await pages.getByRole('button', { name: 'Connect' }).click()
  await expect(dialog(page)).toContainText('LinkedIn pages updated.')
  await button(page, 'OK').click()

  await button(page, 'Remove Facebook').press('Enter')
  await expect(page.getByRole('dialog', { name: 'Remove Facebook profile' })).toContainText('northlight.people')
  await button(page, 'Remove').press('Enter')
  await expect(button(page, 'Sign in with Facebook')).toBeFocused()
  await page.keyboard.press('Enter')
  await answer(page, 'Connect Facebook')
  await expect(network(page, 'Facebook/Instagram')).toContainText('Add an Instagram Account')

  await menu(page).getByRole('link', { name: 'Home' }).click()
  await openTools(page)
  const targets = page.getByRole('dialog').locator('.toggles button[aria-pressed]')
  const names = async () => (await targets.all()).map(target => target.getAttribute('aria-label'))
  await expect(targets.first()).toBeVisible()
  expect((await Promise.all(await names())).map(name => name!.replace(/.*: /, ''))).toEqual([
    'Maya Lindgren',
    '@maya_lindgren',
    '@northlight_help',
    '@maya_lindgren_3',
    'Northlight Advisory',
    'Northlight Foundation',
    'Northlight Advisory',
    'Web share page',
  ])
})

test('an expired account is marked in the share tools, which lead to where it is mended', async ({ page }) => {
  await openFeed(page, 'owner')
  await button(page, 'Come back later').click()
  await openTools(page)
  await page.getByRole('dialog').getByRole('button', { name: 'Activate X (Twitter)' }).click()
  await button(page, 'Go to Account Settings').click()
  await expect(network(page, 'X (Twitter)')).toContainText('authorization has expired')
  await expect(button(page, 'Refresh connection: @daniel_roth')).toBeVisible()
  await expectAccessible(page)
})

test.describe('in the phone app', () => {
  test.use({ viewport: { width: 390, height: 844 }, isMobile: true })

  test('a member reads beside the network why it wasn’t connected', async ({ page }) => {
    await page.goto('/sample/device?phone=t')
    await openFeed(page, 'member')
    await button(page, 'more').click()
    await page.getByRole('menuitem', { name: 'Settings' }).click()
    await page.getByRole('main').getByRole('button', { name: 'Account' }).click()
    await expectAccessible(page, 'main')
    await button(page, 'Add a X (Twitter) account').click()
    const sheet = page.frameLocator('iframe')
    await sheet.getByText('Or see what else can happen').click()
    await sheet.getByRole('button', { name: 'This X account is connected already' }).click()
    await expect(dialog(page)).toContainText('You have tried to add an existing X (Twitter) account')
    await button(page, 'OK').click()
    await expect(network(page, 'X (Twitter)')).toContainText('You have tried to add an existing')
    await expect(network(page, 'X (Twitter)').getByText('You have tried')).toBeInViewport()
  })
})

test('a delegate who may not change an owner’s accounts hears so, and the sharing defaults stay', async ({ page }) => {
  await page.goto('/auth/sample?as=delegate')
  await button(page, 'Go').click()
  await account(page, 'Daniel Roth').getByRole('button', { name: 'View content' }).click()
  await expect(cards(page).first()).toBeVisible()
  await openAccounts(page)
  const usual = page.getByRole('checkbox', { name: /^Webshare Professional Default/ })
  await usual.click()
  await expect(dialog(page)).toContainText('You cannot change this while delegating.')
  await button(page, 'OK').click()
  await expect(usual).toBeChecked()
})
