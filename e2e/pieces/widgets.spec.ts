/*
 * Tests the smaller pieces of the gallery, such as date and time pickers, suggestions, option
 * lists, hints, toasts and lists that load more. The `open` of these tests switches animation off
 * and waits for the main heading, so what follows meets a page that has been drawn. The first loop
 * checks the accessibility of six groups of samples in two languages and widths; the later tests
 * use single pieces, largely by keyboard, and read the outcome from labels on the page.
 */
import { expect, test, type Page } from '@playwright/test'
import { expectAccessible } from '../helpers'

async function open(page: Page, samples: string, lang = 'en') {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto(`/gallery.html?lang=${lang}#${samples}`)
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible()
}

for (const [lang, width] of [
  ['en', 1280],
  ['fr', 390],
] as const) {
  for (const samples of ['Controls', 'Dates', 'Fields', 'Lists', 'Outside', 'Widgets']) {
    test(`${samples} are accessible (${lang}, ${width})`, async ({ page }) => {
      await page.setViewportSize({ width, height: 800 })
      await open(page, samples, lang)
      await expectAccessible(page)
    })
  }
}

test('a day is found and chosen by keyboard alone', async ({ page }) => {
  // Has to come before the page loads, so that its scripts see this date from the start. The day
  // numbers and months below depend on it.
  await page.clock.install({ time: '2026-03-18T12:00' })
  await open(page, 'Dates')
  const keys = async (...pressed: string[]) => {
    for (const key of pressed) await page.keyboard.press(key)
  }
  const opener = page.getByRole('button', { name: 'Choose a day' })
  await opener.press('Enter')
  const modal = page.getByRole('dialog', { name: 'Choose a day' })
  await expect(modal.getByRole('button', { name: '18 available' })).toBeFocused()
  await expectAccessible(page)

  // Today is the last day: there is no later month, and no later day can be chosen.
  await expect(modal.getByRole('button', { name: 'Next month' })).toBeHidden()
  // The focus may move to a day that is not available, but Enter there chooses nothing and leaves
  // the dialog open.
  await keys('ArrowRight', 'Enter')
  await expect(modal.getByRole('button', { name: '19 unavailable' })).toBeFocused()

  // Shift+Tab reaches the button for the previous month, and two presses lead from March to
  // January.
  await keys('Shift+Tab', 'Enter', 'Enter')
  await expect(modal.getByRole('heading', { name: 'January 2026' })).toBeVisible()
  // Two tabs return to the days. Two weeks down and two days to the left make 12 days, so the 13th
  // is reached from the 1st of January.
  await keys('Tab', 'Tab', 'ArrowDown', 'ArrowDown', 'ArrowLeft', 'ArrowLeft', 'Space')
  await expect(modal).toBeHidden()
  await expect(page.getByText('2026-01-13')).toBeVisible()
  await expect(opener).toBeFocused()

  const due = page.getByRole('grid').nth(1).getByRole('button', { name: '20 available' })
  await expect(due).toHaveAccessibleDescription('Scheduled')
})

test('a time is chosen in the format of the language', async ({ page }) => {
  for (const [lang, opener, up, shown] of [
    ['en', 'Choose a time', 'Increase Hours', '10'],
    ['fr', 'Choisir une heure', 'Augmenter les heures', '10'],
  ] as const) {
    await open(page, 'Dates', lang)
    await page.getByRole('button', { name: opener }).click()
    const modal = page.getByRole('dialog', { name: opener })
    await expect(modal.getByRole('button', { name: up })).toBeFocused()
    await page.keyboard.press('ArrowUp')
    await expect(modal.getByRole('status').first()).toHaveText(shown)
    // English shows the half of the day, while French counts 24 hours and has no such mark.
    await expect(modal.getByText('AM')).toHaveCount(lang === 'en' ? 1 : 0)
    await modal.getByRole('button', { name: lang === 'en' ? 'Increase Minutes' : 'Augmenter les minutes' }).focus()
    // Digits typed on the button for the minutes set them directly, without 45 steps upwards.
    await page.keyboard.type('45')
    // Without `exact`, a name matches if it merely contains the text, in upper or lower case, and
    // a short one like "Set" could find other buttons.
    await modal.getByRole('button', { name: lang === 'en' ? 'Set' : 'Définir', exact: true }).click()
    await expect(page.getByText('10:45')).toBeVisible()
  }
})

