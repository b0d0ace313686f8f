/*
 * Checks the menu of different kinds of accounts, on a wide screen and on a phone, and with it the
 * header, delegation and signing out. The expected entries stand in a table, and a loop makes two
 * tests from each of its rows, so a further kind of account needs only a row. Apart from the
 * delegate's test, all tests begin with openMenu, which signs in, puts off a question where one is
 * asked, and waits for the menu.
 */
import { expect, test, type Page } from '@playwright/test'
import { alertDialog, expectAccessible, menu, phone, signIn } from './helpers'

/**
 * The lists are split at spaces, so an entry must be a single word. Their order counts too, as the
 * texts are compared one by one.
 */
const everything = 'Home Text Email Leads Engage Reports Settings Help Logout'

/** The entries of each person: in the side panel, and on a phone as tabs and in the "more" list. */
const menus = {
  member: { panel: everything, tabs: 'Home Reports Compose Text more', more: 'Email Settings Help Leads Engage' },
  consumer: {
    panel: 'Home Leads Engage Reports Settings Help Logout',
    tabs: 'Home Reports Compose Settings more',
    more: 'Help Leads Engage',
  },
  owner: {
    panel: 'Home Text Email Delegation Leads Engage Reports Settings Help Logout',
    tabs: 'Home Reports Compose Text more',
    more: 'Email Delegation Settings Help Leads Engage',
  },
  smsonly: {
    panel: 'Text Email Leads Engage Settings Help Logout',
    tabs: 'Text Reports Email Settings more',
    more: 'Help Leads Engage',
  },
}

/**
 * Entries whose address isn't their name in small letters. "Reports" needs no line here, since it
 * leads to "reports".
 */
const addresses: Record<string, string> = { Email: 'eCommunication', Leads: 'prospects' }

/** These people get a question about delegation first. */
const askedAtStart = ['owner', 'delegate']
const putOffQuestion = (page: Page) => alertDialog(page).getByRole('button').first().click()

async function openMenu(page: Page, name: string) {
  await signIn(page, name)
  // Only these people see the dialog. For the others, a click on its button would wait until the
  // test times out.
  if (askedAtStart.includes(name)) await putOffQuestion(page)
  await expect(menu(page)).toBeVisible()
}

for (const [name, { panel, tabs, more }] of Object.entries(menus)) {
  test(`${name} opens every entry of the side panel by keyboard`, async ({ page }) => {
    await openMenu(page, name)
    const entries = menu(page).getByRole('listitem')
    await expect(entries).toHaveText(panel.split(' '))

    // The last word is "Logout", which would end the session. The consumer's seven entries thus
    // give six visits.
    for (const entry of panel.split(' ').slice(0, -1)) {
      await menu(page).getByRole('link', { name: entry, exact: true }).press('Enter')
      // Exactly one entry may be marked as the current one, and it must be the one just opened.
      await expect(menu(page).locator('[aria-current]')).toHaveText(entry)
    }
  })

  test(`${name} finds the same entries on a phone`, async ({ page }) => {
    // The size is set before signing in, so the app is already narrow when it draws its menu.
    await page.setViewportSize(phone.viewport)
    await openMenu(page, name)
    await expect(menu(page).locator('a, button')).toHaveText(tabs.split(' '))

    for (const entry of more.split(' ')) {
      // Choosing an entry closes the list, so it has to be opened again in each round.
      await menu(page).getByRole('button', { name: 'more' }).press('Enter')
      await expect(page.getByRole('menuitem')).toHaveText(more.split(' '))
      await page.getByRole('menuitem', { name: entry }).press('Enter')
      // "Leads" is looked up and gives "prospects", while "Help" isn't in the table and becomes
      // "help".
      await expect(page).toHaveURL(new RegExp(`/main/${addresses[entry] ?? entry.toLowerCase()}`))
      // Some pages hide the menu.
      await page.goBack()
    }
  })
}

test('Tab goes through header and menu in reading order, or skips them', async ({ page }) => {
  await openMenu(page, 'member')
  // Signing in has moved the focus. After a reload, Tab starts at the top of the document again.
  await page.reload()
  await expect(menu(page)).toBeVisible()

  const focused = page.locator(':focus')
  // The name of the last link contains the number of posts, which the pattern leaves open.
  const header = ['Tolvaro', 'Notifications (new)', 'Search', /^Schedule \(posts: \d+\)$/]
  const order = ['Skip to main content', ...header, 'Compose', 'Home']
  for (const name of order) {
    await page.keyboard.press('Tab')
    await expect(focused).toHaveAccessibleName(name)
  }
  // The skip button must move the focus itself, past header and menu to the first control of the
  // content.
  await page.getByRole('button', { name: 'Skip to main content' }).press('Enter')
  await expect(focused).toHaveAccessibleName('Current filter: All content')
})

test('a delegate switches between two account owners, and back to their own account', async ({ page }) => {
  await page.addInitScript(() => {
    // The script runs again on every load of the page. Without this mark, which it sets itself
    // below, a reload would bring back the first owner after a switch.
    if (sessionStorage.getItem('started')) return
    // As if the login window had just connected a network of this owner.
    const owner = JSON.stringify({ oid: 'u-owner', admin: false, user: 'u-delegate' })
    for (const [key, value] of Object.entries({ actingFor: owner, returns: 'true', started: 'true' }))
      sessionStorage.setItem(key, value)
  })
  // openMenu would look for the question about delegation, but here an owner has been chosen
  // already.
  await signIn(page, 'delegate')
  const home = page.getByRole('banner').getByRole('link').first()
  await expect(home).toHaveAccessibleName('Currently delegating for Daniel Roth')
  await expect(menu(page)).not.toContainText('Engage')

  await page.getByRole('button', { name: 'D. Roth' }).press('Enter')
  // The list offers the other owner and the way back, but not the owner who is active now.
  await expect(page.getByRole('menuitem')).toHaveText(['Tom Okafor', 'Switch to my account'])
  await page.getByRole('menuitem', { name: 'Tom Okafor' }).press('Enter')
  await expect(home).toHaveAccessibleName('Currently delegating for Tom Okafor')

  await page.getByRole('button', { name: 'T. Okafor' }).click()
  await page.getByRole('menuitem', { name: 'Switch to my account' }).click()
  await expect(home).toHaveAccessibleName('Tolvaro')
  await expect(menu(page)).toContainText('Engage')
})

test('after signing out, "back" stays on the sign-in screen', async ({ page }) => {
  await openMenu(page, 'member')
  await menu(page).getByRole('link', { name: 'Settings' }).click()
  await expect(page).toHaveURL(/settings/)
  await menu(page).getByRole('button', { name: 'Logout' }).click()
  await expect(page).toHaveURL(/intro/)
  // The address is right before the app has reacted to "back". Waiting for this answer makes the
  // check below come after the app has asked for the user again.
  const back = page.waitForResponse(/getSettings/)
  await page.goBack()
  await back
  await expect(page).toHaveURL(/intro/)
  await expect(menu(page)).toBeHidden()
})

for (const brand of ['TLV', 'Brevano'])
  for (const width of [1280, 390])
    test(`header and menu of ${brand} are accessible at ${width} pixels`, async ({ page, context, baseURL }) => {
      // Without this, colours could be measured in the middle of a transition.
      await page.emulateMedia({ reducedMotion: 'reduce' })
      // The cookie must exist before the first request, so that the page starts with this brand.
      await context.addCookies([{ name: 'brand', value: brand, url: baseURL! }])
      await page.setViewportSize({ width, height: 800 })
      await openMenu(page, 'owner')
      await expectAccessible(page)
    })
