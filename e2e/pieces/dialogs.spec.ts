/*
 * Runs the samples of a gallery page in a browser and checks how dialogs, menus, panels and tabs
 * handle focus, keys, presses and browser history. `open` loads the group of samples named after
 * the `#`, and a test then works an opener found by its accessible name and follows the focus from
 * there. Two tests visit `/auth/sample` first: one checks the browser's back button in the app
 * itself, the other goes on to the gallery. Most assertions go by role and name, so they also show
 * what is exposed to assistive technology.
 */
import { expect, test, type Locator, type Page } from '@playwright/test'
import { button, expectAccessible, menu, phone } from '../helpers'

/**
 * When just the part after `#` differs from the current address, `goto` stays in the same document
 * and adds a step to the history. Two tests call `open` twice and rely on that: one goes back, the
 * other needs a bar opened earlier to stay on the page.
 */
const open = (page: Page, pieces: string, lang = 'en') => page.goto(`/gallery.html?lang=${lang}#${pieces}`)
/**
 * Playwright compares roles exactly, so `dialog` does not find an `alertdialog`; the two are
 * joined for tests that accept either. Called with `/./` it matches whatever has a name that is
 * not empty, so a dialog without a name would not be found.
 */
const dialog = (page: Page, name: string | RegExp) =>
  page.getByRole('dialog', { name }).or(page.getByRole('alertdialog', { name }))

test('a question keeps the focus until it is answered, then the button before it has it again', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'Confirmation').press('Enter')
  await expect(button(page, 'Cancel')).toBeFocused()
  // `getByRole` skips what is hidden from assistive technology, so a count of 0 means that the
  // page behind the question cannot be reached by it while the question is open.
  await expect(page.getByRole('main')).toHaveCount(0)
  // Two steps from "Cancel" lead back to "Cancel": the focus goes round inside the dialog instead
  // of leaving it. One step backwards then reaches the button that answers `true`.
  await page.keyboard.press('Tab')
  await page.keyboard.press('Tab')
  await expect(button(page, 'Cancel')).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Enter')
  await expect(page.getByLabel('Answer')).toHaveText('true')
  await expect(button(page, 'Confirmation')).toBeFocused()

  await button(page, 'Confirmation').press('Enter')
  await page.keyboard.press('Escape')
  // The first round left `true` here, so the dash proves that Escape replaced the old answer and
  // did not just close the question.
  await expect(page.getByLabel('Answer')).toHaveText('–')
  await expect(button(page, 'Confirmation')).toBeFocused()
})

test('the first focus is never on a button that removes something', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'Many buttons').press('Enter')
  // `:focus` is looked up inside the dialog, so this also fails if the focus stayed on the page
  // behind.
  await expect(page.getByRole('alertdialog').locator(':focus')).toHaveText('Show me fewer posts from this source')
})

test('after the first of two alerts the second has the focus, then the page', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'Two alerts').press('Enter')
  // A locator that finds two elements fails here, so this also shows that the second alert is not
  // exposed until the first is answered.
  await expect(page.getByRole('alertdialog')).toHaveText(/1/)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('alertdialog')).toHaveText(/2/)
  await expect(button(page, 'OK')).toBeFocused()
  await page.keyboard.press('Enter')
  await expect(button(page, 'Two alerts')).toBeFocused()
})

test('when a modal and an alert open at once, the alert comes first', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'Modal and alert').press('Enter')
  await expect(page.getByRole('alertdialog')).toBeVisible()
  // The modal was asked for by the same press, but it must not be exposed until the alert is gone.
  // Escape then closes the alert alone, and the modal appears.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog')).toBeVisible()
})

test('a double click opens a dialog or closes it, and does nothing else', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'Passages').dblclick()
  await expect(page.getByRole('dialog')).toBeVisible()
  await button(page, 'Close').click()
  await button(page, 'Two alerts').click()
  // The second click falls where the "OK" of the second alert may already be. It must not answer
  // that alert, so the text with 2 has to be there still. The next double click closes it and must
  // press nothing on the page beneath.
  await button(page, 'OK').dblclick()
  await expect(page.getByRole('alertdialog')).toHaveText(/2/)
  await button(page, 'OK').dblclick()
  await expect(button(page, 'Two alerts')).toBeFocused()
})

