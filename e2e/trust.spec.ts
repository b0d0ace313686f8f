/*
 * Drives the app in browser pages to check that what a user does is saved once, under the right
 * user, even with a second tab, a double press, a lost answer or an early departure. The tests act
 * through the page's controls, then often ask the server through `ask`, because a page can look
 * right while the server holds a duplicate or nothing. Requests are held back, slowed or cut off
 * on purpose, so listeners and routes have to be in place before the press that they watch.
 */
import { expect, test, type Locator, type Page } from '@playwright/test'
import {
  alertDialog,
  button,
  cards,
  commentField,
  main,
  menu,
  modal,
  openFeed,
  openShareTools,
  phone,
  requestsUnderWay,
  signIn,
  slowDown,
} from './helpers'

// Most of these tests start the app several times.
test.setTimeout(120_000)

/** What the server has at this address. */
async function ask<T>(page: Page, address: string): Promise<T> {
  // `page.request` shares its cookies with the page, so the answer belongs to whoever is signed in
  // there at this moment.
  const answer = await page.request.get(address, { headers: { Accept: 'application/json' } })
  return (await answer.json()) as T
}

/** The planned shares with this comment. */
async function findShares(page: Page, comment: string) {
  // Looks for a part of the comment, so “Words of tab” finds both “Words of tab 0.” and “Words of
  // tab 1.”. Shares without a comment drop out.
  const { shares } = await ask<{ shares: { comment?: string; Link?: string }[] }>(page, '/getShares')
  return shares.filter(share => share.comment?.includes(comment))
}
const countShares = async (page: Page, comment: string) => (await findShares(page, comment)).length

/**
 * Without `exact`, the name would also match a longer one that contains “submit”.
 */
const submit = (page: Page) => modal(page).getByRole('button', { name: 'Submit', exact: true })

/** Opens the share tools of an article, and writes a comment. */
async function startShare(page: Page, comment: string) {
  // Leaves the dialog open with the words unsent: the caller decides when to submit.
  await openFeed(page, 'member')
  await openShareTools(page)
  await commentField(page).fill(comment)
}