test('terms and places are suggested, and chosen by keyboard or as typed', async ({ page }) => {
  await open(page, 'Fields')
  const term = page.getByRole('combobox', { name: 'Add interest' })
  await term.fill('ret')
  // A list demands exactly these options in this order.
  await expect(page.getByRole('option')).toHaveText(['retirement', 'retirement planning', 'retail', 'returns'])
  await expectAccessible(page)
  // Two steps down reach the second suggestion, "retirement planning". The next term is entered
  // without arrows and must be kept as typed, not swapped for a suggestion.
  await term.press('ArrowDown')
  await term.press('ArrowDown')
  await term.press('Enter')
  await term.fill('retreat')
  await term.press('Enter')
  await expect(page.getByLabel('Terms')).toHaveText('retirement planning, retreat')

  // The locator can be made before the page is left, as it is looked up only when used.
  const place = page.getByRole('combobox', { name: 'Type a Location' }).first()
  await page.goto('/auth/sample?as=member')
  await open(page, 'Fields')
  await place.fill('portl')
  await page.getByRole('option', { name: 'Portland, ME, UNITED STATES' }).click()
  await expect(page.getByLabel('Places')).toHaveText('Portland, ME, UNITED STATES')
  await expect(place).toHaveValue('')
})

test('options that were checked count only after "Update"', async ({ page }) => {
  await open(page, 'Fields')
  const opener = page.getByRole('button', { name: 'Search Locations' })
  const modal = page.getByRole('dialog')
  await opener.click()
  await modal.getByRole('button', { name: 'All' }).click()
  // Escape drops what was checked, so the choice is still the one from before.
  await page.keyboard.press('Escape')
  await expect(page.getByLabel('Chosen')).toHaveText('Canada')

  await opener.click()
  await modal.getByRole('button', { name: 'All' }).click()
  // "All" without France gives the two countries expected after "Update".
  await modal.getByLabel('France').uncheck()
  await expectAccessible(page)
  await modal.getByRole('button', { name: 'Update' }).click()
  await expect(page.getByLabel('Chosen')).toHaveText('Canada, United States')
})

test('one hint can be closed, or all of them hidden', async ({ page }) => {
  await open(page, 'Widgets')
  const hint = page.getByRole('button', { name: 'Connect your networks and make the app your own.' })
  await hint.click()
  await expectAccessible(page)
  // Closes this hint alone: its button stays and gets the focus back. "Hide hints" further down
  // takes the button away as well.
  await page.getByRole('button', { name: 'Got it' }).click()
  await expect(hint).toBeFocused()

  await hint.click()
  await page.getByRole('button', { name: 'Hide hints' }).click()
  await expect(hint).toBeHidden()
})

test('a toast stays under its control, a frame is as high as its page, and a list loads more', async ({ page }) => {
  await open(page, 'Widgets')
  const thanks = page.getByRole('button', { name: 'Thanks' })
  await thanks.click()
  const toast = page.getByText('Thank you for your feedback!')
  // The distance between the upper edges of the two, so it does not depend on where the page is
  // scrolled to.
  const below = async () => (await toast.boundingBox())!.y - (await thanks.boundingBox())!.y
  await expect.poll(below).toBeGreaterThan(42)
  const distance = await below()
  await page.mouse.wheel(0, 60)
  // Toast and button must have moved by the same 60 pixels; a toast fixed to the window would
  // change the distance.
  await expect.poll(below).toBe(distance)

  await page.getByRole('button', { name: 'Preview' }).click()
  await expect(page.getByTitle('Preview')).toHaveCSS('height', '200px')
  const rows = page.getByRole('list', { name: 'Rows' })
  await rows.evaluate(list => list.scrollTo(0, list.scrollHeight))
  await expect(rows.getByRole('listitem')).toHaveCount(41)
})

test('a list whose next page fails says so at its end, and can try again', async ({ page }) => {
  await open(page, 'Lists')
  const pages = page.getByRole('region', { name: 'Pages' })
  const retry = pages.getByRole('button', { name: 'Try again' })
  // More rows move the end further down, so the test scrolls to the last row again until the
  // button shows up. The short limit of 100 ms keeps a failed attempt from using up the time.
  await expect(async () => {
    await pages.getByRole('listitem').last().scrollIntoViewIfNeeded()
    await expect(retry).toBeVisible({ timeout: 100 })
  }).toPass()
  // The failure must not remove the 40 rows already loaded; trying again then brings row 41.
  await expect(pages.getByRole('listitem')).toHaveCount(40)
  await retry.press('Enter')
  await expect(pages.getByText('41', { exact: true })).toBeVisible()
})

test('a picture that fails is replaced by its second address, and the failure is logged', async ({ page }) => {
  await open(page, 'Widgets')
  await expect(page.getByAltText('Second address')).toHaveAttribute('src', '/img/TLV.svg')
  // With no address that works, the picture is taken away instead of being shown broken.
  await expect(page.getByAltText('No address')).toHaveCount(0)
  const log = await (await page.request.get('/sample/log')).json()
  const failures = log.filter((entry: { a: string }) => entry.a === 'imageLoadFailed')
  // Sorted because pictures fail in no fixed order. The exact list also shows that no failure was
  // logged twice.
  expect(failures.map(({ d }: { d: object }) => JSON.stringify(d)).sort()).toEqual([
    '{"googleusercontent":false,"url":"/img/missing-too.svg"}',
    '{"googleusercontent":true,"url":"/img/TLV.svg"}',
    '{"googleusercontent":true,"url":"/img/missing-too.svg"}',
  ])
})