/**
 * Measures the control once and presses that same point twice, whatever lies there by the second
 * press; looking the control up again would hide a press that hits something else. The control
 * must be visible, as `boundingBox` otherwise gives null and the line fails. With x 100 and width
 * 40 the press is at 120.
 */
async function pressTwice(page: Page, control: Locator, finger: boolean) {
  const { x, y, width, height } = (await control.boundingBox())!
  const at = [x + width / 2, y + height / 2] as const
  await page.mouse.move(...at)
  for (const clickCount of [1, 2]) {
    if (finger) await page.touchscreen.tap(...at)
    else {
      // The count becomes the `detail` of the browser's mouse events, so the second round is a
      // real double click and not two single ones.
      await page.mouse.down({ clickCount })
      await page.mouse.up({ clickCount })
    }
  }
}

for (const finger of [false, true])
  test.describe(finger ? 'by finger' : 'by mouse', () => {
    // `touchscreen.tap` fails in a context without touch, and touch is set per context, hence a
    // group of tests for either way of pressing.
    test.use({ hasTouch: finger })

    // Each row holds the group of samples, the opener and a selector for the thing to press in
    // what opens. The day must be an available one, since the test expects the press to close the
    // dialog.
    for (const [samples, opener, choice] of [
      ['Controls', 'More options', '[role=menuitem]'],
      ['Controls', 'Share by Email', '.popover-panel button'],
      ['Dates', 'Choose a day', '.dialog [data-date]:not([aria-disabled=true])'],
      ['Fields', 'Search Locations', '.dialog .button-primary'],
    ] as const)
      test(`two quick presses open "${opener}", and two in it press nothing beneath`, async ({ page }) => {
        await open(page, samples)
        // Counts clicks in the title, where the test can read them. The listener captures at the
        // document, so a handler further in cannot stop a click before it is counted. It has to be
        // added after `open`, because loading a page would discard it.
        await page.evaluate(() => {
          let clicks = 0
          document.addEventListener('click', () => (document.title = `${++clicks}`), true)
        })
        await pressTwice(page, button(page, opener), finger)
        const control = page.locator(choice).first()
        await expect(control).toBeVisible()
        await pressTwice(page, control, finger)
        await expect(control).toBeHidden()
        // Four presses, but two clicks that reach the page: one opened and one chose. The second
        // press of either pair must have been swallowed.
        await expect(page).toHaveTitle('2')
      })
  })

test('a key that is held down opens a dialog, and answers nothing in it', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'Confirmation').focus()
  // Pressing a key down again without letting it go makes Playwright send a repeated key, as a
  // keyboard does. The first press opens the question, and the other eight, 40 ms apart, arrive
  // while "Cancel" may have the focus and must not press it.
  for (let repeated = 0; repeated < 9; repeated++) {
    await page.keyboard.down('Enter')
    await page.waitForTimeout(40)
  }
  await page.keyboard.up('Enter')
  await expect(button(page, 'Cancel')).toBeFocused()
})

test('an alert that nobody has asked for waits until the user pauses in writing, and for a key that is meant for it', async ({
  page,
}) => {
  await open(page, 'Dialogs')
  await button(page, 'Late alert').click()
  await button(page, 'Modal').click()
  const comment = page.getByRole('textbox')
  const words = 'Two hundred people told us what they think'
  // The 42 characters take about 42 × 60 ms, or 2.5 seconds, with no longer pause between them.
  // The full value and the focus checked next show that the alert took neither a letter nor the
  // focus meanwhile.
  await comment.pressSequentially(words, { delay: 60 })
  await expect(comment).toHaveValue(words)
  await expect(comment).toBeFocused()
  await expect(button(page, 'OK')).toBeFocused()
  // This Enter comes right after the alert took the focus and could still belong to the writing,
  // so it must not answer.
  await page.keyboard.press('Enter')
  await expect(button(page, 'OK')).toBeFocused()
  // A fixed wait, since the focus is on "OK" before and after the moment from which a key counts,
  // and there is nothing else here to wait for.
  await page.waitForTimeout(1000)
  await page.keyboard.press('Enter')
  await expect(comment).toBeFocused()
})

