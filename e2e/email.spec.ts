/*
 * Takes e-mails to clients from the first visit to the reading figures: contacts are imported and
 * put on a list, a message is customised, reviewed, revised and sent. The first test is one long
 * story in which the steps rely on the contacts, lists and e-mails made before them, while letPass
 * moves the sample back end through hours and days. The shorter tests look at adding and saving
 * contacts: in a row, on a slow line, from two pages at once, and from far down a long list.
 */
import { expect, test, type Page } from '@playwright/test'
import { alertDialog, button, emailCard, expectAccessible, menu, modal, openFeed, slowDown } from './helpers'

/** E-mails to so many people are reviewed. */
const CLIENTS = 25
/**
 * The header counts as row 1. Row 2 has no proper address and row 3 one that is taken, which are
 * the errors expected after the import. The 25 valid lines follow, from "Ada Byron 1" to "Ada
 * Byron 25".
 */
const clients = [
  'First name,Last name,Email Address',
  'Grace,Hopper,grace at home',
  'Alan,Turing,alan@colleagues.example',
  ...Array.from({ length: CLIENTS }, (_, n) => `Ada,Byron ${n + 1},ada${n + 1}@clients.example`),
]

/**
 * Lets time pass at the back end without a real wait. Without redirects the answer is taken as it
 * comes, and no further page is fetched.
 */
const letPass = (page: Page, hours: number) => page.request.get(`/sample/later?hours=${hours}`, { maxRedirects: 0 })

/**
 * Expects an e-mail with no recipients yet, as it starts from "Add recipients". The wait for the
 * focus on "Edit" shows that the picker has closed and that the keyboard user is left at a useful
 * place.
 */
async function addList(page: Page, name: string) {
  await button(page, 'Add recipients').click()
  const picker = modal(page, 'Recipients')
  await picker.getByRole('tab', { name: 'MAILING LISTS' }).click()
  await picker.getByRole('checkbox', { name }).check()
  await picker.getByRole('button', { name: 'Done', exact: true }).click()
  await expect(page.locator(':focus')).toHaveText('Edit')
}

