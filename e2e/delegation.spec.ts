/*
 * Follows delegation from both sides: an owner names a delegate, who accepts, enters the owner's
 * account, works there and returns. Sign-ins switch between the roles within one test, and the
 * name of the first link in the header shows whose account is open. The later tests change
 * accounts at awkward moments, while data is loading or being sent, and check that work lands in
 * the account in which it was begun. One of them compares the back end's content before and after
 * to prove it.
 */
import { expect, test, type Page } from '@playwright/test'
import {
  alertDialog,
  button,
  cards,
  commentField,
  expectAccessible,
  main,
  menu,
  modal,
  phone,
  signIn,
  slowDown,
} from './helpers'

const delegationPage = (page: Page) => page.getByRole('main', { name: 'Delegation', exact: true })
const entry = (page: Page, name: string) => delegationPage(page).getByRole('listitem').filter({ hasText: name })

/**
 * The entry is either in the menu panel or in the list behind "more", depending on the space.
 * isVisible answers at once without waiting, so the menu itself must be there first, or "more"
 * could be clicked needlessly.
 */
async function openDelegation(page: Page) {
  // Without exact, names match by part and in any case, so "Ostrel delegation" would match as
  // well.
  const inPanel = menu(page).getByRole('link', { name: 'Delegation', exact: true })
  const inList = page.getByRole('menuitem', { name: 'Delegation', exact: true })
  await expect(menu(page)).toBeVisible()
  if (!(await inPanel.isVisible())) await menu(page).getByRole('button', { name: 'more' }).click()
  await inPanel.or(inList).click()
}

// Defines two tests, one for a wide screen and one for a phone. Each removes the delegate again at
// the end.
for (const width of [1280, 390])
  test(`an owner adds a delegate, who accepts and acts for the owner, at ${width} pixels`, async ({ page }) => {
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await page.setViewportSize({ width, height: 860 })
    await signIn(page, 'listview')
    await openDelegation(page)
    await button(page, 'Add delegate').click()
    const maya = page.getByRole('option', { name: 'Maya Lindgren' })
    // Keys are sent one by one, as the suggestions react to typing. The next fill replaces the
    // text in one go.
    await page.getByRole('combobox').pressSequentially('maya')
    await expect(maya).toBeVisible()
    await page.getByRole('combobox').fill('pri')
    // Former suggestions go at once, although the next search starts after a pause.
    await expect(maya).toBeHidden({ timeout: 500 })
    await page.getByRole('combobox').fill('maya')
    await maya.click()
    await page.getByRole('checkbox', { name: 'Content' }).check()
    await expectAccessible(page)
    // The button that opened this dialog has the same name, so the search is limited to the
    // dialog.
    await modal(page).getByRole('button', { name: 'Add delegate' }).click()
    await expect(alertDialog(page)).toContainText('The Delegate must approve this request')
    await button(page, 'OK').click()
    await expect(entry(page, 'Maya Lindgren')).toContainText('Permissions: Content')

    await entry(page, 'Maya Lindgren').getByRole('button', { name: 'Edit' }).click()
    // Just the new permission is ticked. The result below must list Content too, so the dialog has
    // to start from what was granted before.
    await page.getByRole('checkbox', { name: 'Profile' }).check()
    await button(page, 'Update permissions').click()
    await expect(entry(page, 'Maya Lindgren')).toContainText('Permissions: Content, Profile')
    await expectAccessible(page)

    // "listview" is Tom Okafor and "member" is Maya Lindgren, so the request made above now awaits
    // this user.
    await signIn(page, 'member')
    await expect(alertDialog(page)).toContainText('accept or reject your delegation status for Tom Okafor')
    await button(page, 'Go').click()
    // Accept vanishes when it is used. The key leaves the focus on it, and the focus must then
    // move to the button that follows and not get lost.
    await button(page, 'Accept').press('Enter')
    await expect(button(page, 'Manage profiles')).toBeFocused()
    await button(page, 'Manage profiles').click()
    const networks = modal(page).getByRole('heading', { level: 3 })
    await expect(networks).toHaveText(['LinkedIn', 'X (Twitter)', 'Facebook'])
    await expectAccessible(page)
    await page.keyboard.press('Escape')
    await button(page, 'View content').click()

    const home = page.getByRole('banner').getByRole('link').first()
    await expect(home).toHaveAccessibleName('Currently delegating for Tom Okafor')
    await expect(main(page)).toContainText('Currently delegating for Tom Okafor')
    await openDelegation(page)
    await expectAccessible(page)
    await button(page, 'Switch to my account').click()
    await expect(home).toHaveAccessibleName('Tolvaro')
    await openDelegation(page)
    await expect(entry(page, 'Tom Okafor')).toBeVisible()
    // The request has been answered, so a return to the own account must not ask again.
    await expect(alertDialog(page)).toBeHidden()

    await signIn(page, 'listview')
    await openDelegation(page)
    await entry(page, 'Maya Lindgren').getByRole('button', { name: 'Remove this Delegate' }).press('Enter')
    await button(page, 'Yes').press('Enter')
    await expect(entry(page, 'Maya Lindgren')).toBeHidden()
    // The removed row took the focused button with it, so the focus goes on to the remaining
    // delegate.
    await expect(entry(page, 'Priya Nair').getByRole('button', { name: 'Edit' })).toBeFocused()
  })

