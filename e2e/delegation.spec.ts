import { expect, test, type Page } from '@playwright/test'
import { button, dialog, expectAccessible, menu } from './helpers'

const main = (page: Page) => page.getByRole('main', { name: 'Delegation', exact: true })
const entry = (page: Page, name: string) => main(page).getByRole('listitem').filter({ hasText: name })

async function openDelegation(page: Page) {
  const inPanel = menu(page).getByRole('link', { name: 'Delegation', exact: true })
  const inList = page.getByRole('menuitem', { name: 'Delegation', exact: true })
  await expect(menu(page)).toBeVisible()
  if (!(await inPanel.isVisible())) await menu(page).getByRole('button', { name: 'more' }).click()
  await inPanel.or(inList).click()
}

for (const width of [1280, 390])
  test(`an owner finds a delegate, who acts for them and comes back, at ${width} pixels`, async ({ page }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await page.setViewportSize({ width, height: 860 })
    await page.goto('/auth/sample?as=listview')
    await openDelegation(page)
    await button(page, 'Add delegate').click()
    await page.getByRole('combobox').pressSequentially('maya')
    await page.getByRole('option', { name: 'Maya Lindgren' }).click()
    await page.getByRole('checkbox', { name: 'Content' }).check()
    await expectAccessible(page)
    await page.getByRole('dialog').getByRole('button', { name: 'Add delegate' }).click()
    await expect(dialog(page)).toContainText('The Delegate must approve this request')
    await button(page, 'OK').click()
    await expect(entry(page, 'Maya Lindgren')).toContainText('Permissions: Content')

    await entry(page, 'Maya Lindgren').getByRole('button', { name: 'Edit' }).click()
    await page.getByRole('checkbox', { name: 'Profile' }).check()
    await button(page, 'Update permissions').click()
    await expect(entry(page, 'Maya Lindgren')).toContainText('Permissions: Content, Profile')
    await expectAccessible(page)

    await page.goto('/auth/sample?as=member')
    await expect(dialog(page)).toContainText('accept or reject your delegation status for Tom Okafor')
    await button(page, 'Go').click()
    await button(page, 'Accept').press('Enter')
    await expect(button(page, 'Manage profiles')).toBeFocused()
    await button(page, 'Manage profiles').click()
    await expect(page.getByRole('dialog').getByRole('listitem')).toHaveCount(4)
    await expectAccessible(page)
    await page.keyboard.press('Escape')
    await button(page, 'View content').click()

    const home = page.getByRole('banner').getByRole('link').first()
    await expect(home).toHaveAccessibleName('Currently delegating for Tom Okafor')
    await openDelegation(page)
    await expectAccessible(page)
    await button(page, 'Switch to my account').click()
    await expect(home).toHaveAccessibleName('Tolvaro')
    await openDelegation(page)
    await expect(entry(page, 'Tom Okafor')).toBeVisible()
    await expect(dialog(page)).toBeHidden()

    await page.goto('/auth/sample?as=listview')
    await openDelegation(page)
    await entry(page, 'Maya Lindgren').getByRole('button', { name: 'Remove this Delegate' }).press('Enter')
    await button(page, 'Yes').press('Enter')
    await expect(entry(page, 'Maya Lindgren')).toBeHidden()
    await expect(entry(page, 'Priya Nair').getByRole('button', { name: 'Edit' })).toBeFocused()
  })