test('a new sender imports clients, writes to them, and sees who has read the e-mail', async ({ page }) => {
  // All the steps share this limit of four minutes, as they form a single test.
  test.setTimeout(240_000)

  await test.step('the first visit has an introduction, which leads to the contacts', async () => {
    await openFeed(page, 'listview')
    await menu(page).getByText('Email').click()
    // Four clicks lead from the first slide to the fifth, which has "Get Started".
    for (let slide = 1; slide < 5; slide++) await button(page, 'Next').click()
    await expectAccessible(page)
    await button(page, 'Get Started').click()
    await button(page, 'Add a Contact').click()
    await expect(page.getByText('No contacts found')).toBeVisible()
    await expectAccessible(page)
  })

  await test.step('clients are imported from a file; the result lists the lines with errors', async () => {
    await button(page, 'Import Contacts').click()
    // The wait begins before the click and is awaited after it; started later, it could miss the
    // event.
    const chooser = page.waitForEvent('filechooser')
    await page.getByText('Choose file').click()
    const file = { name: 'clients.csv', mimeType: 'text/csv', buffer: Buffer.from(clients.join('\n')) }
    await (await chooser).setFiles(file)
    // The value is the index of a column: the heading "First name" was recognised in the first
    // one, index 0.
    await expect(page.getByRole('combobox', { name: 'First name' })).toHaveValue('0')
    await expectAccessible(page)
    await button(page, 'Import').click()
    await expect(page.getByText('Row 2: Invalid Email')).toBeVisible()
    await expect(page.getByText('Row 3: This email is already being used')).toBeVisible()
    await expectAccessible(page)
    await button(page, 'Got it').click()
    // The two faulty lines must not keep the valid ones from being imported.
    await expect(page.getByRole('button', { name: /^Ada Byron 7 / })).toBeVisible()
  })

  await test.step('the clients are put on a mailing list', async () => {
    await button(page, 'MAILING LISTS').click()
    await button(page, 'New Mailing List').click()
    await page.getByRole('textbox', { name: 'Mailing List Name' }).fill('Pioneers')
    await button(page, 'Add Contacts').click()
    await button(page, 'Select all').click()
    await expectAccessible(page)
    await button(page, 'Done').click()
    await expect(page.getByText(`(${CLIENTS} / ${CLIENTS})`)).toBeVisible()
    await expectAccessible(page)
    // Enter in the search field doesn't save the list.
    await page.getByRole('searchbox').fill('byron 7')
    await page.keyboard.press('Enter')
    // Number 8 is gone from view, so the filter is at work when the list is saved. The 25 in the
    // list's name below show that hidden members are saved too.
    await expect(button(page, 'Remove: Ada Byron 8')).toHaveCount(0)
    await button(page, 'Save').click()
    await expect(page.getByRole('button', { name: `Pioneers (${CLIENTS})` })).toBeVisible()
    await expectAccessible(page)
  })

  await test.step('an e-mail is customised, and scheduled after a look at its preview', async () => {
    await button(page, 'Return to Email').click()
    await page.getByRole('tab', { name: 'ONE-TIME' }).click()
    await emailCard(page, 'Welcome to Northlight').getByRole('button', { name: 'Edit' }).click()
    const editor = modal(page, 'Edit Email')
    await editor.getByRole('textbox', { name: 'Introduction' }).click()
    await expectAccessible(page)
    await page.keyboard.type('You have chosen ')
    // Bold is switched on for three words and off again. The preview must then have exactly "the
    // best fund" in its strong element. ControlOrMeta is the Command key on a Mac and Control
    // elsewhere.
    await page.keyboard.press('ControlOrMeta+b')
    await page.keyboard.type('the best fund')
    await page.keyboard.press('ControlOrMeta+b')
    await page.keyboard.type(' of all.')

    // Escape and Close both ask before the changes are dropped. Cancel answers no each time, so
    // the text must still be there to be saved.
    await page.keyboard.press('Escape')
    await alertDialog(page).getByRole('button', { name: 'Cancel' }).click()
    await editor.getByRole('button', { name: 'Close' }).click()
    await alertDialog(page).getByRole('button', { name: 'Cancel' }).click()
    await editor.getByRole('button', { name: 'Save' }).click()
    await alertDialog(page).getByRole('button', { name: 'Ok' }).click()
    // The preview is a document of its own in an iframe, which locators of the page don't reach
    // into.
    const shown = page.frameLocator('#iframePreview')
    await expect(shown.getByText('You have chosen the best fund of all.')).toBeVisible()
    await expect(shown.locator('strong').first()).toHaveText('the best fund')
    await button(page, 'Done').click()

    await addList(page, 'Pioneers')
    await expectAccessible(page)
    // The customised text and the recipients survive a reload.
    await page.reload()
    await button(page, 'Schedule').click()
    // The list has as many people as it takes for a review, so the e-mail is not simply scheduled.
    await expect(alertDialog(page)).toContainText('requires Supervision review')
  })

  await test.step('a link opens a series, to which the list is subscribed', async () => {
    await page.goto('/?ecommSub=monday-thought')
    await addList(page, 'Pioneers')
    await expectAccessible(page)
    // As in the editor, leaving asks first, and Cancel in the alert keeps the recipients for the
    // subscription.
    await button(page, 'Cancel').click()
    await alertDialog(page).getByRole('button', { name: 'Cancel' }).click()
    await button(page, 'Subscribe').click()
    await expect(alertDialog(page)).toContainText('The subscription is now setup.')
    await alertDialog(page).getByRole('button').click()
  })

  // Looked up anew at each use, so the same locator serves the scheduled messages here and the
  // history in the last step.
  const waiting = emailCard(page, 'Welcome to Northlight')
  await test.step('the review asks for a revision, which is made', async () => {
    // One hour is enough for the reviewer's answer to be there.
    await letPass(page, 1)
    await button(page, 'Scheduled Messages').click()
    await expect(emailCard(page, 'A thought for Monday')).toBeVisible()
    await expect(waiting).toContainText('Revision Required')
    await waiting.getByRole('button', { name: 'Edit/Reschedule' }).click()

    await button(page, 'Edit').first().click()
    const editor = modal(page, 'Edit Email')
    // fill replaces the whole introduction, with the claim about the best fund.
    await editor.getByRole('textbox', { name: 'Introduction' }).fill('You have chosen well.')
    await editor.getByRole('button', { name: 'Save' }).click()
    await alertDialog(page).getByRole('button', { name: 'Ok' }).click()
    await expect(page.frameLocator('#iframePreview').getByText('You have chosen well.')).toBeVisible()
    await button(page, 'Done').click()
    await button(page, 'Save').click()
    await alertDialog(page).getByRole('button').click()
    await expect(waiting).toContainText('Submitted')
  })

  await test.step('days later, the history shows who has read the e-mail', async () => {
    await letPass(page, 72)
    await button(page, 'HISTORY').click()
    await waiting.getByRole('button', { name: /^see more/ }).click()
    // Label and number stand in neighbouring elements, so their joined text has no space: "Total
    // Sent25".
    await expect(waiting).toContainText(`Total Sent${CLIENTS}`)
    await waiting.getByRole('button', { name: 'Names' }).click()
    await expect(waiting.getByRole('columnheader', { name: 'Names' })).toHaveAttribute('aria-sort', 'ascending')
    await expectAccessible(page)
  })
})

