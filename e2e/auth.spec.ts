/*
 * Walks through logins and network connections with the answers that a sample network page offers,
 * and checks what the user sees afterwards. A table pairs each failing answer with the address
 * that offers it and the words expected in the dialog; one test is made from each entry. A further
 * test compares the table with the answers actually on offer, so the two can't drift apart. The
 * remaining tests follow logins that lead on: in a popup, with a choice of accounts, or with a
 * network account that changes hands.
 */
import { expect, test, type Page } from '@playwright/test'
import { alertDialog, chooseRareAnswer, expectAccessible, menu, signIn } from './helpers'

const login = '/auth/linkedin?t=li&n=t'
const connectX = '/auth/twitter?t=tw&n=t'

/**
 * Leaves the page wherever the answer leads, without waiting for a result. Callers begin with an
 * expectation that waits.
 */
async function loginWith(page: Page, address: string, answer: string) {
  await page.goto(address)
  await chooseRareAnswer(page, answer)
}

/** What a visitor reads after each login that fails. */
const explanations: Record<string, [address: string, words: RegExp]> = {
  'The permission has expired': [login, /token has expired/],
  'Nobody here uses this network account': [login, /don't have access to Tolvaro just yet/],
  'Nobody here has this name': [login, /don't have access to Tolvaro just yet/],
  'The account is inactive': [login, /You do not have access/],
  'The account was activated before': [login, /already been activated/],
  'Several accounts match': [login, /Choose an account/],
  'Somebody new, without an account': [login, /Set up your account.*support@/s],
  'A colleague whom the administrator knows by another address': [login, /Enterprise Account/],
  'The organisation takes the account over': [login, /enterprise: Northlight Advisory/],
  'The organisation wants single sign-on': [login, /Northlight Advisory has SSO enabled/],
  'The organisation accepts no such e-mail address': [login, /contact advocacy@northlight\.example/],
  'Single sign-on reports an error': ['/SSO?t=saml&n=t', /Error Code: Responder, AuthnFailed/],
  'The account belongs to Brevano': [login, /Application: Brevano/],
  'The plug-in can’t create accounts': [login, /from the plugin, please go to localhost/],
  'Another organisation has this network account': [login, /already connected/],
  'Several people use this X account': [connectX, /alternative social account to login/],
}

// The tests are created while the file loads, one per entry, so a new entry in the table is enough
// to add a test.
for (const [answer, [address, words]] of Object.entries(explanations)) {
  test(`a login that fails is explained: ${answer}`, async ({ page }) => {
    await loginWith(page, address, answer)
    await expect(alertDialog(page)).toContainText(words)
    await expectAccessible(page)
    // Whichever button comes last has to close the dialog. The two checks after it make sure that
    // neither the dialog nor a loading sign stays behind.
    await alertDialog(page).getByRole('button').last().click()
    await expect(alertDialog(page)).toHaveCount(0)
    await expect(page.locator('.loader')).toHaveCount(0)
  })
}

test('every login that can fail has an explanation', async ({ page }) => {
  // A set, because the same answer may be offered at more than one address.
  const offered = new Set<string>()
  for (const address of [login, connectX, '/SSO?t=saml&n=t']) {
    await page.goto(address)
    await page.getByText('Or see what else can happen').click()
    for (const text of await page.locator('details button').allTextContents()) offered.add(text)
    await expectAccessible(page)
  }
  // These need no explanation here: the sign-in screen explains the first one, and the others have nothing to explain.
  const silent = ['The network refuses', 'One other account matches', 'Back without a word']
  // Both sides are sorted, so only the names count. The test fails for an offered answer without
  // an entry, and also for an entry that is no longer offered.
  expect([...offered].sort()).toEqual([...Object.keys(explanations), ...silent].sort())
})

test('a login in its own window signs the user in on the page behind it', async ({ page }) => {
  await page.goto('/')
  await expect(page).toHaveURL(/intro/)
  // The wait starts before the window opens; started afterwards, it could miss the event.
  const opened = page.waitForEvent('popup')
  // Without void, the opened window would be the result, which evaluate would then try to hand
  // back to the test.
  await page.evaluate(address => void window.open(address), login)
  const popup = await opened
  await popup.getByRole('button', { name: 'Maya Lindgren' }).click()
  await expect(menu(page)).toBeVisible()
  expect(popup.isClosed()).toBe(true)
})

test('if several accounts match a login, the user chooses one', async ({ page }) => {
  // With just one other match there is nothing to choose: the menu appears without a further
  // click.
  await loginWith(page, login, 'One other account matches')
  await expect(menu(page)).toBeVisible()
  // Requests of the page share its cookies, so this ends the session and the second login starts
  // signed out.
  await page.request.get('/logout')

  await loginWith(page, login, 'Several accounts match')
  await expect(page.getByRole('button', { name: 'maya.lindgren' })).toBeFocused()
  // Escape must not dismiss the choice, as the button clicked next belongs to it.
  await page.keyboard.press('Escape')
  await page.getByRole('button', { name: 'ana.ferreira' }).click()
  await expect(menu(page)).toBeVisible()
})

test('a consumer becomes a member when the organisation takes the account over', async ({ page }) => {
  await loginWith(page, login, 'The organisation takes the account over')
  await alertDialog(page).getByRole('button', { name: 'OK' }).click()
  await expect(menu(page).getByRole('link', { name: 'Email' })).toBeVisible()
})

test('after connecting a network, the user is back on the accounts page', async ({ page }) => {
  await signIn(page, 'consumer')
  await page.goto('/auth/facebook?t=fb&n=t')
  await expectAccessible(page)
  await page.getByRole('button', { name: 'Connect Facebook' }).click()
  await expect(page).toHaveURL(/main\/settings\/account/)
  // Asks the server with the cookies of the page, so the connection is checked where it is kept
  // and not just on the screen.
  const { socialNetworks } = await (await page.request.get('/getSettings')).json()
  expect(socialNetworks.Facebook).toMatchObject({ valid: true, handle: 'Ana Ferreira' })
})

test('the user can take over a network account that another person has connected', async ({ page }) => {
  await signIn(page, 'consumer')
  await loginWith(page, '/auth/facebook?t=fb&n=t', 'Somebody else has connected this network account')
  await expect(alertDialog(page)).toContainText('take ownership')
  // Confirming loads the page anew. The wait is set up together with the click so that it can't
  // miss the load, and the settings are read only after it.
  await Promise.all([page.waitForEvent('load'), alertDialog(page).getByRole('button', { name: 'OK' }).click()])
  const { socialNetworks } = await (await page.request.get('/getSettings')).json()
  expect(socialNetworks.Facebook.valid).toBe(true)
})