test('"back" while an owner’s account is still loading returns to the user’s own account', async ({ page }) => {
  await signIn(page, 'delegate')
  await button(page, 'Go').click()
  // The handler neither answers nor passes the request on, so the settings never arrive and the
  // owner's account stays half loaded.
  await page.route('/getSettings*', () => {})
  await entry(page, 'Daniel Roth').getByRole('button', { name: 'View content' }).click()
  // Makes sure that the change of account has begun before the browser goes back.
  await expect(delegationPage(page)).toBeHidden()
  await page.goBack()
  // The settings are still held up, so the user's own account has to return without a new answer
  // from the back end.
  await openDelegation(page)
  await expect(entry(page, 'Daniel Roth')).toBeVisible()
  await expect(button(page, 'Switch to my account')).toBeHidden()
})

test('on a phone, the line that names the account owner leads back to the user’s own account', async ({ page }) => {
  await page.setViewportSize(phone.viewport)
  await signIn(page, 'delegate')
  await button(page, 'Go').click()
  await entry(page, 'Daniel Roth').getByRole('button', { name: 'View content' }).click()
  // The line is a button that opens a menu; the way back is an item in it.
  await button(page, 'Currently delegating for Daniel Roth').click()
  await page.getByRole('menuitem', { name: 'Switch to my account' }).click()
  await expect(page.getByRole('banner').getByRole('link').first()).toHaveAccessibleName('Tolvaro')
})

test('an administrator can leave an owner’s account from the header and from the delegation page', async ({ page }) => {
  await signIn(page, 'listview')
  await menu(page).getByRole('link', { name: 'Ostrel delegation' }).click()
  // The administrator enters through a page of their own, without being the owner's named delegate
  // in this test.
  await page.getByRole('listitem').filter({ hasText: 'Camille' }).getByRole('button', { name: 'View content' }).click()
  await openDelegation(page)
  await expect(button(page, 'Switch to my account')).toBeVisible()
  await page.getByRole('banner').getByRole('button', { name: 'C. Tremblay' }).click()
  await page.getByRole('menuitem', { name: 'Switch to my account' }).click()
  await expect(page.getByRole('banner').getByRole('link').first()).toHaveAccessibleName('Tolvaro')
})

/** What the back end holds for an account. */
async function contentOf(page: Page, oid = '') {
  // page.request shares its cookies with the browser, so the back end sees the signed-in user. The
  // oid asks for an owner's account, such as "u-listview" for Tom Okafor.
  const read = async (path: string) => (await page.request.get(path, { params: { oid } })).json()
  const { artStreams } = await read('/getSettings')
  // Subscriptions and likes are reduced to counts, while shares keep their comments, so that the
  // test can look for its own words among them.
  return {
    subscriptions: Object.values<{ enrollAP?: boolean }>(artStreams).filter(({ enrollAP }) => enrollAP).length,
    likes: (await (await page.request.post('/getThumbsUpData', { params: { oid } })).json()).length,
    shares: (await read('/getShares')).shares.map(({ comment }: { comment: string }) => comment),
  }
}

