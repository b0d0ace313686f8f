import { expect, test, type Page } from '@playwright/test'
import { dialog, expectAccessible, menu } from './helpers'

const everything = 'Home Text Email Leads Engage Reports Settings Help Logout'

/** What each of the sample people finds in the side panel; on a phone: the tabs, then the More list. */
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

const addresses: Record<string, string> = { Email: 'eCommunication', Leads: 'prospects' }

/** Somebody waits for an answer of these people, which they put off. */
const asked = ['owner', 'delegate']
const putOff = (page: Page) => dialog(page).getByRole('button').first().click()

async function signIn(page: Page, name: string) {
  await page.goto(`/auth/sample?as=${name}`)
  if (asked.includes(name)) await putOff(page)
  await expect(menu(page)).toBeVisible()
}

for (const [name, { panel, tabs, more }] of Object.entries(menus)) {
  test(`${name} walks the side panel by keyboard`, async ({ page }) => {
    await signIn(page, name)
    const entries = menu(page).getByRole('listitem')
    await expect(entries).toHaveText(panel.split(' '))

    for (const entry of panel.split(' ').slice(0, -1)) {
      await menu(page).getByRole('link', { name: entry, exact: true }).press('Enter')
      await expect(menu(page).locator('[aria-current]')).toHaveText(entry)
    }
  })

  test(`${name} finds the same on a phone`, async ({ page }) => {
    await page.setViewportSize({ width: 390, height: 800 })
    await signIn(page, name)
    await expect(menu(page).locator('a, button')).toHaveText(tabs.split(' '))

    for (const entry of more.split(' ')) {
      await menu(page).getByRole('button', { name: 'more' }).press('Enter')
      await expect(page.getByRole('menuitem')).toHaveText(more.split(' '))
      await page.getByRole('menuitem', { name: entry }).press('Enter')
      await expect(page).toHaveURL(new RegExp(`/main/${addresses[entry] ?? entry.toLowerCase()}`))
      // Some pages take the place of the menus.
      await page.goBack()
    }
  })
}

test('the keyboard reaches the frame in reading order, or passes it', async ({ page }) => {
  await signIn(page, 'member')
  await page.reload()
  await expect(menu(page)).toBeVisible()

  const focused = page.locator(':focus')
  const order = ['Skip to main content', 'Tolvaro', 'Notifications', 'Search', /^Schedule \(\d+\)$/, 'Compose', 'Home']
  for (const name of order) {
    await page.keyboard.press('Tab')
    await expect(focused).toHaveAccessibleName(name)
  }
  await page.getByRole('button', { name: 'Skip to main content' }).press('Enter')
  await expect(focused).toHaveAccessibleName('Current filter: All content')
})

test('a delegate changes between two account owners and comes back', async ({ page }) => {
  await page.addInitScript(() => {
    // The last login window was for this owner's networks.
    if (!sessionStorage.getItem('started')) localStorage.setItem('oid', 'u-owner')
    sessionStorage.setItem('started', 'true')
  })
  await page.goto('/auth/sample?as=delegate')
  const home = page.getByRole('banner').getByRole('link').first()
  await expect(home).toHaveAccessibleName('Currently delegating for Daniel Roth')
  await expect(menu(page)).not.toContainText('Engage')

  await page.getByRole('button', { name: 'D. Roth' }).press('Enter')
  await expect(page.getByRole('menuitem')).toHaveText(['Tom Okafor', 'Switch to my account'])
  await page.getByRole('menuitem', { name: 'Tom Okafor' }).press('Enter')
  await expect(home).toHaveAccessibleName('Currently delegating for Tom Okafor')

  await page.getByRole('button', { name: 'T. Okafor' }).click()
  await page.getByRole('menuitem', { name: 'Switch to my account' }).click()
  await putOff(page)
  await expect(home).toHaveAccessibleName('Tolvaro')
  await expect(menu(page)).toContainText('Engage')
})

test('signing out leaves the frame, and "back" does not lead into it again', async ({ page }) => {
  await signIn(page, 'member')
  await menu(page).getByRole('link', { name: 'Settings' }).click()
  await expect(page).toHaveURL(/settings/)
  await menu(page).getByRole('button', { name: 'Logout' }).click()
  await expect(page).toHaveURL(/intro/)
  const back = page.waitForResponse(/getSettings/)
  await page.goBack()
  await back
  await expect(page).toHaveURL(/intro/)
  await expect(menu(page)).toBeHidden()
})

for (const brand of ['TLV', 'Brevano'])
  for (const width of [1280, 390])
    test(`the frame of ${brand} is accessible at ${width} pixels`, async ({ page, context, baseURL }) => {
      await page.emulateMedia({ reducedMotion: 'reduce' })
      await context.addCookies([{ name: 'brand', value: brand, url: baseURL! }])
      await page.setViewportSize({ width, height: 800 })
      await signIn(page, 'owner')
      await expectAccessible(page)
    })