test.describe('in two tabs', () => {
  /** Maya signs in again, and continues the share that she has begun. */
  async function expectOffered(page: Page, comment: string) {
    await openFeed(page, 'member')
    await button(page, 'Continue').click()
    await expect(commentField(page)).toHaveValue(comment)
  }

  test('after signing out in one, the other starts again, and keeps the user’s words', async ({ page, context }) => {
    await startShare(page, 'Words of Maya.')
    // A page of the same context has the same cookies, so signing out here ends the session of
    // both tabs.
    const second = await context.newPage()
    await openFeed(second, 'member')
    await menu(second).getByText('Logout').click()
    // Both tabs must have noticed the sign-out before someone else signs in. Otherwise the first
    // could go on as if nothing had happened.
    for (const tab of [second, page]) await expect(tab).toHaveURL(/intro/)

    // From here on the server answers for another user: a count of 0 shows that Maya's words
    // weren't saved in that name.
    await openFeed(second, 'consumer')
    expect(await countShares(second, 'Words of Maya.')).toBe(0)
    await second.close()
    await expectOffered(page, 'Words of Maya.')
  })

  test('a duplicated tab has a post of its own', async ({ page }) => {
    await openFeed(page, 'member')
    await page.getByRole('link', { name: 'Compose' }).first().click()
    await commentField(page).fill('First')
    await page.reload()
    await expect(commentField(page)).toHaveValue('First')
    // The wait begins before the window opens, as the event could otherwise pass unnoticed.
    const opened = page.waitForEvent('popup')
    // Like a duplicate, it gets a copy of what the tab keeps.
    await page.evaluate(() => void window.open(location.href))
    const duplicate = await opened
    // The copy must not bring the first tab's post along, so the field starts empty.
    await expect(commentField(duplicate)).toHaveValue('')
    await commentField(duplicate).fill('Second')
    // Both tabs reload only after both have written. If they kept their posts in one place, the
    // first would now show “Second”.
    for (const [tab, words] of [
      [page, 'First'],
      [duplicate, 'Second'],
    ] as const) {
      await tab.reload()
      await expect(commentField(tab)).toHaveValue(words)
    }
  })

  test('a tab that missed the change of user shares nothing in the name of the next', async ({ page }) => {
    await startShare(page, 'Words of Maya.')
    // The user changes between the press and the request that saves the share.
    await page.route(
      '**/getDuplicatesWithSingleMatchingSocialNetwork*',
      async route => {
        // This changes the session cookie behind the page's back. The held request goes on only
        // afterwards, so what the page sends next runs into the new user's session.
        await page.request.get('/auth/sample?as=consumer')
        await route.continue()
      },
      { times: 1 },
    )
    // The press is Maya's, but by the time of saving the session is the consumer's. The dialog
    // must close, nothing may be saved for the consumer, and Maya must find her words again when
    // she returns.
    await submit(page).click()
    await expect(modal(page)).toHaveCount(0)
    await expect(cards(page).first()).toBeVisible()
    expect(await countShares(page, 'Words of Maya.')).toBe(0)
    await expectOffered(page, 'Words of Maya.')
  })

  test('an article shared in each has two shares if the user wants that; a share edited in each asks which version stays', async ({
    page,
    context,
  }) => {
    const second = await context.newPage()
    const tabs = [page, second]
    for (const tab of tabs) {
      await openFeed(tab, 'member')
      await tab.goto('/#!/main/search')
      await tab.getByRole('combobox').fill('retir')
      await tab.getByRole('option', { name: 'retirement' }).click()
      await openShareTools(tab)
    }
    // The tabs submit in turn, so the share of tab 0 exists when tab 1 submits. That is why only
    // the second tab is asked.
    for (const [index, tab] of tabs.entries()) {
      await commentField(tab).fill(`Words of tab ${index}.`)
      await submit(tab).click()
      if (tab === second) {
        await expect(alertDialog(tab)).toContainText('already, planned for')
        await button(tab, 'Yes').click()
      }
      await expect(modal(tab)).toHaveCount(0)
    }
    const [first, ...others] = await findShares(page, 'Words of tab')
    // Holds only for exactly two shares of one article: a single share leaves `others` empty, and
    // a third makes it too long.
    expect(others.map(({ Link }) => Link)).toEqual([first!.Link])

    // Both tabs open the same share before either saves, so each starts from the same version.
    for (const tab of tabs) {
      await tab.goto('/#!/main/shares/schedule')
      // Going to an address that differs only after the `#` doesn't load the page anew, so the
      // reload makes the tab start afresh.
      await tab.reload()
      await cards(tab).filter({ hasText: 'Words of tab 0.' }).getByRole('button', { name: /^Edit/ }).click()
    }
    for (const tab of tabs) {
      await commentField(tab).fill('Better words.')
      await modal(tab).getByRole('button', { name: 'Update' }).click()
      // Waits until the first update is through, so that the second is certain to come from an
      // outdated version. The second dialog stays open, because it has a question to ask.
      if (tab === page) await expect(modal(tab)).toHaveCount(0)
    }
    await expect(alertDialog(second)).toContainText('This post has changed')
    await alertDialog(second).getByRole('button', { name: 'Cancel' }).click()
    // Cancelling the question must not cost the user the words just written.
    await expect(commentField(second)).toHaveValue('Better words.')
  })

  test('a setting is changed in each, and both changes stay', async ({ page, context }) => {
    await openFeed(page, 'member')
    const second = await context.newPage()
    const preference = (tab: Page, name: string) =>
      tab.getByRole('group', { name: 'Email preferences' }).getByRole('switch', { name })
    for (const tab of [page, second]) {
      await tab.goto('/#!/main/settings/notifications')
      await expect(preference(tab, 'Article read')).toBeChecked()
    }

    const turnOff = async (tab: Page, name: string) => {
      // Listens before the click, or a quick answer could be missed.
      const saved = tab.waitForResponse(/updateSettings/)
      await preference(tab, name).click()
      await saved
    }
    // With one tab slowed down and both switches pressed together, the two saves overlap. A save
    // that sent all settings as its tab knew them would undo the other's change.
    await slowDown(page, 0.5)
    await Promise.all([turnOff(page, 'Article read'), turnOff(second, 'Weekly social report')])
    await page.reload()
    // This switch was never touched and must be on, which shows that the settings are there. Only
    // then does “off” say something about the other two.
    await expect(preference(page, 'No articles scheduled')).toBeChecked()
    await expect(preference(page, 'Article read')).not.toBeChecked()
    await expect(preference(page, 'Weekly social report')).not.toBeChecked()
  })
})

const middleOf = async (control: Locator) => {
  // A box at x = 100 with a width of 40 gives 120. A control out of sight has no box, and the test
  // stops here.
  const { x, y, width, height } = (await control.boundingBox())!
  return [x + width / 2, y + height / 2] as const
}

