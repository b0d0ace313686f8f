/*
 * Follows e-mails from the moment a member arrives until a dialog confirms what was done: one sent
 * with edited text, one series subscribed for a list, and one that was sent back and is corrected.
 * The first two tests start from a query in the address and share the steps for picking a mailing
 * list; the third starts from the list of messages and ends there.
 */
import { expect, test, type Page } from '@playwright/test'
import { button, dialog, expectAccessible } from './helpers'

/** Opens what a link from outside leads to. */
async function openLink(page: Page, query: string) {
  // The sign-in comes before the link, so that the query is opened by a user who is already known.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/auth/sample?as=member')
  await page.goto(`/?${query}`)
}

const modal = (page: Page, name: string) => page.getByRole('dialog', { name })

async function addList(page: Page, name: string) {
  await button(page, 'Add recipients').click()
  const picker = modal(page, 'Recipients')
  await picker.getByRole('tab', { name: 'MAILING LISTS' }).click()
  await picker.getByRole('checkbox', { name }).check()
  // The button is sought inside the picker, so a "Done" elsewhere on the page can't be clicked by
  // mistake.
  await picker.getByRole('button', { name: 'Done', exact: true }).click()
}

test('an e-mail goes out with words of one’s own, as its preview shows them', async ({ page }) => {
  await openLink(page, 'ecommSch=welcome')
  await button(page, 'Edit').click()
  const editor = modal(page, 'Edit Email')
  await expectAccessible(page)
  await editor.getByRole('textbox', { name: 'Introduction' }).click()
  await page.keyboard.type('How good that ')
  // The shortcut switches bold on before "you" and off after it. Only that word may end up in a
  // "strong" element, which the preview check relies on.
  await page.keyboard.press('ControlOrMeta+b')
  await page.keyboard.type('you')
  await page.keyboard.press('ControlOrMeta+b')
  await page.keyboard.type(' are here.')

  // Closing with unsaved words brings up a question. "Cancel" returns to the editor, and the words
  // must survive this, because the next step saves them.
  await editor.getByRole('button', { name: 'Close' }).click()
  await dialog(page).getByRole('button', { name: 'Cancel' }).click()
  await editor.getByRole('button', { name: 'Save' }).click()
  await dialog(page).getByRole('button', { name: 'Ok' }).click()
  const shown = page.frameLocator('#iframePreview')
  await expect(shown.getByText('How good that you are here.')).toBeVisible()
  await expect(shown.locator('strong')).toHaveText('you')
  await button(page, 'Done').click()

  await addList(page, 'Young families')
  await expectAccessible(page)
  await button(page, 'Schedule').click()
  await expect(dialog(page)).toContainText('The scheduled communication is now setup.')
})

test('a list is subscribed to a series, whose e-mails then go out by themselves', async ({ page }) => {
  await openLink(page, 'ecommSub=monday-thought')
  await addList(page, 'Young families')
  await expectAccessible(page)
  await button(page, 'Cancel').click()
  // Cancelling the question keeps the page open with the chosen list, so "Subscribe" can still
  // follow.
  await dialog(page).getByRole('button', { name: 'Cancel' }).click()
  await button(page, 'Subscribe').click()
  await expect(dialog(page)).toContainText('The subscription is now setup.')
})

test('an e-mail that the review sent back is corrected and waits for its time again', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/auth/sample?as=member')
  await page.goto('/#!/main/eCommunication/activity/messages')
  // Found by its title, not its state, so the same locator serves before and after the correction.
  const waiting = page.getByRole('article', { name: 'Retirement in five steps' })
  await expect(waiting).toContainText('Revision Required')
  await waiting.getByRole('button', { name: 'Edit/Reschedule' }).click()

  await button(page, 'Edit').first().click()
  const editor = modal(page, 'Edit Email')
  await editor.getByRole('textbox', { name: 'Salutation' }).fill('Dear clients,')
  await editor.getByRole('button', { name: 'Save' }).click()
  await dialog(page).getByRole('button', { name: 'Ok' }).click()
  await expect(page.frameLocator('#iframePreview').getByText('Dear clients,')).toBeVisible()
  await button(page, 'Done').click()
  await button(page, 'Save').click()
  await expect(dialog(page)).toContainText('updated successfully')
  await dialog(page).getByRole('button').click()
  await expect(waiting).not.toContainText('Revision Required')
})