test('an alert that a popup opens appears above it', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'One above another').click()
  await button(page, 'Contact us').press('Enter')
  await expect(page.getByRole('alertdialog')).toHaveText(/Thank you/)
  // One Escape closes one layer: first the alert, which gives the focus back to the button inside
  // the popup, then the popup itself.
  await page.keyboard.press('Escape')
  await expect(button(page, 'Contact us')).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('alertdialog')).toHaveCount(0)
})

test('a modal returns its result, and asks before typed text is lost', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'Late modal').press('Enter')
  const comment = page.getByRole('textbox')
  await comment.fill('Two hundred people told us')
  // A click near the corner of the window, Escape and "Cancel" follow one another, and none of
  // them may lose the text.
  await page.mouse.click(5, 5)
  await page.keyboard.press('Escape')
  await button(page, 'Cancel').press('Enter')
  await expect(comment).toBeFocused()
  await expect(comment).toHaveValue('Two hundred people told us')

  await button(page, 'Options').press('Enter')
  // A locator is looked up anew at each use, so `comment` now means the empty textbox of the
  // dialog that "Options" opened. With nothing typed, a single Escape closes it, and the first
  // text is still there to submit.
  await expect(comment).toHaveValue('')
  await page.keyboard.press('Escape')
  await expect(button(page, 'Options')).toBeFocused()
  await button(page, 'Submit').click()
  await expect(page.getByLabel('Answer')).toHaveText('Two hundred people told us')
  await expect(button(page, 'Late modal')).toBeFocused()
})

test('leaving the page closes its dialogs, and the next page can be used', async ({ page }) => {
  // Gives `goBack` a place to return to within the gallery.
  await open(page, 'Controls')
  await open(page, 'Dialogs')
  await button(page, 'Modal').click()
  // With text typed, Escape asks instead of closing, so the page is left while a question is open
  // over the modal.
  await page.getByRole('textbox').fill('…')
  await page.keyboard.press('Escape')
  await expect(button(page, 'Cancel')).toBeVisible()
  await page.goBack()
  await expect(dialog(page, /./)).toHaveCount(0)
  // Using a menu proves that the closed dialogs left nothing behind that blocks the page.
  await button(page, 'More options').click()
  await page.getByRole('menuitem', { name: 'Add bookmark' }).click()
  await expect(page.getByText('bookmark', { exact: true })).toBeVisible()
})

test('going back closes a dialog first, and only then leaves the page', async ({ page }) => {
  await page.goto('/auth/sample?as=member')
  await page.getByRole('link', { name: 'Notifications' }).click()
  await expect(page).toHaveURL(/notification/)
  await menu(page).getByRole('link', { name: 'Home' }).click()
  await page.locator('#selectStreams').click()
  await expect(dialog(page, /./)).toBeVisible()
  // The open dialog takes the first step back, so the address stays at the articles; the second
  // step leads to the notifications visited before.
  await page.goBack()
  await expect(dialog(page, /./)).toBeHidden()
  await expect(page).toHaveURL(/articles/)
  await page.goBack()
  await expect(page).toHaveURL(/notification/)
})

test('a bar at the foot covers nothing of a dialog', async ({ page }) => {
  await page.setViewportSize(phone.viewport)
  await open(page, 'Widgets')
  // The bar has to outlive the change of samples, which works because the next `open` changes just
  // the hash.
  await button(page, 'Bar at the foot').click()
  await open(page, 'Dialogs')
  await button(page, 'Confirmation').click()
  // `boundingBox` measures once and does not wait, so the whole comparison is repeated until the
  // dialog and the bar have settled.
  await expect(async () => {
    const { y, height } = (await page.getByRole('alertdialog').boundingBox())!
    const bar = (await page.locator('.snack-bar').boundingBox())!
    // Rounding down forgives a fraction of a pixel: a dialog that ends at 700.4 passes above a bar
    // at 700, one that ends at 701 does not.
    expect(Math.floor(y + height)).toBeLessThanOrEqual(bar.y)
  }).toPass()
})