async function tapTwice(control: Locator) {
  const page = control.page()
  // Waits until it stands still. A `click` on trial would count as the first press.
  await control.hover({ trial: true })
  // Measured once, before the first tap: the second must hit the same spot even if the control has
  // gone and something else lies there.
  const place = await middleOf(control)
  await page.touchscreen.tap(...place)
  // An impatient finger is back so soon.
  await page.waitForTimeout(130)
  await page.touchscreen.tap(...place)
}

/**
 * The same test runs for both devices. A tap on the touchscreen needs `hasTouch`, while the mouse
 * can use the browser's own double click.
 */
const devices = [
  { device: 'mouse', options: {}, pressTwice: (control: Locator) => control.dblclick() },
  { device: 'finger', options: { ...phone, hasTouch: true }, pressTwice: tapTwice },
]
for (const { device, options, pressTwice } of devices)
  test.describe(`with a ${device}`, () => {
    test.use(options)

    test('a double press shares once, keeps one lead, and opens nothing below a menu', async ({ page }) => {
      // Starts counting before the first action, so that no request escapes it.
      const underWay = requestsUnderWay(page)
      await startShare(page, 'Once is enough.')
      await pressTwice(submit(page))
      await expect(modal(page)).toHaveCount(0)
      // A second share might still be on its way. The count means something only when no request
      // is running.
      await expect.poll(() => underWay.size).toBe(0)
      expect(await countShares(page, 'Once is enough.')).toBe(1)

      await page.goto('/#!/main/prospects/prospects')
      await expect(page.getByText('16 remaining')).toBeVisible()
      // If the next card moves up under the pointer, the second press could keep that one too, and
      // 14 would remain instead of 15.
      await pressTwice(cards(page).first().getByRole('button', { name: 'Keep' }))
      await expect.poll(() => underWay.size).toBe(0)
      await expect(page.getByText('15 remaining')).toBeVisible()

      await page.goto('/#!/main/prospects/leads')
      await button(page, 'Filter by: In progress').click()
      const entry = page.getByRole('menuitemradio', { name: 'In progress', exact: true })
      // The first press closes the menu, so the second lands on whatever lies below it, here the
      // list of leads.
      await pressTwice(entry)
      await expect(entry).toHaveCount(0)
      // The filter is still in sight, so the second press has not led away from the list.
      await expect(button(page, 'Filter by: In progress')).toBeVisible()
      // A later press does open a lead.
      await main(page).getByRole('listitem').first().getByRole('button').click()
      await expect(page.getByText('Prospect (people)')).toBeVisible()
    })
  })

/** Lets the next request to this path arrive, and then cuts the connection, so that its answer gets lost. */
async function loseAnswer(page: Page, path: string, act: () => Promise<void>) {
  // Compares the path alone, so a query makes no difference. Only the first match is cut off, and
  // a later attempt gets through.
  await page.route(
    url => url.pathname === path,
    async route => {
      // The order matters: the server has answered before the connection goes, and the connection
      // is gone before the page hears of the failure, so an immediate retry fails too. The caller
      // has to go online again.
      await route.fetch()
      await page.context().setOffline(true)
      await route.abort()
    },
    { times: 1 },
  )
  const lost = page.waitForEvent('requestfailed', request => new URL(request.url()).pathname === path)
  await act()
  await lost
}

/**
 * Stops before saving, so that each test can arrange its own trouble around the press on Save.
 */
async function fillInContact(page: Page) {
  await openFeed(page, 'member')
  await menu(page).getByText('Email').click()
  await page.getByText('Contacts & Lists').click()
  await button(page, 'New Contact').click()
  await page.getByRole('textbox', { name: 'First Name' }).fill('Ada')
  await page.getByRole('textbox', { name: 'Last Name' }).fill('Aalto')
  await page.getByRole('textbox', { name: 'Email Address' }).fill('ada@clients.example')
}