test('new contacts can be added one after the other while choosing recipients, and stay chosen after a reload', async ({
  page,
}) => {
  await openFeed(page, 'listview')
  await page.goto('/?ecommSch=welcome')
  await button(page, 'Add recipients').click()
  await button(page, 'Add a Contact').click()
  await expectAccessible(page)
  // The first contact is saved with the form staying open for another, the second closes it.
  for (const [name, save] of [
    ['Ada', 'Save & Add More'],
    ['Tim', 'Save'],
  ]) {
    // The focus on the first field shows that the form is ready for a new contact; filling it
    // sooner could change the one being saved.
    await expect(page.getByRole('textbox', { name: 'Salutations' })).toBeFocused()
    await page.getByRole('textbox', { name: 'First Name' }).fill(name!)
    await page.getByRole('textbox', { name: 'Last Name' }).fill('Lee')
    await page.getByRole('textbox', { name: 'Email Address' }).fill(`${name}@clients.example`)
    await button(page, save!).click()
  }
  await expect(modal(page).getByText('2 / 2')).toBeVisible()
  // The picker is still open and "Done" has not been pressed, so the choice must have been kept
  // before that.
  await page.reload()
  await button(page, 'Add recipients').click()
  await button(page, 'Done').click()
  // The array asks for exactly these two, in this order.
  await expect(page.getByRole('listitem').filter({ hasText: 'Lee' })).toHaveText([
    /Ada Lee\s*Ada@clients.example$/,
    /Tim Lee\s*Tim@clients.example$/,
  ])
})

test('on a slow line, a contact is saved as it was sent, and the user stays until it is', async ({ page }) => {
  await openFeed(page, 'member')
  await page.goto('/#!/main/eCommunication/contact')
  const lastName = page.getByRole('textbox', { name: 'Last Name' })
  await page.getByRole('textbox', { name: 'First Name' }).fill('Aada')
  await lastName.fill('Aalto')
  await page.getByRole('textbox', { name: 'Email Address' }).fill('aada@clients.example')
  await slowDown(page)
  await lastName.press('Enter')
  await expect(page.locator('.loader')).toBeVisible()
  // Typed while the contact is being saved. The field must not take it, or it would show
  // "Aaltonen" while "Aalto" was sent.
  await page.keyboard.type('nen')
  // Going back is held until the save is done: the form stays in view at first, and then the list
  // appears with the new contact and no alert.
  await page.goBack()
  await expect(lastName).toHaveValue('Aalto')
  await expect(page.getByRole('button', { name: 'Aada Aalto' })).toBeVisible()
  await expect(alertDialog(page)).toHaveCount(0)
})

test('two pages that save the same contact at once keep both changes', async ({ context, page }) => {
  await openFeed(page, 'member')
  const other = await context.newPage()
  // Both pages open the contact before either saves, so each holds the old state. They share a
  // context and therefore the sign-in.
  for (const tab of [page, other]) {
    await tab.goto('/#!/main/eCommunication/collections/contacts')
    await tab.getByRole('button', { name: 'Anouk Fontaine' }).click()
  }
  await page.getByRole('textbox', { name: 'First Name' }).fill('Aada')
  await other.getByRole('checkbox', { name: 'Partners' }).check()
  // The delay keeps the first save busy while the second is sent.
  await slowDown(page, 0.5)
  await button(page, 'Save').click()
  await button(other, 'Save').click()
  // The second page never typed "Aada", so the name must have come from the first. With "Partners"
  // still ticked below, neither save has overwritten the other.
  await expect(other.getByRole('button', { name: 'Aada Fontaine' })).toBeVisible()
  await other.getByRole('button', { name: 'Aada Fontaine' }).click()
  await expect(other.getByRole('checkbox', { name: 'Partners' })).toBeChecked()
})

test('a long list of contacts is where it was after a visit to one of them', async ({ page }) => {
  await openFeed(page, 'member')
  await menu(page).getByText('Email').click()
  await page.getByText('Contacts & Lists').click()
  const last = page.getByRole('button', { name: 'Zoe Schmidt' })
  // Scrolls and looks again until the last contact is in view. The short limit of 200 ms keeps a
  // failed look from holding up the next turn of the wheel.
  await expect(async () => {
    await page.mouse.wheel(0, 2000)
    await expect(last).toBeInViewport({ timeout: 200 })
  }).toPass()
  await last.click()
  await button(page, 'Cancel').click()
  // The test doesn't scroll here, so the list itself must have returned to its former place.
  await expect(last).toBeInViewport()
})