test('an error that cannot be dismissed starts the app again', async ({ page }) => {
  await open(page, 'Dialogs')
  await button(page, 'Something is wrong').click()
  // Neither Escape nor a click beside the error may close it; the proof is that "OK" can still be
  // clicked afterwards.
  await page.keyboard.press('Escape')
  await page.mouse.click(5, 5)
  // The wait begins before the click, and the path `/gallery.html` cannot fulfil it too early.
  const restarted = page.waitForURL(url => url.pathname === '/')
  await button(page, 'OK').click()
  await restarted
})

test('menus, panels and tabs work by keyboard', async ({ page }) => {
  await open(page, 'Controls')
  const more = button(page, 'More options')
  // The arrow key opens the menu with its first entry focused, so one more press and Enter choose
  // the second entry, which reports "link".
  await more.press('ArrowDown')
  await expect(page.getByRole('menuitem', { name: 'Add bookmark' })).toBeFocused()
  await page.keyboard.press('ArrowDown')
  await page.keyboard.press('Enter')
  await expect(page.getByText('link', { exact: true })).toBeVisible()
  await expect(more).toBeFocused()
  await more.press('Enter')
  await expect(page.getByRole('menu')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('menu')).toHaveCount(0)
  await expect(more).toBeFocused()

  await button(page, '30').click()
  await page.getByRole('menuitemradio', { name: '90' }).click()
  // The opener is named after the chosen value, so from here on it is found as "90" and no longer
  // as "30".
  await expect(button(page, '90')).toBeVisible()

  const panel = button(page, 'Share by Email')
  await panel.press('Enter')
  await button(page, 'Close').press('Enter')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect(panel).toBeFocused()

  // The arrow alone switches the panel; no Enter is needed.
  await page.getByRole('tab', { name: 'SCHEDULE' }).press('ArrowRight')
  await expect(page.getByRole('tabpanel', { name: 'DRAFT' })).toHaveText('draft')
})

test('typing finds an entry of a long menu by any of its words', async ({ page }) => {
  await open(page, 'Controls')
  const zone = page.getByRole('button', { name: 'Time Zone' })
  await zone.click()
  await expect(page.getByRole('option', { name: 'Europe/Rome' })).toBeInViewport()
  await expectAccessible(page)
  for (const [words, found] of [
    ['new york', /New_York/],
    ['salem', /New_Salem/],
  ] as const) {
    await page.getByRole('combobox').fill(words)
    // One pattern for the whole locator demands that exactly one option is left. "new york" must
    // match a name written with an underscore, and "salem" the second word of one.
    await expect(page.getByRole('option')).toHaveText(found)
  }
  // Takes the entry found last, New_Salem, without an arrow key before it.
  await page.keyboard.press('Enter')
  await expect(zone).toContainText('New_Salem')
  await expect(zone).toBeFocused()
})

/**
 * Names of openers in the gallery. They are the same in both languages, and each must show a
 * dialog with a name that one Escape closes.
 */
const looks = ['Confirmation', 'Many buttons', 'Policy violations', 'Not signed in', 'Modal', 'Pictures', 'Passages']
const errors = ['No connection', 'Server says', 'Network says', 'No compliance engine']

for (const [lang, width] of [
  ['en', 1280],
  ['fr', 390],
] as const)
  test(`dialogs are accessible (${lang}, ${width})`, async ({ page }) => {
    await page.setViewportSize({ width, height: 800 })
    // Without motion the checks do not meet a dialog halfway through an animation.
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await page.goto('/auth/sample?as=member')
    await open(page, 'Dialogs', lang)
    for (const name of [...looks, ...errors]) {
      await button(page, name).click()
      // The name is passed as the message, so a failure in the loop tells which sample it was.
      await expect(dialog(page, /./), name).toBeVisible()
      await expectAccessible(page, '.dialog')
      await page.keyboard.press('Escape')
      await expect(dialog(page, /./), name).toHaveCount(0)
    }
  })