test.describe('after a lost answer', () => {
  /** The user has read that there is no connection, and it is back. */
  async function reconnect(page: Page) {
    await alertDialog(page).getByRole('button', { name: 'OK' }).click()
    await page.context().setOffline(false)
  }

  test('a share is on the schedule once', async ({ page }) => {
    await startShare(page, 'Once is enough.')
    await loseAnswer(page, '/addShare', () => submit(page).click())
    await reconnect(page)
    // The page finds out that the share has arrived.
    await expect(modal(page)).toHaveCount(0)
    expect(await countShares(page, 'Once is enough.')).toBe(1)
  })

  test('a text reaches the client once', async ({ page, context }) => {
    await signIn(page, 'smsonly')
    const client = page.getByRole('button', { name: /^Helen Brandt/ })
    await client.click()
    const field = page.getByRole('textbox', { name: 'Enter a message' })
    // A locator searches anew at each use, so this one also serves after the reload.
    const text = page.getByRole('region', { name: 'Messages' }).getByRole('listitem').filter({ hasText: 'Once is' })
    await field.fill('Once is enough.')
    await loseAnswer(page, '/sendMessage', () => field.press('Enter'))
    // "Try Again" would only be right if the text hadn't arrived.
    await expect(text).toContainText('Sending')
    await context.setOffline(false)
    // Nobody presses anything here: the page has to settle the message by itself once the
    // connection is back.
    await expect(text).toContainText('Just now')
    // After a reload the list no longer depends on what the page remembered, so a text that was
    // sent twice would show twice.
    await page.reload()
    await client.click()
    await expect(text).toHaveCount(1)
  })

  test('an e-mail is scheduled once, even if the user starts again', async ({ page }) => {
    await openFeed(page, 'member')
    const count = async () => {
      const { messages } = await ask<{ messages: { ecommid: string }[] }>(page, '/e-communication/messages/queued')
      return messages.filter(({ ecommid }) => ecommid === 'birthday').length
    }
    // The queue may hold such messages already, so the test compares with the count before.
    const before = await count()
    await page.goto('/?ecommSch=birthday')
    await button(page, 'Add recipients').click()
    await modal(page).getByText('Anouk Tanaka').click()
    await button(page, 'Done').click()
    await loseAnswer(page, '/e-communication/message/schedule/upsert', () => button(page, 'Schedule').click())
    await reconnect(page)
    // The user gives up and starts again, although the server has the e-mail already. The second
    // round must change that one, not add another: with 2 before, there must be 3 at the end, not
    // 4.
    await button(page, 'Cancel').click()
    await alertDialog(page).getByRole('button', { name: 'Yes' }).click()

    await page.goto('/?ecommSch=birthday')
    await expect(alertDialog(page)).toContainText('The scheduled communication is now setup.')
    await alertDialog(page).getByRole('button', { name: 'OK' }).click()
    await button(page, 'Save').click()
    await expect(alertDialog(page)).toBeVisible()
    expect(await count()).toBe(before + 1)
  })

  test('a new contact can still be saved', async ({ page }) => {
    await fillInContact(page)
    await loseAnswer(page, '/e-communication/contact/create', () => button(page, 'Save').click())
    await reconnect(page)
    // The first press has already created the contact on the server. Saving again must succeed and
    // still leave one Ada Aalto.
    await button(page, 'Save').click()
    await expect(page.getByRole('button', { name: /^Ada Aalto/ })).toHaveCount(1)
  })
})

test('nobody leaves a page while it is saving', async ({ page }) => {
  await fillInContact(page)
  // Slows things down only after the form is filled in, so that there is time to go back during
  // the save.
  await slowDown(page)
  await button(page, 'Save').click()
  // Shows that saving has begun; going back earlier would merely abandon a form.
  await expect(page.locator('.loader')).toBeVisible()
  await page.goBack()
  // The page doesn't ask whether to discard what it is saving.
  await expect(page.getByRole('button', { name: /Aalto/ })).toBeVisible()
})

test('the browser asks before a reload that would lose a choice', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/settings/notifications')
  const preference = (name: string) => page.getByRole('switch', { name }).first()
  await expect(preference('Article read')).toBeChecked()
  await slowDown(page, 1)
  await preference('Article read').click()
  await preference('Weekly social report').click()

  const question = page.waitForEvent('dialog')
  // Not awaited, since the reload hangs until the question is answered. Dismissing it makes the
  // reload fail, which is expected here.
  void page.reload().catch(() => {})
  await (await question).dismiss()
  // The two switches lead to two saves. Both answers must be in before the next reload, which
  // checks what the server has kept.
  await page.waitForResponse(/updateSettings/)
  await page.waitForResponse(/updateSettings/)
  await page.reload()
  await expect(preference('No articles scheduled')).toBeChecked()
  for (const name of ['Article read', 'Weekly social report']) await expect(preference(name)).not.toBeChecked()
})
