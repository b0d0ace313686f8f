import { expect, test } from '@playwright/test'
import { button, expectAccessible, openFeed } from './helpers'

const clients = `First name,Last name,Email Address
Ada,Byron,ada@clients.example
Grace,Hopper,grace at home
Tim,Lee,tim@clients.example
`

test('somebody new brings their clients from a file and puts them on a list', async ({ page }) => {
  await openFeed(page, 'listview')
  await page.goto('/#!/main/eCommunication/collections/contacts')
  await expect(page.getByText('No contacts found')).toBeVisible()
  await expectAccessible(page)

  await button(page, 'Import Contacts').click()
  const chooser = page.waitForEvent('filechooser')
  await page.getByText('Choose file').click()
  await (await chooser).setFiles({ name: 'clients.csv', mimeType: 'text/csv', buffer: Buffer.from(clients) })
  await expect(page.getByRole('combobox', { name: 'First name' })).toHaveValue('0')
  await expectAccessible(page)
  await button(page, 'Import').click()
  await expect(page.getByText('Row 3: Invalid Email')).toBeVisible()
  await expectAccessible(page)
  await button(page, 'Got it').click()
  await expect(page.getByRole('button', { name: /^Tim Lee/ })).toBeVisible()

  await button(page, 'MAILING LISTS').click()
  await button(page, 'New Mailing List').click()
  await page.getByRole('textbox', { name: 'Mailing List Name' }).fill('Pioneers')
  await button(page, 'Add Contacts').click()
  await button(page, 'Select all').click()
  await expectAccessible(page)
  await button(page, 'Done').click()
  await expect(page.getByText('(2 / 2)')).toBeVisible()
  await expectAccessible(page)
  await button(page, 'Save').click()
  await expect(page.getByRole('button', { name: /^Pioneers \(2\)/ })).toBeVisible()
  await expectAccessible(page)
})

test('who gets an e-mail is written down while one chooses, one after the other', async ({ page }) => {
  await openFeed(page, 'listview')
  await page.goto('/?ecommSch=welcome')
  await button(page, 'Add recipients').click()
  await button(page, 'Add a Contact').click()
  await expectAccessible(page)
  for (const [name, save] of [
    ['Ada', 'Save & Add More'],
    ['Tim', 'Save'],
  ]) {
    await expect(page.getByRole('textbox', { name: 'Salutations' })).toBeFocused()
    await page.getByRole('textbox', { name: 'First Name' }).fill(name!)
    await page.getByRole('textbox', { name: 'Last Name' }).fill('Lee')
    await page.getByRole('textbox', { name: 'Email Address' }).fill(`${name}@clients.example`)
    await button(page, save!).click()
  }
  await button(page, 'Done').click()
  await expect(page.getByRole('listitem').filter({ hasText: 'Lee' })).toHaveText(['Ada Lee', 'Tim Lee'])
})