test('what a delegate has begun for an owner is done in the owner’s account, whatever they do next', async ({
  page,
}) => {
  // Triples the time limit, since the account is changed six times on a line that is slowed down
  // on purpose.
  test.slow()
  await signIn(page, 'delegate')
  // Both accounts are recorded before anything is done, as the checks at the end are differences
  // from this state.
  const [owner, own] = [await contentOf(page, 'u-listview'), await contentOf(page)]
  // The keys serve as the names of the steps. The first two actions return without waiting for a
  // result, so the account is left while their requests are under way.
  const begin: Record<string, () => Promise<unknown>> = {
    async 'shares an article, and likes it'() {
      const card = cards(page).filter({ hasText: 'Share this week' }).first()
      await card.getByRole('button', { name: 'Share this week' }).click()
      await card.getByRole('button', { name: 'Like this article' }).click()
    },
    async 'posts something'() {
      await page.getByRole('link', { name: 'Compose' }).first().click()
      await commentField(page).fill('For Tom.')
      await button(page, 'Submit').click()
    },
    async 'ends a subscription'() {
      await page.goto('/#!/main/loadStreamSub/Weekly%20planner')
      await button(page, 'Unsubscribe').click()
      await alertDialog(page).getByRole('button', { name: 'Unsubscribe' }).click()
      // The loader must be seen before its absence means anything: a check for "hidden" alone
      // would pass before it had appeared.
      await expect(page.locator('.loader')).toBeVisible()
      await expect(page.locator('.loader')).toBeHidden()
      await page.keyboard.press('Escape')
    },
  }
  // Declines to go to the delegation page from the alert, so that the loop opens it in the same
  // way each time.
  await button(page, 'Dismiss').click()
  for (const [name, act] of Object.entries(begin))
    await test.step(name, async () => {
      await openDelegation(page)
      await entry(page, 'Tom Okafor').getByRole('button', { name: 'View content' }).click()
      await expect(cards(page).first()).toBeVisible()
      // The delay starts after the owner's cards have loaded, so it holds up the action and the
      // change of account. It is lifted once the own account is back.
      await slowDown(page, 1)
      await act()
      await page.getByRole('banner').getByRole('button', { name: 'T. Okafor' }).click()
      await page.getByRole('menuitem', { name: 'Switch to my account' }).click()
      await expect(page.getByRole('banner').getByRole('link').first()).toHaveAccessibleName('Tolvaro')
      await slowDown(page, 0)
    })

  const { likes, shares, subscriptions } = await contentOf(page, 'u-listview')
  // One article was liked and one subscription ended: with 3 likes and 4 subscriptions before, 4
  // and 3 are expected.
  expect([likes, subscriptions]).toEqual([owner.likes + 1, owner.subscriptions - 1])
  expect(shares).toContain('For Tom.')
  // Two shares are new, the article and the post.
  expect(shares).toHaveLength(owner.shares.length + 2)
  // The other half of the proof: nothing begun for the owner may turn up in the delegate's own
  // account.
  expect(await contentOf(page)).toEqual(own)
})

test('before the account changes, the user reads there that a text was refused', async ({ page }) => {
  await signIn(page, 'delegate')
  await button(page, 'Go').click()
  await entry(page, 'Tom Okafor').getByRole('button', { name: 'View content' }).click()
  await menu(page).getByRole('link', { name: 'Text' }).click()
  await button(page, 'Agree').click()
  await page.getByRole('button', { name: /^Helen Brandt/ }).click()
  // The delay gives the user time to ask for another account before the refusal of the text
  // arrives.
  await slowDown(page, 1)
  const field = page.getByRole('textbox', { name: 'Enter a message' })
  await field.fill('This fund is risk-free')
  await field.press('Enter')
  await page.getByRole('banner').getByRole('button', { name: 'T. Okafor' }).click()
  // This goes straight from one owner to another, without a stop in the user's own account.
  await page.getByRole('menuitem', { name: 'Daniel Roth' }).click()
  await expect(alertDialog(page)).toContainText('Your message to Helen Brandt was not sent')
  await button(page, 'OK').click()
  // Two alerts come one after the other: the first tells of the refusal, the second lets the user
  // choose whether to leave at all.
  await expect(alertDialog(page)).toContainText('You are still in the account of Tom Okafor')
  await expectAccessible(page)
  await button(page, 'Stay').click()
  // The refused text is back in the field, so that it can be reworded rather than written again.
  await expect(field).toHaveValue('This fund is risk-free')
})
